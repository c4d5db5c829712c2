/*
 * Drives a SyncQueue step by step, without a network or a real clock. Commands go in through
 * SendAction, Wait moves the time and calls Step, and the Transport at the end only notes each
 * request in a list together with its callback. A test plays the server by calling the newest
 * callback, mostly through Answer, and then looks at what is sent next, what still waits and what
 * the player was shown. NextRun puts a second queue on the same folder and so shows what a
 * restarted program would find on disk.
 */
using System.Text;

namespace Vantorel.Tests;

/// <summary>
/// Classes of one xUnit collection don't run at the same time, so these tests and SquadTalkTests
/// take turns.
/// </summary>
[Collection("engine")]
public sealed class SyncQueueTests : IDisposable
{
    readonly Player player = new();
    readonly string folder = Directory.CreateTempSubdirectory("vantorel-net").FullName;
    /// <summary>
    /// Requests stay here after they are answered. The last entry is the newest request, and its
    /// Answer takes an error or null first and the text second.
    /// </summary>
    readonly List<(SyncData.SystemRequest Request, Action<string?, string?> Answer, HttpRequest Http)> sent = [];
    readonly List<QueueStatus> outcomes = [];
    readonly SavedActions savedActions;
    readonly SyncQueue queue;
    /// <summary>
    /// Seconds by which the system's clock is ahead of the game's own, as after the computer has
    /// slept.
    /// </summary>
    double slept;

    public SyncQueueTests() => queue = Queue(savedActions = Saved());

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// The number is the delay in seconds, and -1 means that the batch doesn't leave by itself.
    /// "user fast" and "fast user" both give 2, so the order doesn't matter, and a server command
    /// takes a waiting user command along at once.
    /// </summary>
    [Theory]
    [InlineData("dry auto", -1)]
    [InlineData("user", 60)]
    [InlineData("user fast", 2)]
    [InlineData("fast user", 2)]
    [InlineData("user server", 0)]
    public void A_batch_leaves_when_its_most_urgent_command_wants_it(string types, int seconds)
    {
        foreach (var type in types.Split(' '))
            queue.SendAction(Command(type), Enum.Parse<ActionType>(type));
        // For 60 this stops at 59.5 with nothing sent, and the next wait passes the limit. For 0
        // the time is negative and no step runs.
        Wait(Math.Max(seconds, 0) - 0.5);
        Assert.Empty(sent);
        Wait(seconds < 0 ? 100 : 1);
        Assert.Equal(seconds < 0 ? 0 : 1, sent.Count);
        if (seconds >= 0)
            Assert.Equal(types.Split(' '), Commands(sent[0].Request));
    }

    [Fact]
    public void Thirty_waiting_commands_leave_at_once_but_not_during_the_tutorial()
    {
        // An empty world has no completed tutorial, so forty commands stay although they are more
        // than thirty.
        player.Rules.Model.world = player.Rules.Model.our_world = [];
        Add(40);
        Assert.Empty(sent);
        player.Rules.Model.world = player.Rules.Model.our_world = Json.ParseMap("""{"user": {"tutor": {"completed": 1}}}""");
        Add(1);
        // The waits here are far shorter than the 60 seconds of a user command, so only the count
        // can have released the batch, and all 41 go in one request.
        Assert.Equal(41, Assert.Single(sent).Request.actions!.Count);

        void Add(int count)
        {
            for (var i = 0; i < count; i++)
                queue.SendAction(Command("user"), ActionType.user);
            Wait(0.1);
        }
    }

    [Fact]
    public void Logs_of_battles_never_hold_up_their_rewards()
    {
        var report = Command("report");
        // These are 13,631,488 characters. The request that leaves has only the key cmd, so the
        // command went without its log.
        report.actions![0]["battle_log"] = new string('.', 13 << 20);
        queue.SendAction(report, ActionType.server);
        Wait(0.1);
        Assert.Equal(["cmd"], Assert.Single(sent).Request.actions![0].Keys);
    }

