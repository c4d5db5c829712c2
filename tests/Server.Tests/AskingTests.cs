/*
 * Plays the sending of cards between squad members against a server that can be stopped, moved in
 * time and edited. An asker does a SendRequestAction, which the others hear as a line in the room.
 * A sender then announces a card with a token (Promise) and hears DONATE if a place is kept, or
 * DONATE_LIMIT if not. A DonateUnitAction with that token takes the card from the sender, and the
 * asker collects it with TransferCardsFromOnline. The tests break this path at different steps and
 * then count.
 */
namespace Vantorel.Tests;

/// <summary>Members of a squad ask each other for cards and send them. Whatever happens on the way, there are as many cards afterwards as before.</summary>
public sealed class AskingTests : SquadPlayers
{
    // On arena 3 an Asking takes 15 common cards or 2 rare ones, of each sender 2 or 1.
    const int Deckhands = 150009, BellMender = 150038;

    public AskingTests()
    {
        // Crew gets its cards with a command for testers. The restart makes the server take over
        // the new settings.
        game.Settings = game.Settings with { ForTesters = true };
        game.Restart();
    }

    [Fact]
    public void A_card_leaves_its_sender_once_and_arrives_once()
    {
        // The sums below hold only if no bot sends a card as well.
        game.OnlyPeople();
        var (ada, bo) = Crew("Ada", "Bob");
        Do(ada, new SendRequestAction(ada.Rules, Deckhands));
        // Waiting for the line in the room makes sure that the asking has reached Bob before he
        // promises a card.
        var line = Json.Parse<SyncData.ChatMessage>(Hear(bo, IsAsking).Get("message", ""))!;
        Assert.Equal($"{Deckhands}", line.message);
        Assert.Equal(("Ada", ChatMessageMode.DonateMessage, 15, 2), (line.sender_uid, line.type, line.limit_left(bo.Rules), line.user_limit(bo.Rules)));

        var (cards, brass) = (Count(ada) + Count(bo), Brass(bo));
        var token = Promise(bo, "Ada")!;
        Hear(bo, LinkCommands.DONATE);
        var sending = new DonateUnitAction(bo.Rules, Deckhands, "Ada", "Bob", OnlineStateManager.ToSecondary(token));
        bo.Do(sending);
        // The answer gets lost, and the server stops.
        bo.Send(again: true);
        game.Restart();
        bo.LogIn();
        // The same sending goes out for the third time, now to a restarted server. Bob still has
        // to lose one card, from ten to nine, and earn his 3 brass once.
        bo.Send();
        Assert.Equal((9, brass + 3), (Count(bo), Brass(bo)));
        // The token's place was used up by the first sending, so a new action with the old token
        // is refused.
        Assert.Equal("card_stayed", Refusal(bo, new DonateUnitAction(bo.Rules, Deckhands, "Ada", "Bob", OnlineStateManager.ToSecondary(token))));

        ada = Enter("Ada");
        // Ada enters again so that her machine learns from the server what arrived. The repeated
        // sendings count as one card from Bob.
        Assert.Equal(1, ada.Rules.Onlines.GetOnline("Ada")!.GetUserUnitsToDonated("Bob"));
        TakeCards(ada);
        // A line that is cut before the answer comes must not make the machine take them again.
        ada.Send(again: true);
        ada.Rules.Onlines.ClearPatch();
        Assert.Empty(ada.Rules.Onlines.GetOnline("Ada")!.GetUnits());
        ada.LogIn();
        ada.Send();
        // Nor does it help to pretend that more has come.
        ada.Rules.Onlines.UpdateOnlineState("Ada", new() { ["dntu"] = new JsonMap { [$"{Deckhands}"] = 1 } }, version: 999, force: true);
        Assert.Equal("not sent", Refusal(ada, new TransferCardsFromOnline(ada.Rules, new() { [$"{Deckhands}"] = 1 })));
        (ada, bo) = (Enter("Ada"), Enter("Bob"));
        // Both have entered again, so these are the server's numbers: 10 + 1 and 10 - 1, still 20
        // together.
        Assert.Equal((11, 9, cards), (Count(ada), Count(bo), Count(ada) + Count(bo)));
        var members = Do(ada, new SquadsGetInfoAction(ada.Rules, ada.Send().squad!.id)).squads!.Single().Value.members!;
        // The squad's weekly count must not have grown with the repeats either.
        Assert.Equal(1, members.Single(member => member.name == "Bob").squad_units_donated_weekly);
    }

