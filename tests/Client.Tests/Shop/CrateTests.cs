/*
 * Drives the screen of a crate under an otherwise empty parent tool: the crate is opened as the
 * child of bridge, and the checks read both that tool (its mode and act) and the form it shows.
 * Tell opens a crate that stands on a winch, in the mode the model gives for it, while Open shows
 * given things coming out of a free one. Both go through Show, which first clears away the crate
 * before. The winches live in the model of the client's rules, which the constructor fills anew
 * and Have changes.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The screen of a crate, for a player who has a crate on each of the first two winches.</summary>
public sealed class CrateTests : FormTest
{
    /// <summary>
    /// Hour is in seconds, the unit in which "at" is kept; Driftwood is the code of a crate, Porter
    /// that of a card.
    /// </summary>
    const int Hour = 3600, Driftwood = 101, Porter = 150001;

    readonly EmptyTool bridge = new();

    public CrateTests()
    {
        // The new world has to be in place before Have, which writes the two crates into it.
        Rules.Model.world = Rules.Model.our_world = StartingWorld.Make(Rules.Config, 1);
        Have("1st", "pack_code", Driftwood);
        Have("2nd", "pack_code", Driftwood);
    }

    static RulesContext Rules => RulesContext.Client;

    /// <summary>
    /// Throws when no form is shown, so checks that the screen is gone ask Shown itself.
    /// </summary>
    static UIFormPackInfo Form => Shown<UIFormPackInfo>()!;

    ArenaPackInfoTool Crate => (ArenaPackInfoTool)bridge.ChildTool!;

    static string Price => Form.OptionalButtonLowerText.UnformattedText;

    [Fact]
    public void While_one_crate_is_hauled_up_the_other_costs_Glints_which_fall_with_the_time_left()
    {
        Tell("1st");
        Assert.Equal(("Haul up", "2h"), (Form.OptionalButtonUpperText.text, Price));
        Click(Form.OptionalButton.Object);
        Settle();
        Assert.Equal((PackOpenModeType.OpenNow, "Open now"), (Crate.Mode, Form.OptionalButtonUpperText.text));
        Assert.StartsWith("4", Price);

        // The arrival is moved from two hours ahead to 1801 seconds ahead while the form stays
        // open, so the price must fall from 4-something to 1-something without its being opened
        // again.
        Have("1st", "at", Rules.ServerTimeSec + Hour / 2 + 1);
        Await(() => Price.StartsWith("1"));

        Tell("2nd");
        Assert.Equal((PackOpenModeType.TryOpenWhileAnotherOpeningError, true), (Crate.Mode, Form.ErrorHint.Works));
        // The second crate has its whole two hours ahead of it, so the shorter time of the first
        // must not lower its price.
        Assert.StartsWith("4", Price);
    }

    [Fact]
    public void Whoever_has_it_hauled_up_before_it_is_quite_there_can_still_close_it()
    {
        bridge.Open(new ArenaPackInfoTool(null, PackOpenModeType.BeginOpen, Driftwood, "1st", default));
        // The click has to land while the form is still rising: above -200, but not yet at rest.
        // The check for 0 below then shows that the change of mode did not leave it stuck halfway.
        Until(() => Crate.IsAnimating && Shown<UIFormPackInfo>() is { PackInfoGroup.AnchoredPosition.Y: > -200 });
        Click(Form.OptionalButton.Object);
        Settle();
        Assert.Equal((PackOpenModeType.OpenNow, 0), (Crate.Mode, Form.PackInfoGroup.AnchoredPosition.Y));
        PressBeside();
        Settle();
        Assert.Null(Shown<UIFormPackInfo>());
    }

    [Fact]
    public void Whoever_has_closed_it_can_no_longer_hit_its_button()
    {
        Tell("1st");
        Click(Form.PackInfoCloseButton.Object);
        // Two frames are too few for the form to be gone, so its button is still there to be hit.
        Frames(2);
        Click(Form.OptionalButton.Object);
        Settle();
        // Only the crate's code was written for this winch, so 0 means that no hauling has begun.
        Assert.Equal((null, 0), (Shown<UIFormPackInfo>(), Rules.Model.GetFromOurWorldNoDry("vx_packs", "1st", "at")));
    }

    [Fact]
    public void Without_a_line_to_the_harbour_nothing_is_opened_for_Glints()
    {
        Have("1st", "at", Rules.ServerTimeSec + Hour);
        Tell("1st");
        Click(Form.OptionalButton.Object);
        Settle();
        Assert.Equal(GlobalConstants.DialogStrings.ConnectingFail, Scene.First<UITextMessage>()!.MessageText.text);
        // The crate is still on its winch and the 50 Glints are untouched, so the failed request
        // has changed nothing.
        Assert.Equal((Driftwood, 50), (Packs.Instance.GetPackCode("1st"), Rules.Model.VorrakRedmin));
    }

    /// <summary>Where there is no model to open, the player must not be caught before a closed crate.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void All_comes_out_and_a_tap_hurries_it(bool hasModel)
    {
        Open([Card(2), Card(3), Card(1)], hasModel);
        var patient = TimeToEnd(taps: false);
        Open([Card(2), Card(3), Card(1)], hasModel);
        // The same three cards are timed twice; with taps they may take at most 70% of the time
        // they take without.
        Assert.InRange(TimeToEnd(taps: true), 0, patient * 0.7);
        Assert.All(Items, item => Assert.Equal(1, item.AlphaGroup.Alpha));

        Click(Form.PackContentCloseButton.Object);
        Settle();
        Assert.Null(Shown<UIFormPackInfo>());
    }

    [Fact]
    public void A_crate_opened_just_before_it_is_up_still_shows_what_it_holds()
    {
        Have("1st", "unlocked", 1);
        Tell("1st");
        Click(Form.OptionalButton.Object);
        Assert.Equal(CrateAct.Opening, Crate.Act);
        // The timer's event is raised by hand after the opening has begun. It must not throw the
        // screen back to an earlier state, or the contents would never come out.
        Form.InvokeUIAction(Form.TimeBecameInThePast);
        Until(() => Crate.Act == CrateAct.Emptied);
        Assert.NotEmpty(Items);
    }

    [Fact]
    public void Whoever_shops_while_his_crate_comes_up_stays_in_the_shop()
    {
        // No second passes on a busy machine until the shop is open.
        var now = Rules.ServerTime();
        Rules.ServerTime = () => now;
        Have("1st", "at", Rules.ServerTimeSec + 3);
        Tell("1st");
        var crate = bridge.ChildTool!;
        crate.AddArenaShopChildTool(ShopMode.redmin);
        Settle();
        // The clock counts milliseconds, so this leaps 5 seconds, past the arrival set 3 seconds
        // ahead.
        now += 5000;
        Frames(30);
        Assert.IsType<ArenaShopTool>(crate.ChildTool);
        crate.RemoveChildTool();
        Settle();
        Assert.Null(Shown<UIFormPackInfo>());
    }

    [Fact]
    public void A_notable_card_is_presented_before_the_next_one_leaves()
    {
        var news = Card(1);
        (news.CardDiscoveredTextValue, news.CardDiscoveredSoundId) = ("Somebody new!", "gui_card_new");
        Open([Card(2), news]);
        Until(() => Shown<UIFormCardsDiscovered>() != null);
        // Nothing is pressed here: the presentation leaves by itself.
        Until(() => Shown<UIFormCardsDiscovered>() == null);
        // The tap that has sent it away comes twice.
        PressBeside();
        Settle();
        Assert.NotNull(Shown<UIFormPackInfo>());

        Open([news, Card(2)]);
        Until(() => Shown<UIFormCardsDiscovered>() != null);
        Frames(60);
        Assert.Equal(("Somebody new!", "Porter"), (Shown<UIFormCardsDiscovered>()!.UpText.text, Shown<UIFormCardsDiscovered>()!.BottomText.text));
        // After 60 frames the presentation is still up, so the second card must not be visible
        // yet.
        Assert.Equal([1, 0], Items.Select(item => item.AlphaGroup.Alpha));
        Until(() => Shown<UIFormCardsDiscovered>() == null);
        Until(() => !Crate.IsAnimating);
    }

    [Fact]
    public void Enter_sends_a_notable_card_on_but_spends_no_Glints()
    {
        Navigation.Create();
        Have("1st", "at", Rules.ServerTimeSec + Hour);
        Tell("1st");
        // Turns any payment set off by a key into a failure at once.
        Form.OptionalButtonClickedEvent.Subscribe(_ => Assert.Fail("Enter pays"));
        Strike(Key.Enter);
        Assert.Equal(PackOpenModeType.OpenNow, Crate.Mode);

        var news = Card(1);
        news.CardDiscoveredTextValue = "Somebody new!";
        Open([news]);
        Until(() => Shown<UIFormCardsDiscovered>() != null);
        Frames(60, 1 / 60.0);
        Strike(Key.Enter);
        Frames(60, 1 / 60.0);
        Assert.Null(Shown<UIFormCardsDiscovered>());
    }

    /// <summary>The purse is held until then.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_resource_flies_to_the_purse_once_it_has_been_counted_and_nobody_is_presented(bool hasNews)
    {
        var card = Card(1);
        card.CardDiscoveredTextValue = hasNews ? "Somebody new!" : "";
        Open([new(Rules) { ResourceReward = new(100, ResourceType.minerals) }, card]);
        Until(() => Items.First().AlphaGroup.Alpha == 1);
        Assert.True(BarHold.IsAny);
        Until(() => !Crate.IsAnimating);
        Frames(60, 0.02);
        // With a card to present, the presentation still keeps the bar back at this point; without
        // one, the resource has already flown and the hold is gone.
        Assert.Equal(hasNews, BarHold.IsAny);
        Until(() => Crate.ChildTool == null);
        Frames(2);
        Assert.False(BarHold.IsAny);
    }

    static IEnumerable<UIPackItemWidget> Items => ((UIDeckPackContentItemWidget)Form.PackContentDeck.Widget!).Items;

    static CardItem Card(int count)
    {
        var card = PresetManager.Instance.GetCardItem(Porter)!;
        card.Count = count;
        return card;
    }

    static void Have(string winch, string name, int value)
    {
        // The value is committed at once, so that the code under test reads it as part of the
        // world.
        Rules.Model.Set("vx_packs", winch, name, value);
        Rules.Model.Commit(clear: true, saveChangesToApply: false);
    }

    static void PressBeside() => Form.InvokeUIAction(Form.BesideClickedEvent);

    double TimeToEnd(bool taps)
    {
        var begin = Clock.RealNow;
        Until(() =>
        {
            // Taps before it looks, so a tap goes out on the last try as well.
            if (taps)
                PressBeside();
            return !Crate.IsAnimating;
        });
        return Clock.RealNow - begin;
    }

    void Tell(string winch)
    {
        Show(new(null, Packs.Instance.GetPackOpenMode(winch), Driftwood, winch, default));
        Settle();
    }

    void Open(CardItem[] things, bool hasModel = true)
    {
        Show(new(null, new PackContentData { DataList = things }, "free", default));
        // The model must have arrived before it can be taken away; cleared earlier, it would still
        // turn up and the case without a model would not be tried.
        Until(() => Shown<UIFormPackInfo>()?.ModelRenderer.ObjectToRender != null);
        if (!hasModel)
            Form.ModelRenderer.ClearObjectToRender();
    }

    void Show(ArenaPackInfoTool crate)
    {
        bridge.RemoveChildTool();
        // Lets the old form go, so that Shown cannot find it in place of the new one.
        Settle();
        bridge.Open(crate);
    }
}
