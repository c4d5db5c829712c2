/*
 * Runs the shop window, from filling its shelves to handing over what was bought. The constructor
 * fills the one ShopData, builds the tabs from it and asks for the window; SetupWindow subscribes
 * to the page, and OnItemsRefreshed follows when the shelves have been filled. Purchases made on
 * the page go either through an action paid in the game or through BuyInStore, which is answered
 * in AfterBuyRedmin. Both ways meet in Deliver, which shows the goods and asks for a renewal. The
 * renewal is a job that waits until no currency is flying and no child screen is open.
 */
using System.Numerics;
using Vantorel.Engine;
using static Vantorel.GlobalConstants;
using OfferType = Vorrak.ArenaSpecialOfferData.OfferType;
using RewardType = Vantorel.UIRewardItem.RewardType;
using ShopType = Vorrak.ArenaShopData.ShopType;

namespace Vantorel;

/// <summary>Marigold's shop: cards and crates of the day, currencies, and what is on offer for a while.</summary>
public sealed class ArenaShopTool : PurchasingTool
{
    /// <summary>
    /// One object for the whole life of the tool, filled again in place. The tabs and the page read
    /// from it, so it has to be filled before either is built.
    /// </summary>
    readonly ShopData shop = new();
    readonly ShopMode mode;

    /// <summary>Where each tab leads, in their order; nowhere if there is nothing.</summary>
    readonly List<Func<UIDeckShopWidget, UIShopShelf>?> tabShelves = [];
    UIShopContentWidget? content;
    UIFormUniversal? window;

    /// <summary>What has to reach the player as soon as it is paid.</summary>
    ShopDelivery? purchase;

    /// <summary>Its crate has left the shelf for a screen of its own, until that closes.</summary>
    UISpecialOffersWidget? emptied;

    /// <summary>Tells about the special guest, and goes with him.</summary>
    ToolBase? guestInfo;

    /// <summary>Fills the shelves anew, as soon as that can be seen.</summary>
    Job? renewal;

    /// <summary>So many currencies are on their way from a shelf into the bar.</summary>
    int flying;

    /// <summary>The player has been busy here, and need not see all goods arrive once more.</summary>
    bool isFamiliar;

    /// <summary>
    /// isOpen: the window has finished opening, so arriving goods can be seen. isFilled: the
    /// shelves have been filled once, and ShowMode may scroll. statsWereChanged: remembered for the
    /// screens beneath until the shop closes.
    /// </summary>
    bool isOpen, isFilled, statsWereChanged;

    /// <param name="redminDeficit">What the player lacks; the shop points at the pack that covers it.</param>
    public ArenaShopTool(MapView? view, ShopMode mode = ShopMode.none, CostValueType? redminDeficit = null) : base(view)
    {
        (this.mode, RedminDeficit) = (mode, redminDeficit);
        // Has to come before Look(), which picks the tabs by what is on the shelves.
        ShopShelves.FillShopData(shop);
        ShopVisits.Remember();
        HasWindow<UIShopContentWidget>(Look(), SetupWindow);
    }

    public CostValueType? RedminDeficit { get; private set; }

    static RulesContext Rules => RulesContext.Client;

    /// <summary>The player is sent here again while the shop is open.</summary>
    public void ComeBack(ShopMode to, CostValueType? redminDeficit)
    {
        // Whatever lies over the shop closes first, and the deficit is replaced before ShowMode
        // reads it. A null deficit clears the old one, so no pack is made to glow.
        RemoveChildTool();
        RedminDeficit = redminDeficit;
        ShowMode(to, smooth: true);
    }

