/*
 * Keeps the state of one pointer between events and turns raw positions into calls on widgets. A
 * press picks from the object hit who is told of the press, the click and the drag; moves may turn
 * the hold into a drag, which gives up the click; the release settles what is left and clears it.
 * Beside that, Enter compares the objects under the pointer with those already entered. Calls to
 * widgets end in Guard, so one that throws does not break off the sequence.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Follows the mouse or one finger over the interface, and tells widgets what it does to them.</summary>
sealed class PointerTrack(int id)
{
    readonly List<SceneObject> entered = [];
    readonly List<SceneObject> above = [];
    /// <summary>
    /// Taken out of the entered list only at the next Enter, because Lose may run inside a handler
    /// while Enter is still walking that list by index.
    /// </summary>
    readonly List<SceneObject> hidden = [];
    PointerEvent now = new() { Id = id };
    SceneObject? pressed;
    SceneObject? clicked;
    SceneObject? dragged;
    bool dragging;

    /// <summary>Something of the interface was pressed and not released yet.</summary>
    public bool Holds { get; private set; }

    public int Id => id;

    /// <summary>Looks what lies under it now. True when that is a part of the interface.</summary>
    public bool Hover()
    {
        var over = HitTest.At(now.Position, out _);
        Enter(over);
        now.Over = over;
        return over != null;
    }

    public void Move(Vector2 to)
    {
        now.Delta = to - now.Position;
        // Adds up the length of the path, not the distance, so wandering there and back counts as
        // movement too.
        Pointer.Presses.Move(now.Delta.Length());
        now.Position = to;
        Hover();
        if (dragged == null)
            return;
        if (!dragging)
        {
            // With the default threshold of 10, a press at (100, 100) moved to (106, 108) is
            // exactly 10 away and begins the drag.
            if (Vector2.Distance(to, now.PressPosition) < Pointer.DragThreshold)
                return;
            dragging = true;
            clicked = null;
            // Comes before the begin, so that only the handler finally chosen hears of it. The
            // whole way since the press decides, not the last small step.
            Choose(to - now.PressPosition);
            Tell<IDragBegin>(dragged, (h, e) => h.OnDragBegin(e));
            // Who is pressed but not dragged need not wait for the release.
            if (pressed != dragged)
                Up();
        }
        Tell<IDrag>(dragged, (h, e) => h.OnDrag(e));
    }

    public void Press(Vector2 at)
    {
        now = new PointerEvent { Id = id, Position = at, PressPosition = at };
        var over = HitTest.At(at, out var camera);
        (now.Over, now.PressCamera) = (over, camera);
        Enter(over);
        // True for anything hit, even if it has no handler at all.
        Holds = over != null;
        clicked = HandlerAt<IPointerClick>(over);
        pressed = HandlerAt<IPointerDown>(over) ?? clicked;
        // A refused press loses down, up and click, but a drag can still start from it.
        if (clicked != null && !Pointer.Presses.Takes(clicked, at, byFinger: id != Pointer.MouseId))
            clicked = pressed = null;
        dragged = HandlerAt<IDrag>(over);
        dragging = false;
        Tell<IPointerDown>(pressed, (h, e) => h.OnPointerDown(e));
        Tell<IDragPrepare>(dragged, (h, e) => h.OnDragPrepare(e));
    }

    public void Release(Vector2 at, bool canceled = false)
    {
        if (at != now.Position)
            Move(at);
        else if (clicked != null && HitTest.At(at, out _) is { } over && !clicked.IsIn(over))
            // A window has come to lie over it since the last frame. What has only moved from under the finger still counts.
            now.Over = over;
        // Taken before Up, whose handlers can run code that changes these fields.
        var (click, end) = (clicked, dragging ? dragged : null);
        Up();
        if (click != null && !canceled && HandlerAt<IPointerClick>(now.Over) == click)
        {
            Pointer.Presses.Click(click);
            Tell<IPointerClick>(click, (h, e) => h.OnPointerClick(e));
        }
        (clicked, dragged, dragging, Holds) = (null, null, false, false);
        // Sent last, when Holds is already false and a new press would find nothing left over.
        Tell<IDragEnd>(end, (h, e) => h.OnDragEnd(e));
    }

    /// <summary>The release ends the press, and no more.</summary>
    public void ForgetClick() => clicked = null;

    /// <summary>A finger that has gone lies over nothing.</summary>
    public void Leave() => Enter(null);

    public bool Turn(Vector2 at, Vector2 wheel)
    {
        now.Position = at;
        var hit = Hover();
        // Set only around the wheel call, so that enter, exit and later events carry no wheel.
        now.Wheel = wheel;
        Tell<IWheel>(HandlerFor<IWheel>(now.Over, wheel), (h, e) => h.OnWheel(e));
        now.Wheel = default;
        return hit;
    }

    /// <summary>A component stops working while the pointer is on it.</summary>
    public void Lose(Component component)
    {
        var one = component.Object;
        // Guard is used directly because Tell would address the object's other components as well.
        if (one == pressed && component is IPointerUp up)
            Guard(up, (h, e) => h.OnPointerUp(e));
        if (!entered.Contains(one))
            return;
        if (component is IPointerExit exit)
            Guard(exit, (h, e) => h.OnPointerExit(e));
        // Shown again, it is entered again.
        if (!one.ActiveInTree)
            hidden.Add(one);
    }

    // A page takes the drag that a list running sideways on it can't follow.
    void Choose(Vector2 way)
    {
        // For a way of (3, -12) a list that only runs sideways declines, and a page above it that
        // scrolls vertically is taken. The page was not prepared at the press, so that is made up
        // for here.
        var chosen = HandlerFor<IDrag>(dragged, way);
        if (chosen == dragged)
            return;
        dragged = chosen;
        Tell<IDragPrepare>(dragged, (h, e) => h.OnDragPrepare(e));
    }

    void Up()
    {
        var up = pressed;
        // Cleared first, so a press that ended when a drag began gets no second up at the release.
        pressed = null;
        Tell<IPointerUp>(up, (h, e) => h.OnPointerUp(e));
    }

    void Enter(SceneObject? over)
    {
        foreach (var one in hidden)
            entered.Remove(one);
        hidden.Clear();
        above.Clear();
        for (var one = over; one != null; one = one.Parent)
            above.Add(one);
        // Exits go out before enters. Objects in both chains hear nothing: between two buttons of
        // one panel, the panel stays entered.
        for (var i = 0; i < entered.Count; i++)
            if (!above.Contains(entered[i]))
            {
                var left = entered[i];
                entered.RemoveAt(i--);
                Tell<IPointerExit>(left, (h, e) => h.OnPointerExit(e));
            }
        foreach (var one in above)
            if (!entered.Contains(one))
            {
                entered.Add(one);
                Tell<IPointerEnter>(one, (h, e) => h.OnPointerEnter(e));
            }
    }

    static SceneObject? HandlerAt<T>(SceneObject? one)
    {
        for (; one != null; one = one.Parent)
            foreach (var component in one.ComponentList)
                if (component is T && component.Works)
                    return one;
        return null;
    }

    static SceneObject? HandlerFor<T>(SceneObject? one, Vector2 way)
    {
        var nearest = HandlerAt<T>(one);
        for (var handler = nearest; handler != null; handler = HandlerAt<T>(handler.Parent))
            if (Wants(handler, way))
                return handler;
        return nearest;
    }

    static bool Wants(SceneObject one, Vector2 way)
    {
        // One refusal is enough; an object without a chooser wants every direction.
        foreach (var component in one.ComponentList)
            if (component is IChoosesDirection chooser && component.Works && !chooser.Wants(way))
                return false;
        return true;
    }

    void Tell<T>(SceneObject? to, Action<T, PointerEvent> how) where T : class
    {
        // With no target the comparison with null is false and nothing runs. Count and Works are
        // read anew at each turn, since a handler may remove or disable components.
        for (var i = 0; i < to?.Components.Count; i++)
            if (to.Components[i] is T handler && to.Components[i].Works)
                Guard(handler, how);
    }

    void Guard<T>(T handler, Action<T, PointerEvent> how)
    {
        try
        {
            how(handler, now);
        }
        catch (Exception e)
        {
            Device.Report(e, $"{((Component)(object)handler!).Object.Path}: {handler.GetType().Name}.{typeof(T).Name}");
        }
    }
}
