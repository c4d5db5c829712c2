namespace Vantorel;

/// <summary>
/// The one road of requests to the game server. It collects them, sends them together when it is time, repeats what got lost, and keeps
/// unconfirmed commands on disk. Whoever owns it calls <see cref="Step"/> once a frame.
/// </summary>
public sealed class SyncQueue
{
    const int MaxCounter = 30;
    const int RequestsTimerTime = 60;
    const int RequestsFastTimerTime = 2;
    const int MaxTimeBetweenAttempts = 20;
    const int MaxAttemptsBeforePromptToRestart = 5;
    const string LockTime = "expected_server_lock_time_on_pause";
    const int ServerLockTimeOnPause = 30;

    /// <summary>Seconds that are as good as none.</summary>
    const int LongestNap = 60;

    readonly RulesContext rules;
    readonly Func<IHttpTransport> transport;
    readonly INetworkHost host;
    readonly Func<double> time;
    readonly WaitingRequests queue;
    readonly RouteRequests routes;
    readonly RequestStatistics statistics;
    readonly ServerErrors errors;
    readonly GivenCommands given = new();
    Job? responseJob;
    double? timerEnds, sendAt, systemIsAhead;
    int requestNumber, lifetimeRequestNumber;
    // An answer counts only while its exchange is the present one.
    int exchange;
    bool waitingForWorld, problemsShown, hasMetOthersAnswer, hasSlept;

    /// <param name="transport">Makes the way for one request.</param>
    /// <param name="time">Seconds of a clock that nobody sets.</param>
    public SyncQueue(RulesContext rules, Func<IHttpTransport> transport, INetworkHost host, SavedActions savedActions, Func<double> time)
    {
        (this.rules, this.transport, this.host, this.time) = (rules, transport, host, time);
        (queue, routes, statistics, errors, Clock) = (new(rules, savedActions), new(rules), new(rules), new(rules, host), new(time));
    }

    /// <summary>Every answer that could be read, before anything is done with it.</summary>
    public News<SyncData> OnServerResponseReceived { get; } = new();

    [Given] public News OnSuccessServerResponse { get; } = new();
    [Given] public News OnFailServerResponse { get; } = new();

    /// <summary>A request for the player's world is on its way.</summary>
    public News WaitingForWorld { get; } = new();

    /// <summary>The application puts the answer into the world.</summary>
    public CallbackSync? ServerResponse { get; set; }

    /// <summary>Describes the machine for the server until it knows it.</summary>
    public required Func<Dictionary<string, string>?> SystemInfo { get; init; }

    /// <summary>Seconds of the system's clock, which goes on while the machine sleeps.</summary>
    public required Func<double> SystemTime { get; init; }

    public ServerClock Clock { get; }

    /// <summary>Milliseconds since 1970.</summary>
    public long serverTime => Clock.Milliseconds;

    public int serverTimeSec => (int)(serverTime / 1000);

    /// <summary>The seconds that are left until a time of the server.</summary>
    public int secondsFrom(int at) => at - serverTimeSec;

    /// <summary>Unconfirmed commands are not kept on disk.</summary>
    public bool DoNotFlushActions { get => queue.DoNotFlushActions; set => queue.DoNotFlushActions = value; }

    /// <summary>Errors of the server never start the game anew.</summary>
    [Given] public bool DoNotSendRestartApp { get => errors.DoNotSendRestartApp; set => errors.DoNotSendRestartApp = value; }

    /// <summary>Nothing is shown about errors and a missing connection.</summary>
    public bool DoNotShowInfoForm { get => errors.DoNotShowInfoForm; set => errors.DoNotShowInfoForm = value; }

    public bool SyncIsInProgress { get; private set; }
    public bool IsOffline { get; private set; }
    public int FailedAttempts { get; private set; }
    public int SuccessfulRequests { get; private set; }
    public int actionQueueCount => queue.Count;

    /// <summary>When the last answer or error came, in seconds of the queue's clock; 0 before the first.</summary>
    public double LastResponseTime { get; private set; }

    /// <summary>Something is on its way or will be soon.</summary>
    [Given] public bool HasActions => SyncIsInProgress || timerEnds != null;

    /// <summary>Any request, a batch or another, has no answer yet.</summary>
    public bool HasWaitingRoutes => routes.Waiting > 0;

    /// <summary>Tells what the server makes of a command that has just been given: why it refuses, or nothing when it is done.</summary>
    public Reply<string> Follow(ActionBase command) => given.Follow(command);

