using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// A row of segments that the player drags along, and that always comes to rest on one of them. Places are counted in segments. What is seen of it is up to
/// whoever derives from this.
/// </summary>
public abstract class ArenaSnapScrollBase : Component
{
    /// <summary>Over so many movements the speed of a flick is measured.</summary>
    const int DRAG_SMOOTH_COUNT = 5;

    /// <summary>Gliding moves by steps, equally far on every display.</summary>
    const float StepSeconds = 1 / 60f;

    readonly Queue<float> lastDeltas = new(DRAG_SMOOTH_COUNT);
    float position;
    bool isDragged, hasMoved;

    bool isGliding, glidesForward;
    float glidingSpeed, notYetStepped;

    bool isSnapping;
    float snapFrom, snapTo, snapProgress, snapSpeed;

    public int SegmentCount = 12;

    /// <summary>It is dragged up and down, and not sideways.</summary>
    public bool IsVerticalOrientation = true;

    /// <summary>Segments for each height of the screen.</summary>
    public float DragSpeed = 0.01f;

    /// <summary>How far it gives way beyond the first segment and the last one.</summary>
    public float EdgeWide = 0.5f;

    /// <summary>Seconds from between two segments to one of them, at a <see cref="SnapSpeed"/> of 1.</summary>
    public float FullSegmentSnapTime = 1;

    /// <summary>How fast it comes to rest, from 0 at the start to 1 at the end. It must never be 0.</summary>
    public Curve SnapSpeed = Curve.Constant(1);

    /// <summary>What a flick loses of its speed each second.</summary>
    public float InertionSpeedDumpen = 0.5f;

    /// <summary>Slower flicks come to rest.</summary>
    public float StopInertionSpeedTreshold = 0.25f;

    /// <summary>The nearest one, or that to which it is on its way.</summary>
    public int CurrentLogicSegmentIndex { get; private set; }

    /// <summary>It is on its way to a segment by itself.</summary>
    public bool IsTravelling => isGliding || isSnapping;

    int Last => SegmentCount - 1;

    // What is seen of it

    protected virtual void OnStartImpl() { }

    protected virtual void SetVisualPositionImpl(float logicPosition) { }

    protected virtual void OnUpdateImpl() { }

    protected virtual void OnSnapDoneImpl(int index) { }

    protected virtual void OnStartDrag() { }

    /// <summary>The segment at a place of the screen, if it can be pressed there.</summary>
    public virtual int? SegmentSeenAt(Vector2 screen) => null;

    /// <summary>The mouse is over that segment, or over none.</summary>
    public virtual void OnPointedAt(int? segment) { }

    // What moves it

    public void SetLogicPosition(float value)
    {
        position = value;
        CurrentLogicSegmentIndex = SegmentAt(value);
        ComeToRest();
        SetVisualPositionImpl(value);
    }

    /// <summary>Travels there from wherever it is.</summary>
    public void SnapToPosition(float value)
    {
        isGliding = false;
        CurrentLogicSegmentIndex = SegmentAt(value);
        Snap(position, CurrentLogicSegmentIndex, progress: 0);
    }

    public void OverrideFullSegmentSnapTime(float seconds) => snapSpeed = 1 / seconds;

    public void RestoreFullSegmentSnapTime() => OverrideFullSegmentSnapTime(FullSegmentSnapTime);

    public void OnBeginDrag()
    {
        isGliding = isSnapping = false;
        isDragged = true;
        CurrentLogicSegmentIndex = SegmentAt(position);
        OnStartDrag();
    }

    public void OnDrag(PointerEvent pointer) => OnDrag(pointer.Delta);

    /// <param name="delta">In pixels.</param>
    public void OnDrag(Vector2 delta)
    {
        hasMoved = true;
        var moved = -(IsVerticalOrientation ? delta.Y : delta.X) / Window.Height;
        Remember(moved);
        Move(moved);
    }

