/*
 * Exercises the shop's shelves, tabs, offers and sales, first on a form by itself and then in a
 * running game. ShopTests writes its goods into the model with Have, opens the shop with Open and
 * reads the results from Page and Sale, which look up the widgets shown at that moment. Changes to
 * the model show at once, but forms need Settle to catch up, so some checks stand on purpose
 * before it. FirstPurchasesTests goes through whole purchases, including a new start to see that
 * they last.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Marigold's shelves, for a player in the first arena.</summary>
public sealed class ShopTests : FormTest
{
    /// <summary>
    /// The first three are codes of cards; Day is in seconds, like the "till" of an offer.
    /// </summary>
    const int Whirls = 150003, Porter = 150001, Courier = 150017, Day = 86400;

    public ShopTests()
    {
        Rules.Model.world = Rules.Model.our_world = StartingWorld.Make(Rules.Config, 1);
        // Two copies for sale and none for sale: the shelf thus begins with one card on offer and
        // one sold out.
        Have("vx_tech_shop", $"{Whirls}", ("code", Whirls), ("count", 2));
        Have("vx_tech_shop", $"{Porter}", ("code", Porter), ("count", 0));
    }

    static RulesContext Rules => RulesContext.Client;

    static UIDeckShopWidget Page => Scene.First<UIDeckShopWidget>()!;

    static UIFormBuyTech? Sale => Shown<UIFormBuyTech>();

    [Fact]
    public void Cards_hop_off_their_shelf_until_none_is_left()
    {
        var shop = Open();
        Assert.Equal([(true, false), (false, true)], Cards());
        Click(Page.availableTechLayout.Rows.First().Object);
        Settle();
        Assert.Equal(("2 left", "Buy 2 cards"), (Sale!.CardsLeftCounter.text, Sale.BySomeCardsLabel.text));
        Buy();
        // Checked before Settle: the copy has left the shelf in the model while the cards are
        // still flying.
        Assert.Equal((1, true), (Left(), Sale!.PlayCardsAnimationIsRunning));
        Settle();
        Assert.Equal("1 left", Sale!.CardsLeftCounter.text);

        // With this one there are enough to raise the card, which is worth a presentation.
        Buy();
        // The last copy is followed by a presentation, so the usual flight of cards must not run.
        Assert.Equal((0, false), (Left(), Sale!.PlayCardsAnimationIsRunning));
        Settle();
        Assert.Equal("Ready to rise!", Shown<UIFormCardsDiscovered>()!.UpText.text);
        Until(() => Shown<UIFormCardsDiscovered>() == null);
        Settle();
        Settle();
        Assert.Null(Sale);
        // The shop is built anew, so the sold-out card must now come from the model and not from
        // the widget that was just changed.
        shop.Destroy();
        Settle();
        Open();
        Assert.Equal([(false, true), (false, true)], Cards());
        Assert.All(Page.availableTechLayout.Rows, row => Assert.Equal(1, row.AppearanceController!.AlpaGroup.Alpha));

        static void Buy() => Click(Sale!.ByOneCardLabel.Object.GetAbove<UISelectableItem>()!.Object);

        static int Left() => Rules.Model.GetFromOurWorldNoDry("vx_tech_shop", $"{Whirls}", "count");

        // Gives two marks for a card, read from its widget: whether its tag is shown, and whether
        // it says that it is sold out.
        static IEnumerable<(bool ForSale, bool SoldOut)> Cards() => Page.availableTechLayout.Rows.Cast<UIArenaShopTechWidget>()
            .Select(card => (card.Tag.Active, card.WhyLockedText is { Works: true, text: "Sold out" }));
    }

    [Fact]
    public void A_card_that_lacks_one_copy_in_all_is_sold_once()
    {
        Have("vx_tech_shop", $"{Whirls}", ("count", 6));
        // At 2099 copies only one more is of use, so the button for several must be off although
        // the shelf has 6.
        Have("vx_techs", $"{Whirls}", ("level", 16), ("count", 2099));
        new ArenaBuyTechTool(null, Whirls).SetupTool();
        Settle();
        Assert.False(Sale!.BuySomeCards.Works);
        Click(Sale!.ByOneCardLabel.Object.GetAbove<UISelectableItem>()!.Object);
        Until(static () => Shown<UIFormCardsDiscovered>() != null);
        Until(static () => Shown<UIFormCardsDiscovered>() == null);
        Settle();
        Settle();
        // The sale closes by itself after that one copy, with 5 still on the shelf.
        Assert.Null(Sale);
    }

    [Fact]
    public void Whoever_buys_several_cards_gets_as_many_as_he_has_read()
    {
        Have("vx_tech_shop", $"{Whirls}", ("count", 10));
        Have("vx_techs", $"{Whirls}", ("level", 1), ("count", 3));
        new ArenaBuyTechTool(null, Whirls).SetupTool();
        Settle();
        // The label is the promise: 6 of the 10, which brings the 3 owned to 9.
        Assert.Equal("Buy 6 cards", Sale!.BySomeCardsLabel.text);
        Click(Sale.BuySomeCards.Object);
        // He has pressed twice.
        Click(Sale.BuySomeCards.Object);
        // The second press came before the form had settled and must not count; otherwise more
        // than 9 would be owned.
        Assert.Equal(9, Rules.Cards.GetCardsCountFromOurWorld(Whirls));
        Settle();
        Assert.Equal("Buy 4 cards", Sale.BySomeCardsLabel.text);
        // At midnight there are more.
        Have("vx_tech_shop", $"{Whirls}", ("count", 20));
        Click(Sale.BuySomeCards.Object);
        // The shelf has grown to 20, but the label still read 4, so 9 becomes 13 and no more.
        Assert.Equal(13, Rules.Cards.GetCardsCountFromOurWorld(Whirls));
    }

    [Fact]
    public void Opened_on_a_slow_machine_it_has_all_goods_and_begins_at_the_wanted_shelf()
    {
        // Stands for the slow machine during the first opening. It is set back to 1 before the
        // second, whose goods serve as the measure.
        Clock.AwaitedShare = 0;
        var shop = new ArenaShopTool(null, ShopMode.coins);
        shop.SetupTool();
        // The rows arrive over time, so the page counts as open only once the wanted shelf has
        // some and it is fully visible.
        Until(static () => Scene.First<UIDeckShopWidget>() != null && Page.coinsLayout.Rows.Any() && Page.Object.Get<CanvasGroup>() is { Alpha: 1 });
        Settle();
        Settle();
        Assert.All(Page.Arriving, row => Assert.Equal(1, row.AppearanceController!.AlpaGroup.Alpha));
        Assert.InRange(PlaceOf(Page.coinsLayout.Object).Y, 0, Window.Height);
        var slowly = Goods();
        Clock.AwaitedShare = 1;
        shop.Destroy();
        Settle();
        Open();
        Assert.Equal(Goods(), slowly);

        // Names the shelf along with the goods, so that a thing on the wrong shelf or out of order
        // is noticed too.
        static List<string> Goods() => [.. Page.Arriving.Select(static row => $"{row.Object.Parent!.Parent!.Name}: {row.ScrollItemData!.Name}")];
    }

    [Fact]
    public void The_tab_is_chosen_whose_shelf_the_player_looks_at()
    {
        Open();
        var window = Shown<UIFormUniversal>()!;
        var chosen = new List<int> { window.TabIndex };
        // The last two shelves are in sight together, and neither comes to the top.
        foreach (var tab in (ReadOnlySpan<int>)[4, 3])
        {
            Click(window.TabButtons[tab].Object);
            Settle();
            chosen.Add(window.TabIndex);
        }
        var deck = Page.Object.GetAbove<UIDeck>()!;
        // A turn of the wheel far up must bring the choice back to tab 1, without a click on a
        // tab.
        deck.scrollRect.OnWheel(new() { Wheel = new(0, 100) });
        Settle();
        chosen.Add(window.TabIndex);
        // This choice is not noted down. It only leads away from the top, since otherwise the last
        // 1 would prove nothing.
        Click(window.TabButtons[4].Object);
        Settle();
        // By its bar, back to the top
        deck.scrollRect.Reach(1, 1);
        Settle();
        chosen.Add(window.TabIndex);
        Assert.Equal([1, 4, 3, 1, 1], chosen);
    }

    [Fact]
    public void The_tab_of_an_empty_shelf_says_so()
    {
        Open();
        Click(Shown<UIFormUniversal>()!.TabButtons[0].Object);
        Settle();
        Assert.Contains(Shown<UIFormMessages>()!.Object.Childrens(), static one => one.Get<UITextMessage>()?.message == GlobalConstants.ShopStrings.EmptyShelf);
    }

    [Fact]
    public void The_bar_waits_for_a_purchase_no_longer_than_the_player_thinks_of_it()
    {
        var shop = Open();
        shop.ShowMode(ShopMode.minerals, smooth: false);
        Settle();
        Click(Page.mineralsLayout.Rows.First().Object);
        Settle();
        // Choosing a pack holds the bar back even before the purchase is confirmed.
        Assert.True(BarHold.IsAny);
        shop.RemoveChildTool();
        // There is no Settle in between: the hold must end together with the question, not when
        // its form has faded.
        Assert.False(BarHold.IsAny);
    }

    [Theory]
    [InlineData(99, 100)]
    [InlineData(100, 330)]
    [InlineData(9000, 4000)]
    public void Whoever_lacks_Glints_is_led_to_the_pack_that_covers_them(int missing, int pack)
    {
        var screen = new EmptyTool();
        screen.AddArenaShopChildTool(ShopMode.redmin, new(missing, ResourceType.redmin));
        Settle();
        var shown = Page.redminsLayout.Rows.Cast<UIArenaShopRedminWidget>().Single(row => row.Selected);
        Assert.Equal(pack, shown.Data!.Amount);
        Assert.InRange(PlaceOf(shown.Object).Y, 0, Window.Height);

        // Sent there again, he stays in the same shop.
        var shop = screen.ChildTool!;
        shop.AddArenaShopChildTool(ShopMode.minerals);
        Until(() => PlaceOf(Page.mineralsLayout.Object).Y < Window.Height && PlaceOf(Page.mineralsLayout.Object).Y > 0);
        // The shop has moved to another shelf instead of opening a second shop on top of itself.
        Assert.Equal((shop, null), (screen.ChildTool, shop.ChildTool));

        // Who has a dialog over the shop comes back to that.
        var dialog = shop.Open(new EmptyTool());
        dialog.AddArenaShopChildTool(ShopMode.redmin);
        Settle();
        // Here a dialog lies between, so a shop of its own is opened above it. Closing that must
        // leave the dialog and the first shop as they were.
        Assert.IsType<ArenaShopTool>(dialog.ChildTool);
        dialog.RemoveChildTool();
        Settle();
        Assert.Equal((dialog, true), (shop.ChildTool, Page.Works));
    }

    /// <summary>Only testers have a store that sells.</summary>
    [Fact]
    public void Whoever_lacks_Glints_on_a_page_of_the_shop_comes_back_to_the_shop_for_them()
    {
        // The shop is offered as a way out only with a store that sells, so one is set before the
        // question is raised.
        Payments.get.Store = new Payments_Impl_Android(new PracticeStore());
        var shop = Open();
        shop.Open(new EmptyTool()).ShowBuySpiceDialog(new(99, ResourceType.redmin));
        Settle();
        Assert.Equal("Enter shop", Shown<UIFormMessageBox>()!.YesButtonCounter.Object.GetBelow<WzText>()!.text);
        Click(Shown<UIFormMessageBox>()!.ButtonYes.Object);
        Settle();
        // The page over the shop has closed, and the shop beneath is the same one, still alive.
        Assert.Equal((false, null), (shop.IsDestroying, shop.ChildTool));
        Assert.Equal(100, Page.redminsLayout.Rows.Cast<UIArenaShopRedminWidget>().Single(row => row.Selected).Data!.Amount);
    }

    [Fact]
    public void An_offer_leaves_when_its_time_is_over()
    {
        // No second passes on a busy machine until the shop is open.
        var now = Rules.ServerTime();
        Rules.ServerTime = () => now;
        // One offer ends in 2 seconds, the other in a day, so the leap of 3000 milliseconds below
        // ends only the first.
        Have("special_offers", "1", ("code", 101), ("till", Rules.ServerTimeSec + 2));
        Have("new_card_offers", $"{Courier}", ("code", Courier), ("offer_code", 2), ("till", Rules.ServerTimeSec + Day));
        Open();
        var hamper = (UISpecialOffersWidget)Page.specialOffersLayout.Rows.Single();
        Assert.Equal(("Welcome Hamper", "100 Glints", false), (hamper.ItemName.text, hamper.RedminCounter.text, hamper.MultiplyText.Object.Parent!.Active));
        now += 3000;
        Until(static () => !Page.specialOffersLayout.Object.Active);
        Assert.Equal("x6", ((UINewCardOfferWidget)Page.newCardOffersLayout.Rows.Single()).CardsCountText.text);
    }

    [Fact]
    public void On_Wednesdays_packs_say_what_they_really_pay()
    {
        Have("user", "other", ("bonus_redmin_end_at", Rules.ServerTimeSec + Day));
        // The bonus is in percent and is added to the amount itself: 100 becomes 120 and 330
        // becomes 396, while the percentage shown stays 0.
        Have("user", "bonus_redmin", ("bonus_value", 20));
        var shop = new ShopData();
        ShopBundles.AddShopRedmin(shop);
        // What is given away needs no praise.
        Assert.Equal([(120, 0), (396, 0), (840, 0), (1800, 0), (4800, 0)], shop.redmins.Select(pack => (pack.Amount, pack.PlusPercentsAmount)));
    }

    /// <summary>
    /// Opens the shop without a parent and returns it once its form has come to rest, so that a
    /// test can destroy it or open something above it.
    /// </summary>
    static ArenaShopTool Open()
    {
        var shop = new ArenaShopTool(null);
        shop.SetupTool();
        Settle();
        Settle();
        return shop;
    }

    static void Have(string section, string thing, params ReadOnlySpan<(string Name, int Value)> values)
    {
        // The values are set together and committed once, so the code under test does not see half
        // an entry.
        foreach (var (name, value) in values)
            Rules.Model.Set(section, thing, name, value);
        Rules.Model.Commit(clear: true, saveChangesToApply: false);
    }
}

/// <summary>The shop in the whole game.</summary>
public sealed class FirstPurchasesTests : StartedGameTest
{
    [Fact]
    public void Whoever_shops_over_a_question_sees_what_he_has_and_then_lacks_nothing()
    {
        const int Whirls = 150003;
        StartGame();
        // There are cards enough to raise level 5, but not the Brass for it; that is what brings
        // up the first question.
        ComeBackWith(($"$.vx_techs.{Whirls}", """json('{"level": 5, "count": 45}')"""));
        var view = App.get.VorrakBuilderMapView!;
        view.ActiveTool!.Open(new CardInfoTool(view, Whirls, 5, showUseUpgradeButtons: UIFormCardInfo.ButtonsVisibility.Upgrade) { RaisesAtOnce = true });
        var missing = Question(behind: null);
        Click(Scene.First<UIFormResources>()!.MineralsPlusButton.Object);
        Await(static () => Scene.First<UIDeckShopWidget>() is { } page && page.mineralsLayout.Rows.Any(), 0.05);
        Frames(30, 0.05);
        Click(Scene.First<UIDeckShopWidget>()!.mineralsLayout.Rows.First().Object);
        // The question about the purchase lies over the first one, which must be passed over here
        // or the wrong box would be answered.
        Click(Question(behind: missing).ButtonYes.Object);
        Await(static () => Scene.First<UIFormResources>() is { MineralsCounter.CounterValue: 2100, RedminsCounter.CounterValue: 10 }, 0.05);
        view.ActiveTool!.FindToolInHierarchy<ArenaShopTool>()!.Destroy();
        Frames(30, 0.05);
        // The first question has waited beneath the shop. With 2100 Brass its answer can now go
        // through: the raise costs 450 and asks for nothing more.
        Click(missing.ButtonYes.Object);
        Await(static () => Rules.Cards.GetCardLevelFromOurWorld(Whirls) == 6, 0.05);
        Assert.Equal((2100 - 450, 10), (Rules.Model.VorrakMinerals, Rules.Model.VorrakRedmin));

        // Finds a box at rest other than the one given. The first box in the scene would not do,
        // since two can be open at once; the list is emptied on each try so that boxes from an
        // earlier one do not linger.
        static UIFormMessageBox Question(UIFormMessageBox? behind)
        {
            var all = new List<UIFormMessageBox>();
            Await(() =>
            {
                all.Clear();
                foreach (var root in Scene.Roots)
                    root.GetAllBelow(all);
                all.RemoveAll(one => one == behind || !one.IsIdleState());
                return all.Count > 0;
            }, 0.05);
            Frames(20, 0.05);
            return all[0];
        }
    }

    [Fact]
    public void What_was_bought_is_owned_after_the_next_start()
    {
        StartGame();
        PressGlints();
        // He has thought better of it.
        Assert.Equal(GlobalConstants.ShopStrings.SkipAheadQuestion, Question()!.MessageText.text);
        Click(Question()!.ButtonNo.Object);
        Await(static () => Question() == null, 0.05);
        // Declining leaves the 50 Glints of the start; accepting the same pack below adds 100.
        Assert.Equal(50, Rules.Model.VorrakRedmin);
        Click(Scene.First<UIDeckShopWidget>()!.redminsLayout.Rows.First().Object);
        Await(static () => Question()?.IsIdleState() == true, 0.05);
        Click(Question()!.ButtonYes.Object);
        Await(() => Rules.Model.VorrakRedmin == 150, 0.05);
        // It has flown there.
        Await(() => Scene.First<UIFormResources>()!.RedminsCounter.CounterValue == 150 && !Scene.First<UIShopContentWidget>()!.locker.Active, 0.05);

        var card = Scene.First<UIDeckShopWidget>()!.availableTechLayout.Rows.First().Object.Get<UIArenaShopTechWidget>()!;
        // The price is taken off beforehand, so that Brass, Glints and copies can be compared as
        // one after the purchase and again after the new start.
        var (code, brass) = (card.Data!.Code, Rules.Model.VorrakMinerals - card.Data.Cost.Value);
        var count = Rules.Cards.GetCardsCountFromOurWorld(code);
        card.OnItemClick();
        Await(() => Scene.First<UIFormBuyTech>()?.IsIdleState() == true, 0.05);
        Click(Scene.First<UIFormBuyTech>()!.ByOneCardLabel.Object.GetAbove<UISelectableItem>()!.Object);
        Await(() => Owned() == (150, brass, count + 1), 0.05);
        Frames(10, 0.05);
        Network.End();

        StartGame();
        Assert.Equal((150, brass, count + 1), Owned());
        // He has been asked before.
        PressGlints();
        // No question is answered this time: 150 becomes 250 by the press alone, so the earlier
        // consent has also lasted.
        Await(() => Rules.Model.VorrakRedmin == 250, 0.05);
        Network.End();

        static UIFormMessageBox? Question() => Scene.First<UIFormMessageBox>();

        static void PressGlints()
        {
            Assert.False(Scene.First<UIFormResources>()!.RedminsPlusButton.Works);
            // The plus button of the bar does not work for Glints here, so the shop is opened
            // through the active tool.
            App.get.VorrakBuilderMapView!.ActiveTool!.AddArenaShopChildTool(ShopMode.redmin);
            Await(static () => Scene.First<UIDeckShopWidget>() is { } page && page.redminsLayout.Rows.Any(), 0.05);
            Frames(30, 0.05);
            Click(Scene.First<UIDeckShopWidget>()!.redminsLayout.Rows.First().Object);
            Frames(30, 0.05);
        }

        (int Glints, int Brass, int Cards) Owned() =>
            (Rules.Model.VorrakRedmin, Rules.Model.VorrakMinerals, Rules.Cards.GetCardsCountFromOurWorld(code));
    }
}
