using Vantorel.Engine;

namespace Vantorel;

/// <summary>Moves a list by itself: by a row at a notch of the wheel, or row by row until the wanted one is the first in sight.</summary>
sealed class ScrollMotion(UIScrollList list, ScrollPlace place, ScrollRows rows)
{
    const float ScrollMoveFinishedDeltaTime = 0.5f;

    // A wheel that spins is followed within about this time, in seconds.
    const float WheelDelay = 0.1f;
    const float ScrollLimitInterval = 1;

    int? offsetBefore;
    int direction;
    float speedMultiplier = 1;
    float target;
    bool scrolling;
    double movedAt;
    double limitAt = double.NegativeInfinity;

    /// <summary>Where a scroll-to goes; -1 when there is none.</summary>
    public int TargetIndex { get; private set; } = -1;

    /// <summary>The list has moved a moment ago.</summary>
    public bool IsMoving { get; private set; }

    /// <summary>The place in the data of the row that counts as reached: the first in sight, or the last; -1 without rows.</summary>
    public int CurrentIndex => list.UpsideDownDataScroll ? LastVisibleIndex : IndexOf(SeenRow(fromEnd: false, wholeFirst: true));

    public int LastVisibleIndex => IndexOf(SeenRow(fromEnd: true, wholeFirst: list.ScrollToCheckOnlyFullyWisibleWidgets));

    public void Wheel(float turn)
    {
        list.scrollWheelSpeed = Math.Clamp(turn, list.scrollWheelMinSpeed, list.scrollWheelMaxSpeed);
        list.StopScroll();
        var step = turn < 0 ? 1 : -1;
        // What earlier notches have left to do is not lost.
        var left = scrolling && TargetIndex == -1 ? target - place.Scrolled : 0;
        TargetIndex = -1;
        if (Step(step) && left * step > 0)
            target += left;
    }

    public void StepBy(int step, float speed)
    {
        if (list.Locked)
            return;
        (TargetIndex, speedMultiplier) = (-1, speed);
        Step(step);
    }

    public void Begin(int index, float speed) => (TargetIndex, speedMultiplier, offsetBefore) = (index, speed, null);

    /// <summary>It stands still, and nobody is told that it has arrived.</summary>
    public void Cancel() => (TargetIndex, scrolling) = (-1, false);

    /// <summary>A list that is hidden forgets where it went: shown again, it does not scroll off by itself.</summary>
    public void Forget()
    {
        Cancel();
        IsMoving = false;
    }

    /// <summary>Somebody else moves the list now. Whoever waits for a row hears that this is over.</summary>
    public void GiveWay()
    {
        if (TargetIndex != -1)
            Complete();
        else
            Cancel();
    }

    public void Complete()
    {
        Cancel();
        speedMultiplier = 1;
        list.TellCompleted();
    }

    /// <summary>The content was moved, and what it goes for moves along.</summary>
    public void Shift(float by) => target += by;

    /// <summary>Moves the content; true when that was its end.</summary>
    public bool MoveTo(float scrolled)
    {
        place.Scrolled = scrolled;
        rows.Recycle();
        var data = list.ItemsData;
        if (data is not { Count: > 0 })
            return false;
        var (top, bottom) = (place.TopReached && data.CurrentLowerIndex == 0, place.BottomReached && data.CurrentUpperIndex == data.Count - 1);
        if (bottom)
            place.AlignByBottom();
        if (top || bottom && place.TopReached)
            place.AlignByTop();
        return top || bottom;
    }

    public void Frame()
    {
        if (list.Dragging)
            GiveWay();
        if (TargetIndex != -1)
            Track();
        if (scrolling)
            Move();
    }

    public void NoteMove() => (IsMoving, movedAt) = (true, Clock.RealNow);

    /// <summary>Once, some time after the last movement.</summary>
    public bool HasJustEnded()
    {
        if (!IsMoving || Clock.RealNow - movedAt <= ScrollMoveFinishedDeltaTime)
            return false;
        IsMoving = false;
        return true;
    }

    /// <summary>Whether the player has pulled the list far past its top, or else its bottom; told once a second.</summary>
    public bool? IsPastLimit(float position)
    {
        if (Clock.RealNow - limitAt <= ScrollLimitInterval || position <= list.ScrollLimitTopThreshold && position >= list.ScrollLimitBottomThreshold)
            return null;
        limitAt = Clock.RealNow;
        return position > list.ScrollLimitTopThreshold;
    }

    // The target lies one row ahead of the content in each frame, until the wanted row is the current one.
    void Track()
    {
        var offset = TargetIndex - CurrentIndex;
        if (offset == 0 || offsetBefore is { } before && Math.Sign(before) != Math.Sign(offset) && IsSeen(TargetIndex))
        {
            list.StopScroll();
            Complete();
            return;
        }
        offsetBefore = offset;
        direction = Math.Sign(offset);
        Step(direction);
    }

    bool Step(int step)
    {
        if (list.ContentSizeLessThenScrollSize() || list.Dragging || SeenRow(fromEnd: step > 0, wholeFirst: false) is not { } row)
            return false;
        // Nothing of a row that is longer than the view may be skipped.
        var length = Math.Min(UILayout.GetChildSizeAlongAxis(row, place.Axis) + list.ui_layout.spacing, place.ViewLength);
        (target, scrolling) = (place.Scrolled + length * step, true);
        return true;
    }

    void Move()
    {
        var isScrollTo = TargetIndex != -1;
        var way = target - place.Scrolled;
        var speed = (isScrollTo ? list.scrollToSpeed : list.scrollWheelSpeed) * list.ScrollToTranslateSpeed * speedMultiplier;
        if (!isScrollTo)
            speed = Math.Max(speed, Math.Abs(way) / WheelDelay);
        var step = Clock.UnscaledDelta * speed * (isScrollTo ? direction : way < 0 ? -1 : 1);
        var arrives = !isScrollTo && Math.Abs(step) >= Math.Abs(way);
        if (MoveTo(arrives ? target : place.Scrolled + step) || arrives)
            Complete();
    }

    bool IsSeen(int index)
    {
        foreach (var row in list.ui_layout.rectChildren)
            if (IndexOf(row) == index)
                return !place.Invisible(row);
        return false;
    }

    static int IndexOf(UIRect? row) => row == null ? -1 : ScrollRows.ItemOf(row).index;

    /// <param name="wholeFirst">A row that is seen whole counts before one that is nearer to the end.</param>
    UIRect? SeenRow(bool fromEnd, bool wholeFirst)
    {
        UIRect? seen = null;
        var all = list.ui_layout.rectChildren;
        for (var i = 0; i < all.Count; i++)
        {
            var row = all[fromEnd ? all.Count - 1 - i : i];
            if (place.Invisible(row))
                continue;
            if (!wholeFirst || place.FullVisible(row))
                return row;
            seen ??= row;
        }
        return seen;
    }
}
