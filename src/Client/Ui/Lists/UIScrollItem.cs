using Vantorel.Engine;

namespace Vantorel;

/// <summary>A row of a list, or the page of a deck: it shows one piece of data after the other. Its template has the name of its class.</summary>
public abstract class UIScrollItem : UIUniversalPopupContent, IPointerClick, IPointerDown, IItemAnimationable
{
    /// <summary>Sent up the tree at each click, with the row.</summary>
    public string OnPointerClickHandlerName = "";

    /// <summary>Whether lists that close leave their rows to others; else the rows end with them.</summary>
    public bool useSharedPool;

    public bool allowSendClickedMessage = true;

    /// <summary>Its size does not depend on what it shows.</summary>
    public bool FixedSize;

    public bool IgnoreForceRebuildLayoutImmediate;

    /// <summary>Whether the list tells its rows how fast it glides, so that nobody presses by accident what flies past.</summary>
    public bool controlVelocity;

    /// <summary>Takes the controls of the row away from the pointer while the list is fast.</summary>
    public CanvasGroup? locker;
    public float velocityThreshold = 100;

    /// <summary>What the row is written on, and how that looks on the player's own row.</summary>
    public Image? Paper;
    public Sprite? PaperFace;
    public Sprite? OwnPaperFace;

    /// <summary>Lets the row arrive with a motion, see <see cref="UIScrollList.PlayAppearance"/>.</summary>
    public UIItemAppearanceAnimationRootController? AppearanceController;

    bool? visible;

    public static readonly UIAction<UIScrollItem> OnClick = new();

    /// <summary>The place of what it shows among all that the list has.</summary>
    public int index { get; internal set; } = -1;

    public bool first { get; internal set; }
    public bool last { get; internal set; }

    public IScrollItemData? ScrollItemData { get; set; }

    /// <summary>It has been used before.</summary>
    public bool fromPool { get; internal set; }

    /// <summary>Whether any of it can be seen in its list.</summary>
    public bool Visible
    {
        get => visible ?? false;
        set
        {
            if (visible == value)
                return;
            visible = value;
            if (value)
                OnWidgetBecomeVisible();
            else
                OnWidgetBecomeInvisible();
        }
    }

    /// <summary>Whether it is about the player, among rows about others.</summary>
    public bool IsOwn { set => Paper?.Sprite = value ? OwnPaperFace : PaperFace; }

    /// <summary>Shows the data. The row has its new size afterwards.</summary>
    public virtual void RefreshBase(IScrollItemData? item)
    {
        BeforeRefresh();
        Refresh(item);
        AfterRefresh();
        if (!string.IsNullOrEmpty(item?.Name))
            Object.Name = item.Name;
    }

    public virtual void BeforeRefresh() { }

    public virtual void AfterRefresh()
    {
        if (!FixedSize && !IgnoreForceRebuildLayoutImmediate)
            Layout.RebuildNow(rectTransform);
    }

    public virtual void OnPointerClick(PointerEvent? e)
    {
        if (!allowSendClickedMessage || OnPointerClickHandlerName == "" || Object.GetAbove<UIScrollList>() is { IsScrollingTo: true })
            return;
        Object.SendUp(OnPointerClickHandlerName, this);
        RaiseOnClickEvent();
    }

    /// <summary>A touch stops a list that scrolls by itself.</summary>
    public virtual void OnPointerDown(PointerEvent e) => Object.GetAbove<UIScrollList>()?.CancelScrollTo();

    public void RaiseOnClickEvent()
    {
        GuiSoundController.PlaySoundByTag(Sound);
        InvokeUIAction(OnClick, this);
    }

    /// <param name="velocity">Along the list, in units a second.</param>
    public void VelocityChanged(float velocity) => locker?.BlocksPointer = Math.Abs(velocity) <= velocityThreshold;

    public virtual void PlayAnimation(Action<IItemAnimationable> completedCallback)
    {
        if (Works)
            AppearanceController?.GoToAppearanceState(callback: () => completedCallback(this));
    }

    public virtual void StopAnimation() => AppearanceController?.GoToVisibleStateInstantly();

    public virtual void Hide() => AppearanceController?.GoToInvisibleState();

    public virtual bool IsPlaying() => AppearanceController is { IsPlaying: true };

    public virtual bool ShouldPlayAnimation() => AppearanceController != null;

    /// <summary>Nothing that the last list did to it may show in the next one.</summary>
    internal void Rest()
    {
        VelocityChanged(0);
        if (UIItemsAnimationsManager.isInstantinated)
            UIItemsAnimationsManager.get.Deregister(this);
    }

    protected virtual void Refresh(IScrollItemData? item) => ScrollItemData = item;

    protected virtual void OnWidgetBecomeVisible() { }

    protected virtual void OnWidgetBecomeInvisible() { }
}

/// <summary>A row for data of one class.</summary>
public abstract class UIScrollItem<TData> : UIScrollItem where TData : class, IScrollItemData
{
    /// <summary>What it shows; null until then.</summary>
    public TData? Data => ScrollItemData as TData;

    protected sealed override void Refresh(IScrollItemData? item)
    {
        base.Refresh(item);
        if (item is TData data)
            Show(data);
    }

    protected abstract void Show(TData data);
}
