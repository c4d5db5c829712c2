/*
 * Checks how commands, written in the config as lists of modifiers, change a world and become
 * requests. Most tests build a Rules from such text, with a world and Lua scripts where needed.
 * They call Run to execute for real, or Try and TryOut to learn the error without lasting changes,
 * and then look at World, Model and Sent. Actions may wait in a queue, so some tests call
 * ProcessRequests(true) before they judge what was sent. Worlds and requests are compared as text,
 * which makes the order of their keys count.
 */
namespace Vantorel.Tests;

public class CommandTests
{
    const string Buy = """
        "buy": [
          {"modifier": "subtract", "class": "user", "object": "stats", "name": "coins", "value": "@price"},
          {"modifier": "add", "class": "cards", "object": "@card", "name": "count", "value": 1}
        ]
        """;

    [Fact]
    public void A_command_changes_the_world_and_becomes_a_request()
    {
        var rules = new Rules(Buy);
        var told = new List<Changes>();
        rules.Model.ModelChangedCallback += told.Add;

        // need_world is meant for the request as a whole: it turns up there below and is missing
        // from the command's own JSON.
        Assert.True(rules.Run("buy", """{"price": 30, "card": 7, "need_world": 1}"""));

        Assert.Equal("""{"user":{"stats":{"coins":70}},"cards":{"7":{"count":1}}}""", rules.World);
        // Both changes arrive in one call, in the order in which the modifiers made them.
        Assert.Equal(["coins", "count"], Assert.Single(told).Select(c => c.Name));
        var request = Assert.Single(rules.Sent);
        Assert.Equal(1, request.need_world);
        // The changes are sorted by path, so cards comes before user although the coins changed
        // first.
        Assert.Equal("""{"cmd":"buy","object_code":40101,"object_id":1,"cmd_version":1,"at":1000000,"price":30,"card":7,"changes":"cards/7/count=1,user/stats/coins=70","_command_counter":1}""", Json.Write(Assert.Single(request.actions!)));
    }

    /// <summary>
    /// Each row breaks off in its own way: too few coins, an unknown modifier, missing fields, a
    /// null in the list, a script that throws and one that never ends by itself. The last row first
    /// asks for a message and a push, so these have to be dropped together with the changes.
    /// </summary>
    [Theory]
    [InlineData("""{"modifier": "subtract", "class": "user", "object": "stats", "name": "coins", "value": 500}""")]
    [InlineData("""{"modifier": "no_such_operation"}""")]
    [InlineData("""{"modifier": "update", "class": "user"}""")]
    [InlineData("""{"modifier": "update", "value": "#key"}, null""")]
    [InlineData("""{"modifier": "lua", "lua_function": "fail"}""")]
    [InlineData("""{"modifier": "lua", "lua_function": "endless"}""")]
    [InlineData("""{"modifier": "show_message"}, {"modifier": "register_push", "force": "no bool"}, """
        + """{"modifier": "equals", "class": "a", "object": "b", "name": "c", "value": 1}""")]
    public void A_command_that_fails_anywhere_leaves_the_world_as_it_was(string failing)
    {
        const string World = """{"user":{"allowed_action":{"cmd_x":1},"stats":{"coins":100}},"map":{"1":{"code":5}}}""";
        // The failing modifier stands in the middle. Those before it have already added, reset and
        // removed something that must be brought back, and the one after it must not run.
        var rules = new Rules($$"""
            "fail": [
              {"modifier": "add", "class": "cards", "object": "7", "name": "count", "value": 1},
              {"modifier": "allow_action", "reset_": "allowed_action", "cmd_": "y"},
              {"modifier": "remove_object", "id": "1"},
              {{failing}},
              {"modifier": "update", "class": "user", "object": "stats", "name": "late", "value": 1}
            ],
            "x": []
            """, world: World, scripts: """
            function fail() model_set("user", "stats", "coins", 1) error("no") end
            function endless() while true do model_set("user", "stats", "coins", 1) end end
            """);
        var shown = 0;
        rules.Context.Processor.Notices.ShowGUI += _ => shown++;

        // The trial comes first and the real run second, because both have to put the world back.
        Assert.NotEqual("", rules.Try("fail"));
        Assert.Equal(World, rules.World);
        Assert.False(rules.Run("fail"));
        Assert.Equal(World, rules.World);
        // Changes left over here would travel with the next request.
        Assert.Equal("", rules.Model.GetChangesForServer());
        Assert.Empty(rules.Sent);
        // Nor does it speak up when the next one succeeds.
        Assert.True(rules.Run("x"));
        Assert.Equal(0, shown);
    }

