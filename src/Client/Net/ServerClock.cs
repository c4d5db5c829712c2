namespace Vantorel;

/// <summary>The server's time as this machine knows it: the last time it told, and what has passed since. It stands still within a frame.</summary>
/// <param name="time">Seconds of a clock that nobody sets.</param>
public sealed class ServerClock(Func<double> time)
{
    double now = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
    double last = time();

    public long Milliseconds => (long)now;

    /// <summary>How fast the game runs; 1 in normal play.</summary>
    public int Speed { get; set; } = 1;

    public void Set(long milliseconds) => (now, last) = (milliseconds, time());

    public void Advance()
    {
        var next = time();
        now += (next - last) * 1000 * Speed;
        last = next;
    }
}
