/*
 * Lets several players found squads, join, chat, write letters and change ranks, and checks both
 * the answers they get and the messages the others hear. Most steps go through the helpers of
 * SquadPlayers, while some tests write to the store through game.Edit to reach a state that would
 * take long to play. Connections don't outlast a restart or such an edit, so players who are
 * needed afterwards enter again. The figures, the wiping of old lines and the rights of ranks are
 * also checked directly, without any player.
 */
namespace Vantorel.Tests;

/// <summary>Players of one server who found squads, meet and talk.</summary>
public sealed class SquadTests : SquadPlayers
{
    [Fact]
    public void A_squad_is_founded_for_Brass_and_a_refusal_costs_nothing()
    {
        var (ada, bo) = (Enter("Ada"), Enter("Bob"));
        var before = Brass(ada);
        Found(ada, "Wind Otters");
        Assert.Equal(("Wind Otters", (int)SquadMemberRole.commander), (Ask(ada).squad!.name, Ask(ada).squad!.role));
        // Founding costs 1000 Brass.
        Assert.Equal(before - 1000, Brass(ada));

        // Names are compared without regard to case, so this one counts as taken.
        Assert.Equal("squad_name_taken", Refusal(bo, Founding(bo, "wind OTTERS")));
        // The ending "(bots)" marks the squads of the folk, so players can't use it. Two letters
        // are too few, and a zero-width space can't be used to make a name that looks like a taken
        // one.
        Assert.Equal("squad_name_unfit", Refusal(bo, Founding(bo, "We (bots)")));
        Assert.Equal("squad_name_unfit", Refusal(bo, Founding(bo, "Ab")));
        Assert.Equal("squad_name_unfit", Refusal(bo, Founding(bo, "Wind\u200b Otters")));
        Assert.Equal("senseless squad", Refusal(bo, new SquadCreateAction(bo.Rules, "Gulls", "", 0, new() { badge_packed = "AAAA" }, SquadType.open)));
        // Fetches Bob's world anew, so that his Brass is what the server has and not what the
        // refused attempts left in his own copy. He started with as much as Ada, hence the
        // comparison with her earlier sum.
        bo.LoadWorld();
        Assert.Equal((before, 0), (Brass(bo), Ask(bo).system!.squad_id));
    }

    [Fact]
    public void Somebody_knocks_is_let_in_rises_and_inherits()
    {
        // The folk knock at invite-only squads as well, which would spoil the count of two
        // apprentices below.
        game.OnlyPeople();
        var (ada, bo, cy) = (Enter("Ada"), Enter("Bob"), Enter("Cyd"));
        var squad = Found(ada, "Wind Otters", SquadType.invite_only);
        Assert.Equal("fsqc_squad_not_open_msg", Refusal(bo, new SquadsJoinOpenAction(bo.Rules, squad)));
        Do(bo, new SquadsSendRequestAction(bo.Rules, squad));
        Do(cy, new SquadsSendRequestAction(cy.Rules, squad));
        // An apprentice only waits at the door: the squad counts them apart, and they have no
        // squad of their own yet.
        Assert.Equal(0, Ask(bo).system!.squad_id);
        Assert.Equal(2, Ask(ada).squad!.apprentices_counter);

        Do(ada, new SquadAcceptInviteAction(ada.Rules, ["Bob"]));
        Do(ada, new SquadRejectInviteAction(ada.Rules, ["Cyd"]));
        // Being let in also puts Bob in the squad's room, where Ada already is.
        Assert.Contains("Ada", RoomOf(bo).Users);
        // Having been turned away, Cyd can't simply knock again.
        Assert.Equal("squad_stay_away", Refusal(cy, new SquadsSendRequestAction(cy.Rules, squad)));
        // Bob has just been let in and has too low a rank to let anybody go or to change the
        // settings. Cyd gets another reason, as he is no member at all.
        Assert.Equal("squad_small_hat", Refusal(bo, new SquadKickAction(bo.Rules, "Ada")));
        Assert.Equal("squad_small_hat", Refusal(bo,
            new SquadChangeSettingsAction(bo.Rules, "Mine now", 0, SquadType.closed, new() { badge_packed = "AgED/81a" })));
        Assert.Equal("squad_not_aboard", Refusal(cy, new SquadMakeSergeantAction(cy.Rules, "Bob")));

        var about = Do(cy, new SquadsGetInfoAction(cy.Rules, squad)).squads![$"{squad}"];
        // Outsiders see who the members are, but not who is online; for them that part is missing
        // altogether. Bob, a member, gets it.
        Assert.Equal((2, false), (about.members!.Length, about.onlines != null));
        Assert.Contains("Bob", Do(bo, new SquadsGetInfoAction(bo.Rules, squad)).squads![$"{squad}"].onlines!.Keys);

        // The commander may leave without naming an heir: the remaining member takes over.
        Do(ada, new SquadLeaveAction(ada.Rules));
        Hear(bo, LinkCommands.SQUAD_UPDATED);
        Assert.Equal((int)SquadMemberRole.commander, Ask(bo).squad!.role);
        Assert.Equal(0, Ask(ada).system!.squad_id);

        Do(bo, new SquadLeaveAction(bo.Rules));
        // With its last member the squad ends, and its name is free for Cyd to use.
        Assert.Equal("squad_gone", Refusal(cy, new SquadsGetInfoAction(cy.Rules, squad)));
        Found(cy, "Wind Otters");
    }