    /// <summary>Goes to the shelf of a currency. Before there are any, it does nothing.</summary>
    public void ShowMode(ShopMode to, bool smooth)
    {
        // The mode given to the constructor is not lost by this: OnItemsRefreshed applies it after
        // the first filling.
        if (!isFilled)
            return;
        switch (to)
        {
            case ShopMode.minerals:
                content!.ScrollTo(page => page.mineralsLayout, smooth);
                break;
            case ShopMode.coins:
                content!.ScrollTo(page => page.coinsLayout, smooth);
                break;
            case ShopMode.redmin when shop.redmins.Count > 0:
                // Takes the first pack in the list that goes beyond what is missing, or else the
                // last one. With packs of 80, 500 and 1200, a lack of 100 lights up 500, and a
                // lack of 2000 lights up 1200. The guard on the case ensures that there is a last
                // one.
                if (RedminDeficit is { } missing)
                    content!.GlowRedminWidget(shop.redmins.Find(pack => pack.Amount > missing.Value) ?? shop.redmins[^1]);
                content!.ScrollTo(page => page.redminsLayout, smooth);
                break;
        }
    }

    public override void Initialize()
    {
        // Without a map there is nothing to listen to. The shelves are then renewed only by
        // purchases and by offers that end.
        if (View is not { } view)
            return;
        // A question or a crate behind the shop may hold the bar back. Here the player has to see what he has.
        view.ResourcesTool?.StopAnimations();
        Subscribe(view.ShopChanged, RefreshShop);
        Subscribe(view.StatsChanged, OnStatsChanged);
    }

    public override void OnChildRemoved()
    {
        base.OnChildRemoved();
        // Reads as: the shop is going, or it had a map and that is gone. A shop that was opened
        // without a map carries on.
        if (IsDestroying || View != null && !View.Alive())
            return;
        // The row itself may be gone by now. The reference is dropped in either case.
        if (emptied.Alive())
            emptied.ShowPack();
        emptied = null;
    }

    protected override void End()
    {
        UnsubscribeBuyRedmin();
        // A renewal may still be waiting for a child screen or a flight; it must not fill the
        // shelves of a closed shop.
        JobHelper.kill_job(renewal);
        if (UIItemsAnimationsManager.isInstantinated)
            UIItemsAnimationsManager.get.Clear();
        // However often the stats changed, the screens beneath are refreshed once, on closing, and
        // only if the map is still there.
        if (statsWereChanged && View.Alive())
        {
            FindParentToolInHierarchy<DeckControlTool>()?.MarkNeedUniversalFormToBeFullyRefreshedOnChildRemoved();
            FindParentToolInHierarchy<CardInfoTool>()?.RefreshFormCardInfo();
        }
    }

    // Its window

    UWData Look()
    {
        var tabs = new List<UWData.TabButtonSetup>();
        tabShelves.Clear();
        var offers = FirstOffers();
        Add("ui_tab_icon_star", offers, () => content?.ScrollTo(offers!, smooth: true, pulse: false));
        // Cards come first, then crates. With neither, the tab has no shelf and turns grey.
        Func<UIDeckShopWidget, UIShopShelf>? today = shop.availableTechs.Count > 0 ? static page => page.availableTechLayout
            : shop.availablePacks.Count > 0 ? static page => page.availablePacksLayout
            : null;
        Add("ui_icon_cards_shop_tab", today, () => content?.ScrollTo(today!, smooth: true));
        // Without this tab the later ones move up: minerals go from index 3 to 2, coins from 4 to
        // 3. Tabs are therefore found through tabShelves, not by fixed numbers.
        if (!Feature.PurchasesSwitchedOff)
            Add("ui_tab_icon_redmin", static page => page.redminsLayout, () => ShowMode(ShopMode.redmin, smooth: true));
        Add("ui_tab_icon_minerals", static page => page.mineralsLayout, () => ShowMode(ShopMode.minerals, smooth: true));
        Add("ui_tab_icon_coins", static page => page.coinsLayout, () => ShowMode(ShopMode.coins, smooth: true));
        return new() { TabButtons = tabs };

        void Add(string image, Func<UIDeckShopWidget, UIShopShelf>? shelf, Action open)
        {
            // Both lists grow together, and a tab without a shelf adds its null, because ChooseTab
            // uses a place in tabShelves as the index of the tab.
            tabShelves.Add(shelf);
            tabs.Add(new()
            {
                ImageId = image,
                GrayScale = shelf == null,
                Sound = SoundTags.Switcher,
                ClickedCallback = (_, _) =>
                {
                    // A grey tab can still be pressed and answers with a message. The return also
                    // keeps the callbacks from using a shelf that is null.
                    if (shelf == null)
                    {
                        ShowMessage(ShopStrings.EmptyShelf);
                        return;
                    }
                    open();
                    ChooseTab();
                },
            });
        }
    }

