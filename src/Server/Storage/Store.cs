using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>
/// All that must outlive the server, for its one thread. Whatever is written stands in an open transaction at once: constraints speak up there
/// and then, and whoever reads sees it. Only the commit waits until the disk has time, and answers wait for the disk. Where a file is damaged, the second
/// one takes over, and nobody notices.
/// </summary>
sealed class Store : IDisposable
{
    const long RetryAfter = 1000, LongestWait = 3000; // milliseconds

    readonly StoreFiles files;
    readonly SecondStore second;
    readonly Disk disk;
    readonly Stack<int> units = []; // where in what was written each of the open ones has begun
    readonly List<(Action<bool> Then, long Since)> waiting = [];
    readonly HashSet<string> damaged = []; // what the log has told of already
    List<Commit.Change> written = []; // since the last commit, to write it again when that fails
    Statements store;
    long retryAt, number;
    bool isWithin;

    /// <param name="folder">Only one server at a time can use it.</param>
    /// <param name="diskIsFree">Called on another thread when a commit would be welcome.</param>
    public Store(string folder, Action? diskIsFree = null)
    {
        files = new(folder);
        second = new(files);
        try
        {
            var isEqual = files.Choose();
            store = new(files.Open());
            second.Begin(isEqual);
        }
        catch
        {
            store?.Dispose();
            files.Dispose();
            throw;
        }
        disk = new(files, second, diskIsFree ?? (() => { }));
        number = StoreFiles.NumberOf(files.First);
    }

    /// <summary>Why nothing can be saved at the moment; null while all is well. It is tried again until it works.</summary>
    public string? Trouble { get; private set; }

    /// <summary>The last moment before a commit: whoever gathers changes writes them now.</summary>
    public event Action? Committing;

    /// <summary>Fails with a <see cref="SqliteException"/> when the tables forbid it, and has changed nothing then.</summary>
    public void Write(string sql, params object?[] values)
    {
        var records = Do(() =>
        {
            Begin();
            return store.Execute(sql, values);
        });
        written.Add(new(sql, values, records));
    }

    /// <summary>The first that is found. A row that can't be understood is as good as none.</summary>
    public T? Find<T>(string sql, Func<SqliteDataReader, T> convert, params object?[] values) => Do(() =>
    {
        ReadFromNow();
        using var row = store.Prepare(sql, values).ExecuteReader();
        var found = default(T);
        if (row.Read())
            Read(sql, row, () => found = convert(row));
        return found;
    });

    /// <summary>All but those that can't be understood: one damaged row must not cost anybody the others.</summary>
    public List<T> List<T>(string sql, Func<SqliteDataReader, T> convert, params object?[] values) => Do(() =>
    {
        ReadFromNow();
        var found = new List<T>();
        using var row = store.Prepare(sql, values).ExecuteReader();
        while (row.Read())
            Read(sql, row, () => found.Add(convert(row)));
        return found;
    });

    /// <summary>For an account whose world makes no sense: the one in the second file, if that is any better.</summary>
    public string? WorldInSecond(int account) => files.WorldInSecond(account);

    /// <summary>The next of a row of numbers, of which none comes again, whatever becomes of the thing that has it.</summary>
    /// <param name="row">The fact that holds the newest.</param>
    /// <param name="highest">Asks the things themselves: after a damage, either may be older than the other.</param>
    public int NextNumber(string row, string highest)
    {
        var newest = Find("SELECT value FROM facts WHERE name = $0", found => int.Parse(found.GetString(0), CultureInfo.InvariantCulture), row);
        var next = 1 + Math.Max(newest, Find(highest, found => found.IsDBNull(0) ? 0 : found.GetInt32(0)));
        Write("INSERT OR REPLACE INTO facts VALUES ($0, $1)", row, next.ToString(CultureInfo.InvariantCulture));
        return next;
    }

    /// <summary>Keeps all that is written meanwhile, or nothing of it when the work answers false or fails.</summary>
    public bool InOne(Func<bool> work)
    {
        Do(() =>
        {
            Begin();
            return store.Execute("SAVEPOINT unit");
        });
        var (before, done) = (written.Count, false);
        units.Push(before);
        try
        {
            return done = work();
        }
        finally
        {
            Begin();
            if (!done)
            {
                store.Execute("ROLLBACK TO unit");
                written.RemoveRange(before, written.Count - before);
            }
            store.Execute("RELEASE unit");
            units.Pop();
        }
    }

    /// <summary>Calls back, on another thread, when everything that was written so far is on the disk; with false when that takes too long.</summary>
    public void WhenSaved(Action<bool> then) => waiting.Add((then, Environment.TickCount64));

