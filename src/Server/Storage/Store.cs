using System.Globalization;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vantorel;

/// <summary>
/// All that must outlive the server, for its one thread. Whatever is written stands in an open transaction at once: constraints speak up there
/// and then, and whoever reads sees it. Only the commit waits until the disk has time, and answers wait for the disk. Where the first file fails, the second
/// takes its place, and nobody notices.
/// </summary>
sealed class Store : IDisposable
{
    const long RetryAfter = 1000, LongestGathering = 100; // milliseconds

    readonly StoreFiles files;
    readonly SecondStore second;
    readonly Disk disk;
    readonly Stack<int> units = []; // where in what was written each of the open ones has begun
    readonly List<Action<bool>> waiting = [];
    readonly HashSet<string> damaged = []; // what the log has told of already
    List<Commit.Change> written = []; // since the last commit, to write it again when that fails
    Statements store;
    long nextCommit, number;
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
            store.Execute("SAVEPOINT unit");
        });
        var (before, done) = (written.Count, false);
        units.Push(before);
        try
        {
            return done = work();
        }
        finally
        {
            units.Pop();
            if (!done)
                written.RemoveRange(before, written.Count - before);
            // One that the disk has ended begins anew with what is left.
            if (store.IsInTransaction)
                store.Execute(done ? "RELEASE unit" : "ROLLBACK TO unit; RELEASE unit");
        }
    }

    /// <summary>Calls back when everything that was written so far is on the disk; with false when it can't get there now.</summary>
    public void WhenSaved(Action<bool> then) => waiting.Add(then);

    /// <summary>To be called after each piece of work. Commits if the disk has time; while more work waits, what no answer needs is gathered first.</summary>
    public void Commit(bool isMore = false)
    {
        if (Trouble != null && Environment.TickCount64 < nextCommit)
            GiveUpWaiting();
        else if (!disk.IsBusy && (!isMore || waiting.Count > 0 || Environment.TickCount64 >= nextCommit))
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
        // What is open keeps the log from beginning anew.
        if (files.LogIsFolded)
            store.RollBack();
        files.LogIsFolded = false;
        try
        {
            Committing?.Invoke();
            var commit = written.Count == 0 ? null : new Commit(Math.Max(number + 1, DateTime.UtcNow.Ticks), number, written);
            if (commit != null)
            {
                Do(() =>
                {
                    Begin();
                    store.Commit(commit);
                });
                (number, written) = (commit.Number, []);
            }
            if (commit != null || waiting.Count > 0 || second.IsWaiting)
                disk.Take(commit, [.. waiting]);
            waiting.Clear();
            // From here on no other program can write, so no command fails halfway because one does.
            Do(Begin);
            if (Trouble != null)
                wzLog.Warn(this, "Everything can be saved again.");
            (Trouble, nextCommit) = (null, Environment.TickCount64 + LongestGathering);
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            if (Trouble == null)
                wzLog.Error(this, $"Nothing can be saved: {e.Message.TrimEnd('.')}. It is tried again every second.");
            (Trouble, nextCommit) = (e.Message, Environment.TickCount64 + RetryAfter);
            GiveUpWaiting();
        }
    }

    void GiveUpWaiting()
    {
        waiting.ForEach(static then => then(false));
        waiting.Clear();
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

    void Do(Action work) => Do(() =>
    {
        work();
        return true;
    });

    T Do<T>(Func<T> work)
    {
        // Who asks for more while they read begin all of it anew.
        if (isWithin)
            return work();
        isWithin = true;
        try
        {
            while (true)
                try
                {
                    return work();
                }
                catch (SqliteException e) when (e.TellsOfStore())
                {
                    // A disk without room has none for the other file, either.
                    if (e.SqliteErrorCode != raw.SQLITE_FULL && TryExchange(e.Message))
                        continue;
                    // Of all else the next commit tells.
                    if (e.TellsOfDamage() && damaged.Add(e.Message))
                        wzLog.Error(this, $"{Path.GetFileName(files.First)} fails, and nothing can take its place now: {e.Message}");
                    // SQLite would refuse all that others write.
                    store.RollBack();
                    throw;
                }
        }
        finally
        {
            isWithin = false;
        }
    }

    bool TryExchange(string fault)
    {
        disk.Finish();
        if (!second.TryLeave() || files.TryExchange(number) is not { } next)
            return false;
        wzLog.Warn(this, $"{Path.GetFileName(files.Second)} fails ({Sqlite.OneLine(fault)}): {Path.GetFileName(files.First)} takes its place.");
        store.Abandon();
        store = new(next);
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
                WriteAgain(written[i]);
        }
    }

    void WriteAgain(Commit.Change change)
    {
        try
        {
            store.Execute(change.Sql, change.Values);
        }
        catch (SqliteException e) when (e.SqliteErrorCode == raw.SQLITE_CONSTRAINT)
        {
            // Somebody has edited one of the files. Without this one, all others can be saved.
            wzLog.Error(this, $"A change is lost, which {Path.GetFileName(files.First)} forbids: {e.Message}");
        }
    }

    // While another program writes, reading goes on.
    void ReadFromNow()
    {
        if (written.Count > 0)
            Begin();
    }
}