    [Fact]
    public void What_failed_is_sent_again_after_longer_and_longer_pauses()
    {
        queue.SendAction(Command("first"), ActionType.server);
        Wait(0.1);
        // An empty answer and one that nobody can read are failures like any other.
        string?[] answers = ["", "{", "{}", null, null, null, null, null, null];
        var pauses = new List<int>();
        foreach (var answer in answers)
        {
            var (count, since) = (sent.Count, player.Now);
            // A null in the list stands for a lost connection. The other texts arrive without an
            // error, and the queue itself has to find them useless.
            sent[^1].Answer(answer == null ? "sf_disconnected" : null, answer);
            while (sent.Count == count)
                Wait(0.1);
            pauses.Add((int)Math.Round(player.Now - since));
        }
        // Each pause is the sum of the two before it up to 13. The next would be 21, but the
        // pauses stop growing at 20.
        Assert.Equal([1, 1, 2, 3, 5, 8, 13, 20, 20], pauses);
        // Nine failures in a row tell the player only once.
        Assert.Equal(["no connection"], player.Shown);
        Assert.All(sent, one => Assert.Equal(["first"], Commands(one.Request)));

        // Whoever has a connection again waits no longer.
        var failed = sent.Count;
        // This tenth failure would cost another 20 seconds, but TryAgainNow brings the next
        // request with the very next step.
        sent[^1].Answer("sf_disconnected", null);
        queue.TryAgainNow();
        Wait(0.1);
        Assert.Equal(failed + 1, sent.Count);

        // The request with the first command is still out, so the second doesn't join it and
        // leaves only after the first is confirmed.
        queue.SendAction(Command("second"), ActionType.server);
        Answer();
        Wait(0.1);
        Assert.Equal(["second"], Commands(sent[^1].Request));
        Answer();
        Assert.Equal((0, 0, false), (queue.actionQueueCount, queue.FailedAttempts, queue.SyncIsInProgress));
        // Failed attempts leave no outcome: there is one for each confirmed batch, however often
        // it was sent.
        Assert.Equal([QueueStatus.Completed, QueueStatus.Completed], outcomes);
        Assert.Equal(["no connection", "connected"], player.Shown);
    }

    [Fact]
    public void Maintenance_is_told_at_once_but_never_in_a_battle()
    {
        player.AppState = AppState.VorrakBattle;
        queue.SendAction(Command("first"), ActionType.server);
        Wait(0.1);
        sent[^1].Answer("503_error_from_www_headers", null);
        Assert.Empty(player.Shown);
        player.AppState = AppState.VorrakBuilder;
        // The first failure costs a pause of one second, so after 1.3 there is a new request for
        // the second refusal to answer.
        Wait(1.3);
        sent[^1].Answer("503_error_from_www_headers", null);
        Assert.Equal(["maintenance"], player.Shown);
    }

    [Fact]
    public void An_answer_to_another_request_sends_all_again_without_counting_a_failure()
    {
        queue.SendAction(Command("first"), ActionType.server);
        Wait(0.1);
        // The number doesn't match the request's own, so the answer confirms nothing and the
        // command stays in the queue.
        Answer(number: 77);
        Wait(0.1);
        Assert.Equal((2, 0, 1), (sent.Count, queue.FailedAttempts, queue.actionQueueCount));
        // A server that always confuses them is not asked each frame.
        Answer(number: 78);
        Wait(0.5);
        Assert.Equal((2, 1), (sent.Count, queue.FailedAttempts));
    }

    [Fact]
    public void A_command_during_the_request_for_the_world_goes_with_a_new_one()
    {
        queue.SendAction(new() { need_world = 1, immediate_request = true }, ActionType.server);
        Wait(0.1);
        queue.SendAction(Command("late"), ActionType.user);
        // No step has run since the late command, so SendAction itself has sent the second
        // request. It asks for the world again and bears the number -1.
        Assert.Equal((2, 1, -1), (sent.Count, sent[1].Request.need_world, sent[1].Request.request_num));
        // The same text counts as a failure when its request is still awaited. The first request
        // has been replaced, so nothing is counted.
        sent[0].Answer(null, "{}");
        Assert.Equal(0, queue.FailedAttempts);
        Answer(""" "world": {}, """);
        Assert.Equal(1_700_000_000_000, queue.Clock.Milliseconds);
    }

