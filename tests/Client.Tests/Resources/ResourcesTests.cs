/*
 * Drives the bar of resources without a running battle: the tests write figures straight into the
 * player's stats and read what the bar shows as one line of text. The constructor makes a fresh
 * world and keeps its stats map, Open puts the bar on the screen, and Refresh tells it that stats
 * have changed. Figures may also wait for icons that fly into the bar, or for a BarHold that keeps
 * it back, and most checks are about when the text catches up. What the bar remembers between two
 * openings is static, so it is forgotten before and after each test.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;
using RewardType = Vantorel.UIRewardItem.RewardType;

namespace Vantorel.Tests;

/// <summary>The bar over the lobby, and what flies into it.</summary>
public sealed class ResourcesTests : FormTest
{
    static readonly Vector2 Middle = new(320, 480);

    readonly ResourcesTool bar = new(null);
    readonly JsonMap stats;
    readonly List<string> heard = [];

    public ResourcesTests()
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1);
        // This is the live map of the model and no copy for the tests alone: a value written here
        // is what the bar reads at its next refresh.
        stats = rules.Model.our_world.Map("user")!.Map("stats")!;
        ResourcesTool.ForgetResourcesState();
    }

    UIFormResources Form => bar.GetForm<UIFormResources>()!;
    string Shown => $"{Form.PlayerLevelCounter.text}: {Form.ExpCounter.Counter.text}, {Form.MineralsCounter.Counter.text}, {Form.CoinsCounter.Counter.text}";

    /// <summary>
    /// The remembered figures outlive the bar, so without forgetting them the next test could open
    /// with the numbers of this one.
    /// </summary>
    public override void Dispose()
    {
        bar.Destroy();
        ResourcesTool.ForgetResourcesState();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    [Fact]
    public void A_new_level_begins_with_an_empty_bar_and_the_top_one_has_no_end()
    {
        Open();
        Assert.Equal("1: 0/20, 100, 0", Shown);
        (stats["level"], stats["exp"]) = (2, 12);
        Refresh();
        Assert.Equal("2: 12/50, 100, 0", Shown);
        // As many Miles as before, of more
        stats["level"] = 3;
        Refresh();
        Assert.Equal("3: 12/80, 100, 0", Shown);
        stats["level"] = 17;
        Refresh();
        Assert.Equal("17: 12/max, 100, 0", Shown);
    }

    /// <summary>The test store leads nobody to its Glints, so they have no plus.</summary>
    [Fact]
    public void A_figure_explains_what_it_counts_as_its_icon_does()
    {
        Open();
        Settle();
        Assert.Equal((true, false), (Form.MineralsPlusButton.Works, Form.RedminsPlusButton.Works));
        // The figures themselves are pressed, not their icons. Three different texts must come, so
        // two figures that share an explanation, or two that open no bubble, fail the count.
        foreach (var figure in (ReadOnlySpan<UISmoothTextCounter>)[Form.ExpCounter, Form.RedminsCounter, Form.CoinsCounter])
        {
            Click(figure.Object);
            Settle();
            heard.Add(Scene.First<UIResourcesInfoContentWidget>()?.infoText.text ?? "nothing");
            // Any press closes the bubble.
            Click(Middle);
            Settle();
        }
        Assert.Equal(3, heard.Distinct().Count());
    }

    [Fact]
    public void What_a_battle_has_paid_is_counted_when_it_has_flown_home()
    {
        // The figures are saved first and raised afterwards, as a battle would do it. The bar
        // therefore opens with the old 100 and 0, and takes 600 and 3 from the model when the
        // icons have landed.
        ResourcesTool.SaveResourcesState();
        (stats["minerals"], stats["coins"]) = (600, 3);
        Open();
        Assert.Equal("1: 0/20, 100, 0", Shown);
        BattleWinnings.FlyHome(bar, complete: () => heard.Add("home"));
        Frames(10);
        Assert.Equal(("1: 0/20, 100, 0", true), (Shown, ResourcesTool.RewardAnimating));
        Frames(40);
        Assert.Equal(("1: 0/20, 600, 3", false), (Shown, ResourcesTool.RewardAnimating));
        Assert.Equal(["home"], heard);
    }

    /// <summary>
    /// A loss has nothing to fly, and neither has an unchanged figure, yet the end must still be
    /// told. With -30 and 2 the list is star, star, home, and the bar shows 70.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(-30, 0)]
    [InlineData(-30, 2)]
    [InlineData(0, 2)]
    public void Whatever_has_become_less_the_lobby_goes_on_once(int minerals, int stars)
    {
        ResourcesTool.SaveResourcesState();
        LibModel.Instance.Set("user", "stats", "minerals", 100 + minerals);
        LibModel.Instance.Set("vx_packs", "stars", "stars", stars);
        Open();
        BattleWinnings.FlyHome(bar, () => heard.Add("star"), () => heard.Add("home"));
        Frames(60);
        Assert.Equal([.. Enumerable.Repeat("star", stars), "home"], heard);
        // -1 means that nothing is remembered, so the next visit to the lobby does not play the
        // same flight again.
        Assert.Equal((-1, -1, -1), (UIFormResources.PreviousMineralsCount, UIFormResources.PreviuosCoinsCount, UIFormFreeAndStarsPack.PreviousStarsCount));
        Assert.Equal($"1: 0/20, {100 + minerals}, 0", Shown);
    }

    [Fact]
    public void Flights_of_one_kind_end_together_and_show_a_handful_of_icons()
    {
        Open();
        bar.AnimateReward(RewardType.minerals, Middle, 500, () => heard.Add("many"), () => heard.Add("."));
        bar.AnimateReward(RewardType.redmin, Middle, 0, () => heard.Add("none"));
        bar.AnimateReward(RewardType.minerals, Middle, 1, () => heard.Add("one"));
        Frames(60);
        // Nothing to fly is finished at once, so "none" comes first. 500 minerals are shown by 10
        // icons, each with its own call, and the single mineral sent later lands after them: 10 +
        // 1 icons.
        Assert.Equal(["none", .. Enumerable.Repeat(".", 10), "many", "one"], heard);
        Assert.Equal(11, Icons().Count);
        // They are used again.
        bar.AnimateReward(RewardType.exp, Middle, 10);
        Frames(60);
        // The ten icons for the experience come from the eleven that lie idle; a count above 11
        // would mean that new ones are made for each flight.
        Assert.Equal(11, Icons().Count);
    }

    /// <summary>
    /// The icons are taken away in the middle of their flight, after 6 frames. Both callers must
    /// still be told, or whoever waits for the end would wait for ever.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_waits_for_icons_that_are_taken_away(bool byHiding)
    {
        Open();
        bar.AnimateReward(RewardType.minerals, Middle, 10, () => heard.Add("minerals"));
        bar.AnimateReward(RewardType.coins, Middle, 3, () => heard.Add("coins"));
        Frames(6);
        Assert.Empty(heard);
        if (byHiding)
            bar.HideResources();
        else
            bar.StopAnimations();
        Frames(4);
        Assert.Equal((2, false), (heard.Count, ResourcesTool.RewardAnimating));
        Assert.DoesNotContain(Icons(), icon => icon.Object.ActiveInTree);
    }

    [Fact]
    public void A_bar_that_is_held_back_shows_nothing_new()
    {
        Open();
        // Nobody ends this hold, so the flight lands and the text stays at 100. StopAnimations has
        // to release it.
        new BarHold().Begin();
        stats["minerals"] = 150;
        bar.AnimateReward(RewardType.minerals, Middle, 3);
        Frames(40);
        Assert.Equal("1: 0/20, 100, 0", Shown);
        // Who ends all flights must not leave the bar behind.
        bar.StopAnimations();
        Frames(10);
        Assert.Equal("1: 0/20, 150, 0", Shown);
    }

    [Fact]
    public void Nobody_frees_a_bar_that_another_holds()
    {
        Open();
        var (one, other) = (BarHold.Now(), BarHold.Now());
        stats["minerals"] = 150;
        one.End();
        // The second End of the same hold must not count for the other one, or the bar would show
        // 150 already.
        one.End();
        Refresh();
        Assert.Equal("1: 0/20, 100, 0", Shown);
        // Whoever has gone holds nothing any more.
        other.Dispose();
        // A hold that was disposed of cannot begin again, so this call must not keep the bar at
        // 100.
        other.Begin();
        Refresh();
        Assert.Equal("1: 0/20, 150, 0", Shown);
    }

    void Open()
    {
        bar.SetupTool();
        Frames(10);
    }

    void Refresh()
    {
        bar.StatsChangedHandler();
        Frames(10);
    }

    /// <summary>
    /// Icons at rest are counted too, because they wait there for the next flight. The model they
    /// are made from lies under the same canvas and is taken out of the list.
    /// </summary>
    List<UIRewardItem> Icons()
    {
        var icons = new List<UIRewardItem>();
        Form.Flights.animationCanvas.Object.GetAllBelow(icons, inactiveToo: true);
        icons.Remove(Form.Flights.RewardItem);
        return icons;
    }
}
