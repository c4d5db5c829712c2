/*
 * Sends a running server requests that the client itself would not make, and checks that it
 * refuses them with the right error, keeps the player's holdings and stays open to others. Each
 * test has its own server in a ServerFixture. Commands mostly go through Give, which writes them
 * straight into a batch past the client's rules and returns the server's errors; other requests go
 * through Ask or Tell. Give numbers its commands from lastNumber, which rises over the whole test.
 * LoadWorld then shows what the server has really kept.
 */
using System.Net;
using Vorrak.Tests;

namespace Vantorel.Tests;

/// <summary>Well-formed hostility: what somebody could send who has the client's secrets and knows its language.</summary>
public sealed class AttackTests : IDisposable
{
    const int Hour = 3600;

    readonly ServerFixture game = new();
    /// <summary>
    /// Number of the next command that Give sends. The server tells new commands from repeats and
    /// overtaken ones by it, so it has to rise; two tests set or rely on it for that reason.
    /// </summary>
    int lastNumber = 1000;

    public void Dispose() => game.Dispose();

    [Theory]
    // Keys that steer the interpreter, or that are for previews
    [InlineData("vx_generate_shop_techs", """{"no_time_check": 0}""", "too_early_to_finish")]
    [InlineData("vx_generate_shop_techs", """{"no_time_check": true}""", "too_early_to_finish")]
    [InlineData("vx_buy_tech", """{"tech_id": 150001, "buy_count": 99, "dont_send_to_lua": ["buy_count"]}""", "not enough techs")]
    // Values of the wrong kind or size
    [InlineData("vx_buy_minerals_any", """{"amount": -100}""", "Wrong action parameters")]
    [InlineData("vx_buy_minerals_any", """{"amount": 1.5}""", "senseless command")]
    [InlineData("vx_buy_minerals_any", """{"amount": "100"}""", "senseless command")]
    [InlineData("social_tokens", """{"ios_token": "LONG"}""", "senseless command")]
    [InlineData("vx_copy_deck", """{"deck_to": 2, "techs_to_copy": {"c1": {"a": 1}}}""", "senseless command")]
    // Work that nobody does here
    [InlineData("squad_start_war", "{}", "not on this server")]
    [InlineData("donate_unit_to_squad_war", "{}", "not on this server")]
    [InlineData("beta_reset_account", "{}", "not on this server")]
    // What nobody has paid for, and what is not on offer
    [InlineData("vx_buy_redmin", """{"item_code": 1}""", "the store has sold nothing")]
    [InlineData("buy_special_offer_not_iap", """{"item_code": 203, "price": 0}""", "offer has ended")]
    [InlineData("buy_new_card_offer", """{"card": 150008}""", "offer has ended")]
    [InlineData("generate_special_offer_test", """{"test_offer": true, "test_offer_type": 2, "test_id": 203}""", "Wrong action parameters")]
    // Cards that nobody waits for, and that nobody has sent
    [InlineData("donate_unit", """{"unit_code": 150001, "recipient_uid": "Ada", "online_token": "abc&"}""", "card_stayed")]
    [InlineData("transfer_cards_from_online", """{"units": {"150001": 1}}""", "not sent")]
    // What others may, but not this player
    [InlineData("vx_buy_tech_test", """{"tech_id": 150001, "buy_count": 9}""", "for testers")]
    [InlineData("vx_add_to_deck", """{"deck_preset": 1, "index_in_deck": "1", "tech_id": 150024}""", "not enough techs")]
    [InlineData("get_quest_reward", """{"quest_id": 1011}""", "quest is not available")]
    [InlineData("vorrak_battle", """{"battle_id": 0, "side": "b", "blue_stars": 3, "red_stars": 0}""", "unknown battle")]
    [InlineData("vorrak_battle", """{"battle_id": 77, "side": "b", "blue_stars": 3, "red_stars": 0}""", "unknown battle")]
    public void A_forged_command_is_refused_aloud_and_changes_nothing(string command, string parameters, string error)
    {
        using var player = game.Enter();
        // Fills the shop first, so that generating it again really is too early, and does so
        // before the holdings are noted down.
        player.Do(new VorrakGenerateShopTechsAction(player.Rules));
        player.Send();
        var before = player.Holdings();

        // LONG stands for 10,000 characters that would be unreadable in the table above. Single
        // also makes sure that one forged command gives one error, and not none.
        var refusal = Assert.Single(Give(player, (command, Json.ParseMap(parameters.Replace("LONG", new('x', 10_000))), player.Rules.ServerTimeSec)));
        // The last two can happen to honest players.
        Assert.Equal((error, error is "not on this server" or "card_stayed" or "not sent"), (refusal.code, refusal.notify_only));
        // Replaces the machine's world with the server's, so the comparison is about what was kept
        // there.
        player.LoadWorld();
        Assert.Equal(before, player.Holdings());
    }

