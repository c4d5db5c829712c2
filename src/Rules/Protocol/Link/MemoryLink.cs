using System.Threading.Channels;

namespace Vantorel;

/// <summary>One end of a link inside the program. Messages are packed and unpacked as on a network, so the ends never share an object.</summary>
public sealed class MemoryLink : ILink
{
    // Nobody who still listens lets so much pile up.
    const int MostWaiting = 1 << 14;

    readonly Channel<LinkMessage> incoming = Channel.CreateBounded<LinkMessage>(MostWaiting);
    MemoryLink other = null!;

    MemoryLink() { }

    public static (ILink Client, ILink Server) Pair()
    {
        var (one, two) = (new MemoryLink(), new MemoryLink());
        (one.other, two.other) = (two, one);
        return (one, two);
    }

    public ChannelReader<LinkMessage> Incoming => incoming.Reader;

    public void Send(LinkMessage message)
    {
        if (!other.incoming.Writer.TryWrite(LinkCodec.Unpack(LinkCodec.Pack(message))))
            Close();
    }

    public void Close()
    {
        incoming.Writer.TryComplete();
        other.incoming.Writer.TryComplete();
    }

    public void Dispose() => Close();
}
