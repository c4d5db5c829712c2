namespace Vantorel;

public enum SfState
{
    /// <summary>Gave up, until somebody asks for a connection again.</summary>
    FullStop = 0,

    Offline = 1,
    Connecting = 2,
    Connected = 3,
    Logining = 6,
    LoggedIn = 7,

    /// <summary>Usable, without the fast way.</summary>
    TcpOk = 8,

    /// <summary>Usable, with the fast way.</summary>
    UdpOk = 9,

    UdpInitializing = 10,
}

public enum SfTrigger
{
    FullStop = 0,
    RestartApp = 1,
    Disconnect = 2,
    Connect = 3,
    ConnectWithDelay = 4,
    NoConnectionRetry = 5,
    MaxConnectionRetryExceeded = 6,
    Connected = 7,
    ConnectionLost = 8,
    ConnectionLostOnKick = 9,
    ConnectionLostOnBan = 10,
    Login = 11,
    LoggedIn = 12,
    LoginError = 13,
    LoggedOut = 14,
    UdpInit = 15,
    UdpInited = 16,
    UdpFailedToInit = 17,
}

/// <summary>
/// Where the connection stands, and what may happen next. A trigger is through when <see cref="Fire"/> returns, also one that is fired
/// while another enters its state.
/// </summary>
public sealed class ConnectionStates
{
    static readonly Dictionary<(SfState, SfTrigger), SfState> Table = MakeTable();

    public SfState State { get; private set; } = SfState.Offline;

    /// <summary>Logged in, so that everything can be sent.</summary>
    public bool IsUsable => State is SfState.LoggedIn or SfState.UdpInitializing or SfState.TcpOk or SfState.UdpOk;

    /// <summary>Tells the old state, the new one and the trigger, before <see cref="Entered"/>.</summary>
    public News<(SfState From, SfState To, SfTrigger Trigger)> Changed { get; } = new();

    /// <summary>The same once everybody knows: here the connection acts.</summary>
    public News<(SfState From, SfState To, SfTrigger Trigger)> Entered { get; } = new();

    public void Fire(SfTrigger trigger)
    {
        if (!Table.TryGetValue((State, trigger), out var next))
        {
            wzLog.Error(this, $"Unhandled trigger on state {State} with trigger {trigger}");
            return;
        }
        var before = State;
        State = next;
        wzLog.Debug(this, $"StateMachine has transitioned {before} -> {next} by trigger {trigger}");
        Changed.Tell((before, next, trigger));
        Entered.Tell((before, next, trigger));
    }

    static Dictionary<(SfState, SfTrigger), SfState> MakeTable()
    {
        var table = new Dictionary<(SfState, SfTrigger), SfState>();
        On(SfState.FullStop, SfState.FullStop, SfTrigger.ConnectionLost);
        On(SfState.FullStop, SfState.Connecting, SfTrigger.Connect);
        On(SfState.FullStop, SfState.Offline, SfTrigger.Disconnect);
        On(SfState.Offline, SfState.Offline, SfTrigger.Disconnect);
        On(SfState.Offline, SfState.FullStop, SfTrigger.FullStop);
        On(SfState.Offline, SfState.Connecting, SfTrigger.Connect, SfTrigger.ConnectWithDelay);
        On(SfState.Connecting, SfState.Offline, SfTrigger.RestartApp, SfTrigger.Disconnect, SfTrigger.ConnectionLost,
            SfTrigger.NoConnectionRetry, SfTrigger.MaxConnectionRetryExceeded);
        On(SfState.Connecting, SfState.Connected, SfTrigger.Connected);
        On(SfState.Connected, SfState.Logining, SfTrigger.Login);
        On(SfState.Logining, SfState.Offline, SfTrigger.LoginError);
        On(SfState.Logining, SfState.LoggedIn, SfTrigger.LoggedIn);
        On(SfState.LoggedIn, SfState.UdpInitializing, SfTrigger.UdpInit);
        On(SfState.UdpInitializing, SfState.TcpOk, SfTrigger.UdpFailedToInit);
        On(SfState.UdpInitializing, SfState.UdpOk, SfTrigger.UdpInited);
        // Whoever has reached the server can lose it in every way: also while logging in.
        foreach (var reached in new[] { SfState.Connected, SfState.Logining, SfState.LoggedIn, SfState.UdpInitializing, SfState.UdpOk, SfState.TcpOk })
            On(reached, SfState.Offline, SfTrigger.RestartApp, SfTrigger.Disconnect, SfTrigger.ConnectionLost,
                SfTrigger.ConnectionLostOnKick, SfTrigger.ConnectionLostOnBan);
        foreach (var usable in new[] { SfState.LoggedIn, SfState.UdpInitializing, SfState.UdpOk, SfState.TcpOk })
            On(usable, SfState.Offline, SfTrigger.LoggedOut);
        return table;

        void On(SfState state, SfState next, params SfTrigger[] triggers)
        {
            foreach (var trigger in triggers)
                table.Add((state, trigger), next);
        }
    }
}
