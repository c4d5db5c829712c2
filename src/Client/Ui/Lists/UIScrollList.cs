using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Shows any number of things in rows, of which only a screenful exists. A screen hands it the data with <see cref="Refresh"/> whenever something has
/// changed; what the player looks at stays in sight if it is still there.
/// </summary>
public sealed class UIScrollList : Component, IPointerClick
{
    /// <summary>Off for lists that always have a row for everything.</summary>
    public bool usePool = true;

    public UIManagedScrollRect scrollRect = null!;
    public UILayout ui_layout = null!;

    /// <summary>The template of the rows.</summary>
    public UIScrollItem scrollItemWidget = null!;

    /// <summary>How many rows lie ready beyond each end of the view.</summary>
    public int elementOutOfScrollCount = 1;

    /// <summary>The first rows come a frame later, with the screen already there.</summary>
    public bool skipOneFrameInRefresh;

    /// <summary>Within it a row counts as seen whole.</summary>
    public UIRect visibilityRect = null!;

    /// <summary>Shown until there are rows.</summary>
    public SceneObject? spinner;

    /// <summary>Rows that do not fill the list stand in its middle.</summary>
    public bool centerContent;

    /// <summary>The row that counts for <see cref="ScrollTo(int, bool, float)"/> is the last in sight and not the first, as in a chat.</summary>
    public bool UpsideDownDataScroll;

    public bool ScrollToCheckOnlyFullyWisibleWidgets;

    /// <summary>A list that is often hidden for a moment keeps its rows.</summary>
    public bool PutWidgetsToPoolOnDestroyOnly;

    // Times ScrollToTranslateSpeed, in units a second
    public float scrollWheelSpeed = 10;
    public float scrollWheelMinSpeed = 10;
    public float scrollWheelMaxSpeed = 20;
    public float scrollToSpeed = 20;
    public float ScrollToTranslateSpeed = 100;

    /// <summary>How far past its ends the list must be pulled for <see cref="ScrollLimit"/>; 1 is at the top, 0 at the bottom.</summary>
    public float ScrollLimitTopThreshold = 1.2f;
    public float ScrollLimitBottomThreshold = -0.2f;

    readonly Subscriptions news = new();
    readonly ScrollPlace place;
    readonly ScrollRows rows;
    readonly ScrollMotion motion;
    readonly Filling filling = new();
    Job? populateJob, waitJob, jumpToJob, scrollToJob;
    IEnumerable<IScrollItemData>? awaited; // has no rows yet
    Padding ownPadding;
    Vector2 fittedTo;
    bool prepared, populated, formClosing, appearsWhenPopulated;

    public UIScrollList()
    {
        place = new(this);
        rows = new(this, place);
        motion = new(this, place, rows);
    }

    /// <summary>All rows are there. Subscribe before the refresh, which can end at once.</summary>
    public News<UIScrollList> ScrollPopulated { get; } = new();

    /// <summary>The same, the first time.</summary>
    public News<UIScrollList> ScrollInitialized { get; } = new();

    public News<UIScrollList> ScrollToCompleted { get; } = new();
    public News<UIScrollList> ScrollMoved { get; } = new();
    public News<UIScrollList> ScrollMoveFinished { get; } = new();
    public News<UIScrollList> MouseWheelHappend { get; } = new();

    /// <summary>The player has pulled the list far past its beginning, or else its end.</summary>
    [Given] public News<bool> ScrollLimit { get; } = new();

    /// <summary>What the list shows; null before the first refresh.</summary>
    public ScrollData? ItemsData { get; private set; }

    public bool Initialized { get; private set; }

    /// <summary>There is something to show, and no row is still on its way.</summary>
    public bool HasRows => populated && ItemsData is { Count: > 0 };

    public bool ScrollIsMoving => motion.IsMoving;
    public bool Locked => scrollRect.Locked;
    public bool Dragging => scrollRect.IsDragged;

    public Padding LayoutPadding
    {
        get => ui_layout.padding;
        set
        {
            ui_layout.padding = value;
            ui_layout.ArrangeChildren();
        }
    }

    /// <param name="waitingTime">Seconds until the rows come.</param>
    public void Refresh(IEnumerable<IScrollItemData>? items, float waitingTime = 0)
    {
        Prepare();
        formClosing = false;
        awaited = items;
        Begin(ref populateJob, Populate(items, waitingTime));
    }

