namespace Vorrak;

/// <summary>Lies over a screen with Marigold's words, arrows and a pointing hand. It has none of them yet, and stays empty.</summary>
public sealed class UIFormTutorial : UIFormInvariantContent
{
    /// <summary>The step that is shown; none between steps.</summary>
    public TutorialTool.TutorialStep? LastTutorialStep { get; private set; }

    /// <summary>Shows where to drag a card.</summary>
    public UIHandPointerMarkerWidget? HandPointerMarkerWidget;

    public void StartTutorial(TutorialTool.TutorialStep step)
    {
        wzLog.InfoOnce(nameof(UIFormTutorial), "There are no dialogs yet that could show a step.");
        LastTutorialStep = step;
    }

    /// <summary>Gives up the step that is shown.</summary>
    public void ResetDialogs() => LastTutorialStep = null;
}