    [Given] public bool HasActionWithNameInQueue(string name) => queue.HasAction(name);

    /// <summary>How long the server has been silent, in seconds.</summary>
    public double Silence => time() - LastResponseTime;

    /// <summary>The server has been silent for so long that it may have given the world to somebody else.</summary>
    public bool ShouldResyncAfterPause() =>
        Silence > (ConfigConstants.GetConstantValue(rules.Config.Value<JsonMap>("constants", LockTime)) is int seconds ? seconds : ServerLockTimeOnPause);

    public void SendAction(SyncData.SystemRequest obj, ActionType type)
    {
        if (!queue.Add(new(obj, type)))
            OnServerResponse(null, QueueStatus.Failed);
        else if (SyncIsInProgress && waitingForWorld)
        {
            // The world must already know of the new command when it comes.
            StopAll(clearQueue: false, drop_flushed_actions: false);
            SendAllRequestsImmediately(sendEmpty: false);
        }
        else
        {
            CheckAndSend();
        }
    }

    /// <summary>Sends everything now, even nothing if that is asked for.</summary>
    /// <param name="waitForResponse">Otherwise the answer is not heard, and the commands go again soon: the server skips them and confirms.</param>
    public void SendAllRequestsImmediately(bool sendEmpty, bool waitForResponse = true)
    {
        if (SyncIsInProgress)
            return;
        StopAll(clearQueue: false, drop_flushed_actions: false);
        if (queue.Count == 0 && !sendEmpty)
            return;
        if (waitForResponse)
        {
            SyncIsInProgress = true;
            SendBatch();
            return;
        }
        Post(TakeBatch(), static (_, _, _) => { });
        if (queue.Count > 0)
            SetTimer(RequestsFastTimerTime);
    }

    /// <summary>The server is there again: what has failed waits no longer.</summary>
    public void TryAgainNow() => sendAt = sendAt == null ? null : time();

    /// <summary>The player no longer waits for a rival: one who came all the same would be a surprise.</summary>
    public void CallOffSearches() => queue.CallOffSearches();

    /// <summary>Forgets what is under way. An answer that still comes is not heard.</summary>
    public void StopAll(bool clearQueue, bool drop_flushed_actions)
    {
        wzLog.Debug(this, $"===STOP ALL=== clearQueue: {clearQueue} drop_flushed_actions: {drop_flushed_actions}");
        StopServerResponse();
        exchange++;
        requestNumber = -1;
        FailedAttempts = 0;
        timerEnds = sendAt = null;
        SyncIsInProgress = IsOffline = waitingForWorld = false;
        if (!clearQueue)
            return;
        if (drop_flushed_actions)
            queue.Drop();
        else
            queue.LeaveToDisk();
        given.CallOff();
    }

    public void StopServerResponse()
    {
        responseJob?.kill();
        responseJob = null;
    }

    /// <summary>Sends what is left before a pause or the end. The answer is not heard: the commands go again, and the server skips them.</summary>
    /// <param name="withStatistics">The collected records travel with it.</param>
    public void onQuit(bool withStatistics = true)
    {
        UpdateUserActivity();
        StopAll(clearQueue: false, drop_flushed_actions: false);
        FlushActions();
        queue.Finish();
        var batch = TakeBatch(withStatistics);
        batch.last_command = true;
        rules.Statistics.sendIAPPredict("fail");
        if (queue.Count > 0 || rules.Application.AppState != AppState.VorrakBattle)
            Post(batch, static (_, _, _) => { });
    }

    /// <summary>Counts today among the days on which the player was here. Returns the command, which knows when the next day begins.</summary>
    public SetDaysInRowCounterAction? UpdateUserActivity() => LastResponseTime == 0 ? null : DaysInRow.Count(rules);

    /// <summary>Keeps the commands that wait on disk.</summary>
    public void FlushActions() => queue.Save();

    /// <summary>What an earlier run could not bring to the server; null for nothing.</summary>
    public SyncData.SystemRequest? LoadSavedActions() => queue.Load();

    /// <summary>The player has started anew, so that problems may be told again.</summary>
    public void ResetRestartAppFormShown() => problemsShown = false;

    public void ShowConnectionProblemsForm(bool maintenance)
    {
        problemsShown = true;
        host.ShowConnectionProblems(maintenance);
    }