    [Fact]
    public void Whoever_is_let_go_hears_it_and_may_not_come_back_today()
    {
        var (ada, bo) = (Enter("Ada"), Enter("Bob"));
        var squad = Found(ada, "Wind Otters");
        Do(bo, new SquadsJoinOpenAction(bo.Rules, squad));
        Do(ada, new SquadKickAction(ada.Rules, "Bob"));
        // Bob hears it twice over: as a command about the squad, and as his leaving of its room.
        Hear(bo, LinkCommands.KICKED_FROM_SQUAD);
        Hear(bo, message => message.Kind == LinkKind.UserLeft);
        // The squad is open to everybody, so it is the dismissal alone that keeps him out.
        Assert.Equal("squad_stay_away", Refusal(bo, new SquadsJoinOpenAction(bo.Rules, squad)));
        // A little more than a day, so that the ban has surely run out.
        game.Restart(TimeSpan.FromDays(1.1));
        bo = Enter("Bob");
        Do(bo, new SquadsJoinOpenAction(bo.Rules, squad));
        // The second of two presses is no fault.
        Do(bo, new SquadsJoinOpenAction(bo.Rules, squad));
        Assert.Equal(squad, Ask(bo).system!.squad_id);
    }

    [Fact]
    public void Whoever_comes_and_goes_without_end_is_asked_to_sit_down()
    {
        game.OnlyPeople();
        var (ada, bo) = (Enter("Ada"), Enter("Bob"));
        var (squad, told) = (Found(ada, "Wind Otters"), 0);
        // Counts how often Ada is told that her squad has changed.
        ada.Received += message => told += message.Name == LinkCommands.SQUAD_UPDATED ? 1 : 0;
        for (var i = 0; i < 100; i++)
        {
            // Called on the player and not through the helper Do, which would send at once. So all
            // 200 steps wait and go out together with Send below.
            bo.Do(new SquadsJoinOpenAction(bo.Rules, squad));
            bo.Do(new SquadLeaveAction(bo.Rules));
        }
        Assert.Equal("squad_restless", Assert.Throws<InvalidDataException>(() => bo.Send()).Message);
        Ask(ada);
        // Ada heard of some comings and goings, but the limit stepped in long before all 200 could
        // trouble her.
        Assert.InRange(told, 2, 30);
    }

