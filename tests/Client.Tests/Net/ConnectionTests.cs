/*
 * Runs SmartFoxManager against a Player that stands in for the world around it: the clock, the
 * server's end of the line, and a record of attempts, popups and sent messages. A test logs in,
 * sends with Server.Send or Tell, lets time pass with Wait so that the client acts on it, and
 * checks the state or what was sent. Heard hands over messages once, so a later call tells only of
 * what has been sent since.
 */
namespace Vantorel.Tests;

/// <summary>
/// xUnit runs the classes of one collection one after another.
/// </summary>
[Collection("engine")]
public class ConnectionTests
{
    /// <summary>
    /// xUnit makes a new instance for every test, so no connection or clock is carried over.
    /// </summary>
    readonly Player player = new();

    SmartFoxManager Connection => player.Connection;

    [Fact]
    public void A_login_proves_who_the_player_is()
    {
        player.NameElsewhere = "Lena";
        Connection.Begin();
        player.Wait(0.2);
        var login = Assert.Single(player.Heard());
        var parameters = login.Values.Map("params")!;
        Assert.Equal(LinkKind.Login, login.Kind);
        Assert.Equal($"the player's secret identifier|{BuildSettings.VERSION_NUMBER}", player.Cipher.DecryptInstantly((byte[])parameters["pass"]!));
        Assert.Equal(("Lena", false), (parameters["starter_name"], parameters.ContainsKey("display_name")));
        // Sending the login is not enough: without the server's answer the connection is not
        // usable.
        Assert.False(Connection.SfStateMachingInOkState);
    }

    /// <summary>
    /// A request that is still open gets an error in both cases, and the error tells whether the
    /// client left or the line broke.
    /// </summary>
    [Theory]
    [InlineData(true, "sf_left")]
    [InlineData(false, "sf_disconnected")]
    public void An_answer_is_lost_or_left_behind_by_whoever_starts_anew(bool isWanted, string error)
    {
        string? heard = null;
        player.LogIn();
        new HttpViaSmartfoxTransport(Connection, player.Cipher).sendRest(new(new("sf://harbour/one"), null), (reason, _) => heard = reason);
        if (isWanted)
            Connection.Reconnect();
        else
            player.Server.Close();
        player.Wait(0.2);
        Assert.Equal(error, heard);
    }

    [Theory]
    [InlineData(true, SfState.UdpOk)]
    [InlineData(false, SfState.TcpOk)]
    public void A_connection_is_usable_with_and_without_the_fast_way(bool fastWay, SfState expected)
    {
        player.LogIn(fastWay);
        Assert.Equal(expected, Connection.States.State);
    }

    /// <summary>
    /// The first login has the fast way and the second has not, so nothing of the first may linger.
    /// Without it the command goes out just once in half a second, whereas the fast way repeats it.
    /// </summary>
    [Fact]
    public void A_connection_that_comes_back_without_the_fast_way_does_not_use_it()
    {
        player.LogIn();
        player.Server.Close();
        player.LogIn(fastWay: false);
        Connection.VorrakAsync(17, 40, 64, ["deploy"]);
        player.Wait(0.5);
        Assert.Equal((SfState.TcpOk, false), (Connection.States.State, Assert.Single(player.Heard(LinkCommands.ASYNC)).Fast));
    }

    [Fact]
    public void Four_failed_attempts_take_all_ports_in_turn_and_then_tell_the_player()
    {
        var gaveUp = 0;
        Connection.GaveUp.Subscribe(() => gaveUp++);
        player.ServerIsDown = true;
        Connection.Begin();
        // Long enough for all four attempts and for a fifth, which must not come.
        player.Wait(30);
        Assert.Equal([7, 161, 554, 443], player.Attempts.Select(attempt => attempt.Port));
        Assert.Equal((1, SfState.FullStop), (gaveUp, Connection.States.State));

        player.ServerIsDown = false;
        // After a full stop the client begins again when it is asked to.
        Connection.Reconnect();
        player.LogIn();
        Assert.True(Connection.SfStateMachingInOkState);
    }

