namespace Vantorel;

/// <summary>The way to the server inside this program, which starts with the first connection, or to another that a link has named.</summary>
sealed class GameRoute(ServerSettings settings, Func<bool> isElsewhere) : ILinkRoute
{
    readonly Lock door = new();
    LocalServer? server;

    // Both ways open files, for which no frame waits.
    public Task<ILink> Connect(string host, int port, CancellationToken cancellation)
    {
        var elsewhere = isElsewhere();
        return Task.Run(() => Way().Connect(host, port, cancellation), cancellation);

        ILinkRoute Way() => elsewhere ? new TcpRoute(LinkCertificate.TrustedIn(settings.DataFolder)) : Server(cancellation);
    }

    /// <summary>Ends the server inside this program, if it runs. Attempts to connect must have been cancelled.</summary>
    public void StopServer()
    {
        lock (door)
        {
            server?.Dispose();
            server = null;
        }
    }

    // When it cannot start, the next attempt tries again.
    ILinkRoute Server(CancellationToken cancellation)
    {
        lock (door)
        {
            cancellation.ThrowIfCancellationRequested();
            return server ??= new LocalServer(settings);
        }
    }
}
