using Vorrak;
using static Vantorel.GlobalConstants.FormProfileConstants;

namespace Vantorel;

/// <summary>The same in a bubble, with the tower's name.</summary>
public sealed class UIProfileTowerInfoPopupContentWidget : UIProfileTowerInfoWidget
{
    const int Beacon = 51001;

    public WzText Title = null!;

    public override void Refresh(ActorConfig tower)
    {
        base.Refresh(tower);
        Title.text = tower.ActorCode == Beacon ? MainTower : SecondaryTower;
    }
}
