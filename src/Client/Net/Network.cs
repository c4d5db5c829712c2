using System.Diagnostics;
using Vantorel.Engine;
using static Vantorel.GlobalConstants.HintsStrings;

namespace Vantorel;

/// <summary>The client's own connection and queue of requests.</summary>
public sealed class Network : INetworkHost
{
    /// <summary>How long the end of the program waits for the server's last answer.</summary>
    static readonly TimeSpan LongestGoodbye = TimeSpan.FromSeconds(5);

    static Network? client;

    readonly GameRoute route = new(Device.DataFolder, static () => App.get.customServerUrlFromURLSCHEME != null);
    readonly RulesContext rules;
    readonly SmartFoxManager connection;
    readonly SyncQueue requests;
    readonly Lazy<ConfigFiles> files;
    int actionNumber;
    bool hasBegun, hasEnded;

    Network(RulesContext rules, ProtocolCipher cipher)
    {
        this.rules = rules;
        connection = new(rules, route, cipher, this, static () => Clock.RealNow);
        var tunnel = new HttpViaSmartfoxTransport(connection, cipher);
        requests = new(rules, () => tunnel, this, new SavedActions(Device.DataFolder, cipher), static () => Clock.RealNow) { SystemInfo = DeviceFeatures.GetSystemInfo };
        // The connection knows its way, so the address of a file needs no more than its path.
        files = new(() => new(cipher, Path.Combine(Device.DataFolder, "configs")) { Download = tunnel.Download, ServerUrl = BuildSettings.SERVER_URL });
        connection.GaveUp += () => requests.ShowConnectionProblemsForm(maintenance: false);
        rules.Config.Completed += () => requests.DoNotFlushActions = !Feature.FlushActions;
    }

    public static SmartFoxManager Connection => Client.connection;
    public static SyncQueue Requests => Client.requests;

    /// <summary>Fetches what the server's answers name under "configs", through the connection, and keeps it for later runs.</summary>
    public static ConfigFiles Files => Client.files.Value;

    static Network Client => client ?? throw new InvalidOperationException("The client's services are not started yet.");

    public string ServerUrl => App.get.customServerUrlFromURLSCHEME ?? BuildSettings.SERVER_URL;
    public bool IsStage => Feature.IsItStage();

    /// <summary>Finds out who plays here, then connects. Until then commands count on this machine only, and by its own clock.</summary>
    public static void Begin()
    {
        var requests = Requests;
        (Client.hasBegun, Client.hasEnded) = (true, false);
        Client.rules.ServerTime = () => requests.serverTime;
        Client.rules.User.restorePreferedIdentifier(Connection.Begin);
    }

    /// <summary>Sends what is left, and ends the connection and the server in this program. What gets no answer any more is sent again after the next start.</summary>
    public static void End()
    {
        if (!Client.hasBegun || Client.hasEnded)
            return;
        Client.hasEnded = true;
        Requests.onQuit(withStatistics: !DeviceFeatures.ShouldNotSendCollectStats);
        for (var start = Stopwatch.GetTimestamp(); Requests.HasWaitingRoutes && Stopwatch.GetElapsedTime(start) < LongestGoodbye; Thread.Sleep(1))
            Connection.Step();
        Connection.ForceDisconnectOnQuit();
        Client.route.StopServer();
    }

    /// <summary>Makes both; nothing connects before <see cref="Begin"/>.</summary>
    internal static void Start(RulesContext rules, ProtocolCipher cipher) => client = new(rules, cipher);

    /// <summary>Takes a request that the rules have built.</summary>
    internal static void Send(SyncData.SystemRequest request, ActionType type)
    {
        if (!Client.hasBegun)
        {
            wzLog.InfoOnce(nameof(Network), "There is no connection yet: commands stay on this machine.");
            return;
        }
        foreach (var action in request.actions ?? [])
            action["action_num"] = ++Client.actionNumber;
        Requests.SendAction(request, type);
    }

    /// <summary>Once a frame, on the main thread.</summary>
    internal static void Step()
    {
        client?.connection.Step();
        client?.requests.Step();
    }

    public void RestartApp(bool clearSavedActions) => App.get.RestartApp(clearSavedActions);

    public void ShowConnectionPopup(ConnectionPopup popup) => App.get.ShowPopups([popup switch
    {
        ConnectionPopup.Banned => Popup("You are banned. Contact support " + BuildSettings.SUPPORT_EMAIL, "Ban", canRestart: false),
        ConnectionPopup.RunsElsewhere => Popup(Word(PopupGameIsRunningOnAnotherDeviceTitleKey), Word(PopupGameIsRunningOnAnotherDeviceMessageKey)),
        _ => Popup("Login failed", "Login to server failed. Please try again in few minutes."),
    }]);

    public void ShowConnectionProblems(bool maintenance) => App.get.ShowRestartAppForm(Word(maintenance ? MaintenanceMessageKey : NetworkErrorMessageKey),
        Word(maintenance ? MaintenanceTitleKey : NetworkErrorTitleKey), Word(maintenance ? TryAgainKey : RestartKey), noButton: false);

    public void ShowServerErrors(IReadOnlyList<SyncData.SystemResponse.Errors> errors) => App.get.ShowHouston(errors);

    public void ShowCriticalMessage(string key) => App.get.ShowMessage(L10N.GetLocalizedOrInputValue(key), MessageDetailsType.Critical);

    // These are there before any language file is.
    static string Word(string key) => GetPreloaderMessages(RulesContext.Client.Config.CurrentLocale).GetValueOrDefault(key, key);

    static PopupParameters Popup(string title, string description, bool canRestart = true) => new()
    {
        popup_type = "info",
        title = title,
        description = description,
        no_close = true,
        buttons = canRestart ? [new() { text = GlobalConstants.DialogStrings.Restart, action = MainPopupTool.Restart }] : null,
    };
}
