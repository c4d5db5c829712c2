using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vantorel;

/// <summary>
/// Does again in a second file whatever the first has committed, on the disk's thread. Where that fails, play goes on with one, and the second is made anew
/// from it while nobody waits.
/// </summary>
sealed class SecondStore(StoreFiles files)
{
    /// <summary>Bytes that a new one leaves to those who play meanwhile.</summary>
    const long LeftFree = 8 << 20;

    /// <summary>Milliseconds between two tries to write there, two copies and two looks at both files, and for which another program may lock it.</summary>
    const long BetweenTries = 1000, BetweenCopies = 60_000, BetweenLooks = 60 * BetweenCopies, LongestLock = 5 * BetweenTries;

    /// <summary>So many changes wait for a disk without room, since a new file would need much more.</summary>
    const int MostWaiting = 1000;

    /// <summary>So many commits are done again while answers wait. After a copy there may be more.</summary>
    const int MostAtOnce = 100;

    readonly List<Commit> waiting = [];
    Statements? store;
    Task? copying;
    Task<(string? First, string? Second)>? looking;
    long number, next, troubleSince, nextLook = Environment.TickCount64 + BetweenLooks;
    string? trouble;

    string Fresh => files.Second + ".new";

    /// <summary>All that was committed is on the disk here, too.</summary>
    public bool IsEqual => store != null && waiting.Count == 0;

    /// <summary>There is something to do for it even if nothing new is committed.</summary>
    public bool IsWaiting => copying is { IsCompleted: true } || looking is { IsCompleted: true }
        || copying == null && (store == null || waiting.Count > 0) && Environment.TickCount64 >= next;

    /// <summary>Nobody plays yet, so whoever comes finds both.</summary>
    /// <param name="isEqual">The second one is as it should be.</param>
    public void Begin(bool isEqual) => Try(() =>
    {
        if (!isEqual || IsLocked())
        {
            Copy();
            PutInPlace();
        }
        Open();
    });

    /// <param name="commit">What the first one has just committed, if anything.</param>
    public void Take(Commit? commit) => Try(() =>
    {
        if (commit != null && (store != null || copying != null))
            waiting.Add(commit);
        if (copying is { IsCompleted: true } copied)
        {
            copying = null;
            copied.GetAwaiter().GetResult();
            PutInPlace();
            Open();
        }
        if (store != null)
        {
            CatchUp(store);
            Tell(null);
            LookNowAndThen();
        }
        else if (copying == null && Environment.TickCount64 >= next)
            copying = Task.Run(Copy);
    });

    /// <summary>To be called when nobody waits.</summary>
    public void Fold() => Try(() =>
    {
        if (store != null)
            StoreFiles.Fold(files.Second);
    });

    /// <summary>Lets go of the file, so that it can take the place of the first. To be called while the disk has nothing to do.</summary>
    /// <returns>False where it lacks something.</returns>
    public bool TryLeave()
    {
        Take(null);
        if (!IsEqual)
            return false;
        store!.Dispose();
        (store, looking, next) = (null, null, 0);
        return true;
    }

    public void Dispose()
    {
        if (copying != null)
            Task.WaitAny(copying);
        // What has had to wait has its last chance.
        if (store != null || copying != null)
            Take(null);
        if (looking != null)
            Task.WaitAny(looking);
        store?.Dispose();
    }

    // By another program. It may have locked the first, too, which needs somebody to take its place.
    bool IsLocked()
    {
        using var store = new Statements(StoreFiles.Connect(files.Second));
        try
        {
            store.Begin();
            return false;
        }
        catch (SqliteException)
        {
            return true;
        }
    }

    void CatchUp(Statements store)
    {
        // A new one already has the first of them.
        waiting.RemoveAll(commit => commit.Number <= number);
        if (waiting.Count == 0)
            return;
        var next = waiting.GetRange(0, Math.Min(waiting.Count, MostAtOnce));
        store.Begin();
        foreach (var change in next.SelectMany(static commit => commit.Changes))
            if (store.Execute(change.Sql, change.Values) != change.Records)
                throw new InvalidDataException("it differs from the first");
        store.Commit(next[^1]);
        StoreFiles.Flush(files.Second);
        number = next[^1].Number;
        waiting.RemoveRange(0, next.Count);
    }

