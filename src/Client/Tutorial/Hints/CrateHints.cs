/*
 * Chooses and draws a wordless hint for the crate screen. The setup method returns null when no
 * button fits; otherwise it returns a step whose start handler looks at the stage again and points
 * one arrow at the button for the act and mode found there. Both read Stage, which is null while a
 * child tool other than the discovered card stands over the crate.
 */
using Direction = Vorrak.CursorMarkerDirection;
using TutorialStep = Vantorel.TutorialTool.TutorialStep;

namespace Vantorel;

/// <summary>On the stage of a crate, points at the button that leads on.</summary>
sealed class CrateHints(TutorialBuilderTool tool)
{
    const int PackInfo = 9;
    const float Pause = 0.5f;

    public TutorialStep? SetupShowPackInfoTargets()
    {
        // With no star pack opened, 9 Stars still let the hint come and 10 keep it away.
        if (TutorialBuilderTool.StarPackWasOrCanBeOpen() || !PackInfoTargetsExists())
            return null;
        return Hint.Step(delay: 0, Hint.ArrowOnly(PackInfo, "Container open, close button", HighlightReceivedCardButtonInPackContentMode) with
        {
            SubId = 1,
            StartDelay = Pause,
        });
    }

    void HighlightReceivedCardButtonInPackContentMode()
    {
        if (Stage?.GetForm<UIFormPackInfo>() is not { } form)
            return;
        switch (Stage)
        {
            case { Act: CrateAct.Emptied }:
                tool.ShowArrow(form.PackContentCloseButton.Object, Direction.South, new(0, 30));
                break;
            case { Act: <= CrateAct.Told, Mode: PackOpenModeType.BeginOpen }:
                tool.ShowArrow(form.OptionalButton.Object, Direction.South, new(0, 40));
                break;
            case { Act: <= CrateAct.Told, Mode: PackOpenModeType.OpenNow or PackOpenModeType.TryOpenWhileAnotherOpeningError }:
                tool.ShowArrow(form.PackInfoCloseButton.Object, Direction.North, new(0, -30));
                break;
        }
    }

    /// <summary>
    /// Names the same states as the switch in the handler. Change both together, or a step may
    /// start without an arrow.
    /// </summary>
    bool PackInfoTargetsExists() => Stage is { Act: CrateAct.Emptied } or
    {
        Act: <= CrateAct.Told,
        Mode: PackOpenModeType.BeginOpen or PackOpenModeType.OpenNow or PackOpenModeType.TryOpenWhileAnotherOpeningError,
    };

    // A card that is being celebrated belongs to the crate.
    ArenaPackInfoTool? Stage =>
        tool.View?.ActiveTool?.FindToolInHierarchy<ArenaPackInfoTool>() is { ChildTool: null or CardDiscoveredTool } crate ? crate : null;
}