    /// <summary>Lets the rows in sight arrive one after the other, as soon as they are there. For a screen that has just opened.</summary>
    public void PlayAppearance()
    {
        appearsWhenPopulated = !populated;
        // In a hidden list none would ever arrive.
        if (!populated || !Object.ActiveInTree)
            return;
        var animations = UIItemsAnimationsManager.get;
        animations.Clear();
        GetVisibleWidgets().ForEach(animations.Register);
        animations.HideAll();
        animations.PlayAnimations(UIFormUniversal.ITEMS_APPEARANCE_START_ANIMATIONS_DELAY, UIFormUniversal.ITEMS_APPEARANCE_ANIMATIONS_INTERVAL);
    }

    /// <summary>Takes everything away.</summary>
    public void Clear()
    {
        awaited = null;
        if (ItemsData == null)
            return;
        ItemsData.Validate(null);
        if (usePool)
            rows.GiveBackAll();
        else
            rows.DestroyAll();
        place.AlignByTop();
    }

    /// <summary>Shows the row of that place in the data at the beginning of the view, or as near to it as the end allows.</summary>
    public void JumpTo(int index) => Begin(ref jumpToJob, Jump(index));

    /// <summary>Scrolls until that row is the first in sight.</summary>
    public void ScrollTo(int index, bool smooth, float speedMultiplier = 1)
    {
        if (index != -1 && !Dragging)
            Begin(ref scrollToJob, Scroll(index, smooth, speedMultiplier));
    }

    /// <summary>Scrolls over so many rows at most, and jumps over those before them.</summary>
    public void ScrollTo(int index, int max_scrolling_positions)
    {
        if (index == -1 || Dragging)
            return;
        var way = index - motion.CurrentIndex;
        if (Math.Abs(way) > max_scrolling_positions)
            ScrollTo(index - max_scrolling_positions * Math.Sign(way), smooth: false);
        ScrollTo(index, smooth: true);
    }

    /// <summary>Moves by one row towards the beginning.</summary>
    public void StepUp(float speedMultiplier = 1) => motion.StepBy(-1, speedMultiplier);

    public void StepDown(float speedMultiplier = 1) => motion.StepBy(1, speedMultiplier);

    /// <summary>Moves the content at once.</summary>
    public void ScrollByDelta(Vector2 delta)
    {
        motion.Cancel();
        motion.MoveTo(place.Scrolled + (place.Axis == 1 ? delta.Y : -delta.X));
    }

    public void StopScroll()
    {
        JobHelper.kill_job(scrollToJob);
        JobHelper.kill_job(jumpToJob);
        scrollRect.Stop();
    }

    public void Lock() => scrollRect.Lock();

    public void Unlock() => scrollRect.Unlock();

    // The rows that exist, in their order

    public List<UIScrollItem> GetAllScrollWidgets() => ui_layout.rectChildren.ConvertAll(ScrollRows.ItemOf);

    public List<UIScrollItem> GetVisibleWidgets() => ui_layout.rectChildren.FindAll(ChildRectVisible).ConvertAll(ScrollRows.ItemOf);

    /// <summary>The row that shows this very object.</summary>
    public UIScrollItem? GetWidgetAccordingData(IScrollItemData item, bool searchFromEnd = false) =>
        searchFromEnd ? GetAllScrollWidgets().FindLast(row => row.ScrollItemData == item) : GetAllScrollWidgets().Find(row => row.ScrollItemData == item);

    /// <summary>The place of what the row shows, -1 for none.</summary>
    public int GetDataIndex(UIScrollItem? row) => row?.ScrollItemData is { } item && ItemsData != null ? ItemsData.PlaceOf(item) : -1;

    public int GetFirstVisibleWidgetDataIndex() => GetDataIndex(GetVisibleWidgets().FirstOrDefault());

    public int GetLastVisibleWidgetDataIndex() => motion.LastVisibleIndex;

    /// <summary>Whether one of its edges can be seen; a row that is longer than the view may show neither.</summary>
    public bool ChildRectVisible(UIRect row) => place.Visible(row);

    public bool ChildRectFullVisible(UIRect row) => place.FullVisible(row);

