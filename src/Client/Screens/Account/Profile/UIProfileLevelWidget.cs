namespace Vantorel;

/// <summary>How far a player has come, and what that makes of the Watchlights.</summary>
public sealed class UIProfileLevelWidget : UIBase
{
    const int Watchlight = 51002;

    public WzText levelText = null!;
    public UIProfileTowerInfoWidget secondaryTower = null!;

    public void Refresh(int level)
    {
        levelText.text = StringUtils.TextForm(level);
        if (SharedBattleTables.Actors.GetActorConfig(Watchlight, Math.Max(1, level)) is { } tower)
            secondaryTower.Refresh(tower);
    }
}