    /// <summary>
    /// Without notify_only the queue is emptied and the game restarts. With it only the sent
    /// command goes and the second still waits. The flag ignore silences the general message, but
    /// show_message brings its own text even then.
    /// </summary>
    [Theory]
    [InlineData("""{"code": "x"}""", 0, "restart")]
    [InlineData("""{"code": "x", "notify_only": true}""", 1, "errors")]
    [InlineData("""{"code": "x", "notify_only": true, "ignore": true}""", 1, "")]
    [InlineData("""{"code": "x", "notify_only": true, "ignore": true, "show_message": true, "message_code": "sorry"}""", 1, "sorry")]
    public void Only_a_disagreement_about_the_world_ends_what_waits(string error, int stillWaiting, string shown)
    {
        queue.SendAction(Command("first"), ActionType.server);
        Wait(0.1);
        queue.SendAction(Command("second"), ActionType.user);
        Answer(errors: error);
        Assert.Equal((stillWaiting, shown), (queue.actionQueueCount, string.Join(' ', player.Shown)));
        // The disk must agree with the queue, or a restart would bring back commands that were
        // given up.
        Assert.Equal(stillWaiting, NextRun().LoadSavedActions()?.actions!.Count ?? 0);
    }

    /// <summary>
    /// The columns are the error, the command, what it changed, and the type and text of the popup
    /// that follows. An error without a message of its own gives houston with no text, even for a
    /// command without changes.
    /// </summary>
    [Theory]
    [InlineData("""{"code": "x"}""", "lost", "", "houston ")]
    [InlineData("""{"code": "x", "show_message": true, "message_code": "played elsewhere"}""", "lost", "user/stats", "info played elsewhere")]
    // Nobody misses a command that has found nothing to do, or one that the game gives by itself.
    [InlineData("""{"code": "x", "show_message": true, "message_code": "played elsewhere"}""", "lost", "", "")]
    [InlineData("""{"code": "x", "show_message": true, "message_code": "played elsewhere"}""", "vx_generate_shop_techs", "vx_tech_shop", "")]
    public void What_a_new_start_would_close_is_told_after_it(string error, string command, string changes, string shown)
    {
        queue.SendAction(new() { actions = [new() { ["cmd"] = command, ["changes"] = changes }] }, ActionType.server);
        Wait(0.1);
        Answer(errors: error);
        SyncData? world = null;
        // The listener comes after the failed answer, so it only hears the one with the world.
        queue.OnServerResponseReceived.Subscribe(answer => world = answer);
        queue.SendAction(new() { need_world = 1, immediate_request = true }, ActionType.server);
        Wait(0.1);
        Answer(""" "world": {}, """);
        // The answer written above has no popups, so those found here were added on the client's
        // side.
        Assert.Equal(shown, string.Join(' ', world!.system!.popups?.Select(static popup => $"{popup.popup_type} {popup.description}") ?? []));
    }

    [Fact]
    public void What_the_server_will_never_take_is_not_sent_again()
    {
        queue.SendAction(Command("too much"), ActionType.server);
        Wait(0.1);
        // The mark is set before the callback runs. Sixty seconds then bring no second request,
        // although an ordinary failure pauses 20 at the longest.
        sent[^1].Http.IsRefused = true;
        sent[^1].Answer("too many commands", null);
        Wait(60);
        Assert.Equal((1, 0, "restart"), (sent.Count, queue.actionQueueCount, string.Join(' ', player.Shown)));

        // Nor is one for ever whose answer nobody can read.
        queue.SendAction(Command("garbled"), ActionType.server);
        // The count of answered requests starts at 1 because the refused one is already in the
        // list. Each new request gets an unreadable answer once.
        for (var (i, answered) = (0, 1); i < 100; i++)
        {
            Wait(1);
            if (sent.Count > answered)
                sent[answered++].Answer(null, "{");
        }
        // One request was for the refused command and six for the garbled one, which is given up
        // after its sixth unreadable answer.
        Assert.Equal((7, 0), (sent.Count, queue.actionQueueCount));
        Assert.Null(NextRun().LoadSavedActions());
    }

    [Fact]
    public void Who_has_played_on_elsewhere_gets_the_world_anew()
    {
        player.Rules.Model.Session.SessionId = "7.1";
        // There are no commands, so sendEmpty is what makes a request leave at all.
        queue.SendAllRequestsImmediately(sendEmpty: true);
        Answer(session: "7.1");
        Assert.Empty(player.Shown);
        queue.SendAllRequestsImmediately(sendEmpty: true);
        Answer(session: "7.2");
        Assert.Equal(["restart"], player.Shown);
    }

