using Vantorel.Engine;

namespace Vantorel;

/// <summary>What stands in the shop's window: one long page of shelves, and all that the player does there.</summary>
public sealed class UIShopContentWidget : UIBase
{
    public readonly UIAction<UIScrollItem> ItemClickEvent = new();
    public readonly UIAction<UISpecialOffersWidget> SpecialOfferClickEvent = new(), PackInfoClickEvent = new();
    public readonly UIAction<UINewCardOfferWidget> NewCardOfferClickEvent = new(), NewCardOfferInfoEvent = new();
    public readonly UIAction<UIEpicCardOfferWidget> EpicCardOfferClickEvent = new(), EpicCardOfferPackInfoClickEvent = new();
    public readonly UIAction<UIEpicCardOfferWidget> EpicCardOfferCardInfoClickEvent = new(), EpicCardOfferTimerBecomeInThePastEvent = new();

    /// <summary>Another offer has ended.</summary>
    public readonly UIAction OfferEndedEvent = new();

    /// <summary>All shelves are filled, and have their places.</summary>
    public readonly UIAction<UIDeckShopWidget> ShopItemsRefreshed = new();

    public UIDeck deck = null!;

    /// <summary>Lies over all while something flies to the player.</summary>
    public SceneObject locker = null!;

    UIDeckShopWidget? Page => deck.Widget as UIDeckShopWidget;

    public void RefreshDeck(ShopData shop) => deck.Refresh(shop, stopMoving: true);

    /// <summary>Goes to a shelf and lets its goods pulse.</summary>
    public void ScrollTo(Func<UIDeckShopWidget, UIShopShelf> which, bool smooth, bool pulse = true)
    {
        if (Page is not { } page)
            return;
        StopPulseResource();
        var shelf = which(page);
        deck.ScrollTo(shelf.Object.Name, smooth, () =>
        {
            if (pulse && page.Works)
                page.PulseResources(shelf);
        });
    }

    public void StopPulseResource() => Page?.StopPulseResources();

    public void LockTouches() => locker.Active = true;

    public void UnlockTouches() => locker.Active = false;

    /// <summary>Points at the pack that the player needs.</summary>
    public void GlowRedminWidget(ArenaShopData data)
    {
        foreach (var pack in Page?.redminsLayout.Rows.OfType<UIArenaShopRedminWidget>() ?? [])
            pack.Selected = pack.Data == data;
    }

    /// <summary>Behind another screen no model moves.</summary>
    public void CanvasEnableStateChanged(bool canvas_enabled)
    {
        deck.waitForCanvasEnabled = !canvas_enabled;
        var models = new List<UIRenderer3D>();
        Object.GetAllBelow(models, inactiveToo: true);
        foreach (var model in models)
            model.Enabled = canvas_enabled;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        PassOn(UIScrollItem.OnClick, ItemClickEvent);
        PassOn(UIDeckShopWidget.OnItemsRefreshedEvent, ShopItemsRefreshed);
        PassOn(UISpecialOffersWidget.OnItemClickedEvent, SpecialOfferClickEvent);
        PassOn(UISpecialOffersWidget.PackInfoClickEvent, PackInfoClickEvent);
        PassOn(UINewCardOfferWidget.OnItemClickEvent, NewCardOfferClickEvent);
        PassOn(UINewCardOfferWidget.OnInfoClickEvent, NewCardOfferInfoEvent);
        PassOn(UIEpicCardOfferWidget.OnItemClickEvent, EpicCardOfferClickEvent);
        PassOn(UIEpicCardOfferWidget.OnPackInfoClickEvent, EpicCardOfferPackInfoClickEvent);
        PassOn(UIEpicCardOfferWidget.OnCardInfoClickEvent, EpicCardOfferCardInfoClickEvent);
        Subscribe(UIEpicCardOfferWidget.TimerBecomeInTherPast, offer => InvokeUIAction(EpicCardOfferTimerBecomeInThePastEvent, (UIEpicCardOfferWidget)offer));
        Subscribe(UINewCardOfferWidget.TimerBecomeInTherPast, _ => InvokeUIAction(OfferEndedEvent));
        Subscribe(UISpecialOffersWidget.TimerBecomeInTherPast, _ => InvokeUIAction(OfferEndedEvent));
        // The player looks around by himself.
        deck.OnScrollEvent.Subscribe(_ => StopPulseResource());
        deck.OnDragginEvent.Subscribe(_ => StopPulseResource());
    }
}