    /// <summary>To be called whenever the server's thread has done something. Commits if the disk has time.</summary>
    public void Commit()
    {
        if (Trouble != null && Environment.TickCount64 < retryAt)
            GiveUpWaiting();
        else if (!disk.IsBusy)
            CommitNow();
    }

    /// <summary>Writes what is left.</summary>
    public void Dispose()
    {
        disk.Finish();
        CommitNow();
        if (Trouble != null)
            wzLog.Error(this, $"The last changes of {written.Count} records are lost: {Trouble}.");
        disk.Dispose();
        second.Dispose();
        store.Dispose();
        files.Dispose();
    }

    void CommitNow()
    {
        if (files.Fault is { } fault)
            TryExchange(fault);
        files.Fault = null;
        if (!TryCommit(out var commit) && commit == null)
        {
            GiveUpWaiting();
            return;
        }
        if (commit == null && waiting.Count == 0 && !second.IsWaiting)
            return;
        disk.Take(commit, [.. waiting.Select(w => w.Then)]);
        waiting.Clear();
    }

    /// <param name="commit">None if there was nothing to write.</param>
    bool TryCommit(out Commit? commit)
    {
        commit = null;
        try
        {
            Committing?.Invoke();
            if (written.Count > 0)
            {
                var next = Math.Max(number + 1, DateTime.UtcNow.Ticks);
                Do(() =>
                {
                    Begin();
                    store.Commit(next);
                    return true;
                });
                (commit, number, written) = (new(next, written), next, []);
                if (files.LogIsLong)
                    ShortenLog();
            }
            else if (files.LogIsFolded)
                store.RollBack();
            files.LogIsFolded = false;
            // From here on no other program can write, so no command fails halfway because one does.
            Begin();
            if (Trouble != null)
                wzLog.Warn(this, "Everything can be saved again.");
            Trouble = null;
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            if (Trouble == null)
                wzLog.Error(this, $"Nothing can be saved: {e.Message.TrimEnd('.')}. It is tried again every second.");
            (Trouble, retryAt) = (e.Message, Environment.TickCount64 + RetryAfter);
        }
        return Trouble == null;
    }

    void ShortenLog()
    {
        try
        {
            store.Execute("PRAGMA wal_checkpoint(TRUNCATE)");
        }
        catch (SqliteException e)
        {
            // What stands in the log is as safe there.
            wzLog.Warn(this, $"The store's log can't be shortened yet: {e.Message}");
        }
    }

    void GiveUpWaiting()
    {
        var late = waiting.FindAll(w => Environment.TickCount64 - w.Since > LongestWait);
        waiting.RemoveAll(late.Contains);
        foreach (var (then, _) in late)
            then(false);
    }

    void Read(string sql, SqliteDataReader row, Action convert)
    {
        try
        {
            convert();
        }
        catch (Exception e) when (e is not SqliteException)
        {
            // Other first columns than numbers may be secrets.
            var table = sql[(sql.IndexOf("FROM ", StringComparison.Ordinal) + 5)..].Split((char[])[' ', '\n'], count: 2)[0];
            var name = row.GetValue(0) is long number ? $"Row {number} of {table}" : $"A row of {table}";
            if (damaged.Add(name))
                wzLog.Error(this, $"{name} is damaged and left out: {e.GetType().Name}");
        }
    }

    T Do<T>(Func<T> work)
    {
        // Who asks for more while they read begin all of it anew.
        if (isWithin)
            return work();
        isWithin = true;
        try
        {
            return work();
        }
        catch (SqliteException e) when (e.TellsOfDamage())
        {
            if (TryExchange(e.Message))
                return work();
            // SQLite would refuse all that others write.
            store.RollBack();
            throw;
        }
        finally
        {
            isWithin = false;
        }
    }

    bool TryExchange(string fault)
    {
        disk.Finish();
        if (!second.TryLeave())
            return false;
        wzLog.Warn(this, $"{Path.GetFileName(files.First)} is damaged ({Sqlite.OneLine(fault)}): {Path.GetFileName(files.Second)} takes its place.");
        var next = new Statements(files.Exchange());
        store.Abandon();
        store = next;
        return true;
    }

    // What was written since the last commit goes with a failed one, and with a damaged file: whoever reads must find it all the same.
    void Begin()
    {
        if (store.IsInTransaction)
            return;
        store.Begin();
        for (var i = 0; i <= written.Count; i++)
        {
            foreach (var _ in units.Where(start => start == i))
                store.Execute("SAVEPOINT unit");
            if (i < written.Count)
                store.Execute(written[i].Sql, written[i].Values);
        }
    }

    // While another program writes, reading goes on.
    void ReadFromNow()
    {
        if (written.Count > 0)
            Begin();
    }
}
