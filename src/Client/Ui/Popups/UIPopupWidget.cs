using Vantorel.Engine;

namespace Vantorel;

/// <summary>A bubble that goes at the next touch, wherever that is.</summary>
public sealed class UIPopupWidget : UIUniversalPopupWidget
{
    public bool HideOnTouchesEvent;

    // Fingers and the mouse count alike. What was held before it opened is no new touch.
    int previousTouches;
    bool watches;

    /// <summary>It has opened, and not closed yet.</summary>
    public bool IsShown { get; private set; }

    public override void PopupOpened()
    {
        base.PopupOpened();
        IsShown = true;
    }

    public override void PopupClosed()
    {
        base.PopupClosed();
        IsShown = false;
    }

    protected override void OnEnabled() => (IsShown, watches, previousTouches) = (false, HideOnTouchesEvent, int.MaxValue);

    protected override void OnFrame()
    {
        if (!watches || !IsShown)
            return;
        var touches = Input.Touches.Count + (Input.Held(MouseButton.Left) ? 1 : 0);
        if (touches > 0 && previousTouches == 0)
        {
            watches = false;
            Hide();
        }
        previousTouches = touches;
    }
}