    [Fact]
    public void Of_three_who_race_for_two_places_one_keeps_the_card()
    {
        game.OnlyPeople();
        var (ada, bo, cy, dan) = (Enter("Ada"), Enter("Bob"), Enter("Cyd"), Enter("Dan"));
        var squad = Found(ada, "Wind Otters");
        Do(ada, new SendRequestAction(ada.Rules, BellMender));
        HeadlessPlayer[] senders = [bo, cy, dan];
        foreach (var sender in senders)
        {
            Do(sender, new SquadsJoinOpenAction(sender.Rules, squad));
            // Promise looks up the asker's wanted card on the sender's machine, so each sender
            // first has to read what the members ask for.
            Meet(sender, squad);
        }
        // ToList makes all three promises before an answer is read. Evaluated lazily, the senders
        // would take turns and there would be no race.
        var tokens = senders.Select(sender => Promise(sender, "Ada")!).ToList();
        var places = senders.Select(sender => Hear(sender, message => message.Name is LinkCommands.DONATE or LinkCommands.DONATE_LIMIT)).ToList();
        // Both kinds of answer carry the token back, so a sender can tell which promise is meant.
        Assert.Equal(tokens, places.Select(place => place["token"]));
        // The one without a place tries to send as well. The server has to stop just that one, so
        // one card stays and two arrive.
        var stayed = senders.Zip(tokens).Count(pair => !Passes(pair.First, new DonateUnitAction(pair.First.Rules, BellMender, "Ada", "", pair.Second + "&")));
        ada = Enter("Ada");
        Assert.Equal((1, 2), (stayed, ada.Rules.Onlines.GetOnline("Ada")!.GetUnits().Get($"{BellMender}", 0)));
        // It is full: whoever comes now reads nothing of it.
        Assert.DoesNotContain("\"tp\":2", Hear(ada, LinkCommands.ROOM_HISTORY).Get("history", ""));

        // Turns the refusal "card_stayed" into false. Another error is not caught and fails the
        // test.
        static bool Passes(HeadlessPlayer sender, ActionBase action)
        {
            try
            {
                return Do(sender, action) != null;
            }
            catch (InvalidDataException e) when (e.Message == "card_stayed")
            {
                return false;
            }
        }
    }

    [Fact]
    public void A_place_is_kept_for_a_minute()
    {
        var (ada, bo) = Crew("Ada", "Bob");
        Do(ada, new SendRequestAction(ada.Rules, Deckhands));
        Hear(bo, IsAsking);
        var token = Promise(bo, "Ada")!;
        Hear(bo, LinkCommands.DONATE);
        // The server comes back with its clock 61 seconds ahead, one second after the kept place
        // has lapsed.
        game.Restart(TimeSpan.FromSeconds(61));
        bo = Enter("Bob");
        Assert.Equal("card_stayed", Refusal(bo, new DonateUnitAction(bo.Rules, Deckhands, "Ada", "Bob", token + "&")));
        // Takes the server's world, so that the count doesn't come from one in which the refused
        // action has already run.
        bo.LoadWorld();
        Assert.Equal(10, Count(bo));
    }