    void ChooseTab()
    {
        if (content.Alive() && window.Alive())
            window.TabIndex = content.InSight(tabShelves);
    }

    /// <summary>The uppermost shelf with something on it that won't stay; null without one.</summary>
    Func<UIDeckShopWidget, UIShopShelf>? FirstOffers() =>
        shop.newCardsOffers.Count > 0 ? static page => page.newCardOffersLayout
        : shop.epicCardOffers.Count > 0 ? static page => page.epicCardOffersLayout
        : shop.specialOffers.Count > 0 ? static page => page.specialOffersLayout
        : null;

    void SetupWindow(UIShopContentWidget page, UIFormUniversal window)
    {
        (content, this.window) = (page, window);
        window.SetFormTitle(ShopStrings.ShopTitle);
        Subscribe(window.FormOpenedEvent, () =>
        {
            isOpen = true;
            LetGoodsArrive();
        });
        Subscribe(window.OnFormCanvasEnableChangedEvent, page.CanvasEnableStateChanged);
        Subscribe(page.ShopItemsRefreshed, OnItemsRefreshed);
        Subscribe(page.deck.OnValueChanged, _ => ChooseTab());
        Subscribe(page.ItemClickEvent, OnItemClicked);
        Subscribe(page.SpecialOfferClickEvent, BuySpecialOffer);
        Subscribe(page.PackInfoClickEvent, ShowCrateOf);
        Subscribe(page.NewCardOfferClickEvent, BuyNewCard);
        Subscribe(page.NewCardOfferInfoEvent, row => ShowCard(row.Data!.CardCode));
        Subscribe(page.EpicCardOfferClickEvent, row => BuyInStore(row.Data!.Inapp, ShopDelivery.Of(row)));
        // Remembered so that this screen, and no other, closes when the guest's time is up.
        Subscribe(page.EpicCardOfferCardInfoClickEvent, row => guestInfo = ShowCard(row.Data!.CardCode));
        Subscribe(page.EpicCardOfferPackInfoClickEvent, row => guestInfo =
            Open(new ArenaPackInfoTool(View, PackOpenModeType.None, row.Data!.ChestCode, null, MiddleOf(row.Renderer))));
        Subscribe(page.EpicCardOfferTimerBecomeInThePastEvent, _ =>
        {
            // Another child screen stays open, and the renewal waits for it. Closing the guest's
            // own screen first spares the renewal that wait.
            if (guestInfo != null && ChildTool == guestInfo)
                RemoveChildTool();
            RefreshShop();
        });
        Subscribe(page.OfferEndedEvent, RefreshShop);
        // Comes last, so that the subscriptions above are in place when the page reports its
        // shelves as filled.
        page.RefreshDeck(shop);
    }

    void RefreshShop()
    {
        // One job is enough for many calls: it reads the goods only after its wait, so whatever
        // changed in the meantime is included.
        if (!JobHelper.is_running(renewal))
            renewal = Job.make(Renew());
    }

    IEnumerator<Wait?> Renew()
    {
        // Goods stay on their shelf until they have flown from there, and behind another screen nobody sees it.
        while (flying > 0 || ChildTool != null)
        {
            // Set during the wait, so that the filling that follows does not play the arrival of
            // the goods.
            isFamiliar = true;
            yield return null;
        }
        ShopShelves.FillShopData(shop);
        GetInvariantContentObject<UIShopContentWidget>((page, window) =>
        {
            // The tabs are built anew too, since a shelf may have run empty or received its first
            // goods.
            window?.SetupForInvariantContent(Look());
            page?.RefreshDeck(shop);
        });
    }

