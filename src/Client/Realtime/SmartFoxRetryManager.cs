namespace Vantorel;

/// <summary>Sends battle commands again and again on the fast way, until the server has relayed them.</summary>
public sealed class SmartFoxRetryManager(Func<double> time)
{
    const int RetryTimes = 50;
    const double ResendTimeout = 0.1;

    readonly List<Entry> queue = [];
    double nextResend;

    /// <param name="message">Has been sent once.</param>
    /// <param name="code">The command's text, by which it is found when it comes back.</param>
    public void Add(LinkMessage message, string code) => queue.Add(new(message, code));

    /// <summary>The server has relayed our command. Returns whether one was waiting for that.</summary>
    public bool CleanByCode(string? code)
    {
        var index = queue.FindIndex(entry => entry.RetryLeft > 0 && entry.Code == code);
        if (index >= 0)
            queue.RemoveAt(index);
        return index >= 0;
    }

    public void Resend(Action<LinkMessage> send)
    {
        if (queue.Count == 0 || time() < nextResend)
            return;
        nextResend = time() + ResendTimeout;
        foreach (var entry in queue)
        {
            if (entry.RetryLeft < 1)
                continue;
            // It has only just been sent by its author.
            if (entry.RetryLeft < RetryTimes)
                send(entry.Message);
            entry.RetryLeft--;
        }
        if (queue.TrueForAll(entry => entry.RetryLeft < 1))
            queue.Clear();
    }

    sealed class Entry(LinkMessage message, string code)
    {
        public readonly LinkMessage Message = message;
        public readonly string Code = code;
        public int RetryLeft = RetryTimes;
    }
}
