namespace Vantorel;

/// <summary>The way to the server inside this program, which starts with the first connection, or to another that a link has named.</summary>
sealed class GameRoute(string dataFolder, Func<bool> isElsewhere) : ILinkRoute, IDisposable
{
    readonly TcpRoute network = new();
    readonly Lock door = new();
    LocalServer? server;

    public Task<ILink> Connect(string host, int port, CancellationToken cancellation) =>
        isElsewhere() ? network.Connect(host, port, cancellation) : Task.Run(() => Server().Connect(host, port, cancellation), cancellation);

    public void Dispose()
    {
        lock (door)
            server?.Dispose();
    }

    // It opens files, for which no frame waits. When that fails the next attempt tries again.
    LocalServer Server()
    {
        lock (door)
            return server ??= new LocalServer(new ServerSettings(dataFolder));
    }
}