    void OnItemsRefreshed(UIDeckShopWidget page)
    {
        var manager = UIItemsAnimationsManager.get;
        // Whoever is still on his way arrives at once.
        manager.Clear();
        if (!isFamiliar)
        {
            foreach (var row in page.Arriving)
                manager.Register(row);
            // Rows are registered first, then hidden, then played. If the window is not open yet,
            // they stay hidden until FormOpenedEvent lets them arrive.
            manager.HideAll();
            // While the window is still on its way, they wait.
            if (isOpen)
                LetGoodsArrive();
        }
        // The flag holds for a single filling. The next one shows the arrival again, unless
        // something sets it anew.
        isFamiliar = false;
        if (!isFilled)
        {
            // Has to be set before the call, or ShowMode would return at once. Later fillings
            // leave the player where he has scrolled to.
            isFilled = true;
            ShowMode(mode, smooth: false);
        }
        ChooseTab();
    }

    static void LetGoodsArrive() => UIItemsAnimationsManager.get.PlayAnimations(
        UIFormUniversal.ITEMS_APPEARANCE_START_ANIMATIONS_DELAY, UIFormUniversal.SHOP_ITEMS_APPEARANCE_ANIMATIONS_INTERVAL);

    void OnStatsChanged() => statsWereChanged = true;

    CardInfoTool ShowCard(int code) => Open(new CardInfoTool(View, code, 1));

    void ShowCrateOf(UISpecialOffersWidget row)
    {
        Open(new ArenaPackInfoTool(View, PackOpenModeType.NoOptionalButton, row.Data!.offer_items[OfferType.vorrak_packs], null, MiddleOf(row.renderer)));
        // Noted only after Open. If opening closes an earlier child, OnChildRemoved clears this
        // field, and it must not wipe out the new row.
        emptied = row;
        row.HidePack();
    }

    static Vector2 MiddleOf(Component widget) => widget.Object.Get<UIRect>()!.MiddleOnScreen();

    // Buying

