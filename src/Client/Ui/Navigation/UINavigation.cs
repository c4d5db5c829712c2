using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Something that the marker of a gamepad can stand on. Controls whose template says what a click does get one by themselves, so that screens
/// need not think of gamepads.
/// </summary>
public sealed class UINavigation : Component
{
    // To find out what lies over a control takes longer than all else.
    const double CoverLooksEvery = 0.12;

    static readonly List<UINavigation> s_List = [];

    readonly PointerEvent touch = new() { Id = int.MinValue };
    double coverLook;

    /// <summary>Through which it is seen, if not through that of its canvas.</summary>
    public Camera? navigationCamera;

    /// <summary>Taken for its own one wherever places count.</summary>
    public UIRect? OverridedRect;

    /// <summary>It can't be reached while the widget says so.</summary>
    public bool CheckLokedByContextObject;
    public UIBase? ContectsObject;

    /// <summary>It is no part of a form.</summary>
    public bool IgnoreCullByCanvas;

    /// <summary>Where a step leads from here, if not to whatever lies that way.</summary>
    public UISelectableNavigation navigation = UISelectableNavigation.defaultNavigation;

    /// <summary>Raised without a pointer.</summary>
    public readonly ClickEvent SubmitEvent = new();

    /// <summary>What the marker was found to stand on last.</summary>
    public static UINavigation? SelectedItem { get; set; }

    /// <summary>While there is one, and it is in front, only what lies in it can be reached.</summary>
    public static UIRect? CullParent { get; internal set; }

    /// <summary>Only what lies in <see cref="CullParent"/> can be reached now.</summary>
    public static bool IsHeld => CullParent.Alive() && CullParent.IsInFront();

    /// <summary>All that are switched on, in the order in which that happened.</summary>
    public static IReadOnlyList<UINavigation> All => s_List;

    public UIRect rectTransform => OverridedRect ?? Object.Get<UIRect>()!;

    /// <summary>Its middle on the screen, in pixels.</summary>
    public Vector2 Middle => ToScreen(rectTransform.Object.ToWorld(new(rectTransform.Corner + rectTransform.Size / 2, 0)));

    /// <summary>The pixels that it takes. On the Bridge's monitors it is no rectangle, and fills only a part of them.</summary>
    public (Vector2 Low, Vector2 High) OnScreen => PixelsOf(rectTransform);

    /// <summary>The pixels around which the marker's frame lies.</summary>
    public (Vector2 Low, Vector2 High) Framed => PixelsOf(Object.GetBelow<MarkedPlace>()?.Object.Get<UIRect>() ?? rectTransform);

    /// <summary>What the marker stands on, after it was drawn towards what lies near. See <see cref="NavigationSearch"/>.</summary>
    /// <param name="delta">How far the player has just moved it.</param>
    /// <param name="screenRect">Covers the screen, on the marker's canvas.</param>
    public static UINavigation? Find(UIRect marker, Camera marker_camera, Vector2 delta, UIRect screenRect) =>
        SelectedItem = NavigationSearch.Find(marker, marker_camera, delta, screenRect);

    /// <summary>Whether it can't be reached now.</summary>
    public bool Cull() => NavigationCulls.Skips(this);

    /// <summary>Whether it is gone, hidden or covered. What is only switched off is still there.</summary>
    public bool IsAway() => NavigationCulls.IsAway(this);

    internal bool IsCovered
    {
        get
        {
            if (Clock.RealNow >= coverLook)
                (field, coverLook) = (NavigationCulls.IsCovered(this), Clock.RealNow + CoverLooksEvery);
            return field;
        }
    }

    public static Camera GetCamera(UINavigation nav)
    {
        if (nav.navigationCamera != null)
            return nav.navigationCamera;
        for (var canvas = nav.Object.GetAbove<Canvas>(); canvas != null; canvas = canvas.Object.Parent?.GetAbove<Canvas>())
            if (canvas.Camera != null)
                return canvas.Camera;
        return UICamera.get.Camera;
    }

    public bool Locked() => CheckLokedByContextObject && ContectsObject?.NavigationIsLocked() == true;

    /// <summary>The same on all canvases. Screens, rows and bubbles come at any time, and nobody has to tell.</summary>
    public static void InjectNavigation()
    {
        foreach (var root in Scene.Roots)
            if (root.Active && root.Get<Canvas>() != null)
                InjectNavigation(root);
        foreach (var name in UIFormManager.LobbyCanvases)
            if (Scene.Tagged(name) is { } canvas)
                InjectNavigation(canvas);
    }

    /// <summary>The player has pressed it.</summary>
    public void OnNavigationSubmit()
    {
        coverLook = 0;
        if (!GamepadFocus.get.Locked && !Cull())
            SubmitEvent.Raise(null);
    }

    /// <summary>Lets everything below that can be used be reached, once.</summary>
    public static void InjectNavigation(SceneObject obj) => NavigationTargets.Equip(obj);

    // It looks as it does under a mouse.

    public void Enter() => Tell<IPointerEnter>(static (widget, e) => widget.OnPointerEnter(e));

    public void Leave() => Tell<IPointerExit>(static (widget, e) => widget.OnPointerExit(e));

    public void Press() => Tell<IPointerDown>(static (widget, e) => widget.OnPointerDown(e));

    public void Release() => Tell<IPointerUp>(static (widget, e) => widget.OnPointerUp(e));

    internal Vector2 ToScreen(Vector3 world)
    {
        var seen = GetCamera(this).ToScreen(world);
        return new(seen.X, seen.Y);
    }

    protected override void OnEnabled() => s_List.Add(this);

    protected override void OnDisabled()
    {
        s_List.Remove(this);
        if (SelectedItem == this)
            SelectedItem = null;
    }

    (Vector2 Low, Vector2 High) PixelsOf(UIRect rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.Corners(corners);
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var corner in corners)
        {
            var at = ToScreen(corner);
            (low, high) = (Vector2.Min(low, at), Vector2.Max(high, at));
        }
        return (low, high);
    }

    void Tell<T>(Action<T, PointerEvent> what) where T : class
    {
        if (!this.Alive())
            return;
        touch.Position = touch.PressPosition = Middle;
        for (var i = 0; i < Object.Components.Count; i++)
            if (Object.Components[i] is T widget and not Slider && Object.Components[i].Works)
                what(widget, touch);
    }
}
