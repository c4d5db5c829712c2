using Microsoft.Data.Sqlite;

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
            try
            {
                return server ??= new LocalServer(settings with { BattlesWait = true });
            }
            catch (Exception e) when (WhatToMend(e) is { } trouble)
            {
                throw new ServerTroubleException(trouble, e);
            }
        }
    }

    static ConnectionPopup? WhatToMend(Exception e) => e switch
    {
        FolderInUseException => ConnectionPopup.FolderInUse,
        NewerStoreException => ConnectionPopup.NewerStore,
        IOException io when FullDisk.IsReasonOf(io) => ConnectionPopup.DiskFull,
        SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_FULL } => ConnectionPopup.DiskFull,
        // Of some of its files SQLite only says that they can't be written.
        SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_IOERR } when Etcetera.GetFreeDiskSpace() == 0 => ConnectionPopup.DiskFull,
        SqliteException or IOException or InvalidDataException or UnauthorizedAccessException => ConnectionPopup.FolderTrouble,
        _ => null,
    };
}

/// <summary>The server inside this program cannot start, and only the player can mend that.</summary>
sealed class ServerTroubleException(ConnectionPopup trouble, Exception inner) : IOException(inner.Message, inner)
{
    public ConnectionPopup Trouble => trouble;
}