    void OnItemClicked(UIScrollItem row)
    {
        var ware = (ArenaShopData)row.ScrollItemData!;
        switch (ware.Type)
        {
            case ShopType.Pack:
                Open(new ArenaPackInfoTool(View, PackOpenModeType.BuyForRedmin, ware.Code, ware.Id, ware.ScreenPointOnClick!.Value));
                break;
            case ShopType.Technology:
                Open(new ArenaBuyTechTool(View, ware.Code));
                break;
            case ShopType.Minerals:
                BuyBundle(new VorrakBuyMineralsAction(Rules, ware.Code), ResourceType.minerals, new(RewardType.minerals, row),
                    (action, bought, refused) => this.ExecuteBuyMineralsFromShopWithPrompt(action, bought, actionFailedCallback: refused));
                break;
            case ShopType.Coins:
                BuyBundle(new VorrakBuyCoinsAction(Rules, ware.Code), ResourceType.coins, new(RewardType.coins, row),
                    (action, bought, refused) => this.ExecuteBuyCoinsFromShopWithPrompt(action, bought, actionFailedCallback: refused));
                break;
            // Once a day: what is asked once in all is one press away for ever.
            case ShopType.Redmins when Payments.get.Store.GivesAway && !LibModel.Instance.Ours.HasTakenGlintsToday:
                // The guarded case has to stand before the plain one, which would otherwise take
                // these packs too.
                AddMessageBoxTool(
                    box =>
                    {
                        box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, ShopStrings.RedminLayout, ShopStrings.SkipAheadQuestion);
                        box.BeginsWithNo = true;
                    },
                    yes: _ => BuyInStore(ware.Code, new(RewardType.redmin, row)));
                break;
            case ShopType.Redmins:
                BuyInStore(ware.Code, new(RewardType.redmin, row));
                break;
        }
    }

    void BuyBundle<T>(T action, ResourceType resource, ShopDelivery goods, Action<T, Action<object?>, Action> buy) where T : ActionBase
    {
        // A trial run, so that a reached limit is told before any prompt appears. Other errors do
        // not stop here and are left to the purchase itself.
        action.TryOut();
        if (ActionBase.ErrorCode(action.GetFirstError()) == ActionsErrorsCodes.LimitHasBeenReached)
        {
            ShowMessage(action.Result);
            return;
        }
        // The first function starts the purchase and passes on its two outcomes, the second hands
        // over the goods. It reads action.Changes only when it runs, after the purchase has gone
        // through.
        this.HandOver((paid, refused) => buy(action, _ => paid(), refused), () =>
        {
            Deliver(goods, action.Changes);
            StatUtils.get.statEarnVirtualCurrency(resource.ToString(), action.ResourceDiff(resource.ToString(), dry: false));
        });
    }

    void BuySpecialOffer(UISpecialOffersWidget row)
    {
        if (!ArenaPackInfoTool.CanBeOpen())
            return;
        // Both are taken from the row before anything is paid, because the shelves may be filled
        // anew before the answer comes.
        var (offer, goods) = (row.Data!, ShopDelivery.Of(row));
        // A price in currency is paid through the store and identified by the offer's code. Any
        // other price is paid by an action within the game.
        if (offer.cost.Type == ResourceType.currency)
        {
            BuyInStore(offer.code, goods);
            return;
        }
        var action = new VorrakBuySpecialOfferNotIAPAction(Rules, offer.code);
        this.HandOver((paid, refused) => this.ExecuteBuySpecialItemWithPrompt(action, _ => paid(), actionFailedCallback: refused),
            () => Deliver(goods, action.Changes));
    }

    void BuyNewCard(UINewCardOfferWidget row)
    {
        // The place of the last icon is noted before the prompt; the card's presentation starts
        // from it after payment.
        var (code, place) = (row.Data!.CardCode, row.Icons[^1].Object.Position);
        var action = new VorrakBuyNewCardOfferAction(Rules, code);
        this.ExecuteBuyNewCardOfferWithPrompt(action, _ =>
        {
            CardPresentation.Show(this, code, action, place, null);
            // The card has its own presentation, so the delivery names no goods. The call is there
            // to renew the shelves.
            Deliver(new(), action.Changes);
        });
    }

    void BuyInStore(int code, ShopDelivery goods)
    {
        // There is room for one purchase only. A second tap while the store has yet to answer must
        // not replace the goods that the first one will deliver.
        if (BuyRedminSubscribed)
            return;
        // Goods and subscription have to be ready before the store is asked, since AfterBuyRedmin
        // relies on both.
        purchase = goods;
        SubscribeBuyRedmin();
        BuyRedminHelper.BuyRedmin(code);
    }

    public override void AfterBuyRedmin(bool success, string error, string user_error_code, Changes? credited)
    {
        base.AfterBuyRedmin(success, error, user_error_code, credited);
        // BuyInStore has set the goods before subscribing. After a failure nothing is delivered
        // and the shelves are not renewed from here.
        if (success)
            Deliver(purchase!, credited);
    }

    /// <summary>A crate opens, currencies fly into the bar. Then the shelves are as they are now.</summary>
    void Deliver(ShopDelivery goods, Changes? credited)
    {
        // Code 0 means that there is no crate. Otherwise the contents are kept, to decide below
        // whether the currencies fly from the shelf as well.
        var inside = goods.Crate == 0 ? null : this.ShowCrate(credited, packId: null, goods.CrateFrom, goods.Crate);
        // The crate lets its own riches fly.
        if (View?.ResourcesTool is { } bar && (goods.FliesBesideCrate || !PackContentData.ContainsAnimatableRewards(inside)))
            foreach (var (type, from) in goods.Flights)
            {
                // Counted before the flight starts, so that one landing at once brings the count
                // back to 0 and not below. Renew waits for that 0.
                flying++;
                content?.LockTouches();
                bar.AnimateReward(type, from, ShopDelivery.Icons, Land);
            }
        // Set before the refresh, so that the renewed shelves simply appear after a purchase.
        isFamiliar = true;
        RefreshShop();
    }

    void Land()
    {
        // Of three flights, only the third to land brings the count to 0 and frees the page. While
        // the tool is being destroyed the count still falls, but the page is left alone.
        if (--flying == 0 && !IsDestroying)
            content?.UnlockTouches();
    }
}
