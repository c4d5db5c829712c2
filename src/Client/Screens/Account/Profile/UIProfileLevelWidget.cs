namespace Vantorel;

/// <summary>How far a player has come, and what that makes of the Watchlights.</summary>
public sealed class UIProfileLevelWidget : UIBase
{
    public WzText levelText = null!;
    public UIProfileTowerInfoWidget secondaryTower = null!;

    public void Refresh(int level)
    {
        levelText.text = StringUtils.TextForm(level);
        if (SharedBattleTables.Actors.GetActorConfig(AI.SECONDARY_TOWER_CODE, Math.Max(1, level)) is { } tower)
            secondaryTower.Refresh(tower);
    }
}