    [Fact]
    public void A_world_that_nobody_asked_for_waits_for_the_commands_on_their_way()
    {
        queue.SendAction(Command("refused"), ActionType.server);
        Wait(0.1);
        queue.SendAction(Command("late"), ActionType.user);
        // The world in this answer can't know the late command, which hasn't been sent yet. The
        // queue therefore sends that command and asks for the world again in the same request.
        Answer(""" "world": {}, """, errors: """{"code": "x", "notify_only": true, "ignore": true}""");
        Wait(0.1);
        Assert.Equal((1, "late"), (sent[^1].Request.need_world, Assert.Single(Commands(sent[^1].Request))));
    }

    [Fact]
    public void Commands_that_were_sent_without_waiting_are_confirmed_later()
    {
        queue.SendAction(Command("first"), ActionType.user);
        queue.SendAllRequestsImmediately(sendEmpty: false, waitForResponse: false);
        Answer();
        // The answer to a request that nobody waits for confirms nothing, so the command is still
        // in the queue and goes out once more.
        Assert.Equal((1, 1, false), (sent.Count, queue.actionQueueCount, queue.SyncIsInProgress));
        Wait(2.5);
        Answer();
        Assert.Equal((2, 0), (sent.Count, queue.actionQueueCount));
    }

    [Fact]
    public void The_hundredth_command_costs_no_more_than_the_second()
    {
        player.Rules.Model.world = player.Rules.Model.our_world = [];
        var costs = new List<long>();
        for (var i = 0; i < 100; i++)
        {
            // Counts what this thread allocates during a single SendAction, saving included.
            var before = GC.GetAllocatedBytesForCurrentThread();
            queue.SendAction(Command("vx_upgrade_tech"), ActionType.user);
            costs.Add(GC.GetAllocatedBytesForCurrentThread() - before);
        }
        // The second command is the measure, and a quarter more is allowed: 4000 bytes there
        // permit 5000 here. Writing all waiting commands anew each time would make the cost grow
        // with the queue.
        Assert.InRange(costs[^1], 0, costs[1] * 5 / 4);
        // However the program ends now.
        Assert.Equal(100, NextRun().LoadSavedActions()!.actions!.Count);
    }

    [Fact]
    public void Unconfirmed_commands_outlive_the_program()
    {
        queue.SendAction(Command("vx_upgrade_tech"), ActionType.user);
        queue.SendAction(Command("vx_open"), ActionType.fast);
        // Nothing has been finished or sent yet, so SendAction alone must have brought both
        // commands to disk.
        Assert.Equal(["vx_upgrade_tech", "vx_open"], Commands(NextRun().LoadSavedActions()!));
        savedActions.Finish();
        Assert.Equal(["vx_upgrade_tech", "vx_open"], Commands(NextRun().LoadSavedActions()!));
        // Latin1 turns each byte into one character, so files of any content can be searched for
        // readable names.
        Assert.All(Directory.GetFiles(folder), static file => Assert.DoesNotMatch("upgrade_tech|vx_open", Encoding.Latin1.GetString(File.ReadAllBytes(file))));
        Wait(2.5);
        Answer();
        Assert.Null(NextRun().LoadSavedActions());
    }

    [Fact]
    public void A_crash_in_the_middle_of_saving_leaves_the_state_before()
    {
        queue.SendAction(Command("first"), ActionType.user);
        queue.SendAction(Command("second"), ActionType.user);
        // The file whose name sorts last is taken as the newest state. Without its last byte it no
        // longer counts, and loading falls back to the state before it.
        var newest = Directory.GetFiles(folder).Max()!;
        File.WriteAllBytes(newest, File.ReadAllBytes(newest)[..^1]);
        var next = NextRun();
        Assert.Equal(["first"], Commands(next.LoadSavedActions()!));

        // The game starts anew within this run: what waits here anyway must not come twice.
        Assert.Null(queue.LoadSavedActions());

        next.SendAction(Command("third"), ActionType.user);
        // Loading hands the commands to the caller and doesn't queue them, so the next state holds
        // only the third and replaces both the cut one and the older one.
        Assert.Equal(["third"], Commands(NextRun().LoadSavedActions()!));
    }

