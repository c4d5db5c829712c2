using System.Diagnostics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The client's own connection and queue of requests.</summary>
public sealed class Network
{
    /// <summary>How long the end of the program waits for the server's last answer.</summary>
    static readonly TimeSpan LongestGoodbye = TimeSpan.FromSeconds(5);

    /// <summary>Seconds after which the connection that was given up is tried again, whether the player starts anew or not.</summary>
    const double Breather = 10;

    static Network? client;

    readonly GameRoute route = new(LaunchOptions.get.Server, static () => ServerAddress.get.IsElsewhere);
    readonly RulesContext rules;
    readonly SmartFoxManager connection;
    readonly SyncQueue requests;
    readonly Lazy<ConfigFiles> files;
    int actionNumber;
    bool hasBegun, hasEnded, hasToldDiskFull;
    double? triesAgainAt;

    Network(RulesContext rules, ProtocolCipher cipher, INetworkHost host)
    {
        this.rules = rules;
        connection = new(rules, route, cipher, host, static () => Clock.RealNow);
        var tunnel = new HttpViaSmartfoxTransport(connection, cipher);
        var savedActions = new SavedActions(Device.DataFolder, cipher, TellDiskFull);
        requests = new(rules, () => tunnel, host, savedActions, static () => Clock.RealNow)
        {
            SystemInfo = DeviceFeatures.GetSystemInfo,
            SystemTime = static () => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds() / 1000.0,
        };
        // The connection knows its way, so the address of a file needs no more than its path.
        files = new(() => new(cipher, Path.Combine(Device.DataFolder, "configs"), TellDiskFull)
        {
            Download = tunnel.Download,
            ServerUrl = BuildSettings.SERVER_URL,
        });
        // Commands that wait leave now, and somebody may have played on elsewhere meanwhile.
        connection.onLoggedIn.Subscribe(() =>
        {
            if (rules.Application.AppState == AppState.Loading || rules.Model.Session.SessionId is null or SessionFacts.NEW_SESSION_ID)
                return;
            requests.TryAgainNow();
            requests.SendAllRequestsImmediately(sendEmpty: true);
        });
        // Here and not in any scene: the server tells it but once.
        connection.onSquadChanged.Subscribe(() => rules.Model.Squad.HasChanged = true);
        connection.onOnlineUpdated.Subscribe(rules.Onlines.Hear);
        connection.GaveUp.Subscribe(() =>
        {
            requests.ShowConnectionProblemsForm(maintenance: false);
            triesAgainAt = Clock.RealNow + Breather;
        });
        rules.Config.Completed += () => requests.DoNotFlushActions = !Feature.FlushActions;

        // Files are written in the background.
        void TellDiskFull() => Routines.Post(() =>
        {
            rules.Statistics.sendDiskFull();
            if (!hasToldDiskFull)
                host.ShowDiskFull();
            hasToldDiskFull = true;
        });
    }

    public static SmartFoxManager Connection => Client.connection;
    public static SyncQueue Requests => Client.requests;

    /// <summary>Fetches what the server's answers name under "configs", through the connection, and keeps it for later runs.</summary>
    public static ConfigFiles Files => Client.files.Value;

    /// <summary>The connection was given up on purpose.</summary>
    public static bool HasEnded => client is { hasEnded: true };

    /// <summary>
    /// Writes down that a request has failed, unless the game has left the server on purpose: nobody misses what was still on its way then.
    /// </summary>
    /// <param name="error">As the requests give it.</param>
    public static void Complain(string tag, string words, string? error)
    {
        if (!HasEnded && error != HttpViaSmartfoxTransport.Left)
            wzLog.Error(tag, $"{words}{error}");
    }

    static Network Client => client ?? throw new InvalidOperationException("The client's services are not started yet.");

    /// <summary>Finds out who plays here, then connects. Until then commands count on this machine only, and by its own clock.</summary>
    public static void Begin()
    {
        var requests = Requests;
        (Client.hasBegun, Client.hasEnded) = (true, false);
        // Until the server has told its time, the clock goes on from where it is.
        requests.Clock.Set(Client.rules.ServerTime());
        Client.rules.ServerTime = () => requests.serverTime;
        Client.rules.User.restorePreferedIdentifier(Connection.Begin);
    }

    /// <summary>
    /// Sends what is left, and ends the connection and the server in this program. What gets no answer any more is sent again after the next start.
    /// </summary>
    public static void End()
    {
        for (var steps = EndSteps(); steps.MoveNext(); Thread.Sleep(1))
            Connection.Step();
    }

    /// <summary>The same while frames go on, each with a <see cref="Step"/>.</summary>
    public static IEnumerator<Wait?> EndSteps()
    {
        if (!Client.hasBegun || Client.hasEnded)
            yield break;
        Client.hasEnded = true;
        Requests.onQuit(withStatistics: !DeviceFeatures.ShouldNotSendCollectStats);
        for (var start = Stopwatch.GetTimestamp(); Requests.HasWaitingRoutes && Stopwatch.GetElapsedTime(start) < LongestGoodbye;)
            yield return null;
        Connection.ForceDisconnectOnQuit();
        // It fights the battles to their end that are still open.
        var stopping = Task.Run(Client.route.StopServer);
        while (!stopping.IsCompleted)
            yield return null;
        if (stopping.Exception is { } trouble)
            wzLog.Error(trouble);
    }

    /// <summary>Makes both; nothing connects before <see cref="Begin"/>.</summary>
    /// <param name="host">Tells the player what the connection has to say.</param>
    internal static void Start(RulesContext rules, ProtocolCipher cipher, INetworkHost host) => client = new(rules, cipher, host);

    /// <summary>Takes a request that the rules have built.</summary>
    internal static void Send(SyncData.SystemRequest request, ActionType type)
    {
        if (!Client.hasBegun)
        {
            wzLog.InfoOnce(nameof(Network), "Commands stay on this machine until there is a connection.");
            return;
        }
        foreach (var action in request.actions ?? [])
            action["action_num"] = ++Client.actionNumber;
        Requests.SendAction(request, type);
    }

    /// <summary>Once a frame, on the main thread.</summary>
    internal static void Step()
    {
        client?.TryAgain();
        client?.connection.Step();
        client?.requests.Step();
    }

    void TryAgain()
    {
        if (hasEnded || !(triesAgainAt <= Clock.RealNow))
            return;
        triesAgainAt = null;
        if (connection.States.State == SfState.FullStop)
            connection.Reconnect();
    }
}
