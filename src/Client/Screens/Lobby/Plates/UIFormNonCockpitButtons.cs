using Vantorel.Engine;

namespace Vorrak;

/// <summary>The small buttons in the corner of the window, and the monitor of the Medals.</summary>
public sealed class UIFormNonCockpitButtons : UIForm
{
    public readonly UIAction OnTopEvent = new(), OnBattlogClick = new(), OnAchievementClick = new(), OnSettingsClick = new();

    public UIEventCounter GameAchievementsCounter = null!;

    readonly CornerHold corner = new();

    /// <summary>Only what can be claimed is worth a badge: one that never goes is soon overlooked.</summary>
    public void SetAchievementsCount(int unclaimed) => GameAchievementsCounter.SetValue(unclaimed, important: true);

    // Below a window it stays, but is not drawn.
    protected override void OnFrame()
    {
        if (Object.GetAbove<Canvas>() is { Enabled: true })
            corner.Begin();
        else
            corner.End();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        corner.End();
    }
}
