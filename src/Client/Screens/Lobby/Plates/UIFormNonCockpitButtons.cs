namespace Vorrak;

/// <summary>The small buttons in the corner of the window, and the monitor of the Medals.</summary>
public sealed class UIFormNonCockpitButtons : UIForm
{
    public readonly UIAction OnTopEvent = new(), OnBattlogClick = new(), OnAchievementClick = new(), OnSettingsClick = new();

    public UIEventCounter GameAchievementsCounter = null!;

    /// <summary>What can be claimed wants to be seen; what the deck could still do may wait.</summary>
    public void SetAchievementsCount(int unclaimed, int available) =>
        GameAchievementsCounter.SetValue(unclaimed != 0 ? unclaimed : available, important: unclaimed > 0);
}
