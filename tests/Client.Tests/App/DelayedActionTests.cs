/*
 * Checks how commands that the server leaves for a player are run, held back or ignored. Order
 * builds a command that switches the active deck, Hear hands such commands to the App, and
 * ActiveDeck shows which of them ran. The player starts with deck 1, so a switch to 2 is the
 * visible sign.
 */
namespace Vantorel.Tests;

/// <summary>The server leaves commands for a player, which run when his program hears of them.</summary>
public sealed class DelayedActionTests : EngineTest
{
    public DelayedActionTests()
    {
        Services.StartWithContent();
        Rules.Model.world = Rules.Model.our_world = StartingWorld.Make(Rules.Config, seed: 1, "practised");
    }

    static RulesContext Rules => RulesContext.Client;
    static int ActiveDeck => Rules.Model.Get("user", "stats", "active_deck_id");

    [Fact]
    public void An_order_with_a_number_runs_once_and_one_without_each_time()
    {
        Hear(Order(2, id: 7));
        Assert.Equal(2, ActiveDeck);
        // Order 0 runs and sets deck 1. Order 7 has run before and is passed over, otherwise the
        // deck would be 2 again.
        Hear(Order(1, id: 0), Order(2, id: 7));
        Assert.Equal(1, ActiveDeck);
        Hear(Order(2, id: 0));
        Assert.Equal(2, ActiveDeck);
    }

    [Fact]
    public void The_last_season_waits_for_the_player_and_messages_for_his_inbox()
    {
        var (earlier, newest, message) = (Order(2, id: 1), Order(1, id: 2), Order(1, id: 3));
        earlier["league"] = newest["league"] = new JsonMap { ["place"] = 1 };
        message["inbox"] = "true";
        Hear(earlier, newest, message);
        // Deck 2 shows that the earlier season's order ran. The newest, which would have set deck
        // 1, is held in LeagueHelper instead.
        Assert.Equal((2, newest), (ActiveDeck, LeagueHelper.ResultsDelayedAction));
        Assert.Equal(3, Assert.Single(Rules.Model.Inbox.InboxActions).action_id);
    }

    [Theory]
    [InlineData("cmd", "")]
    [InlineData("object_code", 0)]
    public void An_order_that_names_no_command_does_nothing(string key, object value)
    {
        var order = Order(2, id: 0);
        order[key] = value;
        Assert.Equal(("", 1), (App.get.ExecuteDelayedAction(order, executeAtCmd: false), ActiveDeck));
        Assert.Null(App.CreateFromParams(Order(2, id: 0), executeAtCmd: true));
    }

    static JsonMap Order(int deck, int id) =>
        new() { ["cmd"] = "vx_activate_deck", ["object_code"] = $"{GlobalConstants.CommandCenterCode}", ["action_id"] = id, ["deck_preset"] = deck };

    static void Hear(params JsonMap[] orders) => App.get.AddDelayedActions(new() { actions_to_execute = orders });
}
