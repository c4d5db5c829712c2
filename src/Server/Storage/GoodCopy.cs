using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>The last good copy of the store. It is made anew while play goes on, and only a whole one takes its place.</summary>
sealed class GoodCopy(string database, string copy)
{
    /// <summary>Bytes that are left to those who play meanwhile. Where there is less room, the old copy has to do.</summary>
    const long LeftFree = 8 << 20;

    /// <summary>Between the copies, in milliseconds. A young world changes fast and is copied in no time, so each pause is twice as long as the last.</summary>
    const long FirstPause = 60_000, LongestPause = 60 * FirstPause;

    readonly string fresh = copy + ".new";
    long next, pause = FirstPause;
    string? trouble;
    bool isClosed;

    /// <summary>Held while the store's file or its copy is exchanged.</summary>
    public Lock Exchanging { get; } = new();

    /// <summary>Why the store itself has to be mended: nobody else reads all of it while it is open. Null as long as it seems whole.</summary>
    public string? FaultOfStore { get; private set; }

    /// <summary>Removes what a copy that broke off has left.</summary>
    public void Clear()
    {
        WholeFile.Discard(fresh);
        WholeFile.Discard(fresh + "-journal");
    }

    /// <summary>There is another store now, which wants a copy soon.</summary>
    public void Hurry() => (next, FaultOfStore) = (0, null);

    /// <summary>To be called with each commit. Nobody waits for the copy.</summary>
    public void KeepNowAndThen()
    {
        if (Environment.TickCount64 < next)
            return;
        next = Environment.TickCount64 + pause;
        _ = Task.Run(Keep);
    }

    /// <summary>Replaces the copy. Where that fails, the old one stays, and nothing else.</summary>
    public void Keep()
    {
        lock (Exchanging)
            // It may get its turn only when the folder belongs to another server already.
            if (!isClosed)
                TryKeep();
    }

    public void Close()
    {
        lock (Exchanging)
            isClosed = true;
    }

    /// <summary>Fails where there is not enough for another file like the store's.</summary>
    public void FindRoom()
    {
        long room;
        try
        {
            room = new DriveInfo(Path.GetDirectoryName(Path.GetFullPath(database))!).AvailableFreeSpace;
        }
        catch (ArgumentException)
        {
            // Windows knows no drive of a folder that lies on another machine.
            return;
        }
        var size = new[] { database, database + "-wal" }.Sum(file => File.Exists(file) ? new FileInfo(file).Length : 0);
        if (room < size + LeftFree)
            throw new IOException("there is no room for it");
    }

    /// <summary>An account's world as it was then; null where there is none that makes sense.</summary>
    public string? WorldOf(int account)
    {
        try
        {
            using var store = File.Exists(copy) ? Sqlite.Look(copy) : null;
            return store?.Ask($"SELECT world FROM accounts WHERE id = {account} AND json_valid(world)") as string;
        }
        catch (SqliteException)
        {
            return null;
        }
    }

    /// <summary>Whether anybody could play with that store.</summary>
    public static bool IsWhole(string file) => File.Exists(file) && Sqlite.FaultOf(file) == null;

    void TryKeep()
    {
        try
        {
            Make();
            WholeFile.Replace(copy, by: fresh);
            (pause, trouble) = (Math.Min(pause * 2, LongestPause), null);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or SqliteException)
        {
            if (trouble != e.Message)
                wzLog.Error(this, $"The store has no fresh copy: {e.Message}");
            (trouble, next) = (e.Message, Environment.TickCount64 + FirstPause);
            Clear();
        }
    }

    void Make()
    {
        Clear();
        FindRoom();
        FaultOfStore = Sqlite.FaultOf(database);
        if (FaultOfStore != null)
            throw new IOException("it is damaged itself");
        using (var store = Sqlite.Open(database))
        using (var command = store.CreateCommand())
        {
            command.CommandText = "VACUUM INTO $file";
            command.Parameters.AddWithValue("$file", fresh);
            command.ExecuteNonQuery();
        }
        KeepWorlds();
    }

    // Whose world is damaged needs the one in the old copy when they come.
    void KeepWorlds()
    {
        using var made = Sqlite.Open(fresh, Sqlite.Unshared);
        if (made.Ask("SELECT 1 FROM accounts WHERE NOT json_valid(world)") == null || !IsWhole(copy))
            return;
        made.Ask($"ATTACH '{copy.Replace("'", "''")}' AS good");
        made.Ask("UPDATE accounts SET world = g.world FROM good.accounts g "
            + "WHERE g.id = accounts.id AND NOT json_valid(accounts.world) AND json_valid(g.world)");
    }
}