    [Fact]
    public void Whoever_loses_the_line_before_he_hears_of_his_place_gets_another()
    {
        var (ada, bo) = Crew("Ada", "Bob");
        Do(ada, new SendRequestAction(ada.Rules, Deckhands));
        Hear(bo, IsAsking);
        // One member may send two.
        for (var i = 0; i < 3; i++)
        {
            // Three rounds with two places for one sender: if the places lost in the first two
            // still counted, the third would get DONATE_LIMIT.
            Assert.NotNull(Promise(bo, "Ada"));
            var answer = "";
            // Accepting both answers and noting which came lets a refusal fail at the next line
            // rather than after a long wait.
            Hear(bo, message => (answer = message.Name) is LinkCommands.DONATE or LinkCommands.DONATE_LIMIT);
            Assert.Equal(LinkCommands.DONATE, answer);
            bo = Enter("Bob");
            // The new connection starts with a new machine that has yet to read what Ada asks for.
            Meet(bo, ada.Send().squad!.id);
        }
    }

    [Fact]
    public void A_card_that_does_not_leave_its_sender_reaches_nobody()
    {
        game.OnlyPeople();
        var (ada, bo) = Crew("Ada", "Bob");
        Do(ada, new SendRequestAction(ada.Rules, Deckhands));
        Hear(bo, IsAsking);
        var token = Promise(bo, "Ada")!;
        Hear(bo, LinkCommands.DONATE);
        var sending = new DonateUnitAction(bo.Rules, Deckhands, "Ada", "Bob", token + "&");
        // The server has done its part when the rules look at the time.
        sending.AddParameter("at", bo.Rules.ServerTimeSec + 7200);
        Assert.Equal("wrong time", Refusal(bo, sending));
        ada = Enter("Ada");
        // The card was already put down for Ada when the action failed over its time two hours
        // ahead. It has to be withdrawn, or she would have a card that Bob still holds.
        Assert.Empty(ada.Rules.Onlines.GetOnline("Ada")!.GetUnits());
    }

    [Fact]
    public void Nobody_gives_away_the_last_of_a_card_or_more_than_a_day_allows()
    {
        game.OnlyPeople();
        var (ada, bo) = Crew("Ada", "Bob");
        var cy = Enter("Cyd");
        Do(cy, new SquadsJoinOpenAction(cy.Rules, ada.Send().squad!.id));
        Do(ada, new SendRequestAction(ada.Rules, Deckhands));
        // Both may send at first, so the refusals further down come from what is edited in
        // between.
        Assert.Equal((LinkCommands.DONATE, LinkCommands.DONATE), (Offer(bo), Offer(cy)));

        var day = bo.Rules.ServerTimeSec / DateTimeUtils.SecondsOfDay;
        game.Edit(store =>
        {
            // Places kept for the first two offers would otherwise still stand and affect the
            // second answers.
            store.Write("DELETE FROM kept_places");
            // Bob gets 999 on today's daily count, with the day given as whole days of the
            // server's time; an older day might not count against him. Cyd is left with a single
            // card, which may not be given away.
            store.Write($$"""UPDATE accounts SET world = json_set(world, '$.online.ddl', json('{"c": 999, "d": {{day}} }')) WHERE name = 'Bob'""");
            store.Write($$"""UPDATE accounts SET world = json_set(world, '$.vx_techs.{{Deckhands}}', json('{"count": 1, "level": 1}')) WHERE name = 'Cyd'""");
        });
        (bo, cy) = (Enter("Bob"), Enter("Cyd"));
        Assert.Equal((LinkCommands.DONATE_LIMIT, LinkCommands.DONATE_LIMIT), (Offer(bo), Offer(cy)));

        // Whatever its machine says to that
        string Offer(HeadlessPlayer sender)
        {
            var answer = "";
            // Goes to the server directly. Promise would first ask the sender's own rules, and
            // this is about the server's decision.
            sender.Tell(LinkMessage.Command(LinkCommands.SQUAD_DONATE, new()
            {
                ["requester_uid"] = "Ada",
                ["unit_code"] = $"{Deckhands}",
                ["token"] = "promise",
            }));
            Hear(sender, message => (answer = message.Name) is LinkCommands.DONATE or LinkCommands.DONATE_LIMIT);
            return answer;
        }
    }

