using Vantorel;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Offers the way back to the newest message when the player has scrolled away from it in a chat.</summary>
public sealed class UIScrollUpDownController : Component
{
    /// <summary>Seconds after new rows have come.</summary>
    const int CheckInvisibleRequestsDelay = 3;

    // What lies further away is jumped over.
    const int MostRowsToPass = 20;

    static readonly int IdleTrigger = Animator.Id("Idle");
    static readonly int HiddenTrigger = Animator.Id("Hidden");

    public UISelectableItem UpButton = null!;
    public UISelectableItem DownButton = null!;
    public UIScrollList ScrollToControll = null!;
    public Animator Controller = null!;

    int upIndex = -1, downIndex = -1;
    double? checkAt;
    bool locked;

    public bool Locked
    {
        get => locked || RulesContext.Client.Config.Constants.show_chat_scroll_up_down_buttons == 0;
        set
        {
            locked = value;
            if (value)
                HideButtons();
        }
    }

    /// <summary>Whether it will look again soon.</summary>
    public bool NeedToCheckInvisibleRequestsWithDelay
    {
        get => checkAt != null;
        set => checkAt = value ? Clock.RealNow + CheckInvisibleRequestsDelay : null;
    }

    /// <summary>Watches another list.</summary>
    public void ResetupScroll(UIScrollList scroll)
    {
        Watch(false);
        ScrollToControll = scroll;
        Watch(true);
    }

    /// <summary>Shows the button if the last row is out of sight.</summary>
    public void CheckUpDownInvisibleScrollToItems()
    {
        if (Locked || !Works || ScrollToControll.ItemsData is not { Count: > 0 } data)
            return;
        // Nobody wants to go to the oldest message.
        upIndex = -1;
        downIndex = ScrollToControll.GetVisibleWidgets().Exists(row => row.ScrollItemData == data[^1]) ? -1 : data.Count - 1;
        if (downIndex == -1)
        {
            HideButtons();
            return;
        }
        DownButton.SetActive(true);
        Show(IdleTrigger, HiddenTrigger);
    }

    public void ScrollUpButtonClickedHandler() => ScrollToControll.ScrollTo(upIndex, MostRowsToPass);

    public void ScrollDownButtonClickedHandler() => ScrollToControll.ScrollTo(downIndex, MostRowsToPass);

    public void HideButtons()
    {
        Show(HiddenTrigger, IdleTrigger);
        UpButton.SetActive(false);
        DownButton.SetActive(false);
    }

    protected override void OnCreated()
    {
        HideButtons();
        Watch(true);
    }

    protected override void OnEnabled() =>
        (UpButton.Text, DownButton.Text) = (GlobalConstants.DialogStrings.ScrollUpText, GlobalConstants.DialogStrings.ScrollDownText);

    protected override void OnLateFrame()
    {
        if (Locked || !(Clock.RealNow >= checkAt))
            return;
        checkAt = null;
        CheckUpDownInvisibleScrollToItems();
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
            ScrollToControll.ScrollPopulated += CheckLater;
            ScrollToControll.ScrollMoved += Hide;
            ScrollToControll.MouseWheelHappend += Hide;
            ScrollToControll.ScrollMoveFinished += Check;
            return;
        }
        ScrollToControll.ScrollPopulated -= CheckLater;
        ScrollToControll.ScrollMoved -= Hide;
        ScrollToControll.MouseWheelHappend -= Hide;
        ScrollToControll.ScrollMoveFinished -= Check;
    }

    void CheckLater(UIScrollList list) => NeedToCheckInvisibleRequestsWithDelay = true;

    void Hide(UIScrollList list) => HideButtons();

    void Check(UIScrollList list) => CheckUpDownInvisibleScrollToItems();
}
