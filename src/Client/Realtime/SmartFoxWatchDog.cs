namespace Vantorel;

/// <summary>Gives every state of the connection a deadline. Who misses it gets a new connection, or goes on without the fast way.</summary>
public sealed class SmartFoxWatchDog
{
    const double CheckInterval = 1;
    const double FirstDeadline = 5;
    const double ExtensionForPong = 3;
    const int LastPongMaximumDelayMilliseconds = 5000;

    /// <summary>A look that comes so many seconds late: the program has stood still, as on a machine that sleeps, and could hear no answer.</summary>
    const double LongestNap = 3;

    /// <summary>
    /// Only a large message brings so many in a second. A battle's few also come over a line that takes nothing to the server any more.
    /// </summary>
    const int LargeMessageBytes = 4000;

    readonly ConnectionStates states;
    readonly SmartFoxPinger pinger;
    readonly Func<long> received;
    readonly Func<double> time;
    double nextCheck;
    long receivedBefore;

    /// <param name="received">The bytes that the link has brought.</param>
    internal SmartFoxWatchDog(ConnectionStates states, SmartFoxPinger pinger, Func<long> received, Func<double> time)
    {
        (this.states, this.pinger, this.received, this.time) = (states, pinger, received, time);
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
        if (time() - nextCheck > LongestNap)
            pinger.Reset();
        nextCheck = time() + CheckInterval;
        // A pong waits behind whatever is long, and a slow line takes its time over that.
        var bytes = received();
        var isBusy = bytes - receivedBefore > LargeMessageBytes;
        receivedBefore = bytes;
        int? silence = states.State switch
        {
            SfState.TcpOk => pinger.TimeSinceLastTcpPongMilliseconds,
            SfState.UdpOk => pinger.TimeSinceLastUdpPongMilliseconds,
            _ => null,
        };
        if (silence < LastPongMaximumDelayMilliseconds || silence != null && isBusy)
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
