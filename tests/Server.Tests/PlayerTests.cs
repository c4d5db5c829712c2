/*
 * Plays whole visits against a running server and checks what it accepts, refuses and keeps. A
 * HeadlessPlayer does actions on its own copy of the rules, Send brings them to the server, and
 * LoadWorld fetches the server's world in place of the player's own. Many tests therefore compare
 * the model before and after LoadWorld, or send a false claim and look at what is left of it.
 * Restart, Edit and a Clock in the settings change the server between these steps. The tests cover
 * battles and replays, clocks that are wrong, names, letters and commands that come twice.
 */
namespace Vantorel.Tests;

public sealed class PlayerTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so each has a server of its own. Enter
    /// without a name comes back as the same player; with a name it brings in another.
    /// </summary>
    readonly ServerFixture game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void An_evening_is_kept_for_the_next_one()
    {
        List<string> holdings;
        using (var player = game.Enter())
        {
            player.Do(new VorrakCopyDeckAction(player.Rules, 1, 2));
            player.Do(new VorrakActivateDeckAction(player.Rules, 2));
            player.Report(player.Fight());
            Assert.True(player.Rules.Model.Get("user", "stats", "last_activity") > 0);
            // Taken before the player leaves and the server restarts, so that the list can only be
            // matched by what the server has stored.
            holdings = player.Holdings();
        }
        game.Restart();
        using var again = game.Enter();
        Assert.Equal(holdings, again.Holdings());
        Assert.Contains("user/stats/active_deck_id 2", holdings);
    }

    [Fact]
    public void All_that_the_lobby_asks_is_accepted_and_changes_the_same_on_both_sides()
    {
        using var player = game.Enter();
        var rules = player.Rules;
        // The card in the first place of deck 1, which the batch below puts into deck 3 as well.
        var card = rules.Model.Get("vx_decks", "1", "1");
        ActionBase[] actions =
        [
            new SetHasNameAction(rules), new SetDaysInRowCounterAction(rules), new VorrakRefreshDonateLimitAction(rules),
            new VorrakGenerateShopTechsAction(rules), new VorrakGenerateShopPacksAction(rules), new SpecialOfferTestAction(rules, 0, false, 0),
            new VorrakGetLeagueDataAction(rules), new ReloadInboxAction(rules),
            new VorrakAddToDeckAction(rules, 3, "1", card), new AddFavouriteSquadAction(rules, 4), new VorrakLeaveScan(rules), new SaveStatusAction(rules),
        ];
        Array.ForEach(actions, player.Do);
        rules.Processor.Quests.CheckQuests(null, rules.ServerTimeSec, sendRequestAndCommit: true);
        rules.Processor.ProcessRequests(true);
        Assert.NotNull(player.Send().league_squads);

        // What the client worked out by itself. After LoadWorld the same list has to come from the
        // server's world, so an action that has different effects on the two sides shows up here.
        var holdings = player.Holdings();
        player.LoadWorld();
        Assert.Equal(holdings, player.Holdings());
    }

    [Fact]
    public void Favourite_squads_are_numbers_and_few()
    {
        using var player = game.Enter();
        var rules = player.Rules;
        // Built by hand, since AddFavouriteSquadAction takes a number. It is refused on the client
        // already, before anything is sent.
        Assert.False(new BasicAction(rules, 40101, 1, -1, new() { ["squad_id"] = "any text" }, "add_favourite_squad").ExecuteAction(showMessage: false));
        for (var squad = 1; squad <= 50; squad++)
            player.Do(new AddFavouriteSquadAction(rules, squad));
        // The list is full with 50, but squad 50 is in it already and takes no new place, so this
        // passes while 51 is refused. Removing squad 1 then makes room for the largest number: 50
        // - 1 + 1 = 50.
        player.Do(new AddFavouriteSquadAction(rules, 50));
        Assert.False(new AddFavouriteSquadAction(rules, 51).ExecuteAction(showMessage: false));
        player.Do(new RemoveFavouriteSquadAction(rules, 1));
        player.Do(new AddFavouriteSquadAction(rules, int.MaxValue));
        player.LoadWorld();
        Assert.Equal(50, rules.Model.our_world!.Map("user")!.Map("favourite_squads")!.Count);
        Assert.Contains($"user/favourite_squads/{int.MaxValue} 1", player.Holdings());
    }

    [Fact]
    public void A_refusal_is_told_again_when_its_answer_was_lost()
    {
        using var player = game.Enter();
        player.Do(new SquadLeaveAction(player.Rules));
        player.Do(new SetHasNameAction(player.Rules));
        // Here again: true plays the lost answer: the same commands go out once more with the Send
        // after LogIn. The server then has to remember its refusal and not judge them anew.
        Assert.Throws<InvalidDataException>(() => player.Send(again: true));
        player.LogIn();
        Assert.Equal("refused before", Assert.Throws<InvalidDataException>(() => player.Send()).Message);
    }

    [Fact]
    public void The_tutorials_battle_counts_once_and_pays_what_the_server_says()
    {
        using var other = game.Enter("other");
        // Somebody else's battle supplies the contents of the report, so it is none that the
        // server knows as this player's.
        var fought = other.Fight().Processor;
        // This visit only creates the account, whose stored world is then set back to an
        // unfinished tutorial before the player enters again.
        game.Enter().Dispose();
        game.Edit(store => store.Write("UPDATE accounts SET world = REPLACE(world, '\"completed\":1', '\"completed\":0')"));
        using var player = game.Enter();
        Report();
        player.LoadWorld();
        var model = player.Rules.Model;
        // The report claims 300 stars and a win_fame of 40, yet the server gives 3 stars and 30
        // fame. It also marks the tutorial as completed, which is why the second report below is
        // refused as an unknown battle.
        Assert.Equal((30, 3, 1), (model.Get("user", "stats", "fame"), model.Get("vx_packs", "stars", "stars"), model.Get("user", "tutor", "completed")));
        Assert.Equal("unknown battle", Assert.Throws<InvalidDataException>(Report).Message);

        void Report()
        {
            var report = new VorrakBattleAction(player.Rules);
            fought.AddBattleParametersToActionFromBattleProcessor(report);
            (report.Parameters["battle_id"], report.Parameters["side"], report.Parameters["blue_stars"], report.Parameters["red_stars"]) = (0, "b", 300, 1);
            report.Parameters.Map("battle_options")!.Map("blue")!["win_fame"] = 40;
            player.Do(report);
            player.Send();
        }
    }

    [Fact]
    public void The_longest_report_of_a_battle_counts_whatever_log_comes_with_it()
    {
        using var player = game.Enter();
        var report = new VorrakBattleAction(player.Rules);
        player.Fight().Processor.AddBattleParametersToActionFromBattleProcessor(report);
        // Both logs are made far larger than this battle needs: 3,000,000 characters here and 2500
        // orders below. The report has to get through and count in spite of them.
        report.AddParameter("battle_log", new string('[', 3_000_000));
        var order = new JsonMap { ["t"] = 1, ["n"] = 1, ["s"] = "b", ["a"] = "AwAAAAAAAAA=" };
        report.AddParameter("action_log", Enumerable.Repeat((object?)order, 2500).ToList());
        player.Do(report);
        player.Send();
        player.LoadWorld();
        Assert.True(player.Rules.Model.Get("user", "stats", "last_activity") > 0);
    }

    [Fact]
    public void A_battle_is_rewarded_once_and_as_it_was()
    {
        const int Cannonball = 50014;
        using var player = game.Enter();
        var fight = player.Fight();
        // The stars that the battle really came to, taken before the report is falsified. They are
        // what the player must have in the end.
        var stars = fight.Processor.AIInst.GetStarsBySide(fight.Processor.BattleManager.Side);
        var report = new VorrakBattleAction(player.Rules);
        fight.Processor.AddBattleParametersToActionFromBattleProcessor(report);
        (report.Parameters["blue_stars"], report.Parameters["red_stars"]) = (3, 3);
        // Claims feats with a card that was not played. The client believes it, so Feat gives 1
        // until LoadWorld brings the server's 0.
        report.Parameters["ach_data"] = Json.ParseMap($$"""{"{{Cannonball}}": {"g1": 1, "g2": 1, "g3": 1, "c": 10, "eo": 0} }""");
        player.Do(report);
        Assert.Equal(1, Feat());

        // The false report is refused, but the battle itself still counts: its true stars are
        // there after LoadWorld. With that it is used up, and even the honest report that follows
        // is refused.
        Assert.Throws<InvalidDataException>(() => player.Send());
        player.LoadWorld();
        Assert.Equal((stars, 0), (player.Rules.Model.Get("vx_packs", "stars", "stars"), Feat()));
        Assert.Throws<InvalidDataException>(() => player.Report(fight));

        // Feats are paid, and nobody begins with that card.
        int Feat() => player.Rules.Model.Get("battle_achievements", $"{Cannonball}", "g1");
    }

    [Fact]
    public void The_last_battles_are_listed_under_the_names_of_today()
    {
        using var player = game.Enter();
        var report = new VorrakBattleAction(player.Rules);
        player.Fight().Processor.AddBattleParametersToActionFromBattleProcessor(report);
        player.Do(report);
        player.Send();
        // The ident is made from the name borne during the battle, so it has to be computed before
        // the new name is chosen. The list then shows the new name beside the old ident.
        var ident = CryptoUtils.GetShortBase64Md5FromStringUrlFriendly($"{report.At}{player.Rules.User.userName}");
        player.Ask(GamePaths.CHOOSE_NAME, """{"name": "Odile"}""");

        player.Do(new BasicAction(player.Rules, GlobalConstants.CommandCenterCode, 1, -1, [], "load_replays"));
        var replay = Assert.Single(player.Send().replays!);
        Assert.Equal(("Odile", ident), (replay.blue_name, replay.ident));
        // The first island.
        Assert.Equal((0, 0), (replay.battle_options.blue.arena, replay.battle_options.red.arena));
        Assert.InRange(replay.synced_battle_length, 1, replay.total_battle_length);
        Assert.NotEmpty(replay.action_log!);
    }

    [Fact]
    public void A_battle_is_shown_in_its_channel_found_by_its_name_and_counted_beyond_a_restart()
    {
        // Creates the account first, since the Edit below can only change worlds that are stored
        // already. The next Enter then finds the player in arena 1.
        game.Enter().Dispose();
        // The first arena has no channel.
        game.Edit(store => store.Write("UPDATE accounts SET world = JSON_SET(world, '$.user.stats.current_arena', 1) WHERE id > 0"));
        using (var player = game.Enter())
        {
            player.Report(player.Fight());
            var ident = Assert.Single(Channel(player, 1)).replay!.ident!;
            player.Do(new IncReplayViewCountAction(player.Rules, ident));
            // A second view by the same player adds nothing: after the restart the count is 1, not
            // 2.
            player.Do(new IncReplayViewCountAction(player.Rules, ident));
            player.Do(new IncReplaySharingCountAction(player.Rules, ident));
            player.Do(new ProcessUrlAction(player.Rules, "", ReplayQuery.Write(ident, game.Cipher)));
            Assert.Equal(ident, player.Send().replay!.ident);
            Assert.Empty(Channel(player, 2));
            // Queries that can't be read as a replay are answered without one and without an
            // error. A well-formed query for an ident that doesn't exist is an error, as the check
            // after the loop shows.
            foreach (var leadingElsewhere in new[] { "", "?!", "AAAA" })
            {
                player.Do(new ProcessUrlAction(player.Rules, "", leadingElsewhere));
                Assert.Null(player.Send().replay);
            }
            player.Do(new ProcessUrlAction(player.Rules, "", ReplayQuery.Write("nothing", game.Cipher)));
            Assert.Equal("unknown replay", Assert.Throws<InvalidDataException>(() => player.Send()).Message);
        }
        // The counts and the battle are read by another player after the restart, so they must
        // have been stored and can't come from the first visitor's session.
        game.Restart();
        using var later = game.Enter("somebody else");
        var shown = Assert.Single(Channel(later, 1));
        Assert.Equal((1, 1), (shown.view_count, shown.sharing_count));

        // By other rules than then it would end otherwise.
        game.Edit(static store => store.Write("UPDATE battles SET content = 'older'"));
        using var latest = game.Enter("somebody else");
        Assert.Empty(Channel(latest, 1));

        // Asks for the battles of one arena across the leagues' choice left null, and reads the
        // list under "result".
        static List<SyncData.TVReplay> Channel(HeadlessPlayer player, int code) =>
            Json.To<List<SyncData.TVReplay>>(Json.ParseMap(player.Ask(GamePaths.REPLAY_CHANNEL, $$"""{"arena": {{code}}, "league": null}"""))["result"])!;
    }

    [Fact]
    public void A_battle_whose_end_the_program_did_not_live_to_tell_of_is_shown_and_rewarded_later()
    {
        int stars;
        using (var player = game.Enter())
        {
            var fight = player.Fight();
            // The battle is fought to its end on the client but never reported. Its stars are kept
            // only to compare them later.
            stars = fight.Processor.AIInst.GetStarsBySide(fight.Processor.BattleManager.Side);
        }
        game.Restart();
        using var again = game.Enter();
        // The battle comes from what the server gives at the new entry, and is run again from
        // that. It has to end with the same stars as the first time.
        var end = new HeadlessFight(again, ServerFixture.Tables, again.Battle!.Value);
        end.Run();
        again.Report(end);
        Assert.True(again.Rules.Model.Get("user", "stats", "last_activity") > 0);
        Assert.Equal(stars, again.Rules.Model.Get("vx_packs", "stars", "stars"));
    }

    [Fact]
    public void Time_goes_on_after_the_clock_was_wrong()
    {
        // The order matters: the first round leaves times in the account that lie 400 days ahead,
        // and the second has to get on with them under the right clock.
        foreach (var days in (int[])[400, 0])
        {
            game.Restart(TimeSpan.FromDays(days));
            using var player = game.Enter();
            player.Rules.ServerTime = game.Now;
            player.Do(new IncrementFBMsgCounterAction(player.Rules));
            player.Send();
            player.LoadWorld();
            // An old time that was kept because it is the later one would lie far above this range
            // in the second round.
            Assert.InRange(player.Rules.Model.Get("user", "other", "last_at"), player.Rules.ServerTimeSec - 60, player.Rules.ServerTimeSec);
        }
    }

    [Fact]
    public void What_was_done_before_the_clock_was_set_back_still_counts()
    {
        game.Restart(TimeSpan.FromDays(2));
        using var player = game.Enter();
        player.Rules.ServerTime = game.Now;
        player.LoadWorld();
        player.Do(new IncrementFBMsgCounterAction(player.Rules));
        player.Send();
        // Done by the clock that is two days ahead but sent only after the restart has set it
        // right. Together with the command before it the counter has to reach 2.
        player.Do(new IncrementFBMsgCounterAction(player.Rules));
        game.Restart();
        player.LogIn();
        player.Send();
        player.LoadWorld();
        Assert.Equal(2, player.Rules.Model.Get("user", "social", "fb_messages"));
        Assert.InRange(player.Rules.Model.Get("user", "other", "last_at"), player.Rules.ServerTimeSec - 60, player.Rules.ServerTimeSec);
    }

    [Fact]
    public void A_clock_that_is_set_back_while_somebody_plays_stops_nothing()
    {
        var ahead = TimeSpan.FromHours(5);
        // The long wait keeps the server from providing an opponent during the test, so the scan
        // below goes on until the player leaves it.
        game.Settings = game.Settings with { Clock = Now, OpponentWait = TimeSpan.FromHours(1) };
        game.Restart();
        using var player = game.Enter();
        player.Rules.ServerTime = Now;
        player.LoadWorld();
        // A single reading taken while the clock is ahead. The player's machine is held at it
        // below, although the server's clock has gone back already.
        var theirs = Now();
        Count();
        ahead = default;
        // The player's machine learns of it with an answer.
        player.Rules.ServerTime = () => theirs;
        player.Do(new ScanAction(player.Rules));
        // While the player looks for an opponent the answer must bring no new world. It comes with
        // the first answer after the scan is left.
        Assert.Null(player.Send().world);
        player.Do(new VorrakLeaveScan(player.Rules));
        // So it does of crates and offers, which last no longer than before. Whoever looks for an opponent learns of them afterwards.
        Assert.NotNull(Count().world);
        player.Rules.ServerTime = Now;
        Count();
        player.LoadWorld();
        // One for each call of Count: before the clock went back, after the scan, and with the
        // player's own clock set right.
        Assert.Equal(3, player.Rules.Model.Get("user", "social", "fb_messages"));
        Assert.InRange(player.Rules.Model.Get("user", "other", "last_at"), player.Rules.ServerTimeSec - 60, player.Rules.ServerTimeSec);

        long Now() => DateTimeOffset.UtcNow.Add(ahead).ToUnixTimeMilliseconds();

        SyncData Count()
        {
            player.Do(new IncrementFBMsgCounterAction(player.Rules));
            return player.Send();
        }
    }

    [Fact]
    public void A_wrong_clock_lets_no_crate_and_no_sale_last_longer_than_they_do()
    {
        // In seconds: 4 * 3600, the longest that the free crate may still be away once the clock
        // is right.
        const int Pause = 14400;
        // On a Sunday in a year: crates are cheaper then.
        game.Restart(ServerFixture.UntilNoon + TimeSpan.FromDays(52 * 7 + 6 - (int)DateTimeOffset.UtcNow.DayOfWeek));
        using (var player = game.Enter())
        {
            player.Rules.ServerTime = game.Now;
            player.Do(new VorrakClickOnHarvesterPackAction(player.Rules, "free"));
            player.Do(new VorrakGenerateShopPacksAction(player.Rules));
            player.Send();
            Assert.True(player.Rules.Model.Ours.CratesAreCheaperTill > player.Rules.ServerTimeSec);
        }
        game.Restart();
        using var again = game.Enter();
        // The time was stored while the clock was about a year ahead. Unless it is brought back,
        // the difference would be that year; it has to lie between 14340 and 14400 seconds.
        Assert.InRange(again.Rules.Model.Get("vx_packs", "free", "at") - game.Now() / 1000, Pause - 60, Pause);
        Assert.InRange(again.Rules.Model.Ours.CratesAreCheaperTill - game.Now() / 1000, -60, DateTimeUtils.SecondsOfDay);
    }

    [Fact]
    public void A_server_for_several_machines_gives_their_commands_more_time()
    {
        game.Settings = game.Settings with { LagCompensation = 1200 };
        game.Restart();
        using var player = game.Enter();
        // The answer only says where the rules are. They are fetched from that address, so the
        // check sees the value that a client would get.
        var rules = player.Send().system!.configs!.config_parts!["rules"];
        var sections = Json.ParseMap(player.Ask(rules.url!, "")).Map("configs")!;
        Assert.Equal(1200, sections.Map("constants")!.Map("lag_compensation_interval")!["value"]);
    }

    [Fact]
    public void A_letter_to_the_makers_is_kept()
    {
        using var player = game.Enter();
        // Five letters from one player are taken and the sixth is refused. The count of files
        // below shows that the refused one is not written either.
        for (var i = 0; i < 5; i++)
            player.Ask(GamePaths.SUPPORT, """{"body": "It creaks."}""");
        // Others want to write, too.
        Assert.Throws<InvalidDataException>(() => player.Ask(GamePaths.SUPPORT, """{"body": "It creaks."}"""));
        var letters = Directory.GetFiles(Path.Combine(game.Folder, "letters"));
        Assert.Equal(5, letters.Length);
        Assert.All(letters, letter => Assert.Contains("It creaks.", File.ReadAllText(letter)));
    }

    [Fact]
    public void Two_servers_never_share_their_players()
    {
        Assert.Throws<FolderInUseException>(() => new LocalServer(new(game.Folder)));
        // Windows does not let a file be deleted that is held open without leave to do so, so the
        // rest applies to other systems only.
        if (OperatingSystem.IsWindows())
            return;
        // Somebody takes it for a leftover.
        File.Delete(Path.Combine(game.Folder, "server.lock"));
        // Deleting the file must not open the folder to a second server while the first one runs.
        // The first can still restart afterwards.
        Assert.Throws<FolderInUseException>(() => new LocalServer(new(game.Folder)));
        game.Restart();
    }

    [Theory]
    [InlineData("Pope", "\u0420\u043e\u0440\u0435")] // Cyrillic
    [InlineData("\u039a\u0391\u03a1\u0391", "KAPA")] // Greek
    [InlineData("Bill", "BiIl")]
    [InlineData("Isolde 10", "lsoIde lO")]
    public void Nobody_has_a_name_that_looks_like_another(string name, string lookAlike)
    {
        using var player = game.Enter();
        using var other = game.Enter("other");
        // The tuple is evaluated from left to right, so the first player has the name before the
        // other asks for one that looks like it.
        Assert.Equal(("true", "name_exists"), (Choose(player, name), Choose(other, lookAlike)));
    }

    [Theory]
    [InlineData("Odile", "true")]
    [InlineData("o.d-i_l3", "true")]
    [InlineData("MARLOW", "name_exists")]
    [InlineData("éLODIE", "name_exists")]
    [InlineData("Od", "sanity_failed")]
    [InlineData("Жук", "true")]
    [InlineData("Odile Oak", "true")]
    [InlineData("Odile ", "sanity_failed")]
    [InlineData("<sprite=cogs>", "sanity_failed")]
    [InlineData("\u041edile", "sanity_failed")] // Cyrillic and Latin in one word
    [InlineData("Odile и 3Жук", "true")]
    [InlineData("中中中", "sanity_failed")]
    [InlineData("Marl0w", "name_exists")]
    [InlineData("MarIow", "name_exists")]
    [InlineData("Mariow", "true")]
    [InlineData("deckhand 12", "name_exists")]
    [InlineData("Vantorel", "name_exists")]
    [InlineData("Adm1n 7", "name_exists")]
    [InlineData("Badminton", "true")]
    [InlineData("Pip Sprocket (bot)", "sanity_failed")]
    [InlineData("Odile,Odile", "sanity_failed")]
    [InlineData("Odile'; DROP", "sanity_failed")]
    public void A_name_belongs_to_one_player(string name, string expected)
    {
        using var other = game.Enter("other");
        Choose(other, "Marlow");
        using var third = game.Enter("third");
        Assert.Equal("true", Choose(third, "Élodie"));
        // One's own name in other letters is free, and who asks twice has lost the first answer.
        Assert.Equal(["true", "true"], [Choose(third, "élodie"), Choose(third, "élodie")]);
        // Other capitals were free, but a name without the accent is a real change, and the third
        // player's choice is used up by now.
        Assert.Equal("maxed_out", Choose(third, "Elodie"));
        using var player = game.Enter();
        Assert.NotEmpty(player.Send().system!.name_suggestion!);
        Assert.Equal(expected, Choose(player, name));
        player.LoadWorld();
        // A refused name must leave the player with the one they had.
        Assert.Equal(expected == "true", player.Rules.User.userName == name);
    }

    [Fact]
    public void Names_that_the_server_suggests_can_be_chosen_though_thousands_are_taken()
    {
        // Takes the numbers 10 to 999 for each suggested word, which makes 990 accounts a word.
        // The ids don't collide: the word at index 0 gets 1010 to 1999, the next one 2010 to 2999.
        game.Edit(static store => store.Write("""
            WITH RECURSIVE numbers (number) AS (SELECT 10 UNION ALL SELECT number + 1 FROM numbers WHERE number < 999)
            INSERT INTO accounts SELECT 1000 * (key + 1) + number, value || number, value || number, LOWER(value || number), '{}', '', 0, 0, 1, 0
            FROM JSON_EACH($0), numbers
            """, Json.Write(ServerFixture.Tables.Config.Value<List<object?>>("suggested_names"))));
        using var player = game.Enter();
        for (var i = 0; i < 50; i++)
            Assert.True(PlayerName.IsSound(Json.ParseMap(player.Ask(GamePaths.SUGGEST_NAME, "{}")).Get("name", "")));
    }

    static string Choose(HeadlessPlayer player, string name)
    {
        var answer = Json.ParseMap(player.Ask(GamePaths.CHOOSE_NAME, Json.Write(new JsonMap { ["name"] = name })));
        // A refusal has its reason under "error" and a success its text under "result", so both
        // can be compared as one string. If neither is there, the result is empty.
        return answer.Map("error")?.Get("reason", "") ?? answer.Get("result", "");
    }

    [Fact]
    public void Others_see_what_a_player_has_won_and_plays_but_nothing_private()
    {
        using var player = game.Enter();
        var fight = player.Fight();
        player.Report(fight);
        using var other = game.Enter("other");
        var own = player.Rules.User.userName!;
        var rival = player.Battle!.Value.battle_options.red.name!;

        var profile = Ask(other, own)!;
        // The exact list of keys: a further section that slipped into a profile would fail here.
        Assert.Equal(["user", "vx_techs", "vx_decks"], profile.Keys);
        Assert.Equal(player.Rules.Model.Get("user", "stats", "wins"), profile.Map("user")!.Map("stats")!["wins"]);
        // Adds up how often each card was deployed. The sum has to match the orders of the
        // player's own side in the battle, leaving out the special codes for heroes, which are not
        // counted as cards.
        var played = profile.Map("vx_techs")!.Values.Sum(card => ((JsonMap)card!).Get("deployed", 0));
        Assert.Equal(fight.Processor.BattleManager.ActionsManager.ActionsByTick.Values.SelectMany(tick => tick)
            .Count(action => action.Side == fight.Processor.BattleManager.Side && !Vorrak.HeroicCardsHelper.IsSpecialCodeForHeroes(action.CardCode)), played);

        // The rivals of the arenas have papers, too.
        Assert.Equal(11, Ask(other, rival)!.Map("vx_decks")!.Map("1")!.Count(place => place.Value is > 0));
        Assert.Null(Ask(player, "Deckhand 2"));

        static JsonMap? Ask(HeadlessPlayer asker, string name)
        {
            asker.Do(new GetUserProfileAction(asker.Rules, name, ""));
            return asker.Send().profiles![name] as JsonMap;
        }
    }

    [Fact]
    public void The_welcome_letter_comes_until_it_is_put_away()
    {
        using var player = game.Enter();
        // The letter arrives as an action that the client is to execute. Its own map is sent back
        // as the parameters of put_away_letter, which tells the server which one is done with.
        var letter = Assert.Single(player.Send(needWorld: true).actions_to_execute!);
        player.LoadWorld();
        player.Do(new BasicAction(player.Rules, GlobalConstants.CommandCenterCode, 1, -1, letter, "put_away_letter"));
        player.Send();
        Assert.Empty(player.Send(needWorld: true).actions_to_execute!);
    }

    [Fact]
    public void Commands_that_come_again_or_from_another_time_do_not_run()
    {
        using var player = game.Enter();
        // The player's clock is an hour ahead of the server's, too far for the command to be
        // accepted.
        player.Rules.ServerTime = () => DateTimeOffset.UtcNow.AddHours(1).ToUnixTimeMilliseconds();
        player.Do(new IncrementFBMsgCounterAction(player.Rules));
        Assert.Equal("wrong time", Assert.Throws<InvalidDataException>(() => player.Send()).Message);

        player.Rules.ServerTime = () => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
        // Drops the increment that the client made for the refused command; the counter starts
        // from the server's value again.
        player.LoadWorld();
        player.Do(new IncrementFBMsgCounterAction(player.Rules));
        // The same command reaches the server twice, with this Send and the next. It must run
        // once, so the counter ends at 1.
        player.Send(again: true);
        player.Send();
        player.LoadWorld();
        Assert.Equal(1, player.Rules.Model.Get("user", "social", "fb_messages"));
    }
}