    [Fact]
    public void Without_a_commit_a_failing_command_takes_nothing_back()
    {
        const string Add = """{"modifier": "add", "class": "a", "object": "b", "name": "c", "value": 1}""";
        var rules = new Rules($$"""
            "go": [{{Add}}],
            "fail": [{{Add}}, {"modifier": "pop"}]
            """);
        // Exec returns null on success and the error otherwise.
        Assert.Null(Run("go"));
        Assert.NotNull(Run("fail"));
        // One comes from "go" and one from the modifier that ran before "fail" broke off. Without
        // a commit the processor leaves it to the caller to take changes back.
        Assert.Equal(2, rules.Model.Get("a", "b", "c"));

        JsonMap? Run(string command) => rules.Context.Processor.Exec(40101, command, -1, [], sendRequestAndCommit: false, request: null, action: null);
    }

    [Fact]
    public void A_screen_that_fails_afterwards_neither_undoes_a_command_nor_stops_the_others()
    {
        // The push stands behind the message, whose handler throws, so the push arrives only if
        // each notice is delivered on its own.
        var rules = new Rules("""
            "go": [{"modifier": "add", "class": "a", "object": "b", "name": "c", "value": 1}, {"modifier": "show_message"}, {"modifier": "register_push", "id": 3}]
            """);
        var pushes = new KeptPushes();
        rules.Context.Pushes = pushes;
        rules.Context.Processor.Notices.ShowGUI += _ => throw new InvalidOperationException();

        Assert.True(rules.Run("go"));
        Assert.Equal(1, rules.Model.Get("a", "b", "c"));
        Assert.Single(rules.Sent);
        Assert.Single(pushes.Registered);
    }

    [Fact]
    public void A_dry_run_tells_what_would_happen_and_leaves_nothing()
    {
        var rules = new Rules(Buy);
        var action = rules.Command("buy", """{"price": 30, "card": 7}""");
        // An empty text means that the command would succeed. The differences asked for next
        // belong to this trial, hence dry: true.
        Assert.Equal("", action.TryOut());
        Assert.Equal((30, -30, 1), (action.CoinsNeeded, action.ResourceDiff("coins", dry: true), action.DiffInPath("cards", "7", "count", dry: true)));

        action.Parameters["price"] = 130;
        Assert.Equal("code: insufficient_resource class: user object: stats name: coins required: 130 have: 100", action.TryOut());
        // Only what is missing: 130 - 100 = 30.
        Assert.Equal(30, action.GetInsufficientResource()!.Value);
        Assert.False(action.ExecuteAction(showMessage: false));

        // Sends anything still waiting, since a refused action left in the queue would otherwise
        // go unnoticed.
        rules.Context.Processor.ProcessRequests(true);
        Assert.Equal("""{"user":{"stats":{"coins":100}}}""", rules.World);
        Assert.Empty(rules.Sent);
    }

    [Fact]
    public void What_a_crate_brings_makes_its_price_no_smaller()
    {
        var rules = new Rules("""
            "open": [
              {"modifier": "subtract", "class": "user", "object": "stats", "name": "coins", "value": 30},
              {"modifier": "add", "class": "user", "object": "stats", "name": "coins", "value": 20},
              {"modifier": "add", "class": "user", "object": "stats", "name": "coins_from_packs", "value": 20}]
            """);
        var action = rules.Command("open");
        action.TryOut();
        // The coins fall by only 10 in all, but coins_from_packs tells that 20 came out of the
        // crate, so the price is 10 + 20 = 30.
        Assert.Equal(30, action.CoinsNeeded);
    }

