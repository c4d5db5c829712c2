using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A bubble that points at something and tells more about it. It shows one content at a time.</summary>
[Awaits(nameof(PopupOpened), nameof(PopupClosed))]
public class UIUniversalPopupWidget : UIBase
{
    const float ScreenMargin = 8;

    // The corners of the bubble are round.
    const float ArrowMargin = 22;

    static readonly int ShowTrigger = Animator.Id("Show");
    static readonly int HideTrigger = Animator.Id("Hide");

    /// <summary>The body. It is as large as its content, and grows from where it points.</summary>
    public UIRect root = null!;
    public Animator animator = null!;

    public UIRect leftArrow = null!;
    public UIRect topArrow = null!;
    public UIRect rightArrow = null!;
    public UIRect bottomArrow = null!;

    // What it points at, and the same if the bubble closes without it.
    UIRect? pointed, target;
    ArrowPosition wantedArrow;
    float wantedPivot;
    Vector2 screen;
    UIUniversalPopupContent? content;
    Action<UIUniversalPopupWidget>? popupOpenedCallback;
    Action<UIUniversalPopupWidget>? popupHiddenCallback;

    /// <summary>The side of the bubble on which its arrow stands.</summary>
    public enum ArrowPosition
    {
        left,
        top,
        right,
        bottom,
        none,
    }

    /// <summary>Raised for each bubble that has opened.</summary>
    [Given] public static News OnPopupOpened { get; } = new();

    /// <summary>Raised for each bubble that has closed.</summary>
    public static News OnPopupClosed { get; } = new();

    /// <param name="startPosition">The arrow points at its middle.</param>
    /// <param name="pivot">Where the arrow stands along its side, from 0 at the left or bottom to 1.</param>
    /// <param name="popupHiddenCallback">Called once, when the bubble has gone for whatever reason.</param>
    public void Show(ArrowPosition arrowPosition, UIRect startPosition, float pivot = 0.5f,
        Action<UIUniversalPopupWidget>? popupHiddenCallback = null, Action<UIUniversalPopupWidget>? popupOpenedCallback = null)
    {
        (this.popupHiddenCallback, this.popupOpenedCallback) = (popupHiddenCallback, popupOpenedCallback);
        target = startPosition.Object.ActiveInTree ? startPosition : null;
        (pointed, wantedArrow, wantedPivot) = (startPosition, arrowPosition, pivot);
        if (!FindPlace(startPosition, out var place))
            return;
        Object.Active = true;
        PointAt(place);
        animator.ClearTrigger(HideTrigger);
        animator.Fire(ShowTrigger);
    }

    public void Hide(Action<UIUniversalPopupWidget>? popupHiddenCallback = null)
    {
        this.popupHiddenCallback = popupHiddenCallback ?? this.popupHiddenCallback;
        if (!AnimatorIsOk())
            return;
        animator.ClearTrigger(ShowTrigger);
        animator.Fire(HideTrigger);
    }

    public bool PointsInto(SceneObject place) => pointed.Alive() && pointed.Object.IsWithin(place);

    /// <summary>The player has touched something else, or the back key.</summary>
    public void OnClickOutwards() => Hide();

    /// <summary>Shows the content of that class, made when it is first asked for; null when there is none.</summary>
    public T? GetInvariantContentObject<T>() where T : UIUniversalPopupContent
    {
        var found = GetContent<T>() ?? Make<T>();
        if (found == null)
            content.OrNull()?.Object.Active = false;
        else
        {
            SetContent(found, disablePreviousContent: true, setParent: true);
            found.Object.Active = true;
        }
        return found;
    }

    public void SetContent<T>(T item, bool disablePreviousContent, bool setParent) where T : UIUniversalPopupContent
    {
        if (disablePreviousContent)
            content.OrNull()?.Object.Active = false;
        content = item;
        Contents.get.ByClass[typeof(T)] = item;
        if (setParent)
            item.Object.SetParent(root.Object, keepWorld: false);
    }

    public T? GetContent<T>() where T : UIUniversalPopupContent => Contents.get.ByClass.GetValueOrDefault(typeof(T)).OrNull() as T;

    /// <summary>Takes a content out of all bubbles, for screens that bring a bubble of their own and take it away again.</summary>
    public T? RemoveContent<T>(bool destroy, SceneObject? newParent = null) where T : UIUniversalPopupContent
    {
        if (GetContent<T>() is not { } removed)
            return null;
        removed.Object.SetParent(newParent, keepWorld: false);
        Contents.get.ByClass.Remove(typeof(T));
        if (content == removed)
            content = null;
        if (destroy)
            removed.Object.Destroy();
        return removed;
    }

    /// <summary>Called by the clip that lets it appear, at its end.</summary>
    public virtual void PopupOpened()
    {
        OnPopupOpened.Tell();
        content.OrNull()?.PopupOpened();
        Call(ref popupOpenedCallback);
    }

    /// <summary>Called by the clip that lets it go, at its end.</summary>
    public virtual void PopupClosed()
    {
        OnPopupClosed.Tell();
        Object.Active = false;
    }

