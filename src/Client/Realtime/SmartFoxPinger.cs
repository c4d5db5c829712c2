namespace Vantorel;

/// <summary>Asks the server every second whether it is still there, and measures how long an answer takes.</summary>
public sealed class SmartFoxPinger
{
    const int QueueSize = 30;
    const double PingInterval = 1;

    readonly ConnectionStates states;
    readonly Func<double> time;
    readonly Action<string, bool> send;
    readonly CircularBuffer<int> lags = new(QueueSize);
    double nextPing;
    double lastPing;
    double? lastPong, lastTcpPong, lastUdpPong;

    /// <param name="time">Seconds of a clock that nobody sets.</param>
    /// <param name="send">Sends a ping by its name, and whether on the fast way.</param>
    internal SmartFoxPinger(ConnectionStates states, Func<double> time, Action<string, bool> send)
    {
        (this.states, this.time, this.send) = (states, time, send);
        states.Changed.Subscribe(change =>
        {
            if (change.To is SfState.UdpOk or SfState.TcpOk)
                Reset();
        });
    }

    /// <summary>The mean of the last answers; 0 without any.</summary>
    public float AverageLagMilliseconds => lags.Count == 0 ? 0 : (float)lags.Average();

    public int TimeSinceLastPongMilliseconds => Since(lastPong);
    public int TimeSinceLastTcpPongMilliseconds => Since(lastTcpPong);
    public int TimeSinceLastUdpPongMilliseconds => Since(lastUdpPong);

    /// <summary>Counts from now, as after a pause during which nobody could answer.</summary>
    public void Reset()
    {
        lags.Clear();
        lastPong = lastTcpPong = lastUdpPong = time();
    }

    public void UdpPong()
    {
        if (SmartFoxManager.DEBUG_IGNORE_UDP)
            return;
        lastUdpPong = time();
        Pong();
    }

    public void TcpPong()
    {
        lastTcpPong = time();
        Pong();
    }

    internal void Step()
    {
        if (time() < nextPing)
            return;
        nextPing = time() + PingInterval;
        if (states.State is not (SfState.UdpOk or SfState.TcpOk))
            return;
        lastPing = time();
        var fast = states.State == SfState.UdpOk;
        send(fast ? LinkCommands.UDP_PING : LinkCommands.TCP_PING, fast);
    }

    void Pong()
    {
        lastPong = time();
        lags.Enqueue((int)Math.Round((time() - lastPing) * 1000));
    }

    int Since(double? moment) => moment is { } then ? (int)Math.Round((time() - then) * 1000) : 0;
}
