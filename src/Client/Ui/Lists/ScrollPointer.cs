using Vantorel.Engine;

namespace Vorrak;

/// <summary>Two buttons over a list that lead to rows out of sight. They hide while the list moves, and look again when it has come to rest.</summary>
public abstract class ScrollPointer : Component
{
    /// <summary>Seconds after new rows have come.</summary>
    const int CheckInvisibleRequestsDelay = 3;

    static readonly int IdleTrigger = Animator.Id("Idle");
    static readonly int HiddenTrigger = Animator.Id("Hidden");

    public UISelectableItem UpButton = null!;
    public UISelectableItem DownButton = null!;
    public UIScrollList ScrollToControll = null!;
    public Animator Controller = null!;

    readonly Subscriptions news = new();
    double? checkAt;

    public bool Locked
    {
        get => field || IsSwitchedOff;
        set
        {
            field = value;
            if (value && Controller.Alive())
                HideButtons();
        }
    }

    /// <summary>Whether it will look again soon.</summary>
    public bool NeedToCheckInvisibleRequestsWithDelay
    {
        get => checkAt != null;
        set => checkAt = value ? Clock.RealNow + CheckInvisibleRequestsDelay : null;
    }

    // The rows to which the buttons lead; -1 for none
    protected int UpIndex { get; private set; } = -1;
    protected int DownIndex { get; private set; } = -1;

    /// <summary>Whether the configuration wants no such buttons.</summary>
    protected abstract bool IsSwitchedOff { get; }

    /// <summary>Looks now which of the buttons lead anywhere.</summary>
    public void CheckInvisibleRequests()
    {
        if (Locked || !Works || !ScrollToControll.Alive() || ScrollToControll.ItemsData is not { Count: > 0 } data)
            return;
        (UpIndex, DownIndex) = Find(data);
        UpButton.SetActive(UpIndex != -1);
        DownButton.SetActive(DownIndex != -1);
        if (UpIndex != -1 || DownIndex != -1)
            Show(IdleTrigger, HiddenTrigger);
        else
            Show(HiddenTrigger, IdleTrigger);
    }

    public void ScrollUpButtonClickedHandler() => GoTo(UpIndex);

    public void ScrollDownButtonClickedHandler() => GoTo(DownIndex);

    public void HideButtons()
    {
        Show(HiddenTrigger, IdleTrigger);
        UpButton.SetActive(false);
        DownButton.SetActive(false);
    }

    /// <summary>Watches another list.</summary>
    [Given]
    public void ResetupScroll(UIScrollList scroll)
    {
        Watch(false);
        ScrollToControll = scroll;
        Watch(true);
    }

    /// <summary>The nearest rows above and below what is seen that are worth the way; -1 for none.</summary>
    protected abstract (int Up, int Down) Find(ScrollData data);

    protected abstract void GoTo(int index);

    protected override void OnCreated()
    {
        HideButtons();
        Watch(true);
    }

    protected override void OnLateFrame()
    {
        if (Locked || !(Clock.RealNow >= checkAt))
            return;
        checkAt = null;
        CheckInvisibleRequests();
    }

    protected override void OnDestroyed() => Watch(false);

    void Show(int state, int other)
    {
        if (!Controller.Works)
            return;
        Controller.ClearTrigger(other);
        Controller.Fire(state);
    }

    void Watch(bool on)
    {
        if (!ScrollToControll.Alive())
            return;
        if (on)
        {
            news.Add(ScrollToControll.ScrollPopulated, CheckLater);
            news.Add(ScrollToControll.ScrollMoved, Hide);
            news.Add(ScrollToControll.MouseWheelHappend, Hide);
            news.Add(ScrollToControll.ScrollMoveFinished, Check);
            return;
        }
        news.Dispose();
    }

    void CheckLater(UIScrollList list) => NeedToCheckInvisibleRequestsWithDelay = true;

    void Hide(UIScrollList list) => HideButtons();

    void Check(UIScrollList list) => CheckInvisibleRequests();
}
