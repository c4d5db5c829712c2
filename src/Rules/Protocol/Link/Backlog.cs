namespace Vantorel;

/// <summary>What the links of one end have still to send. Whoever asks and never reads must not fill its memory, alone or together with others.</summary>
/// <param name="most">In bytes, for all of them together.</param>
sealed class Backlog(long most = Backlog.MostOfServer)
{
    public const long MostOfServer = 256 << 20;

    const long MostOfLink = 4L * LinkCodec.LargestMessage, Behind = 2 << 20;

    readonly Lock gate = new();
    readonly Dictionary<TcpLink, long> unsent = [];
    long all;

    /// <summary>Closes the link that has most to send when it is too much for all, or this one when it is too much for one.</summary>
    public void Add(TcpLink link, int bytes)
    {
        TcpLink? goes;
        lock (gate)
        {
            all += bytes;
            var own = unsent[link] = unsent.GetValueOrDefault(link) + bytes;
            goes = own > MostOfLink ? link : all > most ? unsent.MaxBy(one => one.Value).Key : null;
        }
        goes?.Dispose();
    }

    /// <summary>Whether that end has so much to read that it may well wait with its next question.</summary>
    public bool IsBehind(TcpLink link)
    {
        lock (gate)
            return unsent.GetValueOrDefault(link) > Behind;
    }

    public void Remove(TcpLink link, int bytes)
    {
        lock (gate)
        {
            if (!unsent.TryGetValue(link, out var own))
                return;
            all -= bytes;
            // The last words to a link that is closed already must not keep it in memory.
            if (own == bytes)
                unsent.Remove(link);
            else
                unsent[link] = own - bytes;
        }
    }

    public void Forget(TcpLink link)
    {
        lock (gate)
            if (unsent.Remove(link, out var own))
                all -= own;
    }
}