    [Fact]
    public void A_line_reaches_the_others_once_signed_by_the_server_and_pages_back_after_a_restart()
    {
        game.OnlyPeople();
        var (ada, bo, cy) = (Enter("Ada"), Enter("Bob"), Enter("Cyd"));
        var squad = Found(ada, "Wind Otters");
        Do(bo, new SquadsJoinOpenAction(bo.Rules, squad));
        var room = RoomOf(bo);
        // Apart from the text, what the line claims is made up: the name, the level, the time and
        // the squad. The server must put in what it knows of Ada and pass on the text unchanged,
        // markup and foreign letters included.
        Say(ada, room, new() { id = 7, message = "#R<b>Жук</b> fsqc_leave_squad", sender_name = "Bob", sender_level = 99, timestamp = 5, squad_id = 9 });
        var heard = Json.Parse<SyncData.ChatMessage>(Hear(bo, message => message.Values.Get("sender", "") == "Ada").Get("message", ""))!;
        Assert.Equal(("#R<b>Жук</b> fsqc_leave_squad", "Ada", "Ada", 6, squad),
            (heard.message, heard.sender_name, heard.sender_uid, heard.sender_level, heard.squad_id));

        // Strangers are not heard, and read nothing.
        cy.Tell(LinkMessage.RoomText(room.Id, """{"id": 3, "msg": "Hello"}"""));
        // A refused line comes back with the number that the sender gave it, so that their program
        // knows which one is meant. A refused command is known by its name instead.
        Assert.Equal(3, Hear(cy, LinkCommands.REFUSED).Get("id", 0));
        cy.Tell(LinkMessage.Command(LinkCommands.ALL_HISTORY, new() { ["room_name"] = room.Name }));
        Assert.Equal(LinkCommands.ALL_HISTORY, Hear(cy, LinkCommands.REFUSED).Get("cmd", ""));
        // Nor is anybody who pretends to be the server.
        Say(ada, room, new() { id = 8, type = ChatMessageMode.MessageToRoom, message = "squad_notice_ashore", message_params = ["Bob"] });
        Assert.Equal(8, Hear(ada, LinkCommands.REFUSED).Get("id", 0));

        // Writes 400 lines of talk, each followed by a notice. The last one written, which is then
        // damaged, is a notice, so no talk is missing from the count below.
        game.Edit(store =>
        {
            var lines = new Lines(store);
            for (var i = 0; i < 400; i++)
            {
                lines.Add(squad, sender: 1, at: i, new() { ["msg"] = $"{i}" });
                // Comings and goings wipe out no talk, and one damaged line doesn't cost the others.
                lines.Add(squad, sender: 0, at: i, new() { ["msg"] = "notice" });
            }
            store.Write("UPDATE lines SET line = '{' WHERE id = (SELECT MAX(id) FROM lines)");
        });
        bo = Enter("Bob");
        var read = new List<string>();
        // The newest page comes unasked on entering, and each further one is older, so its lines
        // go in front of those read so far. A page without "pos" is the oldest.
        while (true)
        {
            var page = HearPage();
            read.InsertRange(0, TalkIn(page));
            if (!page.ContainsKey("pos"))
                break;
            bo.Tell(LinkMessage.Command(LinkCommands.HISTORY_PAGE, new() { ["room_name"] = room.Name, ["pos"] = page["pos"] }));
        }
        // The squad keeps the 300 newest lines of talk, 100 to 399. Ada's own line from before was
        // the oldest and is gone, too.
        Assert.Equal(Enumerable.Range(100, 300).Select(i => $"{i}"), read);
        // The same talk must come in one piece when everything is asked for at once.
        bo.Tell(LinkMessage.Command(LinkCommands.ALL_HISTORY, new() { ["room_name"] = room.Name }));
        Assert.Equal(read, TalkIn(HearPage()));

        // Other rooms send their history as well, hence the check of the room's number. It was
        // learned before the store was edited and must still hold.
        JsonMap HearPage() => Hear(bo, message => message.Name == LinkCommands.ROOM_HISTORY && message.Values.Get("sourceRoom", 0) == room.Id);

        static IEnumerable<string> TalkIn(JsonMap page) => Json.Parse<List<SyncData.ChatMessage>>(page.Get("history", ""))!
            .Select(line => line.message!).Where(text => text != "notice");
    }

    /// <param name="began">So many seconds after the last of the others.</param>
    /// <param name="hours">How long they talk.</param>
    /// <param name="left">Of the 200 lines that 20 others have said.</param>
    [Theory]
    [InlineData(1, 0, 0.1, 160)]
    [InlineData(6, 0, 0.1, 150)]
    [InlineData(6, 3600, 0.9, 160)]
    [InlineData(60, 3600, 0.9, 160)]
    [InlineData(1, 3600, 10, 160)]
    [InlineData(6, -1_000_000, 0.1, 160)] // by a clock that was put back
    public void Few_voices_do_not_wipe_out_what_everybody_else_has_said(int voices, int began, double hours, int left) => game.Edit(store =>
    {
        // The store is filled directly, with times in seconds chosen by the test, so no clock and
        // no limit on talking has a part in this.
        var lines = new Lines(store);
        // Twenty senders, numbered 1 to 20, say ten lines each at the seconds 0 to 199.
        for (var i = 0; i < 200; i++)
            lines.Add(ChatRoom.Everybody, sender: 1 + i % 20, at: i, new() { ["msg"] = "" });
        // The few voices have numbers from 100 on. Their 600 lines are spread evenly over the
        // given hours: with 0.1 they come 0.6 seconds apart, with 10 a minute apart.
        for (var i = 0; i < 600; i++)
            lines.Add(ChatRoom.Everybody, sender: 100 + i % voices, at: 200 + began + (int)(i * hours * 6), new() { ["msg"] = "" });
        // With one voice at least 160 of the 200 older lines must remain, so 600 new lines may
        // push out 40 at most.
        Assert.InRange(store.Find("SELECT COUNT(*) FROM lines WHERE sender < 100", row => row.GetInt32(0)), left, 200);
        // However the places are shared out, the room for everybody holds exactly 200 lines.
        Assert.Equal(200, store.Find("SELECT COUNT(*) FROM lines", row => row.GetInt32(0)));
    });

