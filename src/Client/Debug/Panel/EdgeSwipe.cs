using Vantorel.Engine;

namespace Vantorel;

/// <summary>Knows a swipe that begins at the left edge of the window, beside all that can be pressed.</summary>
sealed class EdgeSwipe
{
    // In pixels
    const float Edge = 50, Way = 50;

    float? beganAt;

    /// <summary>Called in each frame. True once for each such swipe.</summary>
    public bool Follow(ArenaTouchControl fingers) => fingers.touchCount > 0 && Follow(fingers.firstTouch, fingers.FirstTouchOnGUI);

    internal bool Follow(Touch finger, bool isOnWidget)
    {
        if (finger.Phase == TouchPhase.Began)
            beganAt = finger.Position.X <= Edge ? finger.Position.X : null;
        if (isOnWidget || finger.Phase == TouchPhase.Ended)
            beganAt = null;
        if (beganAt is not { } start || Math.Abs(finger.Position.X - start) < Way)
            return false;
        beganAt = null;
        return true;
    }
}