    // Where nobody reads, a damage can lie for weeks, until the other file has one, too.
    void LookNowAndThen()
    {
        if (looking is { IsCompleted: true } looked)
        {
            looking = null;
            (files.Fault, var fault) = looked.GetAwaiter().GetResult();
            if (fault != null)
                throw new InvalidDataException(fault);
        }
        else if (looking == null && Environment.TickCount64 >= nextLook)
        {
            nextLook = Environment.TickCount64 + BetweenLooks;
            looking = Task.Run(() => (Sqlite.FaultOf(files.First), Sqlite.FaultOf(files.Second)));
        }
    }

    void Copy()
    {
        WholeFile.Discard(Fresh);
        FindRoom();
        using var made = Sqlite.Open(Fresh, Sqlite.Unshared, SqliteOpenMode.ReadWriteCreate);
        using (var first = Sqlite.Look(files.First))
            first.BackupDatabase(made);
        if (made.Ask("PRAGMA integrity_check(1)") is not "ok" and var fault)
            throw new InvalidDataException($"{Path.GetFileName(files.First)} is damaged itself: {fault}");
        // To SQLite a wrong letter is no fault. Whoever is away must not lose the good world in the old file to it.
        made.CreateFunction("old_world", (int account) => files.WorldInSecond(account));
        made.Ask("UPDATE accounts SET world = COALESCE(old_world(id), world) WHERE NOT json_valid(world)");
        files.ClearSecond();
    }

    void PutInPlace()
    {
        // The old log would ruin the new file. It goes last, or else the next start would miss it.
        File.Delete(files.Second + "-shm");
        File.Delete(files.Second + "-wal");
        WholeFile.Replace(files.Second, by: Fresh);
    }

    void Open()
    {
        number = StoreFiles.NumberOf(files.Second);
        store = new(StoreFiles.Connect(files.Second));
    }

    void FindRoom()
    {
        long room;
        try
        {
            room = new DriveInfo(Path.GetDirectoryName(Path.GetFullPath(files.First))!).AvailableFreeSpace;
        }
        catch (ArgumentException)
        {
            // Windows knows no drive of a folder that lies on another machine.
            return;
        }
        var size = new[] { files.First, files.First + "-wal" }.Sum(static file => File.Exists(file) ? new FileInfo(file).Length : 0);
        if (room < size + LeftFree)
            throw new IOException("there is no room for it");
    }

    void Try(Action action)
    {
        try
        {
            action();
        }
        // Whatever it is, play goes on.
        catch (Exception e)
        {
            Tell(e.Message);
            if (store != null && e is SqliteException { SqliteErrorCode: var code }
                && (code == raw.SQLITE_FULL && waiting.Sum(static commit => commit.Changes.Count) < MostWaiting
                    || code == raw.SQLITE_BUSY && Environment.TickCount64 < troubleSince + LongestLock))
            {
                store.RollBack();
                next = Environment.TickCount64 + BetweenTries;
                return;
            }
            // One that was in use until now is made anew at once.
            next = store != null ? 0 : Environment.TickCount64 + BetweenCopies;
            store?.Abandon();
            store = null;
            waiting.Clear();
            WholeFile.Discard(Fresh);
        }
    }

    void Tell(string? fault)
    {
        if (trouble == null)
            troubleSince = Environment.TickCount64;
        if (fault != null && fault != trouble)
            wzLog.Warn(this, $"Play goes on without {Path.GetFileName(files.Second)} until it is made anew: {Sqlite.OneLine(fault)}.");
        else if (fault == null && trouble != null)
            wzLog.Warn(this, "There are two equal stores again.");
        trouble = fault;
    }
}