    [Fact]
    public void Nobody_asks_in_anothers_name()
    {
        using HeadlessPlayer victim = game.Enter("victim"), player = game.Enter();
        // The player is logged in under another name than the one in the request, and the name of
        // the login has to decide.
        Assert.Throws<InvalidDataException>(() => player.Ask(GamePaths.BATCH, """{"user_id": "victim", "need_world": 1}"""));
    }

    [Fact]
    public void Nobody_fills_the_log_or_forges_its_lines()
    {
        // Begins with a line break, so if it were written as it came, it would stand in the log as
        // a line of its own.
        const string Forged = "\n[ERROR] The server is for sale.";
        var log = new Log();
        wzLog.RegisterLog(wzLogLevels.WARN, log);
        using var player = game.Enter();
        var changes = new JsonMap { ["changes"] = string.Concat(Enumerable.Repeat(Forged, 100)) };
        // 100 copies of 32 characters in 500 commands make 1,600,000 characters, of which at most
        // 100,000 may reach the log.
        Give(player, [.. Enumerable.Repeat(("increment_fb_msg_counter", changes, player.Rules.ServerTimeSec), 500)]);
        // The loggers are shared by the whole process, so this one has to be taken out again
        // before its lines are read.
        wzLog.Provider.RemoveLoggerClass(typeof(Log));
        var lines = log.Lines.Where(line => line.Contains("for sale")).ToList();
        // The lower bound shows that something was logged; without it the check of the lines would
        // pass on an empty list.
        Assert.InRange(lines.Sum(line => line.Length), 1, 100_000);
        Assert.All(lines, line => Assert.DoesNotContain(Forged, line));
    }

    [Fact]
    public void Nobody_fills_the_log_with_what_nobody_can_read()
    {
        var log = new Log();
        wzLog.RegisterLog(wzLogLevels.ERROR, log);
        using var player = game.Enter();
        for (var i = 0; i < 400; i++)
        {
            player.Tell(LinkMessage.Command(LinkCommands.PROXY, new() { ["path"] = GamePaths.BATCH, ["data"] = new byte[47] }));
            // Waiting for each reply makes sure that the server has dealt with all 400 before the
            // lines are counted.
            player.Await(message => message.Name == LinkCommands.PROXY_REPLY);
        }
        wzLog.Provider.RemoveLoggerClass(typeof(Log));
        Assert.InRange(log.Lines.Count, 1, 200);
    }

    /// <summary>
    /// As text these are small, about 450,000 and 2,000,000 characters, but every element becomes
    /// an object in memory. Empty maps cost more than numbers, so fewer of them are tried.
    /// </summary>
    [Theory]
    [InlineData("{}", 150_000)]
    [InlineData("1", 1_000_000)]
    public void No_request_takes_much_more_memory_than_honest_ones(string part, int count)
    {
        using var player = game.Enter();
        var parts = string.Join(',', Enumerable.Repeat(part, count));
        // The message shows that the request fails while it is read, before its commands are
        // looked at.
        Assert.Equal("unreadable request", Assert.Throws<InvalidDataException>(() =>
            player.Ask(GamePaths.BATCH, $$"""{"user_id": "somebody", "system_info": [{{parts}}]}""")).Message);
    }

