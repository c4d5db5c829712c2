namespace Vantorel;

/// <summary>Points at what a new player should do next in the lobby. It knows no steps yet.</summary>
public sealed class TutorialBuilderTool(MapView? view) : ToolBase(view)
{
    /// <summary>Shows only the arrow, without a word.</summary>
    public static bool ONLY_ARROW;

    /// <summary>Seconds before the first step.</summary>
    public static float StepDelay;

    /// <summary>Whether there is anything to point at.</summary>
    public static bool IsNeeded() => !PresetManager.Instance.HasActiveDeck() || LibModel.Instance.StarsPacksOpened() == 0;

    /// <summary>Offers steps again that were offered before.</summary>
    public static void ResetStepsAvailable() => wzLog.InfoOnce(nameof(TutorialBuilderTool), "There is no tutorial in the lobby yet.");

    public void CompleteCurrentDialog() { }

    public void RemoveHightlight(bool instantly) { }
}