    [Fact]
    public void What_is_given_in_passing_travels_only_if_it_changes_anything()
    {
        var rules = new Rules(Buy + """, "look": [] """);
        // This command has no modifiers and so no changes, which is why it sends nothing.
        rules.Command("look").ExecuteImmediatelyIfChanges();
        Assert.Empty(rules.Sent);
        rules.Command("buy", """{"price": 30, "card": 7}""").ExecuteImmediatelyIfChanges();
        Assert.Single(rules.Sent);
    }

    [Theory]
    [InlineData("vorrak_battle", false, true)]
    [InlineData("vorrak_battle", true, false)]
    [InlineData("go", false, false)]
    public void What_must_not_be_lost_travels_at_once_unless_it_is_held_back(string command, bool isHeldBack, bool atOnce)
    {
        var rules = new Rules(""" "vorrak_battle": [], "go": [] """);
        var action = rules.Command(command);
        // Has to be said before the action is queued, as the row expects it to travel like an
        // ordinary one.
        if (isHeldBack)
            action.SetIgnoreImmediateSend();
        action.Enqueue();
        rules.Context.Processor.ProcessRequests(true);
        // The request is sent in each row; only its mark for immediate sending differs.
        Assert.Equal(atOnce, Assert.Single(rules.Sent).immediate_request);
    }

    [Fact]
    public void Two_contexts_never_touch_each_other()
    {
        const string Count = """
            "count": [{"modifier": "lua", "lua_function": "count"}, {"modifier": "add", "class": "a", "object": "b", "name": "c", "value": 1}]
            """;
        // The script keeps a global of its own and writes into global_config, so a Lua state or
        // config shared by both contexts would show in the totals.
        const string Scripts = "function count() total = (total or 0) + 1 global_config.seen = total model_set('a', 'b', 'total', total) end";
        var (one, other) = (new Rules(Count, scripts: Scripts), new Rules(Count, scripts: Scripts));
        // Dry mode belongs to one model. The other context commits its 50 runs at the same time
        // and must not be affected.
        one.Model.DryMode = true;
        Parallel.Invoke(() => Repeat(one, 3), () => Repeat(other, 50));
        one.Model.DryMode = false;
        Assert.True(one.Run("count"));
        // The script's global outlives the three dry runs and reaches 4 with the real one, while
        // the world keeps only the 1 that was committed.
        Assert.Equal((4, 1), (one.Model.Get("a", "b", "total"), one.Model.Get("a", "b", "c")));
        Assert.Equal((50, 50), (other.Model.Get("a", "b", "total"), other.Model.Get("a", "b", "c")));
        Assert.Equal((1, 50), (one.Sent.Count, other.Sent.Count));

        static void Repeat(Rules rules, int times)
        {
            for (var i = 0; i < times; i++)
                rules.Run("count");
        }
    }

    [Fact]
    public void Client_and_server_make_the_same_changes()
    {
        // The random number is seeded with the command's time, which lets both sides roll the
        // same. The script then uses that roll for random numbers of its own.
        const string Commands = """
            "go": [
              {"modifier": "random_param", "seed": "@at", "min": 0, "max": 1000, "name": "roll"},
              {"modifier": "add", "class": "user", "object": "stats", "name": "coins", "value": "@roll"},
              {"modifier": "lua", "lua_function": "reward"},
              {"modifier": "squad_kick"},
              {"modifier": "show_message", "text": "hello"}
            ]
            """;
        // The keys are out of order on purpose: the script multiplies each prize by its place in
        // the walk, so another order gives other values.
        const string Prizes = """ "prizes": {"b": {"value": 3}, "a": {"value": 5}, "c": {"value": 7} } """;
        const string Scripts = """
            function peek() return global_config.prizes.c.value end
            function reward(params, cmd)
                local place = 0
                for code, prize in pairs(global_config.prizes) do
                    place = place + 1
                    model_set("prizes", code, "value", prize.value * place + rnd(cmd.roll, 0, 10))
                end
            end
            """;
        var texts = new List<string>();
        foreach (var isServer in (bool[])[false, true])
        {
            var rules = new Rules(Commands, Prizes, Scripts, isServer);
            // What a side has looked up before must not change the order in which it walks.
            if (isServer)
                rules.Context.Lua.CallLuaFunction("peek");
            var action = rules.Command("go");
            action.ExecuteImmediate();
            texts.Add((string)action.RequestAfterProcessing!.actions![0]["changes"]!);
        }
        // Makes sure that the script ran, since two texts without prizes would be equal too.
        Assert.Contains("prizes/c/value=", texts[0]);
        Assert.Equal(texts[0], texts[1]);
    }