    [Fact]
    public void A_command_that_is_too_long_keeps_no_others_from_being_done()
    {
        using var player = game.Enter();
        var cards = new JsonMap();
        for (var i = 0; i < 10_000; i++)
            cards[$"{i}"] = i;
        // The oversized command and a sound one travel in the same batch. The first is refused
        // alone, and the counter below shows that the second has run.
        var refusal = Assert.Single(Give(player, ("vorrak_battle", new() { ["cards_usage"] = cards }, player.Rules.ServerTimeSec),
            ("increment_fb_msg_counter", [], player.Rules.ServerTimeSec)));
        Assert.Equal("senseless command", refusal.code);
        player.LoadWorld();
        Assert.Equal(1, player.Rules.Model.Get("user", "social", "fb_messages"));
    }

    [Fact]
    public void However_much_a_machine_has_counted_its_commands_are_done()
    {
        using var player = game.Enter();
        player.Do(new IncrementFBMsgCounterAction(player.Rules));
        // A thousand statistics come along with one command. Whatever becomes of them, the command
        // must not be lost.
        player.Send(stats: [.. Enumerable.Repeat(new Stat { section = "prf", type = "client" }, 1000)]);
        player.LoadWorld();
        Assert.Equal(1, player.Rules.Model.Get("user", "social", "fb_messages"));
    }

    [Theory]
    [InlineData(GamePaths.CREATE_LINK, 40_000)]
    [InlineData(GamePaths.CHOOSE_NAME, 40_000)]
    [InlineData(GamePaths.SUPPORT, 300_000)]
    public void Only_commands_may_be_many(string path, int length)
    {
        using var player = game.Enter();
        var request = $$"""{"name": "{{new string('x', length)}}"}""";
        // The batch in the test of the log carries 1,600,000 characters and gets through, whereas
        // these paths have to refuse 40,000 and 300,000.
        Assert.Equal("unreadable request", Assert.Throws<InvalidDataException>(() => player.Ask(path, request)).Message);
    }

    [Fact]
    public void A_request_without_a_path_is_refused_like_any_other()
    {
        using var player = game.Enter();
        // The path is present but null. The server has to answer that too, since the client waits
        // for a reply to its id.
        player.Tell(LinkMessage.Command(LinkCommands.PROXY, new() { ["id"] = 1, ["path"] = null }));
        Assert.Equal("unknown path", player.Await(static message => message.Name == LinkCommands.PROXY_REPLY).Values.Get("error", ""));
    }

    [Fact]
    public void Nobody_keeps_the_server_busy_with_lists_of_replays()
    {
        using var player = game.Enter();
        // 60 requests for replays pass and the 61st is refused. It comes back as a mere notice, so
        // the player isn't thrown out for it.
        var refusal = Assert.Single(Give(player, [.. Enumerable.Repeat(("load_replays", new JsonMap(), player.Rules.ServerTimeSec), 61)]));
        Assert.Equal(("too fast", true), (refusal.code, refusal.notify_only));
    }

    [Fact]
    public void Lost_Lessons_that_are_reported_as_won_keep_nobody_busy()
    {
        using var player = game.Enter();
        // Three stars for blue, but an empty list of actions that can't have won them.
        var report = Json.ParseMap("""{"lesson_id": "1", "side": "b", "blue_stars": 3, "red_stars": 0, "action_log": []}""");
        // Fought again, they would take longer than anybody waits for an answer.
        Assert.Equal(3000, Give(player, [.. Enumerable.Repeat(("vorrak_battle", report, player.Rules.ServerTimeSec), 3000)]).Length);
    }

    [Fact]
    public void A_won_Lesson_that_the_rules_refuse_is_not_fought_again_and_again()
    {
        using var player = game.Enter();
        // Plays Lesson 1 to a real victory, so this report would pass if it were fought again.
        var report = LessonPupil.Sail(ServerFixture.Tables, lesson: 1).GetBattleParameters();
        report["lesson_id"] = "1";
        var now = player.Rules.ServerTimeSec;
        // An hour ahead of the server's time, the report fails on its time after the victory
        // itself has been checked.
        Assert.Equal("wrong time", Give(player, [.. Enumerable.Repeat(("vorrak_battle", report, now + Hour), 3)])[0].code);
        // With the right time it is refused as well: a report that failed once is not fought
        // again, however often it comes.
        Assert.Equal("wrong battle report", Assert.Single(Give(player, ("vorrak_battle", report, now))).code);
    }