    [Fact]
    public void The_folk_send_what_a_lonely_Captain_asks_for_and_ask_for_a_card_themselves()
    {
        // The bots stay in this test, unlike in those that call OnlyPeople, because they have to
        // answer here.
        var ada = Enter("Ada");
        var kettles = Do(ada, new SquadsSearchAction(ada.Rules, "kettles")).squad_search_results!.Single().id;
        Do(ada, new SquadsJoinOpenAction(ada.Rules, kettles));
        Do(ada, new SendRequestAction(ada.Rules, Deckhands));
        var gift = Hear(ada, LinkCommands.DONATED);
        Assert.EndsWith("(bot)", gift.Get("donor_name", ""));
        Hear(ada, message => message.Kind == LinkKind.RoomText && message.Values.Get("message", "").Contains("(bot)"));
        // When the message about the gift arrives, the card is already in Ada's online state.
        Assert.Equal(1, ada.Rules.Onlines.GetOnline("Ada")!.GetUnits().Get($"{Deckhands}", 0));
        var asker = ada.Rules.Onlines.GetOnline("Auntie Grommet (bot)")!;
        Assert.Equal((true, 1), (asker.GetRequestedCardCode() > 0, asker.GetUserUnitsMax()));
    }

    /// <summary>
    /// Looks for the mark in the raw JSON of the chat line, so it depends on that JSON being
    /// written without spaces.
    /// </summary>
    static bool IsAsking(LinkMessage message) => message.Kind == LinkKind.RoomText && message.Values.Get("message", "").Contains("\"tp\":2");

    static int Count(HeadlessPlayer player) => player.Rules.Cards.GetCardsCountFromOurWorld(Deckhands);

    /// <summary>Two members of one squad, each with ten Deckhands.</summary>
    (HeadlessPlayer, HeadlessPlayer) Crew(string first, string second)
    {
        // Founding, joining, buying and reading are done in this order, because the other can join
        // only a squad that exists and Meet needs both as members.
        var (one, other) = (Enter(first), Enter(second));
        var squad = Found(one, "Wind Otters");
        Do(other, new SquadsJoinOpenAction(other.Rules, squad));
        foreach (var player in new[] { one, other })
        {
            // Nine bought cards make ten with the one that a player has from the start.
            var more = new JsonMap { ["tech_id"] = Deckhands, ["buy_count"] = 9 };
            Do(player, new BasicAction(player.Rules, GlobalConstants.CommandCenterCode, 1, -1, more, "vx_buy_tech_test"));
            Meet(player, squad);
        }
        return (one, other);
    }

    /// <summary>Reads what the members ask for, as the squad's window does.</summary>
    static void Meet(HeadlessPlayer player, int squad)
    {
        player.Do(new VorrakRefreshDonateLimitAction(player.Rules));
        Do(player, new SquadsGetInfoAction(player.Rules, squad)).squads![$"{squad}"].RefreshOnlines(player.Rules);
    }

    static string? Promise(HeadlessPlayer sender, string asker)
    {
        // Takes a token from the sender's own rules and then announces the card to the server. It
        // doesn't wait for the answer, so a caller has to hear DONATE or DONATE_LIMIT itself. The
        // asker's online state must be known here already.
        var token = sender.Rules.Onlines.ReserveDonateUnit(sender.Rules.User.userName!, asker, out _);
        sender.Tell(LinkMessage.Command(LinkCommands.SQUAD_DONATE, new()
        {
            ["requester_uid"] = asker,
            ["unit_code"] = $"{sender.Rules.Onlines.GetOnline(asker)!.GetRequestedCardCode()}",
            ["token"] = token,
        }));
        return token;
    }

    /// <summary>
    /// Collects just what the player's online state lists. The action is only queued, so the caller
    /// still has to send it.
    /// </summary>
    static void TakeCards(HeadlessPlayer player) =>
        player.Do(new TransferCardsFromOnline(player.Rules, player.Rules.Onlines.GetOnline(player.Rules.User.userName)!.GetUnits()));
}
