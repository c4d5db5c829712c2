using System.Globalization;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vantorel;

/// <summary>
/// All that must outlive the server, for its one thread. Whatever is written stands in an open transaction at once: constraints speak up there
/// and then, and whoever reads sees it. Only the commit waits until the disk has time, and answers wait for the disk. Whoever meets a damaged place
/// only waits until the file is mended.
/// </summary>
sealed class Store : IDisposable
{
    const long RetryAfter = 1000, LongestWait = 3000, BetweenMendings = 60_000; // milliseconds

    readonly StoreFile file;
    readonly Disk disk;
    readonly Dictionary<string, SqliteCommand> prepared = [];
    readonly List<(string Sql, object?[] Values)> written = []; // since the last commit, to write it again when that fails
    readonly Stack<int> units = []; // where in it each of the open ones has begun
    readonly List<(Action<bool> Then, long Since)> waiting = [];
    readonly HashSet<string> damaged = []; // what the log has told of already
    SqliteConnection? connection; // none until the next statement, after a mending
    long retryAt, nextMending, savedAt;
    bool isMended, isWithin;

    /// <param name="folder">Only one server at a time can use it.</param>
    /// <param name="diskIsFree">Called on another thread when a commit would be welcome.</param>
    public Store(string folder, Action? diskIsFree = null)
    {
        file = new(folder);
        try
        {
            connection = file.Open();
        }
        catch
        {
            file.Dispose();
            throw;
        }
        disk = new(file, diskIsFree ?? (() => { }));
        savedAt = Find("SELECT CAST(value AS INTEGER) FROM facts WHERE name = $0", row => row.GetInt64(0), StoreFile.SavedAtFact);
    }

    /// <summary>Why nothing can be saved at the moment; null while all is well. It is tried again until it works.</summary>
    public string? Trouble { get; private set; }

    /// <summary>The last moment before a commit: whoever gathers changes writes them now.</summary>
    public event Action? Committing;

    /// <summary>
    /// The file was damaged while the server ran. What could no longer be read there is as old as the last copy, so whoever knows better writes it now.
    /// </summary>
    public event Action? Mended;

    /// <summary>Fails with a <see cref="SqliteException"/> when the tables forbid it, and has changed nothing then.</summary>
    public void Write(string sql, params object?[] values)
    {
        Do(() =>
        {
            Begin();
            return Execute(sql, values);
        });
        written.Add((sql, values));
    }

    /// <summary>The first that is found. A row that can't be understood is as good as none.</summary>
    public T? Find<T>(string sql, Func<SqliteDataReader, T> convert, params object?[] values) => Do(() =>
    {
        ReadFromNow();
        using var row = Prepare(sql, values).ExecuteReader();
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
        using var row = Prepare(sql, values).ExecuteReader();
        while (row.Read())
            Read(sql, row, () => found.Add(convert(row)));
        return found;
    });

    /// <summary>For an account whose world makes no sense: the one that the last good copy has, if that is any better.</summary>
    public string? WorldInCopy(int account) => file.Copy.WorldOf(account);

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
            return Execute("SAVEPOINT unit");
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
                Execute("ROLLBACK TO unit");
                written.RemoveRange(before, written.Count - before);
            }
            Execute("RELEASE unit");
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

    /// <summary>Writes what is left, and a copy of all.</summary>
    public void Dispose()
    {
        disk.Finish();
        CommitNow();
        if (Trouble != null)
            wzLog.Error(this, $"The last changes of {written.Count} records are lost: {Trouble}.");
        disk.Dispose();
        Close();
        if (Trouble == null)
            file.Copy.Keep();
        file.Dispose();
    }

    // SQLite itself ends it when the disk refuses something.
    bool IsInTransaction => connection != null && raw.sqlite3_get_autocommit(connection.Handle) == 0;

    void CommitNow()
    {
        if (file.Copy.FaultOfStore is { } fault)
            TryMend(fault);
        if (isMended)
            Mended?.Invoke();
        isMended = false;
        Committing?.Invoke();
        var hasNews = written.Count > 0;
        if ((IsInTransaction || hasNews) && !TryCommit())
        {
            GiveUpWaiting();
            return;
        }
        if (Trouble != null)
            wzLog.Warn(this, "Everything can be saved again.");
        Trouble = null;
        written.Clear();
        if (file.LogIsLong)
            ShortenLog();
        if (!hasNews && waiting.Count == 0)
            return;
        disk.Take(hasNews, [.. waiting.Select(w => w.Then)]);
        waiting.Clear();
    }

    bool TryCommit()
    {
        try
        {
            return Do(() =>
            {
                Begin();
                savedAt = Math.Max(savedAt + 1, DateTime.UtcNow.Ticks);
                if (written.Count > 0)
                    Execute("INSERT OR REPLACE INTO facts VALUES ($0, $1)", StoreFile.SavedAtFact, $"{savedAt}");
                Execute("COMMIT");
                return true;
            });
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            if (Trouble == null)
                wzLog.Error(this, $"Nothing can be saved: {e.Message.TrimEnd('.')}. It is tried again every second.");
            (Trouble, retryAt) = (e.Message, Environment.TickCount64 + RetryAfter);
            return false;
        }
    }

    void ShortenLog()
    {
        try
        {
            Execute("PRAGMA wal_checkpoint(TRUNCATE)");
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

    // Whoever meets a damaged place only waits until it is mended.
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
            if (!TryMend(e.Message))
                throw;
            return work();
        }
        finally
        {
            isWithin = false;
        }
    }

    bool TryMend(string fault)
    {
        // A disk that damages everything at once is beyond help.
        if (Environment.TickCount64 < nextMending)
            return false;
        nextMending = Environment.TickCount64 + BetweenMendings;
        try
        {
            disk.Finish();
            file.MendInPlay(fault, Close);
            return isMended = true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException or SqliteException)
        {
            wzLog.Error(this, $"The store is damaged ({fault.TrimEnd('.')}) and can't be mended now: {e.Message}");
            return false;
        }
    }

    void Close()
    {
        foreach (var command in prepared.Values)
            command.Dispose();
        prepared.Clear();
        connection?.Dispose();
        connection = null;
    }

    // What was written since the last commit goes with a failed one, and with a damaged file: whoever reads must find it all the same.
    void Begin()
    {
        if (IsInTransaction)
            return;
        Execute("BEGIN");
        for (var i = 0; i <= written.Count; i++)
        {
            foreach (var _ in units.Where(start => start == i))
                Execute("SAVEPOINT unit");
            if (i < written.Count)
                WriteAgain(written[i].Sql, written[i].Values);
        }
    }

    void WriteAgain(string sql, object?[] values)
    {
        try
        {
            Execute(sql, values);
        }
        catch (SqliteException e) when (e.SqliteErrorCode == raw.SQLITE_CONSTRAINT)
        {
            // Of what a damage has cost, something older may be back.
            wzLog.Error(this, $"A change is lost, which the mended store forbids: {e.Message}");
        }
    }

    void ReadFromNow()
    {
        if (written.Count > 0)
            Begin();
    }

    int Execute(string sql, params object?[] values) => Prepare(sql, values).ExecuteNonQuery();

    // Values are $0, $1 and so on.
    SqliteCommand Prepare(string sql, object?[] values)
    {
        if (!prepared.TryGetValue(sql, out var command))
        {
            prepared[sql] = command = (connection ??= file.Open()).CreateCommand();
            command.CommandText = sql;
            for (var i = 0; i < values.Length; i++)
                command.Parameters.Add(new() { ParameterName = $"${i}" });
        }
        for (var i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i] ?? DBNull.Value;
        return command;
    }
}
