using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Shows one long page that scrolls: a shop with its sections, a player with all that is known of them. It can go to any named part of the page.
/// </summary>
public sealed class UIDeck : Component
{
    // The page has to move so far before its parts are asked again whether they can be seen.
    const float MIN_DISTANCE_TO_CONTROL_VISIBILITY = 20;

    /// <summary>The template of the page.</summary>
    public UIScrollItem scrollItemWidget = null!;

    /// <summary>Shown while there is more than fits.</summary>
    public SceneObject? scrollButtons;

    /// <summary>Units a second.</summary>
    public float movementSpeed = 500;

    /// <summary>How far one press of a scroll button goes.</summary>
    public int stepDistance = 100;

    /// <summary>A wanted part comes to the middle of the view, and not to its top.</summary>
    public bool scrollingToDeckCenter;

    /// <summary>To whose top a wanted part comes, if not to that of the view.</summary>
    public UIRect? scrollingRect;

    /// <summary>Whether the parts of the page are told when they come into sight and leave it.</summary>
    public bool EnableCheckVisibilityByRect;

    /// <summary>While a screen has this set, new data waits.</summary>
    public bool waitForCanvasEnabled;

    readonly Subscriptions news = new();
    readonly List<IVisibilityControlable> visibilityControllableItems = [];
    Vector2 lastChecked;
    Job? refreshJob, movementJob;
    Action? movementCallback;

    public News<Vector2> OnValueChanged { get; } = new();
    public News<Vector2> OnDragginEvent { get; } = new();
    public News<Vector2> OnScrollEvent { get; } = new();

    /// <summary>The page; null before the first refresh.</summary>
    public UIScrollItem? Widget { get; private set; }

    public UIManagedScrollRect scrollRect => field ??= Object.Get<UIManagedScrollRect>()!;
    public UIRect rectTransform => field ??= Object.Get<UIRect>()!;
    public bool Locked => scrollRect.Locked;

    /// <param name="stopMoving">Ends a fling.</param>
    /// <param name="controlZeroAnchoredPosition">With that, goes back to the top.</param>
    public void Refresh(IScrollItemData? data, bool stopMoving = false, bool controlZeroAnchoredPosition = false)
    {
        JobHelper.kill_job(refreshJob);
        refreshJob = Job.make(RefreshSteps(data, stopMoving, controlZeroAnchoredPosition));
    }

    /// <summary>Hides the page.</summary>
    public void Clear()
    {
        Widget?.Object.Active = false;
        visibilityControllableItems.Clear();
    }

    public void StopMoving(bool controlZeroAnchoredPosition)
    {
        scrollRect.Stop();
        if (controlZeroAnchoredPosition)
            scrollRect.Content?.AnchoredPosition = Vector2.Zero;
    }

    /// <summary>
    /// Goes to the part of the page that has that name, and calls back when it is there, when there is none, or when something else moves the page.
    /// </summary>
    public void ScrollTo(string widgetName, bool smooth, Action? cb = null)
    {
        EndMovement();
        if (Widget?.Object.Childrens().FirstOrDefault(one => one.Name == widgetName && one.Get<UIRect>() != null)?.Get<UIRect>() is not { } part)
        {
            cb?.Invoke();
            return;
        }
        movementCallback = cb;
        Move(() => WayTo(part), smooth);
    }

    public void StepUp() => Step(-stepDistance);

    public void StepDown() => Step(stepDistance);

    public void Lock() => scrollRect.Lock();

    public void Unlock() => scrollRect.Unlock();

    protected override void OnCreated()
    {
        scrollRect.Moved.Add(TellMoved);
        news.Add(scrollRect.ScrollEvent, TellWheel);
        news.Add(scrollRect.BeginDragEvent, GiveWay);
    }

    protected override void OnLateFrame()
    {
        if (Widget == null || scrollButtons == null)
            return;
        var needed = ScrollButtonsController.isAvailablePlatform() && Widget.Object.Active && Widget.rectTransform.Size.Y > rectTransform.Size.Y;
        if (scrollButtons.Active != needed)
            scrollButtons.Active = needed;
    }

    protected override void OnDisabled() => EndMovement();

    protected override void OnDestroyed()
    {
        JobHelper.kill_job(refreshJob);
        scrollRect.Moved.Remove(TellMoved);
        news.Dispose();
    }

