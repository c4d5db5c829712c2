using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;

namespace Vantorel;

/// <summary>The way to a server over the network. Nothing is said before the server has proved who it is.</summary>
/// <param name="fingerprint">That of the one certificate that is trusted, see <see cref="LinkCertificate"/>.</param>
public sealed class TcpRoute(string? fingerprint) : ILinkRoute
{
    public async Task<ILink> Connect(string host, int port, CancellationToken cancellation) =>
        new TcpLink(await Open(host, port, cancellation).ConfigureAwait(false), Task.CompletedTask);

    /// <summary>The enciphered stream that a link's messages travel on.</summary>
    public async Task<SslStream> Open(string host, int port, CancellationToken cancellation)
    {
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(host, port, cancellation).ConfigureAwait(false);
            var stream = new SslStream(new NetworkStream(socket, ownsSocket: true));
            await stream.AuthenticateAsClientAsync(new()
            {
                TargetHost = LinkMessage.ZONE,
                RemoteCertificateValidationCallback = (_, shown, _, _) =>
                    shown != null && LinkCertificate.FingerprintOf(shown).Equals(fingerprint, StringComparison.OrdinalIgnoreCase),
            }, cancellation).ConfigureAwait(false);
            return stream;
        }
        catch (Exception e)
        {
            socket.Dispose();
            if (e is AuthenticationException)
                throw new UntrustedServerException($"{host}:{port} is not the server whose fingerprint stands in this machine's secrets.", e);
            throw;
        }
    }
}

/// <summary>Somebody answers at the server's address, and is not that server.</summary>
public sealed class UntrustedServerException(string message, Exception cause) : IOException(message, cause);