    [Fact]
    public void Answers_keep_a_connection_and_silence_ends_it()
    {
        player.LogIn();
        for (var i = 0; i < 30; i++)
        {
            player.Wait(1);
            // Sending the ping back is the pong.
            foreach (var ping in player.Heard(LinkCommands.UDP_PING))
                player.Server.Send(ping);
        }
        // All answers have come before the machine sleeps.
        player.Wait(0.1);
        // The clock leaps without a step in between, as when a machine sleeps. This minute must
        // not count as silence: one second later there is still one attempt, and only 9.5 further
        // seconds without answers bring the second.
        player.Now += 60;
        player.Wait(1);
        Assert.Single(player.Attempts);
        player.Wait(9.5);
        Assert.Equal(2, player.Attempts.Count);
    }

    /// <summary>No pong comes: it waits behind an arena on a slow line, or the server hears nothing any more and only goes on telling of a battle.</summary>
    [Theory]
    [InlineData(16000, 30, 1)]
    [InlineData(1000, 10, 2)]
    public void Only_a_large_message_keeps_a_line_without_pongs(int bytesPerSecond, int seconds, int attempts)
    {
        player.LogIn();
        for (var i = 0; i < 2 * seconds; i++)
        {
            // No pong is sent here, only bytes are counted: 8000 every half second keep the line
            // for 30 seconds, 500 do not keep it for 10.
            player.ReceivedBytes += bytesPerSecond / 2;
            player.Wait(0.5);
        }
        Assert.Equal(attempts, player.Attempts.Count);
    }

    [Theory]
    [InlineData("at the door")]
    [InlineData("at the login")]
    public void A_server_that_lets_nobody_in_is_tried_less_and_less_and_then_given_up(string closes)
    {
        var (gaveUp, times) = (0, new List<double>());
        Connection.GaveUp.Subscribe(() => gaveUp++);
        Connection.Begin();
        // Shuts out every attempt. The 90 seconds leave room for more than five, so the count
        // shows that the client has stopped by itself.
        for (var end = player.Now + 90; player.Now < end;)
        {
            player.Wait(0.1);
            if (times.Count == player.Attempts.Count)
                continue;
            times.Add(player.Now);
            // Lets the login go out first; otherwise the door closes before it.
            if (closes == "at the login")
                player.Wait(0.2);
            player.Server.Send(LinkMessage.Closing(LinkMessage.FULL));
            player.Server.Close();
        }
        Assert.Equal((5, 1, SfState.FullStop), (times.Count, gaveUp, Connection.States.State));
        // Five attempts make four pauses. They are measured in steps of a tenth of a second, hence
        // the slightly loose lower bound.
        Assert.All(times.Zip(times.Skip(1), static (one, next) => next - one), static pause => Assert.InRange(pause, 2.9, 7));
    }

    /// <summary>
    /// The code chooses the popup. The closed line that follows must not set off the usual new
    /// attempt, not even within a minute.
    /// </summary>
    [Theory]
    [InlineData(LinkMessage.WRONG_LOGIN, "LoginFailed")]
    [InlineData(LinkMessage.OTHER_RULES, "OtherVersion")]
    [InlineData(LinkMessage.TOO_MANY_NEW, "TooManyNewcomers")]
    [InlineData(LinkMessage.DAMAGED, "DamagedAccount")]
    public void A_refused_login_is_told_and_not_tried_again(int code, string shown)
    {
        Connection.Begin();
        player.Wait(0.2);
        player.Server.Send(LinkMessage.LoginRefused("no", code));
        player.Server.Close();
        player.Wait(60);
        Assert.Equal((shown, 1), (Assert.Single(player.Shown), player.Attempts.Count));
        // The popup's button.
        Connection.Reconnect();
        player.LogIn();
        Assert.True(Connection.SfStateMachingInOkState);
    }

    /// <summary>
    /// Every login succeeds, so counting failed logins would not slow the client down. At most 12
    /// attempts in 30 seconds are allowed, and at least 2 show that it does come back.
    /// </summary>
    [Fact]
    public void A_server_that_always_fails_after_the_login_is_not_stormed()
    {
        for (var end = player.Now + 30; player.Now < end;)
        {
            player.LogIn();
            player.Server.Close();
            player.Wait(0.1);
        }
        Assert.InRange(player.Attempts.Count, 2, 12);
    }

