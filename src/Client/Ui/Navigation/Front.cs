using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Tells what lies in front. No press gets behind what covers the screen, so keys, gamepads and Escape ask where one would go: whatever comes, and on
/// whichever canvas, has them for itself without a word to anybody.
/// </summary>
static class Front
{
    /// <summary>Nothing covers the scene, a battle or the Bridge, and nothing beside it holds the marker.</summary>
    public static bool IsScene => UIFormManager.Instance.GetMainCanvas().Rect.IsInFront() && !UINavigation.IsHeld;

    /// <summary>Nothing covers the widget.</summary>
    public static bool IsInFront(this UIRect widget) => Pointer.Reaches(widget.Object, widget.MiddleOnScreen());
}