    [Fact]
    public void A_defeat_stays_one_whatever_its_report_says()
    {
        using var player = game.Enter();
        var battle = player.FindBattle().battleId;
        // Tells the server that this player has joined, without which the battle would not get
        // under way.
        player.Tell(LinkMessage.Command(LinkCommands.SYNC, new() { ["bid"] = battle, ["lt"] = 0L }));
        // Blue, who does nothing, takes what red has won.
        var report = Json.ParseMap("""{"side": "r", "blue_stars": 0, "red_stars": 3, "dont_send_to_lua": ["side"]}""");
        report["battle_id"] = battle;
        string? error = null;
        // The battle runs on the server in its own time, so the report is repeated until the
        // answer is no longer that it is still going on.
        Patience.Until(() =>
        {
            error = Assert.Single(Give(player, ("vorrak_battle", report, player.Rules.ServerTimeSec))).code;
            return error != "the battle is not over";
        }, pause: 50);
        Assert.Equal("wrong battle report", error);
        player.LoadWorld();
        // The activity shows that the battle was settled. Without this line, no wins and no stars
        // would also fit a battle that was never counted.
        Assert.True(player.Rules.Model.Get("user", "stats", "last_activity") > 0);
        Assert.Equal((0, 0), (player.Rules.Model.Get("user", "stats", "wins"), player.Rules.Model.Get("vx_packs", "stars", "stars")));
    }

    [Fact]
    public void Time_that_passed_without_the_player_cannot_be_spent_afterwards()
    {
        // Creates the account and leaves at once, so the 30 days pass for a player who exists but
        // is away.
        using (game.Enter()) { }
        game.Restart(TimeSpan.FromDays(30));
        using var player = game.Enter();
        var now = (int)(game.Now() / 1000);
        // 180 openings 4 hours apart make 720 hours, the whole 30 days. The first is dated at
        // their beginning and the last 4 hours ago.
        var openings = Enumerable.Range(0, 180).Select(i => ("vx_click_on_harvester_pack", new JsonMap { ["pack_id"] = "free" }, now - (180 - i) * 4 * Hour));
        var refusals = Give(player, [.. openings]);
        // One of the evening when they were here last, one of now.
        Assert.InRange(refusals.Length, 178, 179);
    }

    [Fact]
    public void Two_devices_on_one_account_never_lose_a_command_silently()
    {
        using var one = game.Enter();
        // The second entry loads the world after the first one did, and with its command below the
        // first one's world becomes outdated.
        using var other = game.Enter();
        other.Do(new IncrementFBMsgCounterAction(other.Rules));
        other.Send();
        // The first one's connection comes back by itself, without a new world.
        one.LogIn();
        one.Do(new IncrementFBMsgCounterAction(one.Rules));
        // The refusal has to be loud: if the command were dropped without an error, the first
        // device would go on with a world that the server doesn't have.
        Assert.Equal("the world was loaded elsewhere", Assert.Throws<InvalidDataException>(() => one.Send()).Message);
        one.LoadWorld();
        one.Do(new IncrementFBMsgCounterAction(one.Rules));
        one.Send();
        one.LoadWorld();
        // One from the other device and one sent after reloading. The refused command was not
        // counted.
        Assert.Equal(2, one.Rules.Model.Get("user", "social", "fb_messages"));
    }

    [Fact]
    public void A_command_that_was_overtaken_is_refused_and_not_taken_for_a_repeat()
    {
        using var player = game.Enter();
        lastNumber = 2;
        Assert.Empty(Give(player, ("increment_fb_msg_counter", [], player.Rules.ServerTimeSec)));
        // Number 1 never ran, but 2 has gone past it. A real repeat is passed over without an
        // error, so taking it for one would hide that it was lost.
        lastNumber = 1;
        Assert.Equal("refused before", Assert.Single(Give(player, ("increment_fb_msg_counter", [], player.Rules.ServerTimeSec))).code);
    }

