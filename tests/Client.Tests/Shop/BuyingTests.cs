/*
 * Follows a purchase from the press on a price to the goods, with a small world set up in the
 * constructor and an empty tool as the screen that asks. Have writes a value into the model, Raise
 * starts an upgrade that costs more Brass than there is, and Box finds the question that comes up.
 * Callbacks add words to heard, so the tests can see that whoever started a purchase is told of
 * its end exactly once. Owned reads level, Brass and Glints together, which shows whether goods
 * and payment went hand in hand. SlowStore takes the place of the real store where a test must
 * choose when the answer comes.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>What happens between a press on a price and the goods.</summary>
public sealed class BuyingTests : FormTest
{
    const int Whirls = 150003;

    readonly EmptyTool screen = new();
    readonly List<string> heard = [];

    /// <summary>
    /// xUnit makes a new object for each test, so each begins with 50 Glints, 100 Brass and level 5
    /// with 45 cards. The raise costs 450 Brass, so 350 are missing.
    /// </summary>
    public BuyingTests()
    {
        Rules.Model.world = Rules.Model.our_world = StartingWorld.Make(Rules.Config, 1);
        Have("user", "stats", "redmin", 50);
        Have("user", "stats", "minerals", 100);
        Have("vx_techs", $"{Whirls}", "level", 5);
        Have("vx_techs", $"{Whirls}", "count", 45);
    }

    static RulesContext Rules => RulesContext.Client;

    static (int Level, int Brass, int Glints) Owned =>
        (Rules.Model.GetFromOurWorldNoDry("vx_techs", $"{Whirls}", "level"), Rules.Model.VorrakMinerals, Rules.Model.VorrakRedmin);

    /// <summary>
    /// Lets the screen settle before it looks, so a box that is still closing is not found. Null
    /// means that no question stands.
    /// </summary>
    static UIFormMessageBox? Box
    {
        get
        {
            Settle();
            return Shown<UIFormMessageBox>();
        }
    }

    [Theory]
    [InlineData(false, 0, 50 - 8)] // just what is missing
    [InlineData(true, 100 + 2000 - 450, 50 - 40)] // a bundle
    public void Whoever_is_short_of_Brass_buys_some_and_the_raise_follows(bool bundle, int brass, int glints)
    {
        Raise();
        Assert.Equal("350 Brass missing", Box!.TitleText.text);
        // Either way the missing Brass is paid in Glints: 8 for exactly 350, which leaves no
        // Brass, or 40 for a bundle of 2000, which leaves 1650 after the raise.
        Click(bundle ? Scene.First<UIMineralsOfferWidget>()!.Items[0].Object.GetBelow<UISelectableItem>()!.Object : Box.ButtonYes.Object);
        Assert.Equal((6, brass, glints), Owned);
        // The 7 given to Raise comes back unchanged, which shows that the first request goes on
        // after the purchase instead of a new one being started.
        Assert.Equal(["done 7"], heard);
        Assert.Equal((null, null, false), (Box, screen.ChildTool, UIFormResources.lockUpdateResources));
    }

    [Fact]
    public void Whoever_has_got_enough_meanwhile_is_sold_nothing()
    {
        var raise = new VorrakUpgradeTechAction(Rules, Whirls);
        // The action has to be tried first, since the trial finds out what is missing and the
        // question is built from that.
        raise.TryOut();
        screen.BuyWhatIsMissing(raise, bought: () => heard.Add("may go on"));
        Assert.Equal("350 Brass missing", Box!.TitleText.text);
        // The Brass arrives while the question stands. The press must then sell nothing and leave
        // all 450, but still call bought, so that the caller can go on. The level stays at 5
        // because this call only covers the shortage.
        Have("user", "stats", "minerals", 450);
        Click(Box.ButtonYes.Object);
        Assert.Equal((5, 450, 50), Owned);
        Assert.Equal(["may go on"], heard);
    }

    /// <summary>The shelf has 100 Cogs for 60 Glints, and just what is missing costs a Glint for each.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(50, true)]
    public void Nobody_is_asked_to_pay_more_for_less(int cogs, bool justWhatIsMissing)
    {
        Have("vx_pack_shop", "1", "code", 107);
        Have("vx_pack_shop", "1", "count", 1);
        Have("vx_pack_shop", "1", "price", 100);
        Have("user", "stats", "coins", cogs);
        screen.ExecuteBuyPackFromShopWithPrompt(new(Rules, "1"));
        // Without Cogs all 100 are missing and would cost 100 Glints, more than the 60 of the
        // whole heap, so the button is off. With 50 in hand the other 50 cost 50 Glints, and it is
        // on.
        Assert.Equal(justWhatIsMissing, Box!.ButtonYes.Works);
        Assert.Equal([100, 1000], Scene.First<UICoinsOfferWidget>()!.Items.Where(heap => heap.Works).Select(heap => heap.Data!.Amount));
    }

    [Fact]
    public void The_bar_counts_no_purchase_before_it_flies()
    {
        var waits = false;
        // The payment succeeds at once here. The bar must be held while the goods are delivered,
        // or it would jump to the new figures before the icons fly, and the hold must be gone
        // afterwards.
        screen.HandOver((paid, _) => paid(), deliver: () => waits = BarHold.IsAny);
        Assert.Equal((true, false), (waits, BarHold.IsAny));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_presses_twice_is_asked_all_the_same(bool byFinger)
    {
        Settle();
        var middle = new Vector2(Window.Width / 2f, Window.Height / 2f);
        Press(middle);
        // The finger has gone by then, and a mouse trembles on the desk.
        Feed(InputEvent.Move(default));
        // The question opens right after the first press, so the second press of a quick double
        // lands on its price.
        screen.ExecuteBuyMineralsFromShopWithPrompt(new(Rules, 1));
        Until(() => Shown<UIFormMessageBox>()?.IsIdleState() == true);
        // The question has come up under his hand.
        var price = Shown<UIFormMessageBox>()!.ButtonYes.Object;
        // The rest of the test means something only if the price really lies under the first
        // press, so this is checked first, within a twentieth of the window's height.
        Assert.InRange(Vector2.Distance(middle, PlaceOf(price)), 0, Window.Height * 0.05);
        // This press counts as the second half of the double and must not buy. The one after
        // Settle is a new decision and costs 40 of the 50 Glints.
        Press(PlaceOf(price));
        Settle();
        Assert.Equal(50, Owned.Glints);
        Press(PlaceOf(price));
        Settle();
        Assert.Equal(10, Owned.Glints);

        // A finger comes and goes as touch events, and a mouse as a click; the guard against
        // double presses has to know both.
        void Press(Vector2 at)
        {
            if (byFinger)
                Feed(InputEvent.TouchBegan(0, at), InputEvent.TouchEnded(0, at));
            else
                Click(at);
        }
    }

    /// <summary>Single cards are bought as fast as he taps, until there is no Brass left.</summary>
    [Fact]
    public void Whoever_goes_on_tapping_buys_nothing_for_Glints()
    {
        Have("vx_tech_shop", $"{Whirls}", "code", Whirls);
        Have("vx_tech_shop", $"{Whirls}", "count", 40);
        // A card costs 5 Brass, so 10 pay for two of them; the other taps must neither buy more
        // nor touch the Glints.
        Have("user", "stats", "minerals", 10);
        new ArenaBuyTechTool(null, Whirls).SetupTool();
        Settle();
        // There the question will have its own price.
        var sale = Shown<UIFormBuyTech>()!;
        var place = PlaceOf(sale.ByOneCardLabel.Object.GetAbove<UISelectableItem>()!.Object) + new Vector2(70, 0);
        for (var i = 0; i < 20; i++)
        {
            // Twenty taps, 12 frames apart at 60 a second, come every fifth of a second. Some of
            // them meet the question about missing Brass while it opens under the same place.
            Click(place);
            Frames(12, 1 / 60.0);
        }
        Assert.Equal((0, 50), (Owned.Brass, Owned.Glints));
        Assert.Equal("5 Brass missing", Box!.TitleText.text);
        // Once the taps have paused and the question has settled, a press on the same place is
        // meant for it: 5 Brass are bought for 1 Glint.
        Click(place);
        Assert.Equal(49, Owned.Glints);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_is_short_of_Glints_is_led_to_a_shop_that_sells_them_once(bool entersShop)
    {
        Payments.get.Store = new SlowStore();
        // The 350 Brass cost 8 Glints, so with 3 in hand 5 are missing and a second question
        // follows the first.
        Have("user", "stats", "redmin", 3);
        Raise();
        Click(Box!.ButtonYes.Object);
        Assert.Equal("5 Glints missing", Box!.TitleText.text);
        Click(entersShop ? Box.ButtonYes.Object : Box.ButtonCloseLayout.GetBelow<UISelectableItem>()!.Object);
        // Going to the shop also ends the raise: it is told as failed, once, and does not wait for
        // Glints that may never be bought.
        Assert.Equal(["failed"], heard);
        Assert.Equal((5, 100, 3), Owned);
        Assert.Null(Box);
    }

    [Fact]
    public void Whoever_is_short_of_Glints_hears_what_pays_in_them()
    {
        Have("user", "stats", "redmin", 3);
        Raise();
        Click(Box!.ButtonYes.Object);
        Assert.Equal("5 Glints missing", Box!.TitleText.text);
        // With the store the tests start with, the question offers no packs of Glints. Pressing
        // yes must then just close everything and report the failure, without leaving a tool
        // behind.
        Assert.Null(Scene.First<UIBuyRedminsWidget>());
        Click(Box.ButtonYes.Object);
        Assert.Equal((null, null, 3), (Box, screen.ChildTool, Owned.Glints));
        Assert.Equal(["failed"], heard);
    }

    /// <summary>The offer may end while the question stands, or become dearer.</summary>
    [Theory]
    [InlineData("count", 0)]
    [InlineData("price", 45)]
    public void What_is_no_longer_sold_as_it_was_agreed_to_is_not_bought(string name, int value)
    {
        Have("vx_pack_shop", "1", "code", 4);
        Have("vx_pack_shop", "1", "count", 1);
        Have("vx_pack_shop", "1", "price", 40);
        Buy();
        Assert.Equal("Buy the Gala Crate?", Box!.MessageText.text);
        // The offer changes between the question and the answer. Even at 45 the player could pay
        // with his 50 Glints, so the purchase fails because the price is not the one he agreed to,
        // and not for want of Glints.
        Have("vx_pack_shop", "1", name, value);
        Click(Box.ButtonYes.Object);
        Assert.Equal(["failed"], heard);
        Assert.Equal((null, 50), (Box, Owned.Glints));

        // What nobody sells is not asked about.
        Have("vx_pack_shop", "1", "count", 0);
        Buy();
        Assert.Null(Box);
        // A pack that is not on sale fails at once, and its caller is told although no question
        // was shown.
        Assert.Equal(["failed", "failed"], heard);

        void Buy() => screen.ExecuteBuyPackFromShopWithPrompt(new(Rules, "1"), _ => heard.Add("done"), null, () => heard.Add("failed"));
    }

    [Fact]
    public void What_ends_while_the_question_stands_is_not_bought()
    {
        const int Courier = 150017;
        // No second passes on a busy machine until the question stands.
        var now = Rules.ServerTime();
        // The clock stands still from here, so the offer with two seconds left cannot end early.
        // Moving it on by 3000 milliseconds then ends the offer for certain, before the press.
        Rules.ServerTime = () => now;
        foreach (var (name, value) in new[] { ("code", Courier), ("offer_code", 1), ("till", Rules.ServerTimeSec + 2) })
            Have("new_card_offers", $"{Courier}", name, value);
        screen.ExecuteBuyNewCardOfferWithPrompt(new(Rules, Courier), _ => heard.Add("done"), null, () => heard.Add("failed"));
        Assert.NotNull(Box);
        now += 3000;
        Click(Box!.ButtonYes.Object);
        Assert.Equal((null, 50), (Box, Owned.Glints));
        Assert.Equal(["failed"], heard);
    }

    /// <summary>
    /// A question can go because a new one takes its place or because the screen removes it, and
    /// either way its caller must hear "failed" once.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_asked_hears_when_the_question_goes_without_an_answer(bool another)
    {
        Raise();
        Assert.NotNull(Box);
        if (another)
            Raise();
        else
            screen.RemoveChildTool();
        Settle();
        Assert.Equal(["failed"], heard);
        Assert.Equal(another, screen.ChildTool != null);
        screen.Destroy();
        // Destroying the screen also ends the second question, which makes two failures. When the
        // first question was already removed nothing is left to end, and the count stays at 1.
        Assert.Equal(another ? 2 : 1, heard.Count);
    }

    [Fact]
    public void Without_a_line_to_the_harbour_no_Glints_are_promised()
    {
        var end = BuyRedminHelper.AfterPurchaseEvent.Subscribe(Hear);
        BuyRedminHelper.BuyRedmin(1);
        // Ends the subscription, so that purchases in later tests are not heard here.
        end();
        Assert.Equal(["False test_store_no_line"], heard);
        Assert.Equal(50, Owned.Glints);

        void Hear((bool Success, string Error, string Text, Changes? Credited) purchase) => heard.Add($"{purchase.Success} {purchase.Text}");
    }

    [Fact]
    public void A_screen_that_goes_while_the_store_thinks_leaves_the_bar_free()
    {
        var store = new SlowStore();
        Payments.get.Store = store;
        ChooseGlints();
        Assert.Equal((GlobalConstants.DialogStrings.PurchaseProcessMessage, true), (Box!.MessageText.text, UIFormResources.lockUpdateResources));
        // The back button is ignored while the store has not answered, or the player could leave
        // in the middle of a purchase.
        Assert.True(screen.CheckIgnoreAndroidBackButton());
        screen.Destroy();
        Assert.False(UIFormResources.lockUpdateResources);
        // The answer comes when its screen has gone. The 330 Glints of the chosen pack must be
        // credited all the same, 50 + 330, and the bar must not stay locked by a screen that can
        // no longer free it.
        store.Answer!(true, transaction: new(PurchaseTransactionType.DUMMY, [], ""));
        Assert.Equal(380, Owned.Glints);
    }

    /// <summary>The test store has taken nothing, so nothing is lost; another has taken money.</summary>
    [Theory]
    [InlineData(PurchaseTransactionType.DUMMY, 0)]
    [InlineData(PurchaseTransactionType.ANDROID, 100)]
    public void What_an_offer_brings_that_ends_while_the_store_thinks_is_told_as_it_is(PurchaseTransactionType kind, int glints)
    {
        const int WelcomeHamper = 101;
        var store = new SlowStore();
        Payments.get.Store = store;
        Have("special_offers", "1", "code", WelcomeHamper);
        Have("special_offers", "1", "till", Rules.ServerTimeSec + 60);
        var end = BuyRedminHelper.AfterPurchaseEvent.Subscribe(Hear);
        BuyRedminHelper.BuyRedmin(WelcomeHamper);
        // A time long past ends the offer after the purchase has begun, so the answer meets an
        // offer that can no longer be given as it was.
        Have("special_offers", "1", "till", 1);
        store.Answer!(true, transaction: new(kind, [], "test.101"));
        end();
        Assert.Equal([glints > 0 ? "True 100 " : "False  test_store_offer_ended"], heard);
        Assert.Equal(50 + glints, Owned.Glints);

        void Hear((bool Success, string Error, string Text, Changes? Credited) purchase)
        {
            var (success, _, text, credited) = purchase;
            var gain = credited?.Find("user", "stats", "redmin");
            // Without a credit the gain is null and prints as nothing, which is why two spaces
            // stand in the expected text of the failure. The gain is counted from the changes
            // handed over, not from the balance.
            heard.Add($"{success} {gain?.Value - gain?.OldValue} {text}");
        }
    }

    /// <summary>A store may sell one product for several items: the one that was being bought, else the one that is on sale now.</summary>
    [Fact]
    public void A_receipt_finds_its_item_on_days_with_a_sale_too()
    {
        Have("user", "other", "generic_sale", int.MaxValue);
        PlayerPrefsManager.SetInt("test.2", 7);
        // The item noted under the product's name is used once: the first receipt finds 7, and the
        // second falls back to 2, the one on sale. An unknown product gives 0.
        Assert.Equal([7, 2, 0], new[] { "test.2", "test.2", "unknown" }.Select(Payments.get.getItemCodeByIapCode));
    }

    /// <summary>
    /// Asks for 250 Glints, checks the packs on offer and presses the smallest, of 330. The store
    /// must be set before, since the packs appear only when it can sell them.
    /// </summary>
    void ChooseGlints()
    {
        screen.ShowBuySpiceDialog(new(250, ResourceType.redmin));
        Settle();
        var packs = Scene.First<UIBuyRedminsWidget>()!.Items;
        Assert.Equal([330, 700, 1500, 4000], packs.Where(pack => pack.Works).Select(pack => pack.Data!.Amount));
        Click(packs[0].Object.GetBelow<UISelectableItem>()!.Object);
    }

    static void Have(string section, string thing, string name, int value)
    {
        Rules.Model.Set(section, thing, name, value);
        // Commits at once, so the value stands as the world's own state and not as a pending
        // change that a purchase could carry along or undo.
        Rules.Model.Commit(clear: true, saveChangesToApply: false);
    }

    void Raise() => screen.ExecuteActionWithChecksAndPrompts(
        new VorrakUpgradeTechAction(Rules, Whirls), param => heard.Add($"done {param}"), 7, () => heard.Add("failed"));

    /// <summary>
    /// A store that never answers by itself. It keeps the callback of the last purchase, and the
    /// test calls it when the answer should come; until a purchase is asked for, Answer is null.
    /// </summary>
    sealed class SlowStore : Payments_Impl_Interface
    {
        public PaymentCompletedCallback? Answer { get; private set; }
        public bool GivesAway => false;

        public void init() { }
        public void requestPrices(IReadOnlyList<string> productsIdentifiers, Action<List<IAPProduct>?> on_complete) { }
        public void purchaseProduct(int code, string product_id, PaymentCompletedCallback on_complete) => Answer = on_complete;
        public void consumeProducts(IReadOnlyList<string> productIdentifiers) { }
    }
}
