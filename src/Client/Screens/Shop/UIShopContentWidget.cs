using Vantorel.Engine;

namespace Vantorel;

/// <summary>What stands in the shop's window: one long page of shelves, and all that the player does there.</summary>
public sealed class UIShopContentWidget : UIBase
{
    /// <summary>So much above a shelf already belongs to it.</summary>
    const float Blur = 40;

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

    /// <summary>To which the player was brought, until he looks around by himself.</summary>
    UIShopShelf? wanted;

    UIDeckShopWidget? Page => deck.Widget as UIDeckShopWidget;

    public void RefreshDeck(ShopData shop) => deck.Refresh(shop, stopMoving: true);

    /// <summary>Goes to a shelf and lets its goods pulse.</summary>
    public void ScrollTo(Func<UIDeckShopWidget, UIShopShelf> which, bool smooth, bool pulse = true)
    {
        if (Page is not { } page)
            return;
        StopPulseResource();
        var shelf = wanted = which(page);
        deck.ScrollTo(shelf.Object.Name, smooth, () =>
        {
            if (pulse && page.Works)
                page.PulseResources(shelf);
        });
    }

    /// <summary>Which of these shelves the player looks at; -1 before there are any. Some may be empty.</summary>
    public int InSight(IReadOnlyList<Func<UIDeckShopWidget, UIShopShelf>?> shelves)
    {
        var seen = -1;
        if (Page is not { } page)
            return seen;
        // The further down the page, the lower he looks: the last shelves never come to the top.
        var (view, part) = (deck.rectTransform, Math.Clamp(deck.scrollRect.Position.Y, 0, 1));
        var eye = view.Corner.Y + view.Size.Y * part - Blur;
        for (var i = 0; i < shelves.Count; i++)
        {
            if (shelves[i]?.Invoke(page) is not { Works: true } shelf)
                continue;
            if (shelf == wanted)
                return i;
            var rect = shelf.Object.Get<UIRect>()!;
            if (seen < 0 || view.Object.ToLocal(shelf.Object.ToWorld(new(0, rect.Corner.Y + rect.Size.Y, 0))).Y >= eye)
                seen = i;
        }
        return seen;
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
        deck.OnScrollEvent.Subscribe(_ => LookAround());
        deck.OnDragginEvent.Subscribe(_ => LookAround());
    }

    void LookAround()
    {
        wanted = null;
        StopPulseResource();
    }
}