    [Fact]
    public void No_older_state_comes_back_once_the_newest_one_is_safe()
    {
        savedActions.Save("somebody", Command("confirmed since"));
        savedActions.Save("somebody", Command("waiting"));
        savedActions.Finish();
        Assert.Equal(["waiting"], Commands(Saved().Load("somebody")!));
    }

    [Fact]
    public void A_run_that_ends_before_it_has_its_world_keeps_what_the_last_one_left()
    {
        queue.SendAction(Command("first"), ActionType.user);
        // This run never loaded the saved commands, so its empty queue must not overwrite them
        // when it quits.
        NextRun().onQuit();
        Assert.Equal(["first"], Commands(NextRun().LoadSavedActions()!));
        // Dropping everything on purpose does erase them, even though this run hasn't loaded them
        // either.
        NextRun().StopAll(clearQueue: true, drop_flushed_actions: true);
        Assert.Null(NextRun().LoadSavedActions());
    }

    [Fact]
    public void Commands_of_one_player_wait_while_another_plays()
    {
        var user = player.Rules.User;
        var first = user.admin_id;
        queue.SendAction(Command("first"), ActionType.user);
        user.admin_id = "somebody else";
        // The same call erases the saved commands of whoever plays now. The id has changed before
        // it, so those of the first player stay.
        queue.StopAll(clearQueue: true, drop_flushed_actions: true);
        Assert.Null(queue.LoadSavedActions());
        queue.SendAction(Command("second"), ActionType.user);
        user.admin_id = first;
        Assert.Equal(["first"], Commands(NextRun().LoadSavedActions()!));
    }

    [Fact]
    public void Nobody_is_led_into_a_battle_that_they_asked_for_before_the_game_began_anew()
    {
        queue.SendAction(Command("first"), ActionType.user);
        queue.SendAction(Command("scan"), ActionType.server);
        Wait(0.1);
        // Both commands are in the request under way. The search is taken out first, and StopAll
        // then keeps the rest because neither of its flags is set.
        queue.CallOffSearches();
        queue.StopAll(clearQueue: false, drop_flushed_actions: false);
        queue.SendAllRequestsImmediately(sendEmpty: true);
        Assert.Equal(["first"], Commands(sent[^1].Request));
    }

    [Fact]
    public void A_command_that_cannot_be_written_holds_up_no_other()
    {
        var broken = Command("broken");
        // The command contains itself, so writing it as JSON would never come to an end.
        broken.actions![0]["itself"] = broken.actions[0];
        queue.SendAction(Command("first"), ActionType.user);
        queue.SendAction(broken, ActionType.user);
        queue.SendAction(Command("last"), ActionType.server);
        Wait(0.1);
        Assert.Equal(["first", "last"], Commands(Assert.Single(sent).Request));
        Answer();
        // The broken command fails by itself while the batch is put together, before the others
        // are confirmed.
        Assert.Equal([QueueStatus.Failed, QueueStatus.Completed], outcomes);
    }

    [Fact]
    public void A_listener_that_fails_does_not_stop_the_queue()
    {
        queue.OnServerResponseReceived.Subscribe(_ => throw new InvalidOperationException());
        queue.SendAction(Command("first"), ActionType.server);
        Wait(0.1);
        Answer();
        // The server has confirmed the command, so it leaves the queue, but the listener's
        // exception turns the outcome into Failed.
        Assert.Equal((0, false, QueueStatus.Failed), (queue.actionQueueCount, queue.SyncIsInProgress, Assert.Single(outcomes)));
    }

    [Fact]
    public void Statistics_travel_with_a_batch_and_hear_of_maintenance_once_it_is_over()
    {
        var statistics = new Statistics();
        (player.Rules.Statistics, player.Rules.Model.Session.SessionId) = (statistics, "another");
        queue.SendAction(Command("first"), ActionType.server);
        Wait(0.1);
        sent[^1].Answer("503_error_from_www_headers", null);
        Wait(1.3);
        Answer();
        queue.onQuit();
        // Both attempts carry their own batch entry. Maintenance and session are noted only with
        // the good answer, so they travel with the request sent on quitting.
        Assert.Equal(["batch of 1", "batch of 1", "maintenance session"], sent.Select(one => string.Join(' ', one.Request.stats!.Select(stat => stat.name))));
        Assert.False(player.Rules.Preferences.HasKey("maintanatnce_stats"));
    }

