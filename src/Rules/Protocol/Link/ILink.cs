using System.Threading.Channels;

namespace Vantorel;

/// <summary>One end of a connection between a client and the server. All members may be used from any thread.</summary>
public interface ILink : IDisposable
{
    /// <summary>
    /// What the other end has sent, in its order. It completes when the link is closed, with an exception if the other end broke the rules.
    /// A client looks here once a frame, the server waits.
    /// </summary>
    ChannelReader<LinkMessage> Incoming { get; }

    /// <summary>How many bytes have come over a network, also of a message that is not whole yet.</summary>
    long ReceivedBytes => 0;

    /// <summary>Sends without waiting. On a closed link nothing happens.</summary>
    void Send(LinkMessage message);

    /// <summary>Closes it once everything is sent. The other end still reads what was sent before.</summary>
    void Close();
}

/// <summary>A way to a server: a network, or the server inside this program.</summary>
public interface ILinkRoute
{
    /// <summary>A fresh link. Fails with an <see cref="IOException"/> or a <see cref="System.Net.Sockets.SocketException"/>.</summary>
    Task<ILink> Connect(string host, int port, CancellationToken cancellation);
}
