namespace Vorrak;

/// <summary>The small buttons in the corner of the window, and the monitor of the Medals.</summary>
public sealed class UIFormNonCockpitButtons : UIForm
{
    public readonly UIAction OnTopEvent = new(), OnBattlogClick = new(), OnAchievementClick = new(), OnSettingsClick = new();

    public UIEventCounter GameAchievementsCounter = null!;

    readonly CornerHold corner = new();

    /// <summary>Only what can be claimed is worth a badge: one that never goes is soon overlooked.</summary>
    public void SetAchievementsCount(int unclaimed) => GameAchievementsCounter.SetValue(unclaimed, important: true);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        corner.Begin();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        corner.End();
    }
}
