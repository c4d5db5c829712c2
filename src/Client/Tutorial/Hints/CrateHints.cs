using Direction = Vorrak.CursorMarkerDirection;
using Mode = Vorrak.UIFormPackInfo.ContentMode;
using TutorialStep = Vantorel.TutorialTool.TutorialStep;

namespace Vantorel;

/// <summary>On the stage of a crate, points at the button that leads on.</summary>
sealed class CrateHints(TutorialBuilderTool tool)
{
    const int PackInfo = 9;
    const float Pause = 0.5f;

    public TutorialStep? SetupShowPackInfoTargets()
    {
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
        switch (GetFormPackInfo())
        {
            case { ContentType: Mode.PackInfo, Mode: PackOpenModeType.BeginOpen } form:
                tool.ShowArrow(form.OptionalButton.Object, Direction.South, new(0, 40));
                break;
            case { ContentType: Mode.PackInfo, Mode: PackOpenModeType.OpenNow or PackOpenModeType.TryOpenWhileAnotherOpeningError } form:
                tool.ShowArrow(form.PackInfoCloseButton.Object, Direction.North, new(0, -30));
                break;
            case { ContentType: Mode.PackContent } form:
                tool.ShowArrow(form.PackContentCloseButton.Object, Direction.South, new(0, 30));
                break;
        }
    }

    bool PackInfoTargetsExists() => GetFormPackInfo() switch
    {
        null => false,
        { ContentType: Mode.PackInfo } form =>
            form.Mode is PackOpenModeType.BeginOpen or PackOpenModeType.OpenNow or PackOpenModeType.TryOpenWhileAnotherOpeningError,
        { ContentType: Mode.PackContent } form => !form.IsAnimating,
        _ => true,
    };

    // A card that is being celebrated belongs to the crate.
    UIFormPackInfo? GetFormPackInfo() =>
        tool.View?.ActiveTool?.FindToolInHierarchy<ArenaPackInfoTool>() is { ChildTool: null or CardDiscoveredTool } stage
            ? stage.GetForm<UIFormPackInfo>()
            : null;
}
