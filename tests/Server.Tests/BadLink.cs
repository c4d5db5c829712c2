using System.Threading.Channels;

namespace Vantorel.Tests;

/// <summary>A link on which the messages of battles come late, in another order, twice or never.</summary>
sealed class BadLink : ILink
{
    static readonly HashSet<string> spoilt = [LinkCommands.SYNC, LinkCommands.ASYNC, LinkCommands.OK, LinkCommands.UP];

    readonly Channel<LinkMessage> incoming = Channel.CreateUnbounded<LinkMessage>();
    readonly ILink link;
    readonly Random chance;

    public BadLink(ILink link, int seed)
    {
        (this.link, chance) = (link, new(seed));
        _ = Receive();
    }

    public ChannelReader<LinkMessage> Incoming => incoming.Reader;

    public void Send(LinkMessage message) => Spoil(message, link.Send);

    public void Close() => link.Close();

    /// <summary>Cuts the line: whatever is on its way is lost.</summary>
    public void Dispose() => link.Dispose();

    async Task Receive()
    {
        await foreach (var message in link.Incoming.ReadAllAsync())
            Spoil(message, arrived => incoming.Writer.TryWrite(arrived));
        incoming.Writer.TryComplete();
    }

    void Spoil(LinkMessage message, Action<LinkMessage> pass)
    {
        int fate, delay;
        lock (chance)
            (fate, delay) = (chance.Next(10), chance.Next(30));
        if (!spoilt.Contains(message.Name) || fate > 3)
            pass(message);
        else if (fate > 0)
            _ = Task.Delay(delay).ContinueWith(_ => pass(message), TaskScheduler.Default);
        if (spoilt.Contains(message.Name) && fate == 3)
            pass(message);
    }
}
