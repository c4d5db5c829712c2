using Vantorel.Engine;

namespace Vantorel;

/// <summary>The client's own connection and queue of requests.</summary>
public sealed class Network : INetworkHost
{
    static Network? client;

    readonly SmartFoxManager connection;
    readonly SyncQueue requests;

    Network(RulesContext rules, ProtocolCipher cipher)
    {
        connection = new(rules, new TcpRoute(), cipher, this, static () => Clock.RealNow);
        requests = new(rules, () => new HttpViaSmartfoxTransport(connection, cipher), this, new SavedActions(Device.DataFolder, cipher), static () => Clock.RealNow)
        {
            SystemInfo = DeviceFeatures.GetSystemInfo,
        };
        connection.GaveUp += () => requests.ShowConnectionProblemsForm(maintenance: false);
    }

    public static SmartFoxManager Connection => Client.connection;
    public static SyncQueue Requests => Client.requests;

    static Network Client => client ?? throw new InvalidOperationException("The client's services are not started yet.");

    public string ServerUrl => App.get.customServerUrlFromURLSCHEME ?? BuildSettings.SERVER_URL;
    public bool IsStage => Feature.IsItStage();

    /// <summary>Makes both; nothing connects before <see cref="SmartFoxManager.Begin"/>.</summary>
    internal static void Start(RulesContext rules, ProtocolCipher cipher) => client = new(rules, cipher);

    /// <summary>Once a frame, on the main thread.</summary>
    internal static void Step()
    {
        client?.connection.Step();
        client?.requests.Step();
    }

    public void RestartApp(bool clearSavedActions) => App.get.RestartApp(clearSavedActions);

    public void ShowConnectionPopup(ConnectionPopup popup) => ShowCriticalMessage(popup switch
    {
        ConnectionPopup.Banned => "Ban",
        ConnectionPopup.RunsElsewhere => "server_popup_game_is_running_on_another_device_desc",
        _ => "Login to server failed. Please try again in few minutes.",
    });

    public void ShowConnectionProblems(bool maintenance) => ShowCriticalMessage(maintenance ? "maintenance_message" : "network_error_message");

    public void ShowServerErrors(IReadOnlyList<SyncData.SystemResponse.Errors> errors) =>
        ShowCriticalMessage(errors.Count > 0 && errors[0].message_code is { } key ? key : "network_error_message");

    public void ShowCriticalMessage(string key) => App.get.ShowMessage(L10N.GetLocalizedOrInputValue(key), MessageDetailsType.Critical);
}