    [Theory]
    [InlineData(LinkMessage.KICKED, "RunsElsewhere")]
    [InlineData(LinkMessage.BANNED, "Banned")]
    public void A_player_who_is_put_out_learns_why(string reason, string shown)
    {
        player.LogIn();
        player.Server.Send(LinkMessage.Closing(reason));
        player.Server.Close();
        // Otherwise two machines would put each other out for ever.
        player.Wait(60);
        // The closing of the line must not add a second popup to the one that gives the reason.
        Assert.Equal([shown], player.Shown);
        Assert.Single(player.Attempts);
    }

    [Fact]
    public void A_lost_connection_is_made_anew_and_leaves_no_battle_behind()
    {
        player.LogIn();
        player.Server.Send(LinkMessage.RoomJoined(new(5, "battle_17", LinkRoom.BATTLE) { Variables = new() { ["battle_id"] = 17 } }));
        player.Wait(0.1);
        // The battle's number comes from the room's variable, 17, and not from the room's own
        // number, 5.
        Assert.Equal(17, Connection.Battles.CurrentBattleRoomId);
        player.Server.Close();
        player.Wait(0.3);
        // After a first loss the new attempt comes within 0.3 seconds, and -1 stands for no
        // battle.
        Assert.Equal((-1, 2), (Connection.Battles.CurrentBattleRoomId, player.Attempts.Count));
    }

    [Fact]
    public void Our_command_is_repeated_until_the_server_relays_it_and_not_the_opponents()
    {
        player.LogIn();
        player.Tell(LinkCommands.BATTLE_CHANGED, Json.ParseMap("""{"battle_id": 17, "data": {"status": 3, "red_name": "Kurtz", "blue_name": "Marlow"}}"""));
        player.Wait(0.1);
        Connection.VorrakAsync(17, 40, 64, ["deploy"]);
        player.Wait(1);
        var sent = player.Heard(LinkCommands.ASYNC);
        Assert.InRange(sent.Count, 5, 12);
        // All copies carry the same cid, so they are one command and not several.
        Assert.All(sent, message => Assert.Equal(2L, message.Values["cid"]));

        var heard = new List<onBattleUpdatedStruct>();
        Connection.onBattleUpdated += heard.Add;
        // The opponent's command differs from ours only in its side, so the client must go on
        // repeating its own.
        Relay("r");
        Assert.NotEmpty(player.Heard(LinkCommands.ASYNC));
        Relay("b");
        // Throws away the copies that were sent before the relay came; what is heard after this
        // would be a needless repeat.
        player.Heard();
        player.Wait(1);
        Assert.Empty(player.Heard(LinkCommands.ASYNC));
        Assert.Equal((2, 17, "deploy"), (heard.Count, heard[1].b, heard[1].actions![0].a));

        void Relay(string side)
        {
            player.Tell(LinkCommands.UP, Json.ParseMap($$"""{"t": 50, "b": 17, "a": [{"t": 64, "n": 1, "s": "{{side}}", "a": "deploy"}]}"""));
            player.Wait(0.5);
        }
    }

    /// <summary>
    /// Two notices for one battle count as one, and joining again makes the next notice count: two
    /// rounds of two give 17 twice.
    /// </summary>
    [Fact]
    public void A_battle_is_left_once_until_it_is_joined_again()
    {
        var left = new List<int>();
        Connection.onBattleRoomForceLeave.Subscribe(end => left.Add(end.Battle));
        player.LogIn();
        for (var i = 0; i < 2; i++)
        {
            player.Server.Send(LinkMessage.RoomJoined(new(5, "battle_17", LinkRoom.BATTLE) { Variables = new() { ["battle_id"] = 17 } }));
            player.Tell(LinkCommands.BATTLE_LEFT, new() { ["battle_id"] = 17 });
            player.Tell(LinkCommands.BATTLE_LEFT, new() { ["battle_id"] = 17 });
            player.Wait(0.1);
        }
        Assert.Equal([17, 17], left);
    }