    /// <summary>Asks the server something of its own, outside of the queue: without numbers and without repeats.</summary>
    /// <param name="route">Such as "/tv".</param>
    /// <param name="callback">Gets an error or the answer's text.</param>
    public void requestRoute(string route, string json, Action<string?, string?> callback) => requestRoute(transport(), host.ServerUrl, route, json, callback);

    public void requestRoute(IHttpTransport transport, string server_url, string route, string json, Action<string?, string?> callback) =>
        routes.Post(transport, routes.Make(server_url, route, json), callback);

    /// <summary>Asks for what the server has at that path.</summary>
    public void RequestFile(string path, Action<string?, string?> callback) =>
        routes.Post(transport(), new(new Uri(host.ServerUrl.TrimEnd('/') + path), null), callback);

    /// <summary>1, 1, 2, 3, 5, 8 …: the seconds to wait after so many failures.</summary>
    public static int Fibonacci(int n)
    {
        var (last, next) = (0, 1);
        for (; n > 0 && next < int.MaxValue / 2; n--)
            (last, next) = (next, last + next);
        return last;
    }

    public void Step()
    {
        Clock.Advance();
        if (timerEnds <= time())
            Release();
        if (sendAt <= time())
            SendBatch();
        AskAfterSleep();
    }

    // The server's time has stood still here. A crate that is up by now would cost Glints, and what is given now would be refused.
    void AskAfterSleep()
    {
        var (before, now) = (systemIsAhead, SystemTime() - time());
        systemIsAhead = now;
        hasSlept |= now - before > LongestNap;
        if (!hasSlept || SyncIsInProgress || rules.Application.AppState != AppState.VorrakBuilder)
            return;
        hasSlept = false;
        SendAllRequestsImmediately(sendEmpty: true);
    }

    void CheckAndSend()
    {
        if (SyncIsInProgress)
            return;
        if (queue.HasImmediate || queue.Has(ActionType.server) || queue.Count >= MaxCounter && (!rules.Model.OurWorldLoaded || rules.Model.TutorialCompleted()))
            Release();
        else if (queue.Has(ActionType.fast))
            SetTimer(RequestsFastTimerTime);
        else if (queue.Has(ActionType.user))
            SetTimer(RequestsTimerTime);
    }

    void SetTimer(int seconds) => timerEnds = Math.Min(timerEnds ?? double.MaxValue, time() + seconds);

    // The batch leaves in the next step, so that everything of this frame goes with it.
    void Release()
    {
        timerEnds = null;
        SyncIsInProgress = true;
        sendAt = time() + Math.Min(Fibonacci(FailedAttempts), MaxTimeBetweenAttempts);
    }

    SyncData.SystemRequest TakeBatch(bool withStatistics = true)
    {
        var batch = queue.TakeBatch();
        if (withStatistics)
            statistics.addCollectedStats(batch, queue.ActionCount);
        batch.system_info = SystemInfo();
        return batch;
    }

    void SendBatch()
    {
        sendAt = null;
        var batch = TakeBatch();
        queue.MarkSent();
        waitingForWorld = batch.need_world == 1;
        var mine = ++exchange;
        Post(batch, (error, text, isRefused) =>
        {
            if (mine == exchange)
                TakeAnswer(batch, error, text, isRefused);
        });
        if (waitingForWorld)
            WaitingForWorld.Tell();
    }

    void Post(SyncData.SystemRequest batch, Action<string?, string?, bool> callback)
    {
        batch.request_num = requestNumber++;
        batch.lifetime_request_num = lifetimeRequestNumber++;
        batch.target_server = host.ServerUrl;
        var json = RequestBatch.Write(batch);
        // The texts themselves hold what opens the account, and log lines reach others.
        var commands = string.Join(", ", batch.actions!.Select(static action => action.GetValueOrDefault("cmd")));
        wzLog.Internal(this, $"Request {batch.request_num}: {commands} ({json.Length} characters)");
        var request = routes.Make(host.ServerUrl, GamePaths.BATCH[..^1], json);
        routes.Post(transport(), request, (error, text) => callback(error, text, request.IsRefused));
    }