    public bool AnimatorIsOk() => animator.Alive() && animator.Works;

    // What it points at may go while it is open: another tab comes, or a member leaves.
    protected override void OnLateFrame()
    {
        if (target != null && (!target.Alive() || !target.Object.ActiveInTree))
        {
            target = null;
            Hide();
        }
        else if (screen != rectTransform.Size)
        {
            screen = rectTransform.Size;
            if (!pointed.Alive() || CanvasOf(pointed)?.Object.Get<UIRect>() is not { } around)
                return;
            // Rows and columns would only be arranged after this.
            Layout.RebuildNow(around);
            if (FindPlace(pointed, out var place))
                PointAt(place);
        }
    }

    // What a menu leads to no longer opens while the program ends.
    protected override void OnDisabled()
    {
        if (!MainLoop.Quitting)
            Call(ref popupHiddenCallback);
    }

    static T? Make<T>() where T : UIUniversalPopupContent
    {
        var made = ArenaObjectsPool.get.request_object(typeof(T).Name, true);
        var content = made?.Get<T>();
        if (content == null)
            made?.Destroy();
        return content;
    }

    /// <summary>The middle of what it points at, within the screen.</summary>
    bool FindPlace(UIRect thing, out Vector2 place)
    {
        var middle = thing.Object.ToWorld(new Vector3(thing.Corner + thing.Size / 2, 0));
        var point = (CameraOf(thing) ?? UICamera.get.Camera).ToScreen(middle);
        return rectTransform.ScreenToLocal(new Vector2(point.X, point.Y), CameraOf(rectTransform), out place);
    }

    void PointAt(Vector2 place)
    {
        screen = rectTransform.Size;
        Layout.RebuildNow(root);
        var (arrowPosition, pivot) = (WithRoom(wantedArrow, place), wantedPivot);
        var (arrow, side) = arrowPosition switch
        {
            ArrowPosition.left => (leftArrow, new Vector2(0, pivot)),
            ArrowPosition.top => (topArrow, new Vector2(pivot, 1)),
            ArrowPosition.right => (rightArrow, new Vector2(1, pivot)),
            ArrowPosition.bottom => (bottomArrow, new Vector2(pivot, 0)),
            _ => (null, new Vector2(0.5f)),
        };
        foreach (var one in (ReadOnlySpan<UIRect>)[leftArrow, topArrow, rightArrow, bottomArrow])
            one.Object.Active = one == arrow;
        if (arrow != null)
            KeepOnScreen(ref side, ref place, along: arrowPosition is ArrowPosition.top or ArrowPosition.bottom ? 0 : 1);
        arrow?.AnchorMin = arrow.AnchorMax = side;
        root.Pivot = side;
        root.AnchoredPosition = place;
    }

    // A bubble that would leave the screen opens to the other side, if there is more room.
    ArrowPosition WithRoom(ArrowPosition wanted, Vector2 place)
    {
        var (low, high) = (place - rectTransform.Corner, rectTransform.Corner + rectTransform.Size - place);
        var (room, other, length, opposite) = wanted switch
        {
            ArrowPosition.top => (low.Y, high.Y, root.Size.Y, ArrowPosition.bottom),
            ArrowPosition.bottom => (high.Y, low.Y, root.Size.Y, ArrowPosition.top),
            ArrowPosition.left => (high.X, low.X, root.Size.X, ArrowPosition.right),
            ArrowPosition.right => (low.X, high.X, root.Size.X, ArrowPosition.left),
            _ => (0, 0, 0, wanted),
        };
        return room < length && other > room ? opposite : wanted;
    }

    // The arrow goes along its side, and at last the whole bubble moves, before any of it is cut off.
    void KeepOnScreen(ref Vector2 side, ref Vector2 place, int along)
    {
        var (length, from) = (root.Size[along], place[along] - rectTransform.Corner[along]);
        var (least, most) = ((from + length + ScreenMargin - rectTransform.Size[along]) / length, (from - ScreenMargin) / length);
        var corner = ArrowMargin / length;
        if (least > most || corner >= 0.5f)
            return;
        side[along] = Math.Clamp(Math.Clamp(side[along], least, most), Math.Min(corner, side[along]), Math.Max(1 - corner, side[along]));
        place[along] += (side[along] - Math.Clamp(side[along], least, most)) * length;
    }

    void Call(ref Action<UIUniversalPopupWidget>? callback)
    {
        var called = callback;
        callback = null;
        called?.Invoke(this);
    }

    static Camera? CameraOf(UIRect rect) => CanvasOf(rect)?.Camera;

    /// <summary>The outermost one around it.</summary>
    static Canvas? CanvasOf(UIRect rect)
    {
        var canvas = rect.Object.GetAbove<Canvas>();
        while (canvas?.Object.Parent?.GetAbove<Canvas>() is { } above)
            canvas = above;
        return canvas;
    }

    /// <summary>All bubbles share their contents.</summary>
    sealed class Contents : ClassSingleton<Contents>
    {
        public Dictionary<Type, UIUniversalPopupContent> ByClass { get; } = [];
    }
}
