using System.Text;
using System.Text.Json;

namespace Vantorel;

/// <summary>What became of a batch.</summary>
public enum QueueStatus
{
    InQueue = 0,
    Executing = 1,
    Completed = 2,
    Failed = 3,
}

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
    const int ServerLockTimeOnPause = 30;

    readonly RulesContext rules;
    readonly Func<IHttpTransport> transport;
    readonly INetworkHost host;
    readonly Func<double> time;
    readonly SavedActions savedActions;
    readonly List<Request> queue = [];
    double? timerEnds, sendAt;
    double lastResponse;
    int requestNumber, lifetimeRequestNumber;
    // An answer counts only while its exchange is the present one.
    int exchange;
    bool waitingForWorld, problemsShown;

    /// <param name="transport">Makes the way for one request.</param>
    /// <param name="time">Seconds of a clock that nobody sets.</param>
    public SyncQueue(RulesContext rules, Func<IHttpTransport> transport, INetworkHost host, SavedActions savedActions, Func<double> time)
    {
        (this.rules, this.transport, this.host, this.savedActions, this.time) = (rules, transport, host, savedActions, time);
        Clock = new(time);
    }

    /// <summary>Every answer that could be read, before anything is done with it.</summary>
    public event Action<SyncData>? OnServerResponseReceived;

    public event Action? OnSuccessServerResponse;
    public event Action? OnFailServerResponse;

    /// <summary>A request for the player's world is on its way.</summary>
    public event Action? WaitingForWorld;

    /// <summary>The server has errors to tell that end nothing.</summary>
    public event Action? NotifyOnlyErrors;

    /// <summary>Takes a completed exchange: the application puts the answer into the world.</summary>
    public Action<SyncData?, QueueStatus>? ServerResponse { get; set; }

    /// <summary>Describes the machine for the server until it knows it.</summary>
    public Func<Dictionary<string, string>?> SystemInfo { get; set; } = static () => null;

    public ServerClock Clock { get; }

    /// <summary>Unconfirmed commands are not kept on disk.</summary>
    public bool DoNotFlushActions { get; set; }

    /// <summary>Errors of the server never start the game anew.</summary>
    public bool DoNotSendRestartApp { get; set; }

    /// <summary>Nothing is shown about errors and a missing connection.</summary>
    public bool DoNotShowInfoForm { get; set; }

    public bool SyncIsInProgress { get; private set; }
    public bool IsOffline { get; private set; }
    public int FailedAttempts { get; private set; }
    public int SuccessfulRequests { get; private set; }
    public int actionQueueCount => queue.Count;

    /// <summary>Something is on its way or will be soon.</summary>
    public bool HasActions => SyncIsInProgress || timerEnds != null;

    public bool HasActionWithNameInQueue(string name) =>
        queue.Exists(request => request.Data.actions?.Exists(action => action.GetValueOrDefault("cmd") as string == name) ?? false);

    /// <summary>So much time has passed since the last answer that the server may have given the world to somebody else.</summary>
    public bool ShouldResyncAfterPause() =>
        time() - lastResponse > (rules.Config.Value<object>("constants", "expected_server_lock_time_on_pause") is int seconds ? seconds : ServerLockTimeOnPause);

    public void SendAction(SyncData.SystemRequest obj, ActionType type)
    {
        queue.Add(new Request(obj, type));
        if (SyncIsInProgress && waitingForWorld)
        {
            // The world must already know of the new command when it comes.
            StopAll(clearQueue: false, drop_flushed_actions: false);
            SendAllRequestsImmediately(sendEmpty: false);
            return;
        }
        FlushActions();
        CheckAndSend();
    }

    /// <summary>Sends everything now, even nothing if that is asked for.</summary>
    public void SendAllRequestsImmediately(bool sendEmpty)
    {
        if (SyncIsInProgress)
            return;
        StopAll(clearQueue: false, drop_flushed_actions: false);
        FlushActions();
        if (queue.Count > 0 || sendEmpty)
        {
            SyncIsInProgress = true;
            SendBatch();
        }
    }

    /// <summary>Forgets what is under way. An answer that still comes is not heard.</summary>
    public void StopAll(bool clearQueue, bool drop_flushed_actions)
    {
        wzLog.Debug(this, $"===STOP ALL=== clearQueue: {clearQueue} drop_flushed_actions: {drop_flushed_actions}");
        exchange++;
        requestNumber = -1;
        FailedAttempts = 0;
        timerEnds = sendAt = null;
        SyncIsInProgress = IsOffline = waitingForWorld = false;
        if (!clearQueue)
            return;
        FlushActions();
        queue.Clear();
        if (drop_flushed_actions)
            FlushActions();
    }

    /// <summary>Sends what is left before a pause or the end, without waiting for an answer.</summary>
    public void onQuit()
    {
        UpdateUserActivity();
        StopAll(clearQueue: false, drop_flushed_actions: false);
        FlushActions();
        savedActions.Finish();
        if (queue.Count == 0 && rules.Application.AppState == AppState.VorrakBattle)
            return;
        var batch = RequestBatch.Of(rules, queue);
        batch.last_command = true;
        Post(batch, static (_, _) => { });
    }

    /// <summary>Counts today among the days on which the player was here, if that is still to be done.</summary>
    public void UpdateUserActivity()
    {
        if (lastResponse > 0 && rules.Config.ConfigLoaded && rules.Model.OurWorldLoaded && rules.Model.TutorialCompleted())
            new SetDaysInRowCounterAction(rules).ExecuteImmediatelyIfChanges();
    }

    /// <summary>What an earlier run could not bring to the server; null for nothing.</summary>
    public SyncData.SystemRequest? LoadSavedActions() => rules.User.uniqueIdentifier is { } user ? savedActions.Load(user) : null;

    /// <summary>The player has started anew, so that problems may be told again.</summary>
    public void ResetRestartAppFormShown() => problemsShown = false;

    public void ShowConnectionProblemsForm(bool maintenance)
    {
        problemsShown = true;
        host.ShowConnectionProblems(maintenance);
    }

    /// <summary>Asks the server something of its own, outside of the queue: without numbers and without repeats.</summary>
    /// <param name="route">Such as "/tv".</param>
    public void requestRoute(string route, string json, Action<string?, string?> callback) =>
        transport().sendRest(new HttpRequest(Address(route), Encoding.UTF8.GetBytes(json)), callback);

    public void Step()
    {
        Clock.Advance();
        if (timerEnds <= time())
            Release();
        if (sendAt <= time())
            SendBatch();
    }

    void CheckAndSend()
    {
        if (SyncIsInProgress || queue.Count == 0)
            return;
        if (queue.Exists(request => request.Data.immediate_request || request.Type == ActionType.server)
            || queue.Count >= MaxCounter && (!rules.Model.OurWorldLoaded || rules.Model.TutorialCompleted()))
            Release();
        else if (queue.Exists(request => request.Type == ActionType.fast))
            SetTimer(RequestsFastTimerTime);
        else if (queue.Exists(request => request.Type == ActionType.user))
            SetTimer(RequestsTimerTime);
    }

    void SetTimer(int seconds) => timerEnds = Math.Min(timerEnds ?? double.MaxValue, time() + seconds);

    // The batch leaves in the next step, so that everything of this frame goes with it.
    void Release()
    {
        timerEnds = null;
        SyncIsInProgress = true;
        sendAt = time() + ResendTime;
    }

    double ResendTime => FailedAttempts < 1 ? 0 : Math.Min(Fibonacci(FailedAttempts), MaxTimeBetweenAttempts);

    /// <summary>1, 1, 2, 3, 5, 8 …: the seconds to wait after so many failures.</summary>
    public static int Fibonacci(int n)
    {
        var (last, next) = (0, 1);
        for (; n > 0 && next < int.MaxValue / 2; n--)
            (last, next) = (next, last + next);
        return last;
    }

    void SendBatch()
    {
        sendAt = null;
        var batch = RequestBatch.Of(rules, queue);
        batch.system_info = SystemInfo();
        foreach (var request in queue)
            request.Sent = true;
        FlushActions();
        waitingForWorld = batch.need_world == 1;
        var mine = ++exchange;
        try
        {
            Post(batch, (error, text) =>
            {
                if (mine == exchange)
                    TakeAnswer(batch, error, text);
            });
        }
        catch (JsonException e)
        {
            DropUnwritable(e);
            return;
        }
        if (waitingForWorld)
            WaitingForWorld?.Invoke();
    }

    void Post(SyncData.SystemRequest batch, Action<string?, string?> callback)
    {
        batch.request_num = requestNumber++;
        batch.lifetime_request_num = lifetimeRequestNumber++;
        batch.target_server = host.ServerUrl;
        var json = Json.Write(batch);
        // The texts themselves hold what opens the account, and log lines reach others.
        wzLog.Internal(this, $"Request {batch.request_num}: {string.Join(", ", batch.actions!.Select(action => action.GetValueOrDefault("cmd")))} ({json.Length} characters)");
        requestRoute(GamePaths.BATCH[..^1], json, callback);
    }

    // One command that cannot be sent must not hold up all others for ever.
    void DropUnwritable(JsonException e)
    {
        wzLog.Error(e);
        queue.RemoveAll(static request =>
        {
            try
            {
                Json.Write(request.Data);
                return false;
            }
            catch (JsonException)
            {
                return true;
            }
        });
        SyncIsInProgress = waitingForWorld = false;
        ServerResponse?.Invoke(null, QueueStatus.Failed);
        CheckAndSend();
    }

    void TakeAnswer(SyncData.SystemRequest batch, string? error, string? text)
    {
        lastResponse = time();
        if (!string.IsNullOrEmpty(error))
            Fail(error);
        else if (Read(text) is not { system: not null } answer)
            Fail("The answer cannot be read");
        else if (answer.system.request_num != batch.request_num)
        {
            wzLog.Warn(this, $"Response request_num does't equal to sent request num. Retrying. In request: {batch.request_num}. In response: {answer.system.request_num}");
            sendAt = time();
        }
        else
            Complete(batch, answer);
    }

    SyncData? Read(string? text)
    {
        try
        {
            return string.IsNullOrEmpty(text) ? null : Json.Parse<SyncData>(text);
        }
        catch (Exception e) when (e is JsonException or InvalidCastException or FormatException)
        {
            wzLog.Error(e);
            return null;
        }
    }

    void Complete(SyncData.SystemRequest batch, SyncData answer)
    {
        IsOffline = problemsShown = false;
        OnSuccessServerResponse?.Invoke();
        OnServerResponseReceived?.Invoke(answer);
        if (waitingForWorld || answer.world != null || answer.opponent != null || rules.Application.AppState == AppState.VorrakBuilder)
            Clock.Set(answer.system!.download_time);
        queue.RemoveAll(request => request.Sent);
        FailedAttempts = 0;
        SuccessfulRequests++;
        SyncIsInProgress = waitingForWorld = false;
        if (answer.system!.errors is { Length: > 0 } errors)
            TakeErrors(errors, askedForWorld: batch.need_world == 1, hasWorld: answer.world != null);
        FlushActions();
        CheckAndSend();
        ServerResponse?.Invoke(answer, QueueStatus.Completed);
    }

    // After an error the two worlds differ, so nothing that waits would mean the same on the server.
    void TakeErrors(SyncData.SystemResponse.Errors[] errors, bool askedForWorld, bool hasWorld)
    {
        queue.Clear();
        foreach (var error in errors)
            wzLog.Warn(this, "Error, code: " + error.code);
        if (askedForWorld || DoNotShowInfoForm)
            return;
        foreach (var error in errors)
            if (error is { show_message: true, message_code: { } key })
                host.ShowCriticalMessage(key);
        if (Array.TrueForAll(errors, error => error.notify_only))
        {
            NotifyOnlyErrors?.Invoke();
            if (!Array.TrueForAll(errors, error => error.ignore))
                host.ShowServerErrors(errors);
            return;
        }
        host.ShowServerErrors([]);
        if (!hasWorld && !DoNotSendRestartApp)
            host.RestartApp(clearSavedActions: false);
    }

    void Fail(string error)
    {
        wzLog.Info(this, "Error: " + error);
        FailedAttempts++;
        IsOffline = true;
        var maintenance = error.Contains("503");
        if (!maintenance)
            OnFailServerResponse?.Invoke();
        if (!DoNotShowInfoForm && !problemsShown && (waitingForWorld || rules.Application.AppState == AppState.VorrakBuilder)
            && (maintenance || FailedAttempts > MaxAttemptsBeforePromptToRestart))
            ShowConnectionProblemsForm(maintenance);
        sendAt = time() + ResendTime;
    }

    // The server runs commands of its own kind at once and answers them; repeating one after a restart would be a surprise.
    void FlushActions()
    {
        if (DoNotFlushActions || rules.User.uniqueIdentifier is not { } user)
            return;
        SyncData.SystemRequest? kept = null;
        if (queue.Exists(request => request.Data.actions is { Count: > 0 }))
        {
            var savedCommands = rules.Model.Session.SavedCommands;
            kept = RequestBatch.Of(rules, queue);
            rules.Model.Session.SavedCommands = savedCommands;
            kept.actions!.RemoveAll(action => action.GetValueOrDefault("cmd") is not string { Length: > 0 } cmd
                || rules.Config.ConfigLoaded && rules.Processor.GetActionType(cmd) == ActionType.server);
        }
        savedActions.Save(user, kept);
    }

    // The route ends with the letter for enciphered requests, then with the beginning of the player's identifier.
    Uri Address(string route)
    {
        var identifier = rules.User.uniqueIdentifier ?? "";
        var beginning = identifier[..Math.Min(identifier.Length, rules.Application.Platform.ToString().Length + 7)];
        return new Uri(new Uri(host.ServerUrl), route + "g" + (beginning == "" ? "" : "?" + beginning));
    }
}