    [Fact]
    public void What_a_clock_far_ahead_has_forbidden_is_allowed_when_it_is_right_again()
    {
        // Everything up to the next restart happens 30 days ahead, so the dismissal and the ban
        // from the chat are both noted with times in the future.
        game.Restart(TimeSpan.FromDays(30));
        var (ada, bob) = (Enter("Ada"), Enter("Bob"));
        var squad = Found(ada, "Wind Otters");
        Do(bob, new SquadsJoinOpenAction(bob.Rules, squad));
        Do(ada, new SquadKickAction(ada.Rules, "Bob"));
        var room = RoomOf(bob, LinkRoom.GLOBAL_CHAT);
        // Fifteen lines in a row are just enough for a ban: five pass, and the ten after them are
        // refused as too fast.
        for (var i = 0; i < 15; i++)
            Say(bob, room, new() { id = i, type = ChatMessageMode.GlobalChatMessage, message = "Buy my kettles" });
        Assert.True(Ask(bob).system!.global_chat_banned);
        // Without an argument the clock is right again. Had the server merely waited for the noted
        // times to pass, Bob would be shut out for a month.
        game.Restart();
        bob = Enter("Bob");
        Assert.False(Ask(bob).system!.global_chat_banned);
        // Joining the same squad again shows that the dismissal is forgotten, too.
        Assert.Equal(squad, Do(bob, new SquadsJoinOpenAction(bob.Rules, squad)).system!.squad_id);
    }

    [Fact]
    public void Whoever_floods_is_refused_and_then_rests_their_voice()
    {
        var ada = Enter("Ada");
        var room = RoomOf(ada, LinkRoom.GLOBAL_CHAT);
        // Sixteen lines at once: 1 to 5 pass, 6 to 15 are too fast, and these ten refusals silence
        // Ada, so that 16 gets another reason.
        for (var i = 1; i <= 16; i++)
            ada.Tell(LinkMessage.RoomText(room.Id, $$"""{"id": {{i}}, "tp": 4, "msg": "Buy my kettles"}"""));
        Assert.Equal((6, "chat_too_fast"), Refused());
        for (var i = 7; i <= 15; i++)
            Assert.Equal((i, "chat_too_fast"), Refused());
        Assert.Equal((16, "chat_resting"), Refused());
        // The ban must be in the store, as it still counts after a restart.
        game.Restart();
        Assert.True(Ask(Enter("Ada")).system!.global_chat_banned);

        (int, string) Refused()
        {
            var refusal = Hear(ada, LinkCommands.REFUSED);
            return (refusal.Get("id", 0), refusal.Get("error", ""));
        }
    }

    [Fact]
    public void A_deck_is_shown_once_a_minute_by_who_has_its_cards()
    {
        var (ada, bo) = (Enter("Ada"), Enter("Bob"));
        Do(bo, new SquadsJoinOpenAction(bo.Rules, Found(ada, "Wind Otters")));
        var room = RoomOf(ada);
        // A copy of the cards that Ada's own preset shows in the chat, so the server has nothing
        // against it.
        var deck = ada.Rules.Presets.GetTechsForPresetNew(1, forChat: true).ToDictionary();
        // One card changed to a value that Ada doesn't have is enough to refuse the whole deck.
        Show(1, new(deck) { ["c1"] = 159999 });
        Assert.Equal("chat_not_sayable", Hear(ada, LinkCommands.REFUSED).Get("error", ""));
        // Passes, although a deck was tried just before: a refused one doesn't use up the minute.
        Show(2, deck);
        var shown = Json.Parse<SyncData.ChatMessage>(Hear(bo, message => message.Values.Get("sender", "") == "Ada").Get("message", ""))!.Preset!;
        Assert.Equal(deck, shown.Cards);
        // Show claims an average cost of 99. What Bob sees lies between 1 and 8, so the server
        // doesn't take the sender's figure.
        Assert.InRange(shown.AverageCost, 1, 8);
        Show(3, deck);
        Assert.Equal("chat_too_fast", Hear(ada, LinkCommands.REFUSED).Get("error", ""));

        void Show(int number, Dictionary<string, int> cards) =>
            Say(ada, room, new() { id = number, type = ChatMessageMode.CardsPreset, message = "Look!", Preset = new() { AverageCost = 99, Cards = cards } });
    }