    /// <summary>Whether nothing of it can be seen. To touch the edge of the view is not enough.</summary>
    [Given] public bool ChildRectInvisible(UIRect row) => place.Invisible(row);

    /// <summary>For a screen that closes: only what can be seen stays, and no row comes or goes until the next refresh.</summary>
    [Given]
    public void RemoveInvisibleWidgets()
    {
        rows.GiveBackUnseen();
        formClosing = true;
    }

    /// <summary>Takes back what centring has added.</summary>
    public void ResetPadding() => LayoutPadding = place.Axis == 1 ? LayoutPadding with { Top = ownPadding.Top } : LayoutPadding with { Left = ownPadding.Left };

    /// <summary>How much of the view the rows leave empty.</summary>
    [Given] public int GetFreeSpace() => (int)Math.Max(0, place.ViewLength - ui_layout.contentSize);

    public bool ContentSizeLessThenScrollSize() => ItemsData is not { Count: > 0 } || ui_layout.contentSize < place.ViewLength;

    /// <summary>Leaves no gap at either end.</summary>
    public void CheckContentPosition() => rows.CheckContentPosition();

    /// <summary>The position of the scroll view has changed.</summary>
    public void OnValueChanged(Vector2 position)
    {
        if (formClosing || ItemsData == null)
            return;
        if (position != Vector2.Zero || ContentSizeLessThenScrollSize())
        {
            motion.NoteMove();
            ScrollMoved.Tell(this);
        }
        if (populated)
            rows.Recycle();
        rows.TellVisible(scrollItemWidget.controlVelocity ? scrollRect.Velocity[place.Axis] : null);
        if (populated && usePool && motion.IsPastLimit(position[place.Axis]) is { } atTop)
            ScrollLimit.Tell(atTop);
    }

    public void OnPointerClick(PointerEvent? e) => CancelScrollTo();

    /// <summary>Ends a motion to another row, unless the player may not move the list.</summary>
    public void CancelScrollTo()
    {
        if (!Locked)
            motion.Cancel();
    }

    internal bool IsScrollingTo => motion.TargetIndex != -1;

    internal SharedScrollItemsPool.ScrollItemsPool Pool => field ??= SharedScrollItemsPool.get.GetPool(scrollItemWidget);

    /// <summary>Shows a row from some part of its length on at the beginning of the view.</summary>
    internal void ShowFrom(int index, float part)
    {
        scrollRect.Stop();
        populated = false;
        rows.ShowFrom(index, part);
        populated = true;
        motion.GiveWay();
    }

    /// <summary>So much was put before what is seen.</summary>
    internal void ShiftBy(float length)
    {
        place.MakeRoomBefore(length);
        motion.Shift(length);
    }

    internal void TellCompleted() => ScrollToCompleted.Tell(this);

    protected override void OnEnabled()
    {
        if (awaited != null && !formClosing)
            Refresh(awaited);
        // It has given its rows away when it was hidden.
        else if (populated && !formClosing && ui_layout.rectChildren.Count == 0 && ItemsData is { Count: > 0 })
            Refresh(ItemsData);
    }

    protected override void OnFrame()
    {
        if (!populated || formClosing)
            return;
        // Before the scroll view sees a gap in a window that has grown.
        if (fittedTo != place.View.Size)
            Fit();
        motion.Frame();
    }

    protected override void OnLateFrame()
    {
        if (motion.HasJustEnded())
            ScrollMoveFinished.Tell(this);
        if (!populated || formClosing)
            return;
        // A row may have grown since, and taken some of the room that centring has left.
        var length = ui_layout.contentSize;
        ui_layout.ArrangeChildren();
        if (ui_layout.contentSize == length)
            return;
        ResetPadding();
        Center();
    }

    protected override void OnDisabled()
    {
        JobHelper.kill_job(populateJob);
        StopScroll();
        motion.Forget();
        if (!PutWidgetsToPoolOnDestroyOnly)
            PutWidgetsToPool();
    }

    protected override void OnDestroyed()
    {
        JobHelper.kill_job(populateJob);
        JobHelper.kill_job(waitJob);
        StopScroll();
        scrollRect.Moved.Remove(OnValueChanged);
        news.Dispose();
        if (!prepared)
            return;
        PutWidgetsToPool();
        if (!scrollItemWidget.useSharedPool)
            Pool.DestroyItems();
    }

