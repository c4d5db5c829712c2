/*
 * Checks LibModel, which holds the player's world as nested maps of class, object and name. Set
 * and RemoveKey change the world and note what it was before; GetChangesForServer lists what is
 * pending, Commit hands it over and can clear it, and Rollback undoes it. In DryMode the writes go
 * to a layer above the world that reads see first. The tests build a model from JSON and often
 * compare the world as text, so the order of its keys counts too.
 */
namespace Vantorel.Tests;

public class WorldTests
{
    static LibModel Model(string world = "{}") => new Rules("", world: world).Model;

    [Fact]
    public void Changes_are_told_once_for_each_value_that_ends_up_different()
    {
        var model = Model("""{"user": {"stats": {"coins": 100, "minerals": 5}}, "vx_techs": {"101": {"count": 3}}}""");
        model.Set("user", "stats", "minerals", 7);
        model.Set("user", "stats", "coins_max", 1);
        model.Set("user", "stats", "coins", 50);
        model.Set("vx_techs", "101", "count", 0);
        model.Set("user", "stats", "absent", 0);
        // Back at its first value, this one drops out of the list, whereas coins, set twice, stays
        // as one change from 100 to 9.
        model.Set("user", "stats", "minerals", 5);
        model.Set("user", "stats", "coins", 9);
        // That section is the server's word.
        model.Set("online", "dnts", "ll", 9);

        // Whole items are sorted, and "=" comes before "_".
        Assert.Equal("user/stats/coins=9,user/stats/coins_max=1,vx_techs/101/count=0", model.GetChangesForServer());
        Assert.Equal(["coins_max: 0 to 1", "coins: 100 to 9", "count: 3 to 0"],
            model.Commit(clear: true, saveChangesToApply: false).Select(c => $"{c.Name}: {c.OldValue} to {c.Value}"));
        // Zero is stored as absence: the count disappears, and with it the emptied "101" and
        // "vx_techs".
        Assert.Equal("""{"user":{"stats":{"coins":9,"minerals":5,"coins_max":1}}}""", Json.Write(model.world));
        Assert.Equal("", model.GetChangesForServer());
    }

    [Theory]
    [InlineData("a", "x", "one")]
    [InlineData("a", "x", "")]
    [InlineData("a", "", "")]
    public void Taking_back_restores_the_world_exactly(string objClass, string obj, string name)
    {
        // The three cases remove a value, an object and a whole class. Rollback has to put them
        // back in their old places, since the worlds are compared as text.
        const string World = """{"a":{"x":{"one":1,"two":2},"y":{"three":3}},"online":{"version":7,"text":"kept"},"b":{"z":{"four":4}}}""";
        foreach (var counted in (bool[])[true, false])
        {
            var model = Model(World);
            model.Set("a", "x", "one", 5);
            model.Set("new", "object", "value", 1);
            model.RemoveKey(objClass, obj, name, counted);
            model.RemoveKey("online", "", "", make_changes: false);
            // This writes into what may have just been removed, so undoing has to run through the
            // steps from the last to the first.
            model.Set("a", "x", "one", 6);
            model.Set("b", "z", "four", 0);
            model.Rollback();
            Assert.Equal(World, Json.Write(model.world));
            Assert.Empty(model.Commit(clear: true, saveChangesToApply: false));
        }
    }

    [Fact]
    public void Dry_writes_are_seen_by_reads_and_then_gone()
    {
        var model = Model("""{"user":{"stats":{"coins":100}}}""");
        model.DryMode = true;
        // The layer has to keep this zero as a value. If it were dropped as in the real world, the
        // 100 below would show through.
        model.Set("user", "stats", "coins", 0);
        Assert.Equal(0, model.VorrakCoins);
        Assert.Equal("user/stats/coins=0", model.GetChangesForServer());

        // A removal acts on the layer alone, so the real value shows again.
        model.RemoveKey("user", "stats", "coins", make_changes: true);
        Assert.Equal(100, model.VorrakCoins);

        model.Set("user", "stats", "coins", 40);
        // 40 less 100 is -60. Without clearing, the layer stays and the next read still gives 40.
        Assert.Equal(-60, model.Commit(clear: false, true).Single() is var change ? change.Value - change.OldValue : 0);
        Assert.Equal(40, model.VorrakCoins);
        model.Commit(clear: true, true);
        model.DryMode = false;
        Assert.Equal("""{"user":{"stats":{"coins":100}}}""", Json.Write(model.world));
        Assert.Equal("", model.GetChangesForServer());
    }

    [Fact]
    public void The_online_section_is_never_written_but_replaced_by_the_newest()
    {
        var model = Model("""{"online":{"version":3}}""");
        model.Rules.Onlines.UpdateOnlineState("me", new() { ["version"] = 9 }, version: 9, force: false);
        model.Set("online", "dnts", "l", 5);
        // Neither the newer state nor the write has touched the world yet; CheckOnlineSection
        // brings in version 9.
        Assert.Equal(3, model.GetOurOnlineVersion());
        model.CheckOnlineSection("me", model.world!, force: false);
        Assert.Equal(9, model.GetOurOnlineVersion());
    }

    [Fact]
    public void Code_that_fails_on_another_players_world_leaves_ours_in_place()
    {
        var model = Model();
        var ours = model.world;
        // The world is swapped for the time of the call, so it has to be put back even when the
        // code throws.
        Assert.Throws<InvalidOperationException>(() => model.ExecuteOnWorld([], () => throw new InvalidOperationException()));
        Assert.Same(ours, model.world);
    }

    [Fact]
    public void Questions_about_the_player_read_their_values()
    {
        var rules = new Rules("", """
            "vorrak_arenas": {"1": {"code": 1, "NextArena": 2}, "2": {"code": 2, "NextArena": 2}, "3": {"code": 3, "NextArena": 3}},
            "skins": {"1": {"place": 4}, "2": {"place": 5, "prefab": "mittens"}}
            """, world: """
            {"user": {"shop_items_enabled": {"5": 1}, "shop_categories_enabled": {"None": 1, "cards": 1}, "upgrades": {"7": 71}},
             "skins": {"1": {"available": 0}, "2": {"available": 1}, "9": {"available": 1}}, "map_sw": {"12": {}, "7": {}, "x": {}} }
            """);
        var model = rules.Model;
        Assert.True(model.ItemEnabled("5"));
        Assert.False(model.ItemEnabled("6"));
        Assert.False(model.CategoryEnabled("cards"));
        // Class 5 has no upgrade stored and gives 6, the class plus one; class 7 gives the stored
        // 71.
        Assert.Equal((6, 71), (model.GetUnitCodeByClass(5), model.GetUnitCodeByClass(7)));
        // Skin 1 is not available, and skin 9 is missing from the configuration.
        Assert.Equal(["2"], model.GetAvailableSkinsFromConfig());
        // The keys are compared as numbers, since as text "7" would beat "12"; "x" is passed over.
        Assert.Equal(12, model.Squad.GetLastSquadWarId());
        // From arena 1 the way leads to 2, which names itself as next and so ends it. Arena 3 is
        // not on that way.
        Assert.Equal([1, 2], rules.Context.Config.GetArenasCodes());
        Assert.Equal(2, rules.Context.Config.GetLastArenaCode());
        model.world = [];
        // Without a list of enabled items nothing is held back, whereas a list that lacks the
        // item, as for "6" above, disables it.
        Assert.True(model.ItemEnabled("5"));
    }
}