    [Theory]
    [InlineData("ai_version", PlayerBattleData.NewestRules - 1)]
    [InlineData("ai_version", PlayerBattleData.NewestRules + 1)]
    [InlineData("ground", "another")]
    public async Task Nobody_whose_battles_would_go_another_way_gets_in(string what, object theirs)
    {
        using var link = game.Connect();
        // The indexer comes last: for "ai_version" it replaces the right value, and for "ground"
        // it adds a second one to it. Older and newer rules are both turned away.
        link.Send(LinkMessage.Login("somebody", game.Cipher, new() { ["ai_version"] = PlayerBattleData.NewestRules, [what] = theirs }));
        Assert.Equal(LinkMessage.OTHER_RULES, (await link.Incoming.ReadAsync(Patience.End)).Values.Get("errorCode", 0));
    }

    [Fact]
    public async Task Nobody_gets_in_without_the_servers_own_key()
    {
        using var link = game.Connect();
        // The login is well formed but encrypted with a key made just now, which the server can't
        // know.
        var another = new ProtocolCipher(ProtocolCipher.NewKey());
        link.Send(LinkMessage.Login("somebody", another, new() { ["ai_version"] = PlayerBattleData.NewestRules }));
        Assert.Equal(LinkMessage.WRONG_LOGIN, (await link.Incoming.ReadAsync(Patience.End)).Values.Get("errorCode", 0));
    }

    [Fact]
    public async Task Strangers_give_way_and_do_not_become_players_by_the_hundred()
    {
        // Four strangers and two new accounts for each address; every connection below comes from
        // the same one.
        game.Settings = game.Settings with { Limits = new() { StrangersOfAddress = 4, NewAccountsOfAddress = 2 } };
        game.Restart();
        // Port 0 lets the system choose a free one, so tests in parallel don't collide.
        var port = game.Server.Listen(new(IPAddress.Loopback, 0)).Port;
        var mute = new List<System.Net.Sockets.TcpClient>();
        // Twenty silent connections are five times the limit. They stay open until the end, so the
        // players have to get in past them.
        for (var i = 0; i < 20; i++)
            mute.Add(new("127.0.0.1", port));
        foreach (var name in (string[])["first", "second"])
            game.Enter(name, Connect).Dispose();

        using var link = Connect();
        link.Send(game.Login("third"));
        // "first" and "second" have used up the two new accounts, so the third name is turned
        // away.
        Assert.Equal(LinkMessage.TOO_MANY_NEW, (await link.Incoming.ReadAsync(Patience.End)).Values.Get("errorCode", 0));
        // The limit is on making accounts: somebody who already has one gets in from the same
        // address.
        using var known = game.Enter("first", Connect);
        known.LoadWorld();
        mute.ForEach(client => client.Dispose());

        ILink Connect() => game.Route.Connect("127.0.0.1", port, default).Result;
    }

    [Theory]
    [InlineData("")]
    [InlineData("Instead of a handshake")]
    public void Whoever_only_knocks_shuts_out_nobody(string words)
    {
        // With room for a single stranger, each of the 400 connections competes directly with a
        // player who is logging in.
        game.Settings = game.Settings with { Limits = new() { StrangersOfAddress = 1 } };
        game.Restart();
        var port = game.Server.Listen(new(IPAddress.Loopback, 0)).Port;
        var knocking = Enumerable.Range(0, 400).Select(_ => Task.Run(() =>
        {
            var client = new System.Net.Sockets.TcpClient("127.0.0.1", port);
            client.Client.Send(System.Text.Encoding.ASCII.GetBytes(words));
            return client;
        })).ToList();
        // The players come while the others are still knocking, and one who is shut out makes
        // Enter fail.
        for (var i = 0; i < 10; i++)
            game.Enter($"player {i}", () => game.Route.Connect("127.0.0.1", port, default).Result).Dispose();
        // Result also waits for the connections that are still being made, and fails the test if
        // one could not be.
        knocking.ForEach(client => client.Result.Dispose());
    }

