/*
 * Runs each command found in the player's action configuration twice, on a player built with
 * isServer false and on one built with true, and requires equal changes and equal worlds. Both
 * players start from the same prepared world, and the parameters come from one shared map with a
 * few overrides per command. The second test goes the other way: it builds the action classes by
 * reflection and demands a configuration entry for their names, apart from a fixed list of
 * exceptions.
 */
namespace Vantorel.Tests;

public class CommandsTests
{
    // What any command could ask of a player who has been playing for a while.
    static readonly JsonMap parameters = Json.ParseMap("""
        {
          "deck_preset": 2, "index_in_deck": "3", "tech_id": 150024, "deck_to": 3, "deck_from": 1, "level": 2, "buy_count": 1,
          "pack_id": "1st", "code": 401, "arena": 3, "id": 1, "amount": 100,
          "battle_id": 5, "side": "b", "blue_stars": 3, "red_stars": 1, "ach_data": {"50010": {"g1": 1, "g2": 0, "g3": 0, "c": 3, "eo": 0}},
          "battle_options": {"blue": {"win_fame": 30, "lose_fame": -20}, "red": {"win_fame": 30, "lose_fame": -20}, "battle_type": 1},
          "actor_code": 50016, "goal": "g1", "replay_ident": "r", "quest_id": 1001,
          "fb_id": 1, "gc_id": 1, "gps_id": 1, "xbox_id": 1, "fb_invites": 2, "gps_invites": 2, "fb_shared_ingame": 1, "gc_shared_ingame": 1, "max_binded_friends": 3,
          "ios_token": "", "android_token": "", "fb_token": "", "amazon_token": "", "wp8_token": "", "steam_token": "abc", "make_changes": 1,
          "squad_id": 4, "method": "Open", "coupon": "fairwinds", "item_code": 1, "card": 150024,
          "cards_usage": {"150024": 2, "2": 1}, "letter": 1, "unit_code": 150009
        }
        """);

    /// <summary>
    /// Adds or replaces parameters where the shared map would point a command at the wrong state in
    /// Veteran. The shared quest_id 1001 stands at status 1, for example, so get_quest_reward is
    /// sent to 1011, which stands at status 2.
    /// </summary>
    static readonly Dictionary<string, JsonMap> others = new()
    {
        ["vx_begin_open_pack"] = new() { ["pack_id"] = "2nd" },
        ["vx_finish_open_pack"] = new() { ["pack_id"] = "3rd" },
        ["claim_lesson_reward"] = new() { ["lesson_id"] = 1 },
        ["start_quest"] = new() { ["quest_id"] = 1021 },
        ["get_quest_reward"] = new() { ["quest_id"] = 1011 },
        ["execute_quest"] = new() { ["quest_id"] = 104 },
        ["buy_special_offer_not_iap"] = new() { ["item_code"] = 303 },
    };

    /// <summary>
    /// Lays down by path the state that the commands need to succeed, so paths and parameters must
    /// be changed together. Crate 3rd has its time one second in the past and can be finished;
    /// offer 303 ends 60 seconds ahead and can still be bought.
    /// </summary>
    static Player Veteran(bool isServer)
    {
        var player = new Player("practised", isServer);
        foreach (var (path, value) in new[]
        {
            ("vx_packs/1st/pack_code", 401), ("vx_packs/1st/unlocked", 1), ("vx_packs/2nd/pack_code", 402), ("vx_packs/3rd/pack_code", 401),
                ("vx_packs/3rd/at", Player.Monday - 1),
            ("vx_pack_shop/1st/code", 404), ("vx_pack_shop/1st/count", 1), ("vx_tech_shop/150024/count", 2), ("vx_techs/150024/count", 100),
            ("user/stats/minerals", 100_000), ("special_offers/3/code", 303), ("special_offers/3/till", Player.Monday + 60),
            ("new_card_offers/150024/code", 150024), ("new_card_offers/150024/offer_code", 3), ("new_card_offers/150024/till", Player.Monday + 60),
            ("user/stats/exp", 10_000), ("battle_achievements/50016/g1", 1), ("quests/1001/status", 1), ("quests/1011/status", 2), ("user/other/tester", 1),
            ("user/letters/1", 5), ("lessons/1/state", 1),
        })
            player[path] = value;
        return player;
    }

    static readonly JsonMap configured = Player.Config.Value<JsonMap>("actions", "player", "-1")!;

    public static TheoryData<string> Commands => [.. configured.Keys];

    [Theory]
    [MemberData(nameof(Commands))]
    public void The_program_and_the_server_agree_on_what_a_command_changes(string command)
    {
        var (here, there) = (Veteran(isServer: false), Veteran(isServer: true));
        // ToArray runs both players here, so their worlds are final when they are compared below.
        var changes = new[] { here, there }.Select(player =>
        {
            var action = new BasicAction(player.Context, 40101, 1, -1, parameters, command);
            foreach (var (key, value) in others.GetValueOrDefault(command, []))
                action.AddParameter(key, value);
            Assert.Equal("", player.Run(action));
            return action.RequestAfterProcessing!.actions?[0]["changes"];
        }).ToArray();

        Assert.Equal(changes[0], changes[1]);
        Assert.Equal(here.World, there.World);
    }

    [Fact]
    public void Every_command_that_the_program_can_give_is_configured_unless_nobody_may_give_it()
    {
        var rules = new Player().Context;
        // Single throws unless a class has exactly one public constructor. The Code is known only
        // once the object exists, so constructors must also bear the dummy arguments from
        // Argument.
        var given = from type in typeof(ActionBase).Assembly.GetTypes()
                    where type is { IsAbstract: false } && type.IsSubclassOf(typeof(ActionBase)) && type != typeof(BasicAction) && type.Namespace == "Vantorel"
                    let arguments = type.GetConstructors().Single().GetParameters().Select(p => Argument(rules, p.ParameterType)).ToArray()
                    let action = (ActionBase)Activator.CreateInstance(type, arguments)!
                    where action.Code == 40101 && !configured.ContainsKey(action.ActionName)
                    select action.ActionName;
        // A new action with code 40101 must be configured or named in this list; otherwise the
        // test fails and prints its name.
        var forgotten = given.Except(
        [
            "add_tamsol_ads_spice", "buy_resource", "buy_resource_for_spice", "buy_spice", "buy_spice_save_state",
            "get_tamsol_ads_spice", "init_steam_txn", "receive_unit", "receive_unit_to_squad_war",
        ]).ToList();
        Assert.True(forgotten.Count == 0, $"content/config/rules/commands.json lacks {string.Join(", ", forgotten)}");
    }

    /// <summary>
    /// Other types get their default, such as 0 for int. A class without a parameterless
    /// constructor makes CreateInstance throw.
    /// </summary>
    static object? Argument(RulesContext rules, Type type) =>
        type == typeof(RulesContext) ? rules
        : type == typeof(string) ? "x"
        : type == typeof(object) ? null
        : Activator.CreateInstance(type);
}