    [Theory]
    [InlineData("both", 2, "b, state 2")]
    [InlineData("both", 3, "b, any state")]
    [InlineData("first", 2, "a, state 2")]
    [InlineData("first", -1, "bad action")]
    public void The_last_class_and_the_given_state_come_first(string command, int state, string found)
    {
        // Each list holds a check that fails with its own message, so the error tells which list
        // was found. For "both" and state 2, b's own state wins; state 3 falls back to b's -1.
        // "first" exists only under a in state 2, so state -1 finds nothing.
        var rules = new Rules("", """
            "items": {"5": {"code": 5, "classes": ["a", "b"]} },
            "actions": {
              "a": {"2": {"both": [], "first": [{"modifier": "check_param", "expected": 1, "actual": 2, "error_message": "a, state 2"}]} },
              "b": {
                "-1": {"both": [{"modifier": "check_param", "expected": 1, "actual": 2, "error_message": "b, any state"}]},
                "2": {"both": [{"modifier": "check_param", "expected": 1, "actual": 2, "error_message": "b, state 2"}]} } }
            """);
        var action = new BasicAction(rules.Context, 5, 1, state, [], command);
        action.TryOut();
        Assert.Equal(found, ActionBase.ErrorCode(action.GetFirstError()));
    }

    [Fact]
    public void Counters_never_fall_behind_the_server()
    {
        // The world already knows counter 20 and a time later than the clock of the tests, so both
        // have to start from there.
        var rules = new Rules(""" "go": [] """, world: """{"user": {"other": {"last_command_counter": 20, "last_at": 2000000, "loading": 3}}}""");
        rules.Run("go");
        // No such command exists, and the attempt must not use up a number: the next one is 22.
        rules.Run("missing");
        rules.Run("go");
        // Plays a server that has counted further, after which the next command has to be 41 and
        // not 23.
        rules.Model.Set("user", "other", "last_command_counter", 40);
        rules.Run("go");
        Assert.Equal([21, 22, 41], rules.Sent.Select(r => r.actions![0]["_command_counter"]));
        // Nor is a command older than the last one that the server knows.
        Assert.Equal(2000000, rules.Sent[0].actions![0]["at"]);
        // And each tells which loading of the world it was given in.
        Assert.All(rules.Sent, request => Assert.Equal(3, request.actions![0]["_loading"]));
    }

    /// <summary>
    /// The tutorial permits "open" for object 7. Another object is refused for its parameters,
    /// another command for its name. Still allowed are scan, although no config here lists it, and
    /// tick, which the config lists under auto.
    /// </summary>
    [Theory]
    [InlineData("open", """{"object_id": 7}""", "")]
    [InlineData("open", """{"object_id": 8}""", "code: Wrong action parameters")]
    [InlineData("buy", "{}", "code: Action is not allowed now")]
    [InlineData("scan", "{}", "")]
    [InlineData("tick", "{}", "")]
    public void The_tutorial_allows_one_command(string command, string parameters, string error)
    {
        var rules = new Rules(""" "open": [], "buy": [], "scan": [], "tick": [],"""
            + """ "teach": [{"modifier": "allow_action", "cmd_": "open", "param_object_id": 7}] """,
            """ "action_types": {"auto": ["tick"]} """);
        var told = 0;
        rules.Context.Processor.ActionFilter.FilterCallback += () => told++;
        Assert.True(rules.Run("teach"));
        // Listeners hear once that the filter has changed, when the teaching command has gone
        // through.
        Assert.Equal(1, told);
        Assert.Equal(error, rules.Try(command, parameters));
    }

