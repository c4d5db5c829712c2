using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// Lets the player move a content behind a smaller view: by dragging, after which it glides on, and by the wheel. Drawn past its
/// ends it resists and springs back.
/// </summary>
public class ScrollView : Component, IDragPrepare, IDragBegin, IDrag, IDragEnd, IWheel, IChoosesDirection
{
    // Speeds below one unit a second are rest.
    const float Rest = 1;
    const float WheelHaste = 14;
    const float VelocityHaste = 10;
    const float Resistance = 0.55f;

    Vector2 contentAtDrag;
    Vector2 pointerAtDrag;
    Vector2 lastContent;
    (Vector2 Low, Vector2 High) lastBounds;
    Vector2 wheelLeft;
    bool dragged;
    bool locked;

    /// <summary>What is moved; it lies right below the view.</summary>
    public UIRect? Content { get; set; }

    /// <summary>Where the content is seen; by default the own rectangle.</summary>
    public UIRect? View { get; set; }

    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;

    /// <summary>Whether the content can be drawn past its ends.</summary>
    public bool Elastic { get; set; } = true;

    /// <summary>Seconds in which it springs back.</summary>
    public float Elasticity { get; set; } = 0.1f;

    /// <summary>Whether it glides on after a drag.</summary>
    public bool Inertia { get; set; } = true;

    /// <summary>What part of its speed is left after a second of gliding.</summary>
    public float Glide { get; set; } = 0.135f;

    /// <summary>How far one step of the wheel moves the content.</summary>
    public float WheelStep { get; set; } = 90;

    /// <summary>In units a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Raised with <see cref="Position"/> when the content has moved or changed its size.</summary>
    public BoundEvent<Vector2> Moved { get; } = new();

    /// <summary>How far the content is scrolled, from 0 to 1 along each axis. 1 is at the top and at the right end.</summary>
    public Vector2 Position
    {
        get => new(PositionAlong(0), PositionAlong(1));
        set
        {
            if (Content == null)
                return;
            var (low, high) = Bounds;
            var room = ViewRect.Size;
            var wanted = ViewRect.Corner - value * (high - low - room);
            var shift = wanted - low;
            Stop();
            Content.AnchoredPosition += new Vector2(Horizontal ? shift.X : 0, Vertical ? shift.Y : 0);
        }
    }

    /// <summary>Whether the player holds the content.</summary>
    public bool IsDragged => dragged;

    /// <summary>The player can't move it; code can.</summary>
    public bool Locked
    {
        get => locked;
        set
        {
            locked = value;
            if (value)
                dragged = false;
        }
    }

    /// <summary>How large a part of the content can be seen along an axis.</summary>
    public virtual float Seen(int axis)
    {
        var length = Content == null ? 0 : Bounds.High[axis] - Bounds.Low[axis];
        return length <= ViewRect.Size[axis] ? 1 : ViewRect.Size[axis] / length;
    }

    /// <summary>The place along an axis as a bar shows it. A view that holds only a part of its content at a time counts all of it.</summary>
    public virtual float Reached(int axis) => Position[axis];

    /// <summary>Takes it to another such place.</summary>
    public virtual void Reach(int axis, float place)
    {
        var position = Position;
        position[axis] = place;
        Position = position;
    }

    /// <summary>Ends all movement but a drag.</summary>
    public void Stop() => (Velocity, wheelLeft) = (default, default);

    /// <summary>Moves the content, and with it the start of a drag that is under way, so that the pointer keeps what it holds.</summary>
    public void ShiftContent(Vector2 by)
    {
        if (Content == null)
            return;
        Content.AnchoredPosition += by;
        contentAtDrag += by;
        lastContent += by;
    }

    /// <summary>Only along the way that it scrolls, and only if there is more than fits.</summary>
    public bool Wants(Vector2 way)
    {
        var axis = Math.Abs(way.X) > Math.Abs(way.Y) ? 0 : 1;
        return (axis == 0 ? Horizontal : Vertical) && Seen(axis) < 1;
    }

    public virtual void OnDragPrepare(PointerEvent e) => Stop();

    public virtual void OnDragBegin(PointerEvent e)
    {
        if (locked || Content == null || !ViewRect.ScreenToLocal(e.Position, e.PressCamera, out pointerAtDrag))
            return;
        contentAtDrag = Content.AnchoredPosition;
        dragged = true;
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (!dragged || Content == null || !ViewRect.ScreenToLocal(e.Position, e.PressCamera, out var pointer))
            return;
        var to = contentAtDrag + pointer - pointerAtDrag;
        var past = Past(to - Content.AnchoredPosition);
        var room = ViewRect.Size;
        to += Elastic ? new Vector2(past.X - Resist(past.X, room.X), past.Y - Resist(past.Y, room.Y)) : past;
        Content.AnchoredPosition = Allowed(to);
    }

    public virtual void OnDragEnd(PointerEvent e) => dragged = false;