    void TakeAnswer(SyncData.SystemRequest batch, string? error, string? text, bool isRefused)
    {
        LastResponseTime = time();
        if (!string.IsNullOrEmpty(error) && !isRefused)
            Fail(error);
        else if (isRefused)
            GiveUp(batch, error);
        else if (RequestBatch.ReadAnswer(text) is not { system: { } system } answer)
            FailToRead(batch);
        else if (batch.target_server != host.ServerUrl)
        {
            wzLog.Error(this, $"current url is not equals to url in request. current = {host.ServerUrl}; in request = {batch.target_server}");
            Complete(batch, null);
        }
        else if (system.request_num != batch.request_num)
        {
            wzLog.Warn(this, "Response request_num does't equal to sent request num. Retrying. "
                + $"In request: {batch.request_num}. In response: {system.request_num}");
            if (hasMetOthersAnswer)
                FailToRead(batch);
            else
                Release();
            hasMetOthersAnswer = true;
        }
        else
            Complete(batch, answer);
    }

    /// <param name="answer">Null when it is of a server that has been left meanwhile.</param>
    void Complete(SyncData.SystemRequest batch, SyncData? answer)
    {
        End(isRefused: ServerErrors.AreSerious(answer?.system!.errors));
        SuccessfulRequests++;
        if (problemsShown)
            host.HideConnectionProblems();
        problemsShown = false;
        // Commands that have come meanwhile are missing in a world that nobody has asked for. The next one has them.
        var isBehind = answer?.world != null && batch.need_world != 1 && queue.Count > 0;
        if (isBehind)
            queue.Add(new(new() { need_world = 1, immediate_request = true }, ActionType.server));
        var status = answer == null ? QueueStatus.Executing : Hear(answer, batch);
        if (answer == null)
            given.Settle(batch, errors: null);
        if (isBehind)
            answer!.world = null;
        CheckAndSend();
        OnServerResponse(answer, status);
    }

    // The server may have run it, and nobody will ever know.
    void FailToRead(SyncData.SystemRequest batch)
    {
        const string reason = "The answer cannot be read";
        if (FailedAttempts < MaxAttemptsBeforePromptToRestart)
            Fail(reason);
        else
            GiveUp(batch, reason);
    }

    /// <summary>What the batch holds was done here and not there, so the world has to come anew.</summary>
    void GiveUp(SyncData.SystemRequest batch, string? reason)
    {
        wzLog.Error(this, $"Request {batch.request_num} is given up: {reason}");
        End(isRefused: true);
        if (batch.need_world == 1)
            OnServerResponse(null, QueueStatus.Failed);
        else
            errors.Tell([new() { code = reason }], batch, hasWorld: false);
    }

    /// <param name="isRefused">The two worlds differ, so nothing that waits would mean the same on the server.</param>
    void End(bool isRefused)
    {
        queue.RemoveSent();
        if (isRefused)
        {
            queue.Clear();
            given.CallOff();
        }
        FlushActions();
        FailedAttempts = 0;
        SyncIsInProgress = waitingForWorld = IsOffline = hasMetOthersAnswer = false;
    }

    // Whatever goes wrong with a listener, the server has the commands and the queue goes on.
    QueueStatus Hear(SyncData answer, SyncData.SystemRequest batch)
    {
        try
        {
            OnSuccessServerResponse.Tell();
            statistics.SendMaintenanceStats();
            OnServerResponseReceived.Tell(answer);
            if (batch.need_world == 1 || answer.world != null || answer.opponent != null || rules.Application.AppState == AppState.VorrakBuilder)
                Clock.Set(answer.system!.download_time);
            var isSameSession = statistics.CompareSession(answer.system!.session_id);
            errors.Take(answer, batch, isSameSession);
            // The game begins anew with a world that it has asked for, and whoever gave the command is gone.
            given.Settle(batch, batch.need_world == 1 ? null : answer.system.errors ?? []);
            return QueueStatus.Completed;
        }
        catch (Exception e)
        {
            wzLog.Error(e);
            return QueueStatus.Failed;
        }
    }

    void OnServerResponse(SyncData? answer, QueueStatus status)
    {
        if (ServerResponse == null)
            return;
        host.StopReReceiveResponse();
        StopServerResponse();
        responseJob = ServerResponse(answer, status);
    }

    void Fail(string error)
    {
        wzLog.Info(this, "Error: " + error);
        FailedAttempts++;
        IsOffline = true;
        Release();
        var maintenance = error.Contains("503");
        if (maintenance)
            statistics.AddMaintenanceStats();
        else
            OnFailServerResponse.Tell();
        if (!DoNotShowInfoForm && !problemsShown && (waitingForWorld || rules.Application.AppState == AppState.VorrakBuilder)
            && (maintenance || FailedAttempts > MaxAttemptsBeforePromptToRestart))
            ShowConnectionProblemsForm(maintenance);
    }
}
