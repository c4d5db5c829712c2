/*
 * Checks battles between players from the search for a rival to the stored result, mostly with
 * headless players against a real server, in a few cases directly on the referee or the table of
 * battles. Most tests search, ask for the ticks with SYNC and wait for an OK, since only then is
 * it certain that the server runs the battle for that player. Where time matters, a test hands its
 * own clock to the fixture and moves it by hand. Settings are changed before the restart or the
 * login that is to meet them. Messages can overtake answers, so handlers are attached before the
 * step that causes the message.
 */
using System.Net;
using Vorrak;

namespace Vantorel.Tests;

public sealed class BattleTests : IDisposable
{
    readonly PatientClock clock = new();
    readonly ServerFixture game;

    public BattleTests() => game = new(clock.Now);

    public void Dispose() => game.Dispose();

    [Fact]
    public async Task Two_players_on_bad_lines_and_the_server_see_the_same_battle()
    {
        // Half a minute leaves room for both to find each other even on a slow machine.
        game.Settings = game.Settings with { OpponentWait = TimeSpan.FromSeconds(30) };
        game.Restart();
        var port = game.Server.Listen(new(IPAddress.Loopback, 0)).Port;
        // Both look for an opponent at the same time.
        using var here = new Barrier(2);
        // Play blocks its thread, at the barrier and all through the battle, so each player gets a
        // thread of its own instead of taking one from the pool that the server needs too.
        var playing = Enumerable.Range(1, 2).Select(number => Task.Factory.StartNew(() => Play(port, number, here), TaskCreationOptions.LongRunning));
        var fights = await Task.WhenAll(playing).WaitAsync(TimeSpan.FromMinutes(3));

        game.Server.Dispose();
        using var store = new Store(game.Folder);
        // The server is closed first, so the row is read in its final state. The battle is then
        // played a third time from its stored options, orders and ticks alone.
        var record = new BattleRows(store, keptOfEach: 25).Find(fights[0].Battle)!;
        var battle = Referee.Prepare(ServerFixture.Tables, Json.Parse<BattleOptions>(record.Options));
        battle.BattleManager.BattleUpdatedHandler(new() { actions = Json.Parse<List<BattleActionStruct>>(record.Commands), ts = record.Ticks });
        battle.ExecuteBattle();

        // Equal numbers show that the two met each other, equal hashes that both machines and the
        // replay ended in the same state.
        Assert.Equal([(record.Id, battle.Hash()), (record.Id, battle.Hash())], fights.Select(f => (f.Battle, f.Hash)));
        Assert.True(record.IsReported);
        // Without orders from both sides the hashes could agree on a battle in which hardly
        // anything had to be passed on.
        Assert.Contains("\"s\":\"b\"", record.Commands);
        Assert.Contains("\"s\":\"r\"", record.Commands);
    }

    [Fact]
    public void Nobody_hears_of_ticks_before_asking_and_late_orders_do_no_harm()
    {
        using var player = game.Enter();
        var battle = player.FindBattle().battleId;
        player.Tell(Order(LinkCommands.SYNC, battle));
        player.Await(message => message.Name == LinkCommands.OK);

        // The program starts anew while the battle goes on.
        var heard = new List<string>();
        player.Received += message => heard.Add(message.Name);
        player.LogIn();
        // An order for a battle with another number. It must neither be answered nor count as
        // asking for the ticks of this one.
        player.Tell(Order(LinkCommands.ASYNC, battle + 1));
        // Time for ticks to arrive if the server wrongly sent them. The ping after it marks the
        // end of listening.
        Thread.Sleep(100);
        player.Tell(LinkMessage.Command(LinkCommands.TCP_PING, []));
        player.Await(message => message.Name == LinkCommands.TCP_PING);
        Assert.Equal([LinkCommands.BATTLE_CHANGED, LinkCommands.TCP_PING], heard.Where(name => name is not ("" or LinkCommands.ROOM_HISTORY)));

        // The stray order has spoilt nothing: a proper SYNC still gets its ticks.
        player.Tell(Order(LinkCommands.SYNC, battle));
        player.Await(message => message.Name == LinkCommands.OK);

        static LinkMessage Order(string name, int battle) =>
            LinkMessage.Command(name, new() { ["bid"] = battle, ["lt"] = 0L, ["at"] = 0L, ["a"] = new List<object?>() });
    }