    [Fact]
    public void The_last_batch_leaves_at_once_and_nobody_waits_for_its_answer()
    {
        queue.SendAction(Command("first"), ActionType.user);
        queue.onQuit();
        // No step has run, so onQuit itself has sent the batch.
        Assert.True(Assert.Single(sent).Request.last_command);
        Answer();
        // An answer after quitting changes nothing: the command still counts as waiting and no
        // outcome is noted.
        Assert.Equal((1, 0), (queue.actionQueueCount, outcomes.Count));
    }

    [Fact]
    public void After_a_night_with_a_closed_lid_the_server_tells_the_time()
    {
        player.AppState = AppState.VorrakBattle;
        Wait(0.1);
        // Only the system's clock jumps, by 8 hours and 20 minutes. The step before lets the queue
        // see both clocks together, and a battle puts off the question to the server.
        slept = 30000;
        Wait(0.1);
        Assert.Empty(sent);
        player.AppState = AppState.VorrakBuilder;
        Wait(0.1);
        Answer();
        Assert.Equal(1_700_000_000_000, queue.Clock.Milliseconds);
        Wait(100);
        // One jump leads to one request, and the queue doesn't ask again while the difference
        // stays the same.
        Assert.Single(sent);
    }

    /// <summary>
    /// Queues made here share the list of requests, the outcomes and the clock, so what a later run
    /// sends lands in the same list.
    /// </summary>
    SyncQueue Queue(SavedActions saved) => new(player.Rules, () => new Transport(sent), player, saved, () => player.Now)
    {
        SystemInfo = static () => null,
        SystemTime = () => player.Now + slept,
        ServerResponse = (_, status) =>
        {
            outcomes.Add(status);
            return null;
        },
    };

    /// <summary>
    /// The earlier queue isn't closed first, so this is also the view after a crash.
    /// </summary>
    SyncQueue NextRun() => Queue(Saved());

    // The disk is so busy that nothing in the background is ever through.
    SavedActions Saved() => new(folder, player.Cipher, static () => { }) { InBackground = static _ => { } };

    void Wait(double seconds)
    {
        // Each step lasts 0.1 seconds. The end is half a step early so that rounding can't add
        // one: Wait(0.1) gives one step and Wait(1) gives ten.
        for (var end = player.Now + seconds - 0.05; player.Now < end; player.Now += 0.1)
            queue.Step();
    }

    /// <summary>
    /// Answers the newest request, with its own number unless another is given. The extra text
    /// stands before "system" and so must end with a comma.
    /// </summary>
    void Answer(string more = "", int? number = null, string errors = "", string session = "") => sent[^1].Answer(null, $$"""
        {
            {{more}}
            "system": {
                "request_num": {{number ?? sent[^1].Request.request_num}}, "download_time": 1700000000000, "session_id": "{{session}}", "errors": [{{errors}}]
            }
        }
        """);

    static SyncData.SystemRequest Command(string name) => new() { actions = [new() { ["cmd"] = name }] };

    static List<string> Commands(SyncData.SystemRequest request) => [.. request.actions!.Select(action => (string)action["cmd"]!)];

    sealed class Statistics : NoProgram
    {
        List<Stat> collected = [];

        public override void sendBatchSent(int commands_count) => collected.Add(new() { name = $"batch of {commands_count}" });
        public override void sendMaintenanceTime(int time) => collected.Add(new() { name = "maintenance" });
        public override void sendSessionInvalid() => collected.Add(new() { name = "session" });
        /// <summary>
        /// Hands over the list and begins an empty one, so each entry travels once.
        /// </summary>
        public override List<Stat> getAndFlushStats() => Interlocked.Exchange(ref collected, []);
    }

    sealed class Transport(List<(SyncData.SystemRequest, Action<string?, string?>, HttpRequest)> sent) : IHttpTransport
    {
        public void sendRest(HttpRequest request, Action<string?, string?> callback)
        {
            Assert.Equal("sf://harbour:443/v1g?the player's s", Uri.UnescapeDataString(request.uri.ToString()));
            // The body is read back from its bytes, so tests see what was really written and not
            // the objects that were queued. The callback is only kept, and nothing is answered
            // here.
            sent.Add((Json.Parse<SyncData.SystemRequest>(Encoding.UTF8.GetString(request.post_data!))!, callback, request));
        }
    }
}