    // A routine can end within its first step, and what it tells may begin another one.
    static void Begin(ref Job? job, IEnumerator<Wait?> steps)
    {
        JobHelper.kill_job(job);
        job = Job.make(steps, shouldStart: false);
        job.start();
    }

    void Prepare()
    {
        if (prepared)
            return;
        prepared = true;
        ui_layout.type = (UILayout.LayoutType)place.Axis;
        ownPadding = ui_layout.padding;
        scrollRect.MovesByNotches = false;
        scrollRect.Moved.Add(OnValueChanged);
        news.Add(scrollRect.ScrollEvent, OnWheel);
        if (usePool)
            scrollRect.Whole = new ScrollWhole(this, place);
    }

    IEnumerator<Wait?> Populate(IEnumerable<IScrollItemData>? items, float waitingTime)
    {
        spinner?.Active = true;
        populated = false;
        if (waitingTime > 0 && waitJob is not { running: true })
        {
            wzLog.Info(this, $"Waiting for refresh: {waitingTime}");
            waitJob = Job.make(WaitSteps(waitingTime));
        }
        // A list that has no size yet would find no row in sight.
        while (this.Alive() && (!Object.ActiveInTree || waitJob is { running: true } || place.ViewLength <= 0))
            yield return null;
        if (!this.Alive())
            yield break;
        ResetPadding();
        if (ItemsData == null)
        {
            ItemsData = [];
            if (skipOneFrameInRefresh)
                yield return null;
        }
        ItemsData.Validate(items);
        if (ItemsData.Count == 0)
            Clear();
        else
        {
            spinner?.Active = false;
            yield return Wait.For(filling.Run(ui_layout.Object, rows.Fill(), isEmpty: ui_layout.rectChildren.Count == 0));
            Center();
        }
        fittedTo = place.View.Size;
        (populated, awaited) = (true, null);
        spinner?.Active = false;
        if (appearsWhenPopulated)
            PlayAppearance();
        ScrollPopulated.Tell(this);
        if (Initialized)
            yield break;
        Initialized = true;
        ScrollInitialized.Tell(this);
    }

    static IEnumerator<Wait?> WaitSteps(float seconds)
    {
        yield return Wait.Real(seconds);
    }

    IEnumerator<Wait?> Jump(int index)
    {
        while (!populated)
            yield return null;
        if (index >= 0 && index < ItemsData!.Count)
            ShowFrom(index, 0);
        TellCompleted();
    }

    IEnumerator<Wait?> Scroll(int index, bool smooth, float speedMultiplier)
    {
        while (!populated)
            yield return null;
        scrollRect.Stop();
        if (ContentSizeLessThenScrollSize() || motion.CurrentIndex == index)
            motion.Complete();
        else if (smooth)
            motion.Begin(index, speedMultiplier);
        else
            JumpTo(index);
    }

    // Few rows stand in the middle, or those of a chat on its lower end, where the next one comes.
    void Center()
    {
        var free = place.ViewLength - ui_layout.contentSizeWithoutPadding;
        if (!centerContent && !UpsideDownDataScroll || free <= 0)
            return;
        var before = centerContent ? (int)(free / 2) : Math.Max(0, free - ownPadding.Along(place.Axis)) + ownPadding.Before(place.Axis);
        LayoutPadding = place.Axis == 1 ? LayoutPadding with { Top = before } : LayoutPadding with { Left = before };
    }

    // The window has another size.
    void Fit()
    {
        fittedTo = place.View.Size;
        ResetPadding();
        rows.Fit();
        Center();
    }

    void OnWheel(Vector2 delta)
    {
        // What turns a wheel sideways does not mean a list that runs downwards.
        var turn = delta.Y == 0 && place.Axis == 0 ? -delta.X : delta.Y;
        if (Locked || turn == 0 || !UIManagedScrollRect.IsNotch(delta))
            return;
        MouseWheelHappend.Tell(this);
        // At its end the list stays where it is, and what hides from the wheel has to come back all the same.
        motion.NoteMove();
        motion.Wheel(turn);
    }

    void PutWidgetsToPool()
    {
        if (prepared && scrollItemWidget.useSharedPool && !MainLoop.Quitting)
            rows.GiveBackAll();
    }
}