    [Fact]
    public void Letters_reach_members_and_wait_until_they_are_put_away()
    {
        var (ada, bo) = (Enter("Ada"), Enter("Bob"));
        var squad = Found(ada, "Wind Otters");
        Do(bo, new SquadsJoinOpenAction(bo.Rules, squad));
        // Null instead of a name addresses the letter to the whole squad.
        Do(ada, new SendMessageToSquadAction(ada.Rules, "Kettle race on Sunday", null));
        // The second letter fails in Ada's own copy of the rules already, so nothing is sent to
        // the server.
        Assert.False(new SendMessageToSquadAction(ada.Rules, "And again", null).ExecuteAction(showMessage: false));
        Assert.Equal("squad_small_hat", Refusal(bo, new SendMessageToSquadAction(bo.Rules, "Me too", "Ada")));

        Hear(bo, LinkCommands.FORCE_INBOX_RELOAD);
        // Letters come as actions to be carried out by the player's program, one for each letter
        // that waits.
        var letter = Assert.Single(Do(bo, new ReloadInboxAction(bo.Rules)).actions_to_execute!);
        Assert.Equal("Kettle race on Sunday", letter.Map("inbox_params")!["text"]);
        // A letter to all reaches its writer as well.
        Assert.Single(Do(ada, new ReloadInboxAction(ada.Rules)).actions_to_execute!);
        // Handing the letter back with PutAway removes it, so the next look into the inbox finds
        // nothing.
        Do(bo, new BasicAction(bo.Rules, GlobalConstants.CommandCenterCode, 1, -1, letter, SquadLetters.PutAway));
        Assert.Empty(Do(bo, new ReloadInboxAction(bo.Rules)).actions_to_execute!);
    }

    [Fact]
    public void The_folk_have_squads_mind_their_doors_and_keep_lonely_people_company()
    {
        // The folk stay in the game here, unlike in the tests that call OnlyPeople.
        var (ada, bo) = (Enter("Ada"), Enter("Bob"));
        // A part of the name is enough, in any case: "KETTLE" finds "Early Kettles (bots)".
        var found = Do(ada, new SquadsSearchAction(ada.Rules, "KETTLE")).squad_search_results!;
        Assert.Equal(("Early Kettles (bots)", 3), (found.Single().name, found[0].members_count));
        Assert.Empty(Do(ada, new SquadsSearchAction(ada.Rules, "nonsense")).squad_search_results!);
        // The folk have only just come, so their Shine may not count yet.
        Assert.Equal(["Early Kettles (bots)", "Late Biscuits (bots)"],
            Do(ada, new SquadsFindToJoinAction(ada.Rules)).squad_search_results_random!.Select(squad => squad.name).Order());
        Assert.Equal(3, Json.Parse<TopSquadsResponse>(ada.Ask(GamePaths.TOP_SQUADS, ""))!.top500!.Length);
        var best = Json.Parse<TopResponse>(ada.Ask(GamePaths.TOP_PLAYERS, ""))!;
        // The list of players gives a squad's number only; its name stands in the map beside it,
        // under that number as text.
        Assert.Equal("Old Wicks (bots)", best.squads![$"{best.top100!.Single(one => one.name == "Lady Vesper (bot)").squad_id}"].name);

        Do(ada, new SquadsJoinOpenAction(ada.Rules, found[0].id));
        Assert.Contains("Auntie Grommet (bot)", RoomOf(ada).Users);
        Do(ada, new SquadLeaveAction(ada.Rules));
        // A squad that its last player leaves would end, but this one still has its bots and can
        // be found again.
        Assert.Single(Do(ada, new SquadsSearchAction(ada.Rules, "kettle")).squad_search_results!);

        Found(bo, "Wind Otters", SquadType.invite_only);
        // Two of the folk come to the door by themselves. Each update is used up by Hear, so the
        // loop sleeps until there is news and doesn't spin.
        while (Ask(bo).squad!.apprentices_counter < 2)
            Hear(bo, LinkCommands.SQUAD_UPDATED);
        Do(bo, new SquadAcceptInviteAction(bo.Rules, ["Odalys (bot)", "Pip Sprocket (bot)"]));
        // The order counts: a hat grows by one size at a time, from recruit to sergeant, major and
        // general.
        foreach (var order in new ActionBase[]
        {
            new SquadMakeSergeantAction(bo.Rules, "Odalys (bot)"), new SquadMakeMajorAction(bo.Rules, "Odalys (bot)"),
            new SquadMakeGeneralAction(bo.Rules, "Odalys (bot)"), new SendMessageToSquadAction(bo.Rules, "Well sailed", "Odalys (bot)"),
        })
            Do(bo, order);
        // General is as far as a bot can rise; the squad must not fall to one, even if its
        // commander wishes it.
        Assert.Equal("squad_not_for_bots", Refusal(bo, new SquadMakeCommanderAction(bo.Rules, "Odalys (bot)")));
    }