    public void OnEndDrag()
    {
        isDragged = false;
        var sum = lastDeltas.Sum();
        glidesForward = sum > 0;
        glidingSpeed = MathF.Abs(sum / DRAG_SMOOTH_COUNT);
        isGliding = glidingSpeed * Give(glidesForward) > StopInertionSpeedTreshold;
        notYetStepped = 0;
        if (!isGliding)
            ComeToRest();
        ForgetDeltas();
    }

    protected override void OnFirstFrame()
    {
        ForgetDeltas();
        RestoreFullSegmentSnapTime();
        OnStartImpl();
    }

    protected override void OnFrame()
    {
        // A finger that has stopped throws nothing.
        if (isDragged && !hasMoved)
            Remember(0);
        hasMoved = false;
        if (isGliding)
            for (notYetStepped += Clock.Delta; isGliding && notYetStepped >= StepSeconds; notYetStepped -= StepSeconds)
                Glide();
        if (isSnapping)
            GoOnSnapping();
        OnUpdateImpl();
    }

    void Glide()
    {
        glidingSpeed -= InertionSpeedDumpen * StepSeconds;
        isGliding = glidingSpeed * Give(glidesForward) >= StopInertionSpeedTreshold;
        if (isGliding)
            Move(glidesForward ? glidingSpeed : -glidingSpeed);
        else
            ComeToRest(onward: glidesForward);
    }

    void GoOnSnapping()
    {
        snapProgress += snapSpeed * Clock.Delta * SnapSpeed.At(snapProgress);
        isSnapping = snapProgress < 1;
        position = isSnapping ? float.Lerp(snapFrom, snapTo, snapProgress) : snapTo;
        if (!isSnapping)
            OnSnapDoneImpl(CurrentLogicSegmentIndex);
        SetVisualPositionImpl(position);
    }

    void Move(float delta)
    {
        position = Math.Clamp(position + DragSpeed * delta * Give(delta > 0), -EdgeWide, Last + EdgeWide);
        CurrentLogicSegmentIndex = SegmentAt(position);
        SetVisualPositionImpl(position);
    }

    /// <summary>Lets it come to rest on the nearest segment.</summary>
    /// <param name="onward">After a glide forward or backward it never turns back.</param>
    void ComeToRest(bool? onward = null)
    {
        var nearest = CurrentLogicSegmentIndex;
        isSnapping = false;
        if (position == nearest)
        {
            OnSnapDoneImpl(nearest);
            return;
        }
        if (onward is { } forward && position < nearest != forward)
        {
            CurrentLogicSegmentIndex = Math.Clamp(nearest + (forward ? 1 : -1), 0, Last);
            Snap(position, CurrentLogicSegmentIndex, progress: 0);
            return;
        }
        // As if it came from the border of the segment: from there every way takes the same time.
        var away = position - nearest;
        var border = away > 0 ? nearest == Last ? EdgeWide : 0.5f : nearest == 0 ? -EdgeWide : -0.5f;
        Snap(nearest + border, nearest, progress: 1 - away / border);
    }

    void Snap(float from, float to, float progress) => (isSnapping, snapFrom, snapTo, snapProgress) = (true, from, to, progress);

    /// <summary>How well it still follows: beyond its ends it gives way less and less.</summary>
    float Give(bool forward)
    {
        var left = forward && position > Last ? 1 - (position - Last) / EdgeWide
            : !forward && position < 0 ? 1 + position / EdgeWide
            : 1;
        left = Math.Clamp(left, 0, 1);
        return left * left;
    }

    int SegmentAt(float value) => Math.Clamp((int)MathF.Round(value), 0, Last);

    void Remember(float delta)
    {
        lastDeltas.Dequeue();
        lastDeltas.Enqueue(delta);
    }

    void ForgetDeltas()
    {
        lastDeltas.Clear();
        for (var i = 0; i < DRAG_SMOOTH_COUNT; i++)
            lastDeltas.Enqueue(0);
    }
}
