/*
 * Opens crates in a running game and checks that what is shown, paid and owned agree. In the first
 * class a test opens a crate, SeeAll waits until it is empty and returns its contents, and
 * IsOwnedForGood compares them with what is owned after a new start. The second class puts crates
 * on two winches and checks that the offer for the waiting one changes when the other arrives,
 * even with a question or the shop open. Worlds are prepared by ComeBackWith, which needs a game
 * already started.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Crates in the whole game: what was seen coming out is owned after the next start.</summary>
public sealed class OwnedCrateTests : StartedGameTest
{
    [Fact]
    public void The_Free_Crate_gives_what_it_shows()
    {
        StartGame();
        var before = Owned();
        Click(Scene.First<UIFormFreeAndStarsPack>()!.FreePackStatus.Object);
        var things = SeeAll();
        Assert.Equal(4, things.Sum(item => item.Count));
        IsOwnedForGood(before, things);
    }

    [Fact]
    public void Cogs_buy_the_Captains_Crate_which_holds_only_his_parts()
    {
        const int Cogs = 150, CaptainsCrate = 7;
        StartWith("$.user.stats.coins", $"{Cogs}");

        // Read before the purchase, since the contents are later added to it.
        var before = Owned();
        var shelf = Rules.Model.our_world!.Map("vx_pack_shop")!.Keys;
        // A shelf holds full crate codes, so each is reduced to its base code before it is
        // compared with 7.
        var place = shelf.First(id => Rules.Config.GetBasePackCode(Read(id, "code")) == CaptainsCrate);
        var (view, price) = (App.get.VorrakBuilderMapView!, Read(place, "price"));
        view.ActiveTool!.Open(new ArenaPackInfoTool(view, PackOpenModeType.BuyForRedmin, Read(place, "code"), place, default));
        // The button works only some time after the crate is told of, so both are awaited before
        // it is read and pressed.
        Await(() => Crate is { Act: CrateAct.Told } && Scene.First<UIFormPackInfo>() is { HeroPack: true, OptionalButton.Works: true }, 0.05);
        Frames(20);
        Assert.StartsWith($"{price}", Scene.First<UIFormPackInfo>()!.OptionalButtonLowerText.UnformattedText);
        Click(Scene.First<UIFormPackInfo>()!.OptionalButton.Object);
        Await(() => Scene.First<UIFormMessageBox>()?.IsIdleState() == true, 0.05);
        Click(Scene.First<UIFormMessageBox>()!.ButtonYes.Object);
        var things = SeeAll();
        Assert.All(things, part => Assert.NotEmpty(part.Slot!));
        IsOwnedForGood(before, things);
        // Although the mode is named BuyForRedmin, the price is taken from the coins: 150 less
        // what the shelf asked.
        Assert.Equal(Cogs - price, Rules.Model.VorrakCoins);

        static int Read(string place, string name) => Rules.Model.GetFromOurWorldNoDry("vx_pack_shop", place, name);
    }

    [Fact]
    public void A_crate_that_is_on_its_way_costs_Glints_only_after_a_question()
    {
        const int Driftwood = 101, Hour = 3600;
        StartWith("$.vx_packs.1st", $$"""json('{"pack_code": {{Driftwood}}, "at": {{ServerNow.ToUnixTimeSeconds() + Hour}}}')""");
        var (view, glints) = (App.get.VorrakBuilderMapView!, Rules.Model.VorrakRedmin);
        view.ActiveTool!.Open(new ArenaPackInfoTool(view, PackOpenModeType.OpenNow, Driftwood, "1st", default));
        Await(() => Crate is { Act: CrateAct.Told } && Scene.First<UIFormPackInfo>() is { OptionalButton.Works: true }, 0.05);
        Frames(20);
        Click(Scene.First<UIFormPackInfo>()!.OptionalButton.Object);
        Await(() => Scene.First<UIFormMessageBox>()?.IsIdleState() == true, 0.05);
        Frames(20);
        // The question is up, but nothing may have been paid before the answer.
        Assert.Equal(glints, Rules.Model.VorrakRedmin);
        Click(Scene.First<UIFormMessageBox>()!.ButtonYes.Object);
        SeeAll();
        // With an hour or a little less to go, between 1 and 4 Glints are taken.
        Assert.InRange(Rules.Model.VorrakRedmin, glints - 4, glints - 1);
    }

    void StartWith(string path, string value)
    {
        StartGame();
        ComeBackWith((path, value));
    }

    static List<CardItem> SeeAll()
    {
        Await(() => Crate is { Act: CrateAct.Opening }, 0.05);
        Await(() =>
        {
            // A presentation would hold up the rest of the contents, so it is hidden on each try.
            Scene.First<UIFormCardsDiscovered>()?.Hide();
            return Crate is { Act: CrateAct.Emptied };
        }, 0.05);
        return [.. ((UIDeckPackContentItemWidget)Scene.First<UIFormPackInfo>()!.PackContentDeck.Widget!).Items.Select(item => item.Data!)];
    }

    void IsOwnedForGood((int Brass, Dictionary<int, int> Cards) owned, List<CardItem> things)
    {
        // A thing with code 0 is a resource and raises the Brass; any other is a card and raises
        // its own count, from 0 if it was not owned. The totals are then what the next start must
        // show.
        foreach (var thing in things)
            if (thing.Code == 0)
                owned.Brass += thing.ResourceReward!.Value;
            else
                owned.Cards[thing.Code] = owned.Cards.GetValueOrDefault(thing.Code) + thing.Count;
        // The counter has to reach the new sum before the game ends, which also shows that the bar
        // is no longer held.
        Await(() => !UIFormResources.lockUpdateResources && Scene.First<UIFormResources>()!.MineralsCounter.CounterValue == owned.Brass, 0.05);
        Network.End();
        StartGame();
        Assert.Equal(owned.Brass, Owned().Brass);
        Assert.Equal(owned.Cards.OrderBy(card => card.Key), Owned().Cards.OrderBy(card => card.Key));
    }

    static (int Brass, Dictionary<int, int> Cards) Owned() => (Rules.Model.VorrakMinerals, Rules.Model.our_world!.Map("vx_techs")!.Keys
        .ToDictionary(int.Parse, card => Rules.Model.GetFromOurWorldNoDry("vx_techs", card, "count")));
}

/// <summary>Two crates for one winch: while one is on its way, the other waits.</summary>
public sealed class WaitingCrateTests : PlayedGameTest
{
    protected override ServerSettings Settle(ServerSettings usual) => base.Settle(usual) with { StartingWorld = "new" };

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Nobody_is_asked_to_pay_for_a_crate_once_the_other_one_is_up(bool wasAsked, bool isShopping)
    {
        const int Driftwood = 101, Seconds = 100;
        StartGame();
        // The first crate arrives 100 seconds after the start of the test's Monday; the second has
        // no "at" and so is not on its way.
        ComeBackWith(("$.vx_packs.1st", $$"""json('{"pack_code": {{Driftwood}}, "at": {{MondayMorning.ToUnixTimeSeconds() + Seconds}}}')"""),
            ("$.vx_packs.2nd", $$"""json('{"pack_code": {{Driftwood}}}')"""));
        Press<UIFormFrontMonitor>(static winches => winches.SecondHarvester);
        // The offer is to pay, because the other crate is still being hauled up.
        Watch("the price", static () => Offer == "Open now");
        if (wasAsked)
        {
            Press("OptionalButton");
            Watch("the question", static () => Scene.First<UIFormMessageBox>()?.IsIdleState() == true);
        }
        if (isShopping)
        {
            Press<UIFormResources>(static bar => bar.MineralsPlusButton);
            // Waits two seconds beyond the arrival, so that it happens while the shop covers the
            // question.
            Watch("the other crate's time to be over", static () => Rules.ServerTimeSec > MondayMorning.ToUnixTimeSeconds() + Seconds + 2);
            Assert.NotNull(Scene.First<UIShopContentWidget>());
            Strike(Key.Escape);
        }
        // The offer must turn back to the free one, and a question asked earlier must be gone,
        // since answering it would pay for nothing.
        Watch("the other crate to be up", static () => Offer == "Haul up" && Scene.First<UIFormMessageBox>() == null);
        Press("OptionalButton");
        Watch("this one to be on its way", static () => Crate?.Mode == PackOpenModeType.OpenNow);
    }

    /// <summary>
    /// Null while the form is not there, so it can be polled without a check.
    /// </summary>
    static string? Offer => Scene.First<UIFormPackInfo>()?.OptionalButtonUpperText.text;
}
