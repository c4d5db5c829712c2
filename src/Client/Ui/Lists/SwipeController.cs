using Vantorel.Engine;

namespace Vantorel;

/// <summary>Tells of quick moves to one side, for pages that are turned.</summary>
public sealed class SwipeController : Component, IDrag
{
    /// <summary>How far the pointer must get within a frame.</summary>
    public int swipeTreshold = 50;

    float moved;

    // For the clips of pages that turn
    [Given] public News<SwipeController> SwipeInTheMiddleEvent { get; } = new();
    [Given] public News<SwipeController> SwipeEndEvent { get; } = new();

    /// <summary>1 for a move to the left, towards the next page, and -1 for one to the right.</summary>
    public News<float> SwipeEvent { get; } = new();

    [Given] public void SwipeInTheMiddle() => SwipeInTheMiddleEvent.Tell(this);

    [Given] public void SwipeEnd() => SwipeEndEvent.Tell(this);

    // A mouse tells of its way in many small steps.
    public void OnDrag(PointerEvent e) => moved += e.Delta.X;

    protected override void OnFrame()
    {
        if (Math.Abs(moved) > swipeTreshold)
            SwipeEvent.Tell(-Math.Sign(moved));
        moved = 0;
    }
}
