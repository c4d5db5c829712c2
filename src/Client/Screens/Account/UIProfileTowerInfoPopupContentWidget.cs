using static Vantorel.GlobalConstants.FormProfileConstants;

namespace Vantorel;

/// <summary>The same in a bubble, with the tower's name.</summary>
public sealed class UIProfileTowerInfoPopupContentWidget : UIProfileTowerInfoWidget
{
    public WzText Title = null!;

    public override void Refresh(ActorConfig tower)
    {
        base.Refresh(tower);
        Title.text = tower.ActorCode == AI.MAIN_TOWER_CODE ? MainTower : SecondaryTower;
    }
}