    [Fact]
    public void Players_meet_whoever_is_nearest_in_Shine()
    {
        using var place = new ServerFixture(battleClock: () => 0);
        // So far apart that a busy machine, on which they come seconds after each other, changes nothing.
        (string Name, int Fame)[] waiting = [("far", 0), ("near", 90_000), ("nearer", 89_980)];
        // The first visit only creates the accounts, so that there are rows in which the fame can
        // be set.
        foreach (var (name, _) in waiting)
            place.Enter(name).Dispose();
        place.Settings = place.Settings with { OpponentWait = TimeSpan.FromSeconds(30) };
        place.Edit(store =>
        {
            foreach (var (name, fame) in waiting)
                store.Write("UPDATE accounts SET world = JSON_SET(world, '$.user.stats.fame', $1) WHERE key = $0", Accounts.KeyOf(name), fame);
        });
        // They search in the order far, near, nearer. The last one finds both waiting and must
        // take the one 20 points away, not the one 89,980 away who has waited longer.
        var players = waiting.Select(one => place.Enter(one.Name)).ToList();
        foreach (var player in players)
        {
            player.Do(new ScanAction(player.Rules));
            player.Send();
        }
        // It can come before the answer to the search.
        if (players[2].Battle == null)
            players[2].Await(message => message.Name == LinkCommands.BATTLE_CHANGED);
        var options = players[2].Battle!.Value.battle_options;
        Assert.Equal((90_000, 89_980), (options.blue.fame, options.red.fame));
        players.ForEach(player => player.Dispose());
    }

    [Fact]
    public void No_rival_interrupts_who_is_writing()
    {
        using var player = game.Enter();
        player.ChooseName();
        // The player says that he is writing before he searches, or a rival could be found in
        // between.
        Talk(true);
        player.Do(new ScanAction(player.Rules));
        player.Send();
        // The answer to this comes after whatever the server does of itself.
        Thread.Sleep(200);
        player.LoadWorld();
        Assert.Null(player.Battle);
        // The rival who comes now also shows that the search was alive all along and was only held
        // back.
        Talk(false);
        player.Await(message => message.Name == LinkCommands.BATTLE_CHANGED);

        void Talk(bool on) => player.Tell(LinkMessage.Variables(new() { [LinkMessage.IS_TALKING] = on }));
    }

    [Fact]
    public void Whoever_cancels_as_the_rival_is_found_has_not_lost_unless_it_becomes_a_habit()
    {
        using var place = new ServerFixture();
        // An hour outlasts the test, so the rival each of them meets is the other one and nobody
        // who steps in after the wait.
        place.Settings = place.Settings with { OpponentWait = TimeSpan.FromHours(1) };
        place.Restart();
        using HeadlessPlayer hasty = place.Enter("hasty"), patient = place.Enter("patient");
        for (var time = 1; time <= 4; time++)
        {
            hasty.Do(new ScanAction(hasty.Rules));
            hasty.Send();
            patient.FindBattle();
            hasty.Do(new VorrakLeaveScan(hasty.Rules));
            hasty.Send();
            // Three times the battle is called off and the patient one is told. The fourth time no
            // notice is awaited, as that battle stands.
            if (time < 4)
                patient.Await(message => message.Name == LinkCommands.NOTICE);
            hasty.LoadWorld();
            // This value stays 0 as long as no battle has been counted for the player, so it tells
            // whether leaving was taken as a defeat.
            Assert.Equal(0, hasty.Rules.Model.Get("user", "stats", "last_activity"));
        }
        // The answer to this SYNC proves that the fourth battle goes on although the hasty one has
        // left it.
        patient.Tell(LinkMessage.Command(LinkCommands.SYNC, new() { ["bid"] = patient.Battle!.Value.battleId, ["lt"] = 0L }));
        patient.Await(message => message.Name == LinkCommands.OK);
    }