    [Fact]
    public void Who_leaves_a_battle_or_keeps_its_end_quiet_has_it_settled_all_the_same()
    {
        using var player = game.Enter();
        for (var i = 0; i < 3; i++)
        {
            var battle = player.FindBattle().battleId;
            player.Tell(LinkMessage.Command(LinkCommands.SYNC, new() { ["bid"] = battle, ["lt"] = 0L }));
            // Leaves only after the server has confirmed the joining, so that there is a battle
            // under way to be settled.
            player.Await(message => message.Name == LinkCommands.OK);
            player.Tell(LinkMessage.LeaveRoom(battle));
            // The server has settled the battle and changed the world, so it must be loaded again
            // before the next round.
            player.Await(message => message.Name == LinkCommands.FORCE_RELOAD);
            player.LoadWorld();
        }
        Assert.True(player.Rules.Model.Get("user", "stats", "last_activity") > 0);
        player.Do(new BasicAction(player.Rules, GlobalConstants.CommandCenterCode, 1, -1, [], "load_replays"));
        // One replay for each of the three battles shows that none was dropped and none was
        // settled twice.
        Assert.Equal(3, player.Send().replays!.Length);
    }

    [Fact]
    public void A_battle_that_nobody_reports_is_rewarded_once_before_the_next_one()
    {
        using var player = game.Enter();
        // Fight plays to the end but sends no report, so the server is left to reward the battle
        // by itself.
        var world = player.Fight().Processor;
        var stars = world.AIInst.GetStarsBySide(world.BattleManager.Side);
        player.Do(new ScanAction(player.Rules));
        // This command is still accepted. The server settles the open battle before it, which
        // makes the machine's world an old one.
        player.Send();
        // The world that the machine knows is an old one now.
        player.Do(new ScanAction(player.Rules));
        Assert.Equal("the world was loaded elsewhere", Assert.Throws<InvalidDataException>(() => player.Send()).Message);
        player.LoadWorld();
        // The stars of the battle have to be there once, after two attempts to send something.
        Assert.Equal(stars, player.Rules.Model.Get("vx_packs", "stars", "stars"));
    }

    [Fact]
    public void Who_comes_back_to_the_end_of_a_battle_reports_it_and_is_rewarded_once()
    {
        using var player = game.Enter();
        var fight = player.Fight();
        player.LogIn();
        player.LoadWorld();
        // The connection and the world are new, but the fight is the one from before. Its report
        // still has to be accepted.
        player.Report(fight);
        var stars = player.Rules.Model.Get("vx_packs", "stars", "stars");
        // Loading again compares the stars the machine counted with the server's, and both with
        // those won in the battle.
        player.LoadWorld();
        Assert.Equal((fight.Processor.AIInst.GetStarsBySide(fight.Processor.BattleManager.Side), stars),
            (stars, player.Rules.Model.Get("vx_packs", "stars", "stars")));
    }

    sealed class Log : wzLogInterface
    {
        /// <summary>
        /// The server logs from several threads while the test goes on, so the list has to bear
        /// that.
        /// </summary>
        public System.Collections.Concurrent.ConcurrentQueue<string> Lines { get; } = [];

        public void log(wzLogLevels log_level, string message) => Lines.Enqueue(message);
    }

    /// <summary>Sends commands that the client itself would not have run.</summary>
    SyncData.SystemResponse.Errors[] Give(HeadlessPlayer player, params (string Name, JsonMap Parameters, int At)[] commands)
    {
        // Copies the parameters, because a test may repeat one and the same map and each command
        // needs its own number. The entries below overwrite what the parameters say under the same
        // keys. ToList runs this once; a second run would hand out new numbers.
        var actions = commands.Select(command => (object?)new JsonMap(command.Parameters)
        {
            ["cmd"] = command.Name,
            ["object_code"] = GlobalConstants.CommandCenterCode,
            ["object_id"] = 1,
            ["at"] = command.At,
            ["_command_counter"] = lastNumber++,
            ["_loading"] = player.Rules.Model.Get("user", "other", "loading"),
        }).ToList();
        var answer = player.Ask(GamePaths.BATCH, Json.Write(new JsonMap { ["user_id"] = "somebody", ["actions"] = actions }));
        // The server leaves the errors out when it has refused nothing, and callers get an empty
        // array for that.
        return Json.Parse<SyncData>(answer)!.system!.errors ?? [];
    }
}