    IEnumerator<Wait?> RefreshSteps(IScrollItemData? data, bool stopMoving, bool toTop)
    {
        while (waitForCanvasEnabled)
            yield return null;
        Widget ??= MakePage();
        Widget.Object.Active = true;
        if (stopMoving)
            StopMoving(toTop);
        Widget.RefreshBase(data);
        Layout.RebuildNow(Widget.rectTransform);
        yield return null;
        visibilityControllableItems.Clear();
        if (!EnableCheckVisibilityByRect)
            yield break;
        Object.GetAllBelow(visibilityControllableItems, inactiveToo: true);
        CheckVisibilityByRect();
    }

    UIScrollItem MakePage()
    {
        var code = scrollItemWidget.GetType().Name;
        var page = ArenaObjectsPool.get.request_object(code)?.Get<UIScrollItem>()
            ?? throw new InvalidOperationException($"no template \"{code}\" has a page of that class");
        var place = page.rectTransform;
        place.Object.SetParent((scrollRect.View ?? rectTransform).Object, keepWorld: false);
        (place.AnchorMin, place.AnchorMax, place.Pivot) = (new(0, 1), Vector2.One, new(0.5f, 1));
        (place.SizeDelta, place.AnchoredPosition) = (place.SizeDelta with { X = 0 }, Vector2.Zero);
        scrollRect.Content = place;
        return page;
    }

    // How far the page has to go up until that part is where it is wanted, as far as there is page
    float WayTo(UIRect part)
    {
        var wanted = scrollingToDeckCenter ? HeightOf(rectTransform, 0.5f) : HeightOf(scrollingRect ?? rectTransform, 1);
        return Allowed(wanted - HeightOf(part, scrollingToDeckCenter ? 0.5f : 1));
    }

    float Allowed(float way) => way > 0
        ? Math.Min(way, Math.Max(0, HeightOf(rectTransform, 0) - HeightOf(Widget!.rectTransform, 0)))
        : Math.Max(way, Math.Min(0, HeightOf(rectTransform, 1) - HeightOf(Widget!.rectTransform, 1)));

    // Of a place between the lower edge, 0, and the upper one
    float HeightOf(UIRect rect, float part) => rectTransform.Object.ToLocal(rect.Object.ToWorld(new Vector3(0, rect.Corner.Y + rect.Size.Y * part, 0))).Y;

    void Step(float way)
    {
        if (Widget == null)
            return;
        EndMovement();
        way = Allowed(way);
        Move(() => way, smooth: true);
    }

    void Move(Func<float> way, bool smooth)
    {
        scrollRect.Stop();
        if (!smooth)
        {
            Shift(way());
            EndMovement();
            return;
        }
        movementJob = Job.make(MoveSteps(way()), shouldStart: false);
        movementJob.start();
    }

    IEnumerator<Wait?> MoveSteps(float way)
    {
        var duration = Math.Abs(way) / movementSpeed;
        var (passed, moved) = (0f, 0f);
        while (passed < duration)
        {
            passed += Clock.UnscaledDelta;
            var next = way * (1 - MathF.Cos(MathF.PI * Math.Min(1, passed / duration))) / 2;
            Shift(next - moved);
            moved = next;
            yield return null;
        }
        EndMovement();
    }

    void Shift(float up) => scrollRect.Content!.AnchoredPosition += new Vector2(0, up);

    void EndMovement()
    {
        JobHelper.kill_job(movementJob);
        var tell = movementCallback;
        (movementJob, movementCallback) = (null, null);
        tell?.Invoke();
    }

    // The player's hand wins.
    void GiveWay()
    {
        EndMovement();
        OnDragginEvent.Tell(scrollRect.Position);
    }

    void TellMoved(Vector2 position)
    {
        OnValueChanged.Tell(position);
        if (scrollRect.IsDragged)
            OnDragginEvent.Tell(position);
        if (EnableCheckVisibilityByRect && scrollRect.Content is { } page
            && Vector2.DistanceSquared(lastChecked, page.AnchoredPosition) >= MIN_DISTANCE_TO_CONTROL_VISIBILITY)
            CheckVisibilityByRect();
    }

    void TellWheel(Vector2 turn)
    {
        EndMovement();
        OnScrollEvent.Tell(turn);
    }

    void CheckVisibilityByRect()
    {
        lastChecked = scrollRect.Content!.AnchoredPosition;
        Span<Vector3> corners = stackalloc Vector3[4];
        rectTransform.Corners(corners);
        var view = new Box(corners[0], corners[2]);
        // Whoever is switched may come or go.
        for (var i = 0; i < visibilityControllableItems.Count; i++)
            visibilityControllableItems[i].CheckVisibilityByRect(view);
    }
}