    /// <summary>
    /// Covers values of the wrong type, empty maps, broken JSON, an unknown command and a listener
    /// that throws. None of them may end the connection or reach the listeners of battle updates.
    /// </summary>
    [Fact]
    public void Damaged_commands_change_nothing()
    {
        player.LogIn();
        player.Tell(LinkCommands.BATTLE_CHANGED, Json.ParseMap("""{"battle_id": 17, "data": {"status": 7}}"""));
        player.Tell(LinkCommands.BATTLE_CHANGED, []);
        var updates = 0;
        Connection.onBattleUpdated += _ => updates++;
        player.Tell(LinkCommands.UP, Json.ParseMap("""{"t": "soon", "a": 5}"""));
        player.Tell(LinkCommands.UP, []);
        player.Tell(LinkCommands.LEAGUE_UPDATED, new() { ["data"] = "{" });
        player.Tell("no such command", []);
        Connection.onSquadChanged.Subscribe(() => throw new InvalidOperationException("Nor does a listener that fails."));
        player.Tell(LinkCommands.SQUAD_UPDATED, []);
        player.Wait(0.2);
        Assert.Equal((SfState.UdpOk, 0, 0), (Connection.States.State, Connection.Battles.CurrentBattle.battleId, updates));
    }

    [Fact]
    public void Chat_keeps_its_order_without_repeats_and_asks_for_older_pages()
    {
        player.LogIn();
        player.Server.Send(LinkMessage.RoomJoined(new(1, "squad_9", LinkRoom.SQUAD)));
        player.Server.Send(LinkMessage.RoomJoined(new(2, "global_en", "chat")));
        // Two lines of the same second come in the wrong order with an empty one behind them: the
        // chat sorts them by id to 1, 2 and drops the empty one.
        History(1, 7, """[{"id": 2, "s_n": "Kurtz", "ts": 20}, {"id": 1, "s_n": "Kurtz", "ts": 20}, {}]""");
        var loaded = 0;
        Connection.onHistoryLoaded.Subscribe(() => loaded++);
        // A page that nobody can read has come as well: the chat waits for it.
        History(2, 9, "[null]");
        History(2, 9, "[7]");
        History(2, 8, """[{"id": 1, "s_n": "Ada", "ts": 5}]""");
        player.Server.Send(LinkMessage.RoomText(1, """{"id": 2, "s_n": "Kurtz", "ts": 20}""", "Kurtz"));
        player.Wait(0.1);
        Assert.Equal([1, 2], Connection.Chat.SquadMessages.Select(message => message.id));
        // Pages that cannot be read count too, so the global chat has three.
        Assert.Equal((3, 3), (loaded, Connection.Chat.GetDownloadedHistoryPagesCount("global_en")));

        Connection.SendChatMessageToSquad("Ahoy");
        var posted = Assert.Single(player.Heard(), message => message.Kind == LinkKind.RoomText);
        Assert.DoesNotContain("secret", posted.Values.Get("message", ""));
        // The position is handed out once and then cleared to -1, so the same page is not asked
        // for twice.
        Assert.Equal(7, Connection.LoadNextPos("squad_9", clearPos: true));
        Assert.Equal(-1, Connection.LoadNextPos("squad_9", clearPos: true));

        // An older page comes in which somebody has spoken in the same second. The player's own line has a number of its own.
        var now = Connection.Chat.SquadMessages[^1].timestamp;
        player.Server.Send(LinkMessage.RoomText(1, $$"""{"id": 90, "s_n": "Kurtz", "ts": {{now}}}""", "Kurtz"));
        History(1, 7, """[{"id": 0, "s_n": "Kurtz", "ts": 3}]""");
        player.Wait(0.1);
        // Lines without text read as empty: ids 0, 1 and 2, then the player's own line, then
        // number 90 of the same second.
        Assert.Equal(["", "", "", "Ahoy", ""], Connection.Chat.SquadMessages.Select(message => message.message ?? ""));

        // What the server does not pass on goes back to its writer; lines of others may have the same number.
        (SyncData.ChatMessage? Line, string Reason) refused = default;
        Connection.OnMessageRefused.Subscribe(refusal => refused = refusal);
        // The refusal names the line by the id that the client gave it when it was posted.
        player.Tell(LinkCommands.REFUSED,
            new() { ["cmd"] = "RoomText", ["id"] = Json.ParseMap(posted.Values.Get("message", "")).Get("id", 0), ["error"] = "chat_too_fast" });
        player.Wait(0.1);
        Assert.Equal(("Ahoy", "chat_too_fast", 4), (refused.Line?.message, refused.Reason, Connection.Chat.SquadMessages.Count));

        // Who leaves the squad still reads what everybody writes.
        player.Tell(LinkCommands.KICKED_FROM_SQUAD, new() { ["silent_kick"] = true });
        player.Wait(0.1);
        Assert.Empty(Connection.Chat.SquadMessages);
        // The position of the last global page is still there, so only the squad's chat was
        // cleared.
        Assert.Equal(8, Connection.Chat.MessagesPosDownload("global_en"));

        void History(int room, int position, string messages) => player.Tell(LinkCommands.ROOM_HISTORY,
            new() { ["sourceRoom"] = room, ["first_batch"] = true, ["pos"] = position, ["history"] = messages });
    }

