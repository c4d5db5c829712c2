using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// A rectangle of the interface. It hangs on two anchors, places in the rectangle above it that run from (0, 0) at the lower
/// left to (1, 1) at the upper right. Its object stands at the pivot.
/// </summary>
public sealed class UIRect : Component
{
    Vector2 anchorMin = new(0.5f);
    Vector2 anchorMax = new(0.5f);
    Vector2 pivot = new(0.5f);
    Vector2 sizeDelta;
    Vector2 ownSizeDelta;
    Fit fit;

    // Where AnchoredPosition counts from, in the space of the object above.
    Vector2 origin;

    /// <summary>Places in the rectangle above, from (0, 0) at its lower left to (1, 1) at its upper right.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }

    /// <summary>The point of the rectangle at which its object stands, from (0, 0) to (1, 1).</summary>
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>From the anchors to the pivot. Moving the object changes it, and the reverse.</summary>
    public Vector2 AnchoredPosition
    {
        get => new Vector2(Object.LocalPosition.X, Object.LocalPosition.Y) - origin;
        set => Object.LocalPosition = new Vector3(origin + value, Object.LocalPosition.Z);
    }

    /// <summary>How much larger it is than the room between its anchors.</summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set
        {
            ownSizeDelta = value;
            if (sizeDelta == value)
                return;
            Set(ref sizeDelta, value);
            Layout.ChildChanged(this);
        }
    }

    /// <summary>From the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - sizeDelta * pivot;
        set
        {
            var change = value - OffsetMin;
            SizeDelta -= change;
            AnchoredPosition += change * (Vector2.One - pivot);
        }
    }

    /// <summary>From the upper right anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + sizeDelta * (Vector2.One - pivot);
        set
        {
            var change = value - OffsetMax;
            SizeDelta += change;
            AnchoredPosition += change * pivot;
        }
    }

    public Vector2 Size { get; private set; }

    /// <summary>The lower left corner, seen from the pivot.</summary>
    public Vector2 Corner => -pivot * Size;

    /// <summary>Along which sides it is as large as its content wants to be.</summary>
    public Fit Fit
    {
        get => fit;
        set
        {
            fit = value;
            Layout.MarkDirty(this);
        }
    }

    /// <summary>Its share of the room that a row or a column has left, beside the shares of the others.</summary>
    public float Grow { get; set => SetWish(ref field, value); }

    /// <summary>How far a row or a column that is too narrow may shrink it; by default not at all.</summary>
    public Vector2? Smallest { get; set => SetWish(ref field, value); }

    /// <summary>How large its content can make it; 0 sets no limit.</summary>
    public Vector2 Largest
    {
        get;
        set
        {
            field = value;
            Layout.MarkDirty(this);
        }
    }

    /// <summary>A row, column or grid leaves it where it is.</summary>
    public bool Free { get; set => SetWish(ref field, value); }

    /// <summary>How much larger than usual its pictures were last painted; 0 before the first time.</summary>
    internal float PaintedZoom { get; set; }

    /// <summary>What a row or a column that is too narrow has left to it.</summary>
    internal Vector2 Allotted { get; set; } = new(float.PositiveInfinity);

    /// <summary>Its share of the room in a row or a column, if it grows; it is never smaller, whatever its content needs.</summary>
    internal Vector2 Share { get; set; }

    /// <summary>Waits for the next run of the layout.</summary>
    internal bool LayoutDirty { get; set; }

    /// <summary>The one graphic that fills it.</summary>
    internal Graphic? Graphic { get; set; }

    /// <summary>What arranges the rectangles below it, if it is switched on.</summary>
    internal LayoutGroup? Group { get => field is { Gone: false, Enabled: true } ? field : null; set; }

    /// <summary>The size that it was given, whatever a layout has made of it since.</summary>
    internal Vector2 OwnSize => Size - sizeDelta + ownSizeDelta;

    /// <summary>Sets the length along one side, where the anchors are now.</summary>
    public void SetSize(int axis, float length) => SizeDelta = WithLength(axis, length);

    /// <summary>Its corners in the world: lower left, upper left, upper right, lower right.</summary>
    public void Corners(Span<Vector3> world)
    {
        var (low, high) = (Corner, Corner + Size);
        world[0] = Object.ToWorld(new Vector3(low, 0));
        world[1] = Object.ToWorld(new Vector3(low.X, high.Y, 0));
        world[2] = Object.ToWorld(new Vector3(high, 0));
        world[3] = Object.ToWorld(new Vector3(high.X, low.Y, 0));
    }

    /// <summary>Whether a point of the screen lies on it, seen by a camera or else by that of its canvas.</summary>
    public bool Contains(Vector2 screen, Camera? camera = null) => ScreenToLocal(screen, camera, out var local) && Covers(local);

    /// <summary>The point of its plane that lies under a point of the screen, seen from the pivot; false when there is none.</summary>
    public bool ScreenToLocal(Vector2 screen, Camera? camera, out Vector2 local)
    {
        local = default;
        camera ??= Object.GetAbove<Canvas>()?.EventCamera;
        if (!camera.Alive() || !ScreenToWorld(screen, camera, out var point))
            return false;
        point = Object.ToLocal(point);
        local = new Vector2(point.X, point.Y);
        return true;
    }

    /// <summary>The same point in the world.</summary>
    public bool ScreenToWorld(Vector2 screen, Camera camera, out Vector3 point)
    {
        var ray = camera.RayAt(screen);
        var normal = Object.Forward;
        var steepness = Vector3.Dot(ray.Direction, normal);
        var distance = steepness == 0 ? -1 : Vector3.Dot(Object.Position - ray.Origin, normal) / steepness;
        point = ray.Origin + ray.Direction * distance;
        return distance >= 0;
    }

    internal bool Covers(Vector2 local)
    {
        var from = local - Corner;
        return from.X >= 0 && from.Y >= 0 && from.X <= Size.X && from.Y <= Size.Y;
    }

    /// <summary>For layouts: the size changes, but what the rectangle wants to be does not.</summary>
    internal void Stretch(int axis, float length) => Set(ref sizeDelta, WithLength(axis, length));

    internal override void OnAttached()
    {
        Object.Rect = this;
        Adapt(keepPlace: false);
    }

    internal override void OnMovedInTree(bool keptWorld)
    {
        (Allotted, Share) = (new(float.PositiveInfinity), default);
        Adapt(keptWorld);
        Layout.ChildChanged(this);
    }

    protected override void OnEnabled() => Layout.Appeared(this);

    protected override void OnDisabled() => Layout.ChildChanged(this);

    Vector2 WithLength(int axis, float length)
    {
        var delta = sizeDelta;
        delta[axis] += length - Size[axis];
        return delta;
    }

    void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        var turnsAboutAnother = pivot;
        field = value;
        Adapt(keepPlace: false);
        if (pivot != turnsAboutAnother)
            TellOthers();
    }

    // What it wants of the row, column or grid above it.
    void SetWish<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (Object.Parent?.Rect is { Group: not null } above)
            Layout.MarkDirty(above);
    }

    // After a change of its own anchors or of the rectangle above.
    void Adapt(bool keepPlace)
    {
        var above = Object.Parent?.Rect;
        var (room, corner) = above == null ? default : (above.Size, above.Corner);
        var newOrigin = corner + room * (anchorMin + (anchorMax - anchorMin) * pivot);
        if (!keepPlace && newOrigin != origin)
            Object.LocalPosition += new Vector3(newOrigin - origin, 0);
        origin = newOrigin;
        var newSize = room * (anchorMax - anchorMin) + sizeDelta;
        if (newSize == Size)
            return;
        Size = newSize;
        TellOthers();
    }

    void TellOthers()
    {
        Graphic?.MarkChanged();
        if (Group != null)
            Layout.MarkDirty(this);
        foreach (var child in Object.ChildList)
            child.Rect?.Adapt(keepPlace: false);
    }
}
