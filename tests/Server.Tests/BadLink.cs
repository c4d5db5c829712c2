using System.Threading.Channels;

namespace Vantorel.Tests;

/// <summary>A link on which the messages of battles come late, in another order, twice or never, and which breaks at a certain tick.</summary>
sealed class BadLink : ILink
{
    static readonly HashSet<string> spoilt = [LinkCommands.SYNC, LinkCommands.ASYNC, LinkCommands.OK, LinkCommands.UP];

    readonly Channel<LinkMessage> incoming = Channel.CreateUnbounded<LinkMessage>();
    readonly ILink link;
    readonly Harm outward, inward;
    readonly long breaksAt;

    /// <param name="breaksAt">No word of this tick or a later one gets through, however slow the machine is.</param>
    public BadLink(ILink link, Harm outward, Harm inward, long breaksAt)
    {
        (this.link, this.outward, this.inward, this.breaksAt) = (link, outward, inward, breaksAt);
        _ = Receive();
    }

    public enum Fate { Dropped, Overtaken, Doubled, Delayed }

    public ChannelReader<LinkMessage> Incoming => incoming.Reader;

    public void Send(LinkMessage message) => Spoil(message, outward, link.Send);

    public void Close() => link.Close();

    public void Dispose() => link.Dispose();

    async Task Receive()
    {
        await foreach (var message in link.Incoming.ReadAllAsync())
        {
            if (spoilt.Contains(message.Name) && message.Values.Get("t", 0L) >= breaksAt)
                break;
            Spoil(message, inward, arrived => incoming.Writer.TryWrite(arrived));
        }
        // Whatever is on its way is lost.
        link.Dispose();
        incoming.Writer.TryComplete();
    }

    static void Spoil(LinkMessage message, Harm harm, Action<LinkMessage> pass)
    {
        if (spoilt.Contains(message.Name))
            harm.Do(() => pass(message));
        else
            pass(message);
    }

    /// <summary>What happens to the messages of one direction: the first ones meet each fate in turn, later ones by chance.</summary>
    public sealed class Harm(int seed)
    {
        readonly Random chance = new(seed);
        readonly List<Action> held = [];
        int count;

        public HashSet<Fate> Done { get; } = [];

        public void Do(Action pass)
        {
            lock (chance)
            {
                var fate = (Fate)(count <= (int)Fate.Delayed ? count++ : chance.Next(10));
                if (fate is Fate.Dropped or Fate.Doubled or Fate.Delayed)
                    Done.Add(fate);
                if (fate == Fate.Overtaken)
                    held.Add(pass);
                else if (fate == Fate.Delayed)
                    _ = Task.Delay(chance.Next(5, 40)).ContinueWith(_ => pass(), TaskScheduler.Default);
                else if (fate != Fate.Dropped)
                    Overtake(pass, times: fate == Fate.Doubled ? 2 : 1);
            }
        }

        void Overtake(Action pass, int times)
        {
            for (var i = 0; i < times; i++)
                pass();
            if (held.Count > 0)
                Done.Add(Fate.Overtaken);
            held.ForEach(late => late());
            held.Clear();
        }
    }
}
