using System.Numerics;
using Alignment = Vorrak.UIDialogsWidget.Alignment;
using Setup = Vantorel.TutorialTool.Setup;
using TutorialStep = Vantorel.TutorialTool.TutorialStep;

namespace Vantorel;

/// <summary>Makes the lobby's hints. Clicks go through all of them, to the screen behind.</summary>
static class Hint
{
    const string TutorialStepDonePrefsKeyFormat = "builder_tutorial_step_{0}";

    public static TutorialStep Step(params ReadOnlySpan<Setup> dialogs) => Step(TutorialBuilderTool.StepDelay, dialogs);

    public static TutorialStep Step(float delay, params ReadOnlySpan<Setup> dialogs) => new() { Delay = delay, Dialogs = [.. dialogs] };

    /// <summary>A word from Marigold.</summary>
    /// <param name="description">For statistics, like the number.</param>
    /// <param name="start">Points at what she means.</param>
    public static Setup Narrated(int id, string description, string message, Alignment alignment, Vector2 place, Action start) =>
        ArrowOnly(id, description, start) with
        {
            AvatarId = GlobalConstants.DefaultRenderer3DAvatarId,
            Message = message,
            DialogAlignment = alignment,
            DialogAnchoredPosition = place,
        };

    /// <summary>One that only points.</summary>
    public static Setup ArrowOnly(int id, string description, Action start) => new()
    {
        Id = id,
        CustomDescription = description,
        CustomOnStartDialogHandler = start,
        DisableBackTrigger = true,
    };

    public static bool IsDone(int stepId) => PlayerPrefsManager.HasKey(string.Format(TutorialStepDonePrefsKeyFormat, stepId));

    /// <summary>The hint never returns.</summary>
    public static void MarkDone(int stepId)
    {
        PlayerPrefsManager.SetInt(string.Format(TutorialStepDonePrefsKeyFormat, stepId), 1);
        PlayerPrefsManager.Save();
    }
}