    /// <summary>
    /// Lines that the history of the next connection does not show count as lost and are handed
    /// back, the newest first.
    /// </summary>
    [Fact]
    public void A_line_that_was_lost_with_the_connection_goes_back_to_its_writer()
    {
        var returned = new List<string?>();
        Connection.OnMessageRefused.Subscribe(refusal => returned.Add(refusal.Message.message));
        Enter("[]");
        var squad = player.Rules.Model.Squad;
        (squad.squadId, squad.OurSquadBasicInfo) = (9, new() { name = "Early Kettles" });
        Connection.SendChatMessageToSquad("Ahoy 👩\u200D🚀");
        Connection.SendChatMessageToSquad("Anybody there?");
        Connection.SendChatMessageToSquad("Hello?");
        player.Server.Close();
        player.Wait(1);
        // The line returns with a space where the joiner of the emoji was. It must still be known
        // as the player's own, or it would be handed back although it has arrived.
        Enter("""[{"id": 7, "s_n": "Marlow", "msg": "Ahoy 👩 🚀", "ts": 20}]""");
        Assert.Equal(["Hello?", "Anybody there?"], returned);

        // In another squad nobody waits for it.
        Connection.SendChatMessageToSquad("Farewell");
        player.Server.Close();
        player.Wait(1);
        // The squad changes before the new login, so the lost line is dropped and the count stays
        // at two.
        squad.squadId = 10;
        Enter("[]");
        Assert.Equal(2, returned.Count);

        void Enter(string history)
        {
            player.LogIn();
            player.Server.Send(LinkMessage.RoomJoined(new(1, "squad_9", LinkRoom.SQUAD)));
            player.Tell(LinkCommands.ROOM_HISTORY, new() { ["sourceRoom"] = 1, ["first_batch"] = true, ["history"] = history });
            player.Wait(0.1);
        }
    }

    [Fact]
    public void Each_request_gets_its_own_answer()
    {
        player.LogIn();
        var answers = new List<string>();
        var requests = new[] { Ask("/one"), Ask("/two"), Ask("/three") };
        // Answers the third request and then the second, so answers given out in the order of
        // asking would reach the wrong ones.
        foreach (var (number, path) in requests.Reverse().Take(2))
            player.Tell(LinkCommands.PROXY_REPLY, new() { ["id"] = number, ["data"] = player.Packed("to " + path) });
        player.Wait(0.1);
        // Can be decrypted but not unpacked: the request has to end with an error instead of
        // staying open.
        player.Tell(LinkCommands.PROXY_REPLY, new() { ["id"] = requests[0].Number, ["data"] = player.Cipher.Encrypt("no gzip") });
        player.Wait(0.1);
        Ask("/four");
        player.Server.Close();
        player.Wait(0.1);
        // Asked while there is no connection, it fails and is not kept for the next login.
        Ask("/five");
        player.LogIn();
        Ask("/six");
        for (var i = 0; i < 31; i++)
        {
            player.Wait(1);
            // Keeps the line alive for 31 seconds, so that the last request ends by its own time
            // limit and not with the connection.
            player.Tell(LinkCommands.UDP_PING, []);
        }
        // The order is that in which the requests ended, not that in which they were asked.
        Assert.Equal(["/three: to /three", "/two: to /two", "/one: decompress_failed", "/four: sf_disconnected", "/five: sf_is_not_connected",
            "/six: 500_error_from_client_timeout"], answers);

        (int Number, string Path) Ask(string path)
        {
            var request = new HttpRequest(new Uri("sf://harbour" + path + "?secret"), "{}"u8.ToArray());
            new HttpViaSmartfoxTransport(Connection, player.Cipher).sendRest(request, (error, text) => answers.Add($"{path}: {error ?? text}"));
            return (request.request_number, path);
        }
    }
}
