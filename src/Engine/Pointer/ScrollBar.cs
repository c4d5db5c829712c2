namespace Vantorel.Engine;

/// <summary>Shows beside a scroll view what part of the content is seen, and lets the player draw it. It is away when all can be seen.</summary>
public sealed class ScrollBar : Component, IPointerDown, IDrag
{
    const float Shortest = 28;

    float grip;

    /// <summary>By default the one in which the bar lies.</summary>
    public ScrollView? View { get; set; }

    /// <summary>Lies in the bar's own rectangle, and moves along the way in which the view scrolls.</summary>
    public UIRect Handle { get; set; } = null!;

    public void OnPointerDown(PointerEvent e)
    {
        if (!Along(e, out var at))
            return;
        var (from, length) = HandlePlace;
        // A click beside the handle takes its middle there.
        grip = at >= from && at <= from + length ? at - from : length / 2;
        OnDrag(e);
    }

    public void OnDrag(PointerEvent e)
    {
        var free = Room - HandlePlace.Length;
        if (!Along(e, out var at) || free <= 0)
            return;
        View!.Reach(Axis, Math.Clamp((at - grip) / free, 0, 1));
    }

    protected override void OnCreated() => View ??= Object.GetAbove<ScrollView>();

    protected override void OnEnabled() => Show();

    protected override void OnLateFrame() => Show();

    UIRect Rect => Object.Rect!;
    int Axis => View!.Vertical ? 1 : 0;
    float Room => Rect.Size[Axis];

    // Counted from the lower or left end of the bar.
    (float From, float Length) HandlePlace
    {
        get
        {
            var length = Math.Min(Room, Math.Max(Shortest, Room * View!.Seen(Axis)));
            return ((Room - length) * Math.Clamp(View.Reached(Axis), 0, 1), length);
        }
    }

    void Show()
    {
        var needed = View != null && View.Seen(Axis) < 1;
        if (Handle.Object.Active != needed)
            Handle.Object.Active = needed;
        if (!needed)
            return;
        var (from, length) = HandlePlace;
        var place = Handle.AnchoredPosition;
        place[Axis] = from + length * Handle.Pivot[Axis];
        if (Handle.Size[Axis] != length)
            Handle.SetSize(Axis, length);
        if (Handle.AnchoredPosition != place)
            Handle.AnchoredPosition = place;
    }

    bool Along(PointerEvent e, out float at)
    {
        var hit = Rect.ScreenToLocal(e.Position, e.PressCamera, out var point);
        at = point[Axis] - Rect.Corner[Axis];
        return hit;
    }
}
