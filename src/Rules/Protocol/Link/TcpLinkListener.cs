using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography.X509Certificates;

namespace Vantorel;

/// <summary>Waits for links over TCP, on the server's side.</summary>
public sealed class TcpLinkListener : IDisposable
{
    readonly Socket socket;
    readonly SslServerAuthenticationOptions proof;
    readonly int largestIncoming;
    readonly Backlog backlog;

    /// <param name="address">Port 0 takes any free one, see <see cref="Address"/>.</param>
    /// <param name="mostUnsent">The bytes that may wait for all links together until they are read.</param>
    public TcpLinkListener(IPEndPoint address, X509Certificate2 certificate, int largestIncoming = LinkCodec.LargestMessage,
        long mostUnsent = Backlog.MostOfServer)
    {
        (this.largestIncoming, backlog) = (largestIncoming, new(mostUnsent));
        proof = new() { ServerCertificateContext = SslStreamCertificateContext.Create(certificate, null, offline: true) };
        socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
        socket.Bind(address);
        socket.Listen();
    }

    public IPEndPoint Address => (IPEndPoint)socket.LocalEndPoint!;

    /// <summary>The link is there at once: a client that takes its time over the handshake holds up no other.</summary>
    public async Task<TcpLink> Accept(CancellationToken cancellation)
    {
        var accepted = await socket.AcceptAsync(cancellation).ConfigureAwait(false);
        // Asked at once: a handshake that fails takes the socket away, and an exception here would end the listening for all.
        var from = ((IPEndPoint)accepted.RemoteEndPoint!).Address;
        accepted.NoDelay = true;
        var stream = new SslStream(new NetworkStream(accepted, ownsSocket: true));
        return new(stream, Task.Run(() => stream.AuthenticateAsServerAsync(proof, cancellation), cancellation), largestIncoming, backlog)
        {
            From = from,
        };
    }

    public void Dispose() => socket.Dispose();
}
