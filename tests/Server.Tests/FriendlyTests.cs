/*
 * Plays friendly battles, watching and replay sharing from end to end, with headless players
 * against a server whose clock the tests move. Enter records what each player receives in heard;
 * Ask sends a command and returns the answer, while Hear waits for a message pushed by the server
 * and takes it out of the record. Time limits are reached by adding seconds to leaps, not by
 * waiting. Gather must come before whatever needs a common squad.
 */
using System.Diagnostics;
using State = Vantorel.SyncData.ChatMessage.FriendlyBattleState;

namespace Vantorel.Tests;

/// <summary>Friendly evenings within a squad, and who may watch whom.</summary>
public sealed class FriendlyTests : IDisposable
{
    /// <summary>
    /// The server's clock: the fixture reads Seconds from it, so a test passes ten minutes with one
    /// Add.
    /// </summary>
    readonly Leaps leaps = new();
    readonly ServerFixture game;
    /// <summary>
    /// Messages received and not yet asked for, by player. Hear removes what it returns, so hearing
    /// the same state twice takes two messages.
    /// </summary>
    readonly Dictionary<HeadlessPlayer, List<LinkMessage>> heard = [];

    public FriendlyTests()
    {
        game = new(() => leaps.Seconds);
        // Restart follows the change so that the server runs with these settings. The bots' test
        // counts on 20 ticks a second: 20 seconds make 400 ticks.
        game.Settings = game.Settings with { StartingWorld = "practised", TicksPerSecond = 20 };
        game.Restart();
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_challenge_becomes_a_battle_for_the_first_who_accepts_and_then_a_replay()
    {
        var (ada, bo, cy) = (Enter("Ada"), Enter("Bob"), Enter("Cyd"));
        Gather(ada, bo, cy);
        // Taken before the battle, to be compared with the reloaded worlds at the end.
        var worlds = new[] { ada, bo }.Select(player => player.Holdings()).ToArray();
        Ask(ada, "friendly_scan", ("mode", "spilt_oil_mode"));
        var challenge = Hear(bo, State.CREATED);
        var battle = challenge.msg_data!.battle_id;
        Assert.Equal(("Ada", "spilt_oil_mode"), (challenge.sender_name, challenge.msg_data.data.battle_options.extra!.mode));

        Ask(bo, "friendly_scan", ("battle_id", battle));
        // Bob has accepted already, so Cyd comes second and is refused, then led out of the scan
        // by BATTLE_LEFT.
        Assert.Equal("friendly_taken", Refusal(cy, "friendly_scan", ("battle_id", battle)));
        Hear(cy, LinkCommands.BATTLE_LEFT);
        Until(() => ada.Battle != null && bo.Battle != null, ada, bo);
        var options = ada.Battle!.Value.battle_options;
        Assert.Equal((battle, (int)BattleRoomTypes.friendly), (ada.Battle.Value.battleId, options.battle_type));
        Assert.Equal((0, 0), (options.blue.win_fame, options.red.lose_fame));
        // The squad's chat line names the opponent, but his seed is zero there, unlike what the
        // two fighters need.
        var shown = Hear(cy, State.STARTED).msg_data!.data.battle_options.red;
        Assert.Equal(("Bob", 0, 0), (shown.name, shown.seed, shown.c1));

        var fights = new[] { ada, bo }.Select(player => new HeadlessFight(player, ServerFixture.Tables, player.Battle!.Value)).ToArray();
        // Both sides run at once, as they meet in one battle. The timer adds 0.1 seconds every 2
        // milliseconds, at most some fifty times real speed, and is disposed when both fights are
        // done, which stops the clock again.
        using (new Timer(_ => leaps.Add(0.1), null, 0, 2))
            Parallel.ForEach(fights, fight => fight.Run());
        // Heard before either side has reported, so the end doesn't wait for the reports.
        var ended = Hear(cy, State.ENDED);
        ada.Report(fights[0]);
        bo.Report(fights[1]);
        var replay = Ask(cy, "process_url", ("query", ReplayQuery.Write(ended.msg_data!.ident!, game.Cipher))).replay!;
        Assert.Equal((battle, "Ada"), (replay.battle_id, replay.blue_name));
        // The name that Ada's machine makes of the time can be guessed, and leads nobody else there.
        var guessed = ReplayQuery.Write(Ask(ada, "load_replays").replays![0].ident!, game.Cipher);
        Assert.Equal(battle, Ask(ada, "process_url", ("query", guessed)).replay!.battle_id);
        // The same query that has just worked for Ada is refused to Cyd: it is the asker who
        // decides, not the query.
        Assert.Equal("unknown replay", Refusal(cy, "process_url", ("query", guessed)));

        // It has cost and earned nothing.
        foreach (var (player, before) in new[] { ada, bo }.Zip(worlds))
        {
            // Without loading again, the comparison would look at the player's local world and not
            // at what the server kept.
            player.LoadWorld();
            Assert.Empty(before.Except(player.Holdings()));
        }
    }

    [Fact]
    public void A_challenge_ends_when_its_owner_goes_home_loses_the_line_or_has_waited_for_ten_minutes()
    {
        var (ada, bo, cy) = (Enter("Ada"), Enter("Bob"), Enter("Cyd"));
        Gather(ada, bo);
        // Three ways to end a challenge, each tried on a new one: leaving the scan, logging in
        // again, and a leap of 601 seconds, one more than ten minutes.
        foreach (var end in new Action[]
        {
            () => Ask(ada, "vorrak_leave_scan"),
            ada.LogIn,
            () => leaps.Add(601),
        })
        {
            Ask(ada, "friendly_scan");
            var battle = Hear(bo, State.CREATED).msg_data!.battle_id;
            // Cyd was left out of Gather, so even an open challenge is closed to him. Bob's
            // refusal below has another reason: the challenge is gone.
            Assert.Equal("squad_not_in_squad_msg", Refusal(cy, "friendly_scan", ("battle_id", battle)));
            end();
            Assert.Equal(battle, Hear(bo, State.CANCELED).msg_data!.battle_id);
            Hear(ada, LinkCommands.BATTLE_LEFT);
            Assert.Equal("friendly_withdrawn", Refusal(bo, "friendly_scan", ("battle_id", battle)));
        }
    }

    [Fact]
    public void Whoever_waits_while_the_server_starts_anew_is_led_home()
    {
        var (ada, bo) = (Enter("Ada"), Enter("Bob"));
        Gather(ada, bo);
        Ask(ada, "friendly_scan");
        // Makes sure that the challenge stands before the server restarts.
        Hear(bo, State.CREATED);
        game.Restart();
        ada.LogIn();
        Hear(ada, LinkCommands.BATTLE_LEFT);
    }

    [Fact]
    public void Members_watch_each_other_and_strangers_nobody()
    {
        var (ada, bo, cy) = (Enter("Ada"), Enter("Bob"), Enter("Cyd"));
        var squad = Gather(ada, bo);
        var battle = ada.FindBattle().battleId;
        // This is no friendly battle, so Hear gets the battle's number and matches by that instead
        // of by the type of the line.
        Assert.Equal("Ada", Hear(bo, State.STARTED, battle).msg_data!.data.battle_options.blue.name);
        Assert.Equal("no business of theirs", Refusal(cy, "spectator_join", ("battle_id", battle)));
        // Whoever comes later hears of it, too.
        bo.LogIn();
        // The first STARTED was taken out of heard above, so this one must have come with the new
        // login.
        Hear(bo, State.STARTED, battle);
        Ask(bo, "spectator_join", ("battle_id", battle));
        Until(() => bo.Battle?.battleId == battle, bo);
        bo.Tell(LinkMessage.Command(LinkCommands.ASYNC, new() { ["bid"] = battle, ["cid"] = 1L, ["at"] = 50L, ["a"] = new List<object?> { "1" } }));
        ada.Tell(LinkMessage.Command(LinkCommands.SYNC, new() { ["bid"] = battle, ["lt"] = 0L }));
        ada.Await(message => message.Name == LinkCommands.OK);
        bo.Tell(LinkMessage.Command(LinkCommands.BATTLE_MESSAGE, new() { ["battle_id"] = battle, ["emoji"] = 1 }));
        Assert.Equal(squad, Hear(ada, LinkCommands.BATTLE_MESSAGE).Get("squad_id", 0));
        // Far enough for the battle to end without a report from Ada.
        leaps.Add(400);
        Hear(bo, State.ENDED, battle);
    }

    [Fact]
    public void The_folk_accept_after_a_while_and_sail_against_each_other_for_whoever_watches()
    {
        var ada = Enter("Ada");
        // Single fails unless exactly one squad matches the search.
        var kettles = Ask(ada, new SquadsSearchAction(ada.Rules, "kettle")).squad_search_results!.Single().id;
        Ask(ada, new SquadsJoinOpenAction(ada.Rules, kettles));
        Ask(ada, "friendly_scan");
        Hear(ada, State.CREATED);
        // Eleven seconds are enough for a bot to accept.
        leaps.Add(11);
        Assert.EndsWith("(bot)", Hear(ada, State.STARTED).msg_data!.data.battle_options.red.name);
        Until(() => ada.Battle != null, ada);
        // Whoever accepts comes to the other's island.
        Assert.Equal(ada.Rules.Model.OurCurrentArena, ada.Battle!.Value.battle_options.arena);
        ada.Tell(LinkMessage.Command(LinkCommands.SYNC, new() { ["bid"] = ada.Battle!.Value.battleId, ["lt"] = 0L }));
        ada.Await(message => message.Name == LinkCommands.OK);
        // What is sailed to its end without her is over when the clock goes on.
        Ask(ada, "vorrak_leave_scan");
        // The first leap of 61 seconds finishes the battle Ada left and brings a bot's challenge;
        // the second lets another bot accept it.
        leaps.Add(61);
        Hear(ada, LinkCommands.FORCE_RELOAD);
        ada.LoadWorld();
        Assert.EndsWith("(bot)", Hear(ada, State.CREATED).sender_name);
        leaps.Add(61);
        var battle = Hear(ada, State.STARTED).msg_data!;
        Assert.NotEqual(battle.data.battle_options.blue.name, battle.data.battle_options.red.name);
        // They sail at the usual pace, although nobody looks.
        leaps.Add(20);
        Ask(ada, "spectator_join", ("battle_id", battle.battle_id));
        Until(() => ada.Battle?.battleId == battle.battle_id, ada);
        // A busy machine may need a moment to sail those seconds.
        JsonMap confirmed;
        // A reply with t at 0 means that nothing has been sailed yet, so the question is repeated.
        // After 2000 pauses of 50 milliseconds, at least 100 seconds, the loop gives up and the
        // assertion below fails instead of the test hanging.
        for (var tries = 0; ; tries++)
        {
            ada.Tell(LinkMessage.Command(LinkCommands.SYNC, new() { ["bid"] = battle.battle_id, ["lt"] = 0L }));
            confirmed = ada.Await(message => message.Name == LinkCommands.OK).Values;
            if (confirmed.Get("t", 0L) > 0 || tries == 2000)
                break;
            Thread.Sleep(50);
        }
        // 20 seconds at 20 ticks each. The first answer above 0 must already be the whole 400, not
        // a part of it.
        Assert.Equal(400, confirmed.Get("t", 0L));
        Assert.True(confirmed.Get("n", 0) > 0, "Nobody has played a card.");
    }

    [Fact]
    public void A_replay_is_shown_as_the_server_has_it_once_in_half_an_hour()
    {
        var (ada, bo) = (Enter("Ada"), Enter("Bob"));
        Gather(ada, bo);
        var options = Json.Write(new BattleOptions { blue = new() { name = "Old" } });
        // Written straight into the store as a finished battle of account 1, which is Ada's. The
        // options call her "Old", yet "Ada" is expected below, so the name shown must come from
        // her account.
        game.Edit(store => new BattleRows(store, keptOfEach: 25).Save(new(Id: 7, new(Account: 1, Stars: 2, IsReported: true, Ident: "kept"),
            SideRecord.OfBot, Began: 5, "", options, "[]", Ticks: 900, IsOver: true)));
        (ada, bo) = (Enter("Ada"), Enter("Bob"));
        Share("invented", "chat_not_sayable");
        Share("kept", null);
        var shown = Next(bo, line => line.type == ChatMessageMode.ShareReplayMessage);
        Assert.Equal(("Look!", true), (shown.message, shown.SenderSideIsBlueInReplay));
        Assert.Equal(("Ada", 2), (shown.ShareReplayData!.blue_name, shown.ShareReplayData.blue_stars));
        // The clock hasn't moved since the last share, so this one is too early. The refused
        // "invented" one before them did not use up the turn.
        Share("kept", "chat_too_fast");
        ada.Ask(GamePaths.CHOOSE_NAME, """{"name": "Odile"}""");
        var history = Hear(Enter("Bob"), message => message.Values.Get("history", "").Contains("ShareReplayData"));
        // The history that a later Bob gets carries the new name, although the line was written
        // under the old one.
        Assert.Contains("\"blue_name\":\"Odile\"", history.Get("history", ""));

        void Share(string ident, string? refusal)
        {
            // Stars and name are forged on purpose: the line must arrive with the stored 2 stars
            // and the real name.
            var replay = new JsonMap { ["ident"] = ident, ["blue_stars"] = 3, ["blue_name"] = "Forged" };
            ada.Tell(LinkMessage.RoomText(-2 - 1, Json.Write(new JsonMap { ["id"] = 1, ["tp"] = 3, ["msg"] = "Look!", ["ShareReplayData"] = replay })));
            if (refusal != null)
                Assert.Equal(refusal, Hear(ada, LinkCommands.REFUSED).Get("error", ""));
        }
    }

    HeadlessPlayer Enter(string name)
    {
        var player = game.Enter(name);
        // Attached before LogIn, so that messages sent at login are recorded too.
        player.Received += (heard[player] = []).Add;
        // A player who enters a second time has a name already and keeps it.
        if (player.Rules.User.userName == null)
            player.Ask(GamePaths.CHOOSE_NAME, $$"""{"name": "{{name}}"}""");
        player.LogIn();
        player.LoadWorld();
        return player;
    }

    static int Gather(HeadlessPlayer founder, params HeadlessPlayer[] others)
    {
        // The squad is open, so the others join at once without being let in by the founder.
        var founding = new SquadCreateAction(founder.Rules, "Wind Otters", "", 0, new() { badge_packed = "AgED/81a" }, SquadType.open);
        var squad = Ask(founder, founding).system!.squad_id;
        foreach (var other in others)
            Ask(other, new SquadsJoinOpenAction(other.Rules, squad));
        return squad;
    }

    /// <summary>
    /// Do applies the action on the player's side, and Send delivers it and returns the server's
    /// answer.
    /// </summary>
    static SyncData Ask(HeadlessPlayer player, ActionBase action)
    {
        player.Do(action);
        return player.Send();
    }

    static SyncData Ask(HeadlessPlayer player, string command, params (string Name, object? Value)[] parameters)
    {
        var named = new JsonMap(parameters.Select(one => KeyValuePair.Create(one.Name, one.Value)));
        return Ask(player, new BasicAction(player.Rules, GlobalConstants.CommandCenterCode, 1, -1, named, command));
    }

    /// <summary>
    /// Relies on a refused command surfacing as InvalidDataException with the server's reason as
    /// its message. Assert.Throws wants exactly that type, so a command that succeeds fails the
    /// test.
    /// </summary>
    static string Refusal(HeadlessPlayer player, string command, params (string, object?)[] parameters) =>
        Assert.Throws<InvalidDataException>(() => Ask(player, command, parameters)).Message;

    /// <summary>The next line about a friendly evening, or about one evening in particular.</summary>
    SyncData.ChatMessage Hear(HeadlessPlayer player, State state, int battle = 0) =>
        Next(player, line => line.msg_data?.msg_state == state
            && (battle == 0 ? line.type == ChatMessageMode.FriendlyBattleMessage : line.msg_data.battle_id == battle));

    SyncData.ChatMessage Next(HeadlessPlayer player, Predicate<SyncData.ChatMessage> isIt)
    {
        // The kind is tested first, so that just room texts are parsed as chat lines.
        return Line(Hear(player, message => message.Kind == LinkKind.RoomText && isIt(Line(message.Values))));

        static SyncData.ChatMessage Line(JsonMap values) => Json.Parse<SyncData.ChatMessage>(values.Get("message", ""))!;
    }

    JsonMap Hear(HeadlessPlayer player, string command) => Hear(player, message => message.Name == command);

    /// <summary>What has come already, or comes next.</summary>
    JsonMap Hear(HeadlessPlayer player, Predicate<LinkMessage> isIt)
    {
        // Takes the earliest match and leaves the rest in place, so messages of different kinds
        // may be asked for in another order than they came.
        Until(() => heard[player].Exists(isIt), player);
        var found = heard[player].Find(isIt)!;
        heard[player].Remove(found);
        return found.Values;
    }

    static void Until(Func<bool> isThere, params HeadlessPlayer[] players)
    {
        // The limit of five minutes is real time, not that of leaps. Players listen in turn for up
        // to 50 milliseconds, so pass each one whose messages the condition depends on. The
        // condition is evaluated repeatedly and must not change anything.
        for (var begin = Stopwatch.GetTimestamp(); !isThere() && Stopwatch.GetElapsedTime(begin) < TimeSpan.FromMinutes(5);)
            foreach (var player in players)
                player.Listen(TimeSpan.FromMilliseconds(50));
        Assert.True(isThere());
    }
}
