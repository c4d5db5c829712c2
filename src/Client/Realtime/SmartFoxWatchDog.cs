namespace Vantorel;

/// <summary>Gives every state of the connection a deadline. Who misses it gets a new connection, or goes on without the fast way.</summary>
public sealed class SmartFoxWatchDog
{
    const double CheckInterval = 1;
    const double FirstDeadline = 5;
    const double ExtensionForPong = 3;
    const int LastPongMaximumDelayMilliseconds = 5000;

    readonly ConnectionStates states;
    readonly SmartFoxPinger pinger;
    readonly Func<double> time;
    double nextCheck;

    internal SmartFoxWatchDog(ConnectionStates states, SmartFoxPinger pinger, Func<double> time)
    {
        (this.states, this.pinger, this.time) = (states, pinger, time);
        CurrentStateValidTill = time() + FirstDeadline;
        nextCheck = time() + CheckInterval;
        // The other states keep the deadline of the one before.
        states.Changed.Subscribe(change =>
        {
            if (Seconds(change.To) is var seconds and > 0)
                CurrentStateValidTill = time() + seconds;
        });
    }

    /// <summary>The deadline, in seconds of the connection's clock.</summary>
    public double CurrentStateValidTill { get; private set; }

    public bool IsCurrentStateValid => CurrentStateValidTill >= time();

    internal void Step()
    {
        if (time() < nextCheck)
            return;
        nextCheck = time() + CheckInterval;
        if (states.State == SfState.TcpOk && pinger.TimeSinceLastTcpPongMilliseconds < LastPongMaximumDelayMilliseconds
            || states.State == SfState.UdpOk && pinger.TimeSinceLastUdpPongMilliseconds < LastPongMaximumDelayMilliseconds)
            CurrentStateValidTill = time() + ExtensionForPong;
        if (IsCurrentStateValid || states.State == SfState.FullStop)
            return;
        wzLog.Error(this, $"State {states.State} was valid till {CurrentStateValidTill:0.0}, last pings - "
            + $"tcp: {pinger.TimeSinceLastTcpPongMilliseconds}, udp: {pinger.TimeSinceLastUdpPongMilliseconds}");
        states.Fire(states.State == SfState.UdpInitializing ? SfTrigger.UdpFailedToInit : SfTrigger.Disconnect);
    }

    static double Seconds(SfState state) => state switch
    {
        SfState.Connecting or SfState.Logining => 10,
        SfState.Offline or SfState.LoggedIn or SfState.UdpOk or SfState.TcpOk => 5,
        _ => 0,
    };
}