    [Fact]
    public void Quests_start_and_finish_by_themselves()
    {
        const string Reached = """{"modifier": "above_equal", "class": "user", "object": "stats", "name": "wins", "value": 2}""";
        // A quest without an entry in the world has status 0, so start_quest succeeds on an empty
        // world. finish_quest fails until there are two wins, and status 1 keeps a quest from
        // starting twice.
        var rules = new Rules($$"""
            "win": [{"modifier": "add", "class": "user", "object": "stats", "name": "wins", "value": 1}],
            "filter_quest": [{"modifier": "read_config", "p1": "quests", "p2": "@quest_id", "p3": "for", "name": "for"}],
            "start_quest": [
              {"modifier": "equals", "class": "quests", "object": "@quest_id", "name": "status", "value": 0},
              {"modifier": "update", "class": "quests", "object": "@quest_id", "name": "status", "value": 1}],
            "finish_quest": [{{Reached}}, {"modifier": "update", "class": "quests", "object": "@quest_id", "name": "status", "value": 2}]
            """, """ "quests": {"31": {}, "32": {} } """) { AppState = AppState.VorrakBuilder };
        var quests = rules.Context.Processor.Quests;
        var told = new List<string>();
        quests.QuestStartedCallback += id => told.Add($"{id} started");
        quests.QuestFinishedCallback += id => told.Add($"{id} finished");

        rules.Run("win");
        // One win is enough to start both quests but not to finish them.
        Assert.Equal(["31 started", "32 started"], told);
        rules.Run("win");
        Assert.Equal(["31 started", "32 started", "31 finished", "32 finished"], told);
        Assert.Equal((2, 2), (rules.Model.Get("quests", "31", "status"), rules.Model.Get("quests", "32", "status")));
        // Each step of a quest is a request of its own, sent after the win that caused it.
        Assert.Equal(["win", "start_quest", "start_quest", "win", "finish_quest", "finish_quest"], rules.Sent.Select(r => r.actions![0]["cmd"]));
    }

    [Fact]
    public void Only_a_command_that_succeeds_makes_the_player_somebody_else()
    {
        var rules = new Rules("""
            "fail": [{"modifier": "change_uid", "new_uid": "wrong"}, {"modifier": "pop"}],
            "go": [],
            "change": [{"modifier": "change_uid", "new_uid": "right"}]
            """, """ "quests": {"31": {} } """) { AppState = AppState.VorrakBuilder };
        // Both attempts ask for the new uid before they fail. The "go" that follows succeeds and
        // must not carry out a change left over from them.
        rules.Try("fail");
        rules.Run("fail");
        rules.Run("go");
        Assert.Equal("", rules.NewPlayer);
        rules.Run("change");
        Assert.Equal("right", rules.NewPlayer);
    }

    [Fact]
    public void What_a_log_line_tells_of_a_command_opens_no_account()
    {
        // A key is recognised inside nested maps and in capitals as well. The whole map under
        // transaction is replaced, not just its texts, while coins stay readable.
        var masked = LoggedSecrets.Mask(Json.ParseMap("""{"fb_token": "abc", "new_uid": "xyz", "transaction": {"receipt": "def"},"""
            + """ "inner": {"Password": "ghi", "coins": 5}}"""));
        Assert.Equal("""{"fb_token":"***","new_uid":"***","transaction":"***","inner":{"Password":"***","coins":5}}""", masked);
    }

    /// <summary>
    /// Keeps the pushes it is given so that a test can count them; the rest is as NoProgram has it.
    /// </summary>
    sealed class KeptPushes : NoProgram
    {
        public List<JsonMap> Registered { get; } = [];
        public override void RegisterPush(JsonMap parameters) => Registered.Add(parameters);
    }
}