    [Fact]
    public void Figures_leave_out_who_waits_at_the_door_and_compare_with_midnight() => game.Edit(store =>
    {
        // The clock given to the rows stands still at 0, so nothing here depends on the time of
        // day.
        var (rows, accounts) = (new SquadRows(store, new(store, () => 0)), new Accounts(store, ServerFixture.Tables.Config, game.Settings));
        var squads = new[] { "Gulls", "Otters" }.Select(name => rows.Make(name, "", SquadType.open, 0, "AgED/81a")).ToArray();
        // Squad, rank and fame: the Gulls have a commander with 50 and an apprentice with 900, the
        // Otters a commander with 70.
        foreach (var (squad, role, fame) in new[] { (0, SquadMemberRole.commander, 50), (0, SquadMemberRole.apprentice, 900),
            (1, SquadMemberRole.commander, 70) })
        {
            var account = accounts.Make($"{fame}");
            rows.Seat(account.Id, squads[squad], role, now: 0);
            store.Write("UPDATE accounts SET fame = $1 WHERE id = $0", account.Id, fame);
        }
        // Notes 50 for the Gulls and 70 for the Otters, which puts the Gulls second at midnight.
        rows.NoteMidnight();
        // Lifts the commander of the Gulls from 50 to 80, past the 70 of the Otters.
        store.Write("UPDATE accounts SET fame = 80 WHERE fame = 50");
        var gulls = rows.InfoOf(squads[0])!;
        // One member, 80 now and 50 at midnight, first place now and second then. With the
        // apprentice counted it would be two members, 980 and 950, and first place both times.
        Assert.Equal((1, 80, 50, 1, 2), (gulls.members_count, gulls.total_fame, gulls.old_total_fame, gulls.place, gulls.old_place));
        Assert.Equal([("Gulls", 1), ("Otters", 1)], rows.Best(10).Select(squad => (squad.name, squad.members_count)));
    });

    [Fact]
    public void Nobody_waits_at_two_doors_or_for_more_than_three_days()
    {
        var (ada, bo, cy) = (Enter("Ada"), Enter("Bob"), Enter("Cyd"));
        var (first, second) = (Found(ada, "Gulls", SquadType.invite_only), Found(bo, "Otters", SquadType.invite_only));
        Do(cy, new SquadsSendRequestAction(cy.Rules, first));
        // The second request takes the place of the first, so Ada finds nobody to let in.
        Do(cy, new SquadsSendRequestAction(cy.Rules, second));
        Assert.Equal("squad_not_aboard", Refusal(ada, new SquadAcceptInviteAction(ada.Rules, ["Cyd"])));
        // A request lapses after three days, so Bob gets the same answer as Ada, though Cyd did
        // knock at his door.
        game.Restart(TimeSpan.FromDays(3.1));
        bo = Enter("Bob");
        Assert.Equal("squad_not_aboard", Refusal(bo, new SquadAcceptInviteAction(bo.Rules, ["Cyd"])));
    }