    /// <summary>A client takes the same number twice for the same word.</summary>
    [Fact]
    public void A_search_is_left_with_a_number_that_no_earlier_server_has_given()
    {
        using var place = new ServerFixture();
        place.Settings = place.Settings with { OpponentWait = TimeSpan.FromHours(1) };
        var numbers = new HashSet<int>();
        for (var time = 1; time <= 2; time++)
        {
            place.Restart();
            using var player = place.Enter();
            // Search and leave go out with one Send, and with an hour to wait no rival ends the
            // search before.
            player.Do(new ScanAction(player.Rules));
            player.Do(new VorrakLeaveScan(player.Rules));
            player.Received += message => numbers.UnionWith(message.Name == LinkCommands.BATTLE_LEFT ? [message.Values.Get("battle_id", 0)] : []);
            player.Send();
            // After the first round the set holds one number, after the second two. A number given
            // again after the restart would leave it at one, a missing BATTLE_LEFT at even less.
            Assert.Equal(time, numbers.Count);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_sails_home_hears_how_it_ended_even_if_the_server_closes_before(bool isUpdated)
    {
        using var place = new ServerFixture();
        place.Settings = place.Settings with { OpponentWait = TimeSpan.FromMinutes(5), TicksPerSecond = 20 };
        place.Restart();
        using HeadlessPlayer leaver = place.Enter("leaver"), other = place.Enter("other");
        leaver.ChooseName();
        leaver.Do(new ScanAction(leaver.Rules));
        leaver.Send();
        other.FindBattle();
        foreach (var player in new[] { leaver, other })
            player.Tell(LinkMessage.Command(LinkCommands.SYNC, new() { ["bid"] = other.Battle!.Value.battleId, ["lt"] = 0L }));
        // Only a battle that is under way can be sailed home from, so the test waits for its first
        // ticks.
        other.Await(message => message.Name == LinkCommands.OK);
        leaver.Do(new VorrakLeaveScan(leaver.Rules));
        leaver.Send();

        // The flag itself is the condition: true marks every battle as played by other content,
        // false changes no row.
        place.Edit(store => store.Write("UPDATE battles SET content = 'older' WHERE $0", isUpdated));
        var notices = new List<string>();
        leaver.Received += message => notices.AddRange(message.Name == LinkCommands.NOTICE ? [message.Values.Get("n", "")] : []);
        leaver.LogIn();
        leaver.LoadWorld();
        // By other rules nobody can see the end any more.
        Assert.Equal(isUpdated ? ["evening_ended_unseen"] : [], notices);
        // With the content unchanged the leaver is given the battle at login, plays it to its end
        // and reports it. Otherwise the notice has to do, and the result must be counted without a
        // report.
        if (!isUpdated)
        {
            var fight = new HeadlessFight(leaver, ServerFixture.Tables, leaver.Battle!.Value);
            fight.Run();
            leaver.Report(fight);
        }
        // In both cases the battle has been counted, which a value of 0 would deny.
        Assert.NotEqual(0, leaver.Rules.Model.Get("user", "stats", "last_activity"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void When_the_server_closes_whoever_stayed_can_win_but_not_lose(bool winnerStays)
    {
        const int TicksPerSecond = 20, Late = 5;
        var now = 0.0;
        using var place = new ServerFixture(() => now);
        place.Settings = place.Settings with { OpponentWait = TimeSpan.FromHours(1), TicksPerSecond = TicksPerSecond };
        place.Restart();
        using HeadlessPlayer winner = place.Enter("winner"), idler = place.Enter("idler");
        winner.ChooseName();
        winner.Do(new ScanAction(winner.Rules));
        winner.Send();
        // The order matters: Battle is set only once FindBattle has returned.
        var (number, options) = (idler.FindBattle().battleId, idler.Battle!.Value.battle_options);
        Sync(idler);
        AwaitTick(0);

        // The bot shows how the light is won that decides it.
        var side = options.blue.name == winner.Rules.User.userName ? ActorSide.b : ActorSide.r;
        // A rehearsal without the server: a bot plays the winner's side from the same options, a
        // second of ticks at a time, until it has its first star. Its orders are then sent by the
        // real winner at the same ticks, which leads to the same star.
        var example = new Referee(ServerFixture.Tables, options, bots: [side]);
        while (example.StarsOf(side) == 0 && !example.IsOver)
            example.Advance(example.Confirmed + TicksPerSecond);
        foreach (var order in example.Commands)
        {
            // Sent five ticks ahead, since an order for a tick already confirmed would be moved to
            // a later one and the battle would differ from the rehearsal.
            AwaitTick(order.t - Late);
            winner.Tell(LinkMessage.Command(LinkCommands.ASYNC, new()
            {
                ["bid"] = number,
                ["cid"] = 1L,
                ["at"] = order.t,
                ["a"] = new List<object?> { order.a },
            }));
        }
        AwaitTick(example.Confirmed);
        // One side leaves just after the star is won. If the idler leaves, the winner stayed and
        // has the lead; if the winner leaves, the idler stayed and is behind.
        var leaver = winnerStays ? idler : winner;
        leaver.Do(new VorrakLeaveScan(leaver.Rules));
        leaver.Send();

        // The host may go on alone.
        place.Settings = place.Settings with { BattlesWait = true };
        // Over means that the result was settled in favour of the one who stayed. If he would have
        // lost, the battle is broken off instead, and both hear so at their next login.
        var isOver = false;
        place.Edit(store => isOver = new BattleRows(store, keptOfEach: 25).Find(number)!.IsOver);
        Assert.Equal(winnerStays, isOver);
        foreach (var player in new[] { winner, idler })
        {
            var notices = new List<string>();
            player.Received += message => notices.AddRange(message.Name == LinkCommands.NOTICE ? [message.Values.Get("n", "")] : []);
            player.LogIn();
            player.LoadWorld();
            Assert.Equal(winnerStays ? [] : ["evening_broken_off"], notices);
        }

        void AwaitTick(long tick)
        {
            // Not just up to a confirmation: a rounding would decide whether that comes.
            now = Math.Max(now, (tick + 0.5) / TicksPerSecond);
            Sync(winner);
            winner.Await(message => message.Name == LinkCommands.OK && message.Values.Get("t", 0L) > tick - Late);
        }

        void Sync(HeadlessPlayer player) => player.Tell(LinkMessage.Command(LinkCommands.SYNC, new() { ["bid"] = number, ["lt"] = 0L }));
    }

    [Fact]
    public void Whoever_comes_back_after_the_end_has_time_to_see_it()
    {
        // The clock stands at 65 when the player returns and at 75 at the end, which is 65 seconds
        // after the first step and so more than Open. Only a return that prolongs the time keeps
        // FORCE_RELOAD away.
        const int Open = 60;
        var now = 0.0;
        using var place = new ServerFixture(() => now);
        using var witness = place.Enter("witness");
        using (var player = place.Enter())
        {
            player.Tell(LinkMessage.Command(LinkCommands.SYNC, new() { ["bid"] = player.FindBattle().battleId, ["lt"] = 0L }));
            player.Await(message => message.Name == LinkCommands.OK);
        }
        Pass(10);
        Pass(Open - 5);
        using var again = place.Enter();
        Assert.NotNull(again.Battle);
        var heard = new List<string>();
        again.Received += message => heard.Add(message.Name);
        Pass(10);
        again.Send();
        Assert.DoesNotContain(LinkCommands.FORCE_RELOAD, heard);

        void Pass(double seconds)
        {
            now += seconds;
            // The second answer comes after the server has looked at its battles.
            witness.Send();
            witness.Send();
        }
    }

    [Fact]
    public void Who_watches_hears_everything_decides_nothing_and_goes_without_a_trace()
    {
        using var place = new ServerFixture(clock.Now);
        place.Settings = place.Settings with { ForTesters = true, TicksPerSecond = 200 };
        place.Restart();
        using HeadlessPlayer player = place.Enter("player"), before = place.Enter("watcher");
        before.ChooseName();
        clock.WaitFor(player);
        var battle = player.FindBattle().battleId;
        Ask(player);
        player.Await(message => message.Name == LinkCommands.OK && message.Values.Get("t", 0L) > 100);

        // Taken before watching begins and compared at the very end, so a trace left by joining,
        // by the broken line or by leaving would show.
        var holdings = before.Holdings();
        before.Do(new BasicAction(before.Rules, GlobalConstants.CommandCenterCode, 1, -1, new() { ["battle_id"] = battle }, "spectator_join"));
        before.Send();
        Listen(before, () => before.Battle != null);
        before.Dispose();

        // A line that breaks is no goodbye.
        using var watcher = place.Enter("watcher");
        // The new connection has not joined again. That it gets ticks shows that the server still
        // counts it among those who watch.
        Ask(watcher);
        watcher.Await(message => message.Name == LinkCommands.OK && message.Values.Get("t", 0L) > 100);
        watcher.Tell(LinkMessage.Command(LinkCommands.BATTLE_MESSAGE, new() { ["battle_id"] = battle, ["emoji"] = 1, ["disconnect"] = false }));
        Assert.Equal(watcher.Rules.User.userName, player.Await(message => message.Name == LinkCommands.BATTLE_MESSAGE).Values.Get("from", ""));

        // Ten at once are too many.
        var refused = 0;
        watcher.Received += message => refused += message.Name == LinkCommands.REFUSED ? 1 : 0;
        for (var i = 0; i < 10; i++)
            watcher.Tell(LinkMessage.Command(LinkCommands.BATTLE_MESSAGE, new() { ["battle_id"] = battle, ["emoji"] = 1, ["disconnect"] = false }));
        watcher.Tell(LinkMessage.Command(LinkCommands.TCP_PING, []));
        watcher.Await(message => message.Name == LinkCommands.TCP_PING);
        // At least one of the ten gets through and at least five are refused. The ping sent after
        // them makes sure that the refusals have arrived before they are counted.
        Assert.InRange(refused, 5, 9);

        var hasLeft = false;
        // Attached before the Send, as the message can arrive while that is still waiting for its
        // answer.
        watcher.Received += message => hasLeft |= message.Name == LinkCommands.BATTLE_LEFT && message.Values.Get("battle_id", 0) == battle;
        watcher.Do(new VorrakSpectatorLeave(watcher.Rules));
        watcher.Send();
        Listen(watcher, () => hasLeft);
        Ask(watcher);
        // Whoever has left gets an error instead of ticks, while the player's own battle goes on
        // undisturbed.
        watcher.Await(message => message.Name == LinkCommands.BATTLE_ERROR_SYNC);
        player.Await(message => message.Name == LinkCommands.OK);
        watcher.LoadWorld();
        Assert.Equal(holdings, watcher.Holdings());

        // What the server says may come before its answer.
        static void Listen(HeadlessPlayer who, Func<bool> isThere)
        {
            if (!isThere())
                who.Await(_ => isThere());
        }

        void Ask(HeadlessPlayer who) => who.Tell(LinkMessage.Command(LinkCommands.SYNC, new() { ["bid"] = battle, ["lt"] = 0L }));
    }

    [Fact]
    public void The_referee_takes_a_card_once_only_from_the_hand_and_never_for_the_past()
    {
        using var player = game.Enter();
        var options = player.FindBattle().battle_options;
        // A second battle prepared from the same options has the same deck, so the hand can be
        // read without touching the referee's own battle.
        var deck = Referee.Prepare(ServerFixture.Tables, options).BlueCardManager.DeckMgr;
        var referee = new Referee(ServerFixture.Tables, options, bots: null);
        referee.Advance(50);

        // The next card is not in the hand yet, the first one is, and the second time it has
        // already been played. The results depend on this order, as each call changes what the
        // referee knows.
        Assert.Equal([false, true, false], new[] { deck.CardNext, deck.Card1, deck.Card1 }.Select(Take));
        // Asked for tick 40 when 50 was already confirmed, the card is played at 51, the first
        // tick still open.
        Assert.Equal((1, 51L), (Assert.Single(referee.Commands).n, referee.Commands[0].t));
        // Nor for a time that nobody can plan for.
        Assert.True(TakeAt(deck.Card2, tick: 10_000));
        Assert.InRange(referee.Commands[1].t, 51, 1000);

        bool Take(CardData card) => TakeAt(card, tick: 40);
        bool TakeAt(CardData card, int tick) => referee.Take(ActorSide.b, id: 2, tick, DeployCommand.Write(card.Code, card.Level, new(5000, 5000)));
    }

    [Fact]
    public void The_next_card_waits_until_the_one_before_it_has_left_the_hand()
    {
        using var player = game.Enter();
        var options = player.FindBattle().battle_options;
        var deck = Referee.Prepare(ServerFixture.Tables, options).BlueCardManager.DeckMgr;
        var referee = new Referee(ServerFixture.Tables, options, bots: null);
        // The other machine would play it at once, and the two battles would part.
        Assert.Equal([true, false], new[] { (deck.Card1, 300), (deck.CardNext, 200) }.Select(play => Take(play.Item1, play.Item2)));
        // False did not mean lost: the next card was asked for at 200, but is held back while the
        // first one waits for 300. Once that tick is confirmed it follows at 301.
        referee.Advance(299);
        Assert.Single(referee.Commands);
        referee.Advance(300);
        Assert.Equal([300, 301], referee.Commands.Select(command => command.t));

        bool Take(CardData card, int tick) => referee.Take(ActorSide.b, id: 2, tick, DeployCommand.Write(card.Code, card.Level, new(5000, 5000)));
    }

    [Fact]
    public void A_battle_comes_back_as_it_was_kept()
    {
        using var store = new Store(Path.Combine(game.Folder, "other"));
        var rows = new BattleRows(store, keptOfEach: 2);
        // The numbers all differ, and so do the texts and flags of the two sides, so two columns
        // that change places show in the comparison.
        var battle = new BattleRecord(Id: 1, Blue: new(2, Stars: 3, "{\"a\":1}", IsReported: true, "blue"),
            Red: new(4, Stars: 5, "{\"b\":1}", IsReported: false, "red"), Began: 6, Content: "content", Options: "{}", Commands: "[]", Ticks: 7,
            IsOver: true, Length: 8, TickLength: 9, Channel: 10, Views: 11, Shares: 12, League: 13, Returns: 14);
        rows.Save(battle);
        Assert.Equal(battle, rows.Find(1));
    }

    [Fact]
    public void Old_battles_go_unless_somebody_still_waits_for_a_reward()
    {
        using var store = new Store(Path.Combine(game.Folder, "other"));
        var rows = new BattleRows(store, keptOfEach: 2);
        // Player 7 has battles 1, 3, 4 and 5, of which 4 and 5 are the newest two. Battle 1 goes,
        // but 3 stays because its report is missing, and 2 is the only one of player 8.
        foreach (var (id, blue, reported) in new[] { (1, 7, true), (2, 8, true), (3, 7, false), (4, 7, true), (5, 7, true) })
            rows.Save(new(id, new(blue, IsReported: reported), SideRecord.OfBot, Began: 0, "", "{}", "[]", Ticks: 900, IsOver: true));
        Assert.Equal([2, 3, 4, 5], Enumerable.Range(1, 5).Where(id => rows.Find(id) != null));
        // With the report of the blue side nobody waits for battle 3 any longer, and saving it is
        // enough to clear it away.
        rows.Save(rows.Find(3)!.Report(ActorSide.b, at: 1, "somebody"));
        Assert.Null(rows.Find(3));
    }

    // The server takes both reports without a word only if it has seen the same.
    (int Battle, ulong Hash) Play(int port, int number, Barrier here)
    {
        // Player 1 loses the line at ticks 150 and 300, player 2 at 300 and 600, and the third
        // line holds. A fourth connection would run past the end of the array and fail.
        long[] breaks = [150 * number, 300 * number, long.MaxValue];
        // The harm outlives each line, so its fates go on over a reconnection instead of starting
        // again with the first. The four seeds differ, so each direction has its own misfortunes.
        var (outward, inward, lines) = (new BadLink.Harm(number), new BadLink.Harm(10 + number), 0);
        using var player = game.Enter($"player {number}",
            () => new BadLink(game.Route.Connect("127.0.0.1", port, default).Result, outward, inward, breaks[lines++]));
        clock.WaitFor(player);
        here.SignalAndWait();
        var fight = player.Fight();
        player.Report(fight);

        // These checks guard the test itself: a line that never broke, or a direction in which one
        // of the fates did not occur, would make the equal hashes worth little.
        Assert.Equal(breaks.Length, lines);
        Assert.All([outward, inward], harm => Assert.Equal(Enum.GetValues<BadLink.Fate>(), harm.Done.Order()));
        return (fight.Processor.BattleManager.BattleId, fight.Processor.Hash());
    }
}
