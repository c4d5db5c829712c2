using static Vorrak.InfoSetup.InfoData;

namespace Vantorel;

/// <summary>What a tower can do at a level: its health, and how hard, how often and how far it shoots.</summary>
public class UIProfileTowerInfoWidget : UIUniversalPopupContent
{
    public UICardProperty hitpoints = null!, damage = null!, attackCooldown = null!, attackRange = null!;

    public virtual void Refresh(ActorConfig tower)
    {
        var figures = InfoSetup.GetCardInfo(tower.ActorCode);
        Show(hitpoints, InfoType.Hitpoints);
        Show(damage, InfoType.Damage);
        Show(attackCooldown, InfoType.HitSpeed);
        Show(attackRange, InfoType.Range);

        void Show(UICardProperty row, InfoType type)
        {
            row.ShowRow(InfoSetup.Get(type)!);
            row.SplitTextAndSetup(figures.GetValueByCustomSetupDelegate(type, tower));
        }
    }
}