    [Theory]
    [InlineData(SquadMemberRole.apprentice, "")]
    [InlineData(SquadMemberRole.recruit, "")]
    [InlineData(SquadMemberRole.sergeant, "let in, let go")]
    [InlineData(SquadMemberRole.major, "let in, let go, write to one")]
    [InlineData(SquadMemberRole.general, "let in, let go, write to one, write to all, change papers")]
    [InlineData(SquadMemberRole.commander, "let in, let go, write to one, write to all, change papers")]
    public void Each_rank_may_do_more(SquadMemberRole role, string expected)
    {
        var (ada, bo, cy, dan) = (Enter("Ada"), Enter("Bob"), Enter("Cyd"), Enter("Dan"));
        var squad = Found(ada, "Wind Otters", SquadType.invite_only);
        // Cyd stays at the door to be let in, and Dan goes aboard to be let go, so that both
        // actions have somebody to act on.
        foreach (var player in new[] { bo, cy, dan })
            Do(player, new SquadsSendRequestAction(player.Rules, squad));
        Do(ada, new SquadAcceptInviteAction(ada.Rules, ["Dan"]));
        // Sets the rank straight in the store, which also allows an apprentice, a state that no
        // promotion leads to.
        game.Edit(store => store.Write("UPDATE squad_members SET role = $0 WHERE account = (SELECT id FROM accounts WHERE name = 'Bob')", (int)role));
        bo = Enter("Bob");
        var rules = bo.Rules;
        // The actions are tried one after the other on the same squad, and those that pass do
        // change it. None needs what an earlier one has used up: Cyd, Dan and Ada each appear
        // once.
        Assert.Equal(expected, string.Join(", ", new (string Name, ActionBase Action)[]
        {
            ("let in", new SquadAcceptInviteAction(rules, ["Cyd"])), ("let go", new SquadKickAction(rules, "Dan")),
            ("write to one", new SendMessageToSquadAction(rules, "Ahoy", "Ada")), ("write to all", new SendMessageToSquadAction(rules, "Ahoy", null)),
            ("change papers", new SquadChangeSettingsAction(rules, "New", 0, SquadType.open, new() { badge_packed = "AgED/81a" })),
        }.Where(one => Passes(one.Action)).Select(one => one.Name)));

        bool Passes(ActionBase action)
        {
            // A refusal arrives as an exception, so getting any answer at all means that the rank
            // allows the action.
            try
            {
                return Do(bo, action) != null;
            }
            catch (InvalidDataException)
            {
                // A refusal has changed nothing on the server.
                bo.LoadWorld();
                return false;
            }
        }
    }

    /// <summary>
    /// What each rank may do to others: behind each member's letter stand the hats that they can get, and "!" if they can be let go.
    /// </summary>
    [Theory]
    [InlineData(SquadMemberRole.commander, "C GCM! MGS! SMR! RS! A!")]
    [InlineData(SquadMemberRole.general, "C G MGS! SMR! RS! A!")]
    [InlineData(SquadMemberRole.major, "C G M SMR! RS! A!")]
    [InlineData(SquadMemberRole.sergeant, "C G M S RS! A!")]
    [InlineData(SquadMemberRole.recruit, "C G M S R A")]
    [InlineData(SquadMemberRole.apprentice, "C G M S R A")]
    public void Hats_change_by_one_size_and_never_on_an_equals_head(SquadMemberRole giver, string expected)
    {
        // The expected texts follow the order of these entries, for the members as well as for the
        // hats behind each of them.
        var letters = new Dictionary<char, SquadMemberRole>
        {
            ['C'] = SquadMemberRole.commander,
            ['G'] = SquadMemberRole.general,
            ['M'] = SquadMemberRole.major,
            ['S'] = SquadMemberRole.sergeant,
            ['R'] = SquadMemberRole.recruit,
            ['A'] = SquadMemberRole.apprentice,
        };
        // Read "GCM!" as: a general can become commander or major, and can be let go. A general as
        // giver yields "MGS!", so they may raise a major to their own rank, but a bare "G" for an
        // equal. Apprentices get no hat from anybody, since they come in by being accepted; from
        // sergeant upwards they can be sent away.
        Assert.Equal(expected, string.Join(' ', letters.Select(member => member.Key
            + string.Concat(letters.Where(hat => SquadRights.MayGive(giver, member.Value, hat.Value)).Select(hat => hat.Key))
            + (SquadRights.MayLetGo(giver, member.Value) ? "!" : ""))));
    }
}