    public virtual void OnWheel(PointerEvent e)
    {
        if (locked || Content == null)
            return;
        // A view that scrolls sideways alone takes the only wheel that most mice have.
        var turn = Vertical ? new Vector2(e.Wheel.X, -e.Wheel.Y) : new Vector2(e.Wheel.X - e.Wheel.Y, 0);
        Velocity = default;
        wheelLeft += turn * WheelStep;
        wheelLeft += Past(wheelLeft);
    }

    protected override void OnDisabled()
    {
        dragged = false;
        Stop();
    }

    protected override void OnLateFrame()
    {
        if (Content == null)
            return;
        var seconds = Clock.UnscaledDelta;
        if (!dragged)
            Drift(seconds);
        else if (Inertia)
            Velocity = Vector2.Lerp(Velocity, (Content.AnchoredPosition - lastContent) / seconds, Math.Min(1, seconds * VelocityHaste));
        var bounds = Bounds;
        if (Content.AnchoredPosition == lastContent && bounds == lastBounds)
            return;
        (lastContent, lastBounds) = (Content.AnchoredPosition, bounds);
        Moved.Raise(Position);
    }

    UIRect ViewRect => View ?? Object.Rect!;

    // The corners of the content in the space of the view.
    (Vector2 Low, Vector2 High) Bounds
    {
        get
        {
            var pose = Content!.Object;
            var (place, scale) = (new Vector2(pose.LocalPosition.X, pose.LocalPosition.Y), new Vector2(pose.LocalScale.X, pose.LocalScale.Y));
            var low = place + Content.Corner * scale;
            return (low, low + Content.Size * scale);
        }
    }

    void Drift(float seconds)
    {
        var content = Content!.AnchoredPosition;
        var past = Past(Vector2.Zero);
        var velocity = Velocity;
        for (var axis = 0; axis < 2; axis++)
            if (past[axis] != 0 && Elastic)
            {
                var speed = velocity[axis];
                content[axis] = Spring(content[axis], content[axis] + past[axis], ref speed, Elasticity, seconds);
                velocity[axis] = speed;
            }
            else
            {
                velocity[axis] *= Inertia ? MathF.Pow(Glide, seconds) : 0;
                content[axis] += velocity[axis] * seconds;
            }
        var turned = wheelLeft * (1 - MathF.Exp(-WheelHaste * seconds));
        wheelLeft = wheelLeft.LengthSquared() < 0.25f ? default : wheelLeft - turned;
        content += wheelLeft == default ? default : turned;
        Velocity = new Vector2(Math.Abs(velocity.X) < Rest ? 0 : velocity.X, Math.Abs(velocity.Y) < Rest ? 0 : velocity.Y);
        if (!Elastic)
            content += Past(content - Content.AnchoredPosition);
        content = Allowed(content);
        if (content != Content.AnchoredPosition)
            Content.AnchoredPosition = content;
    }

    // How far a content that was moved by so much has to go back until it fills the view again.
    Vector2 Past(Vector2 moved)
    {
        var (low, high) = Bounds;
        (low, high) = (low + moved, high + moved);
        var (viewLow, viewHigh) = (ViewRect.Corner, ViewRect.Corner + ViewRect.Size);
        var back = Vector2.Zero;
        // What is smaller than the view lies at its left and upper edge.
        if (Horizontal)
            back.X = high.X - low.X <= viewHigh.X - viewLow.X || low.X > viewLow.X ? viewLow.X - low.X : Math.Max(0, viewHigh.X - high.X);
        if (Vertical)
            back.Y = high.Y - low.Y <= viewHigh.Y - viewLow.Y || high.Y < viewHigh.Y ? viewHigh.Y - high.Y : Math.Min(0, viewLow.Y - low.Y);
        return back;
    }

    Vector2 Allowed(Vector2 content) => new(
        Horizontal ? content.X : Content!.AnchoredPosition.X,
        Vertical ? content.Y : Content!.AnchoredPosition.Y);

    float PositionAlong(int axis)
    {
        if (Content == null)
            return 0;
        var (low, high) = Bounds;
        var hidden = high[axis] - low[axis] - ViewRect.Size[axis];
        return hidden <= 0 ? 1 : (ViewRect.Corner[axis] - low[axis]) / hidden;
    }

    // The further past its end, the less the content follows the pointer.
    static float Resist(float past, float room) =>
        room <= 0 ? 0 : (1 - 1 / (Math.Abs(past) * Resistance / room + 1)) * room * Math.Sign(past);

    // A critically damped spring: it arrives soon and does not swing.
    static float Spring(float from, float to, ref float velocity, float time, float seconds)
    {
        var pull = 2 / Math.Max(0.0001f, time);
        var way = from - to;
        var change = (velocity + pull * way) * seconds;
        var decay = MathF.Exp(-pull * seconds);
        velocity = (velocity - pull * change) * decay;
        return to + (way + change) * decay;
    }
}
