using System.Globalization;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vantorel;

/// <summary>
/// All that must outlive the server, for its one thread. Whatever is written stands in an open transaction at once: constraints speak up there
/// and then, and whoever reads sees it. Only the commit waits until the disk has time, and answers wait for the disk.
/// </summary>
sealed class Store : IDisposable
{
    static readonly TimeSpan RetryAfter = TimeSpan.FromSeconds(1), LongestWait = TimeSpan.FromSeconds(3);

    readonly StoreFile file;
    readonly SqliteConnection connection;
    readonly Disk disk;
    readonly Dictionary<string, SqliteCommand> prepared = [];
    readonly List<(string Sql, object?[] Values)> written = []; // since the last commit, to write it again when that fails
    readonly List<(Action<bool> Then, DateTime Since)> waiting = [];
    readonly HashSet<string> damaged = []; // what the log has told of already
    DateTime retryAt;
    bool isOpen; // the transaction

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
    }

    /// <summary>Why nothing can be saved at the moment; null while all is well. It is tried again until it works.</summary>
    public string? Trouble { get; private set; }

    /// <summary>The last moment before a commit: whoever gathers changes writes them now.</summary>
    public event Action? Committing;

    /// <summary>Fails with a <see cref="SqliteException"/> when the tables forbid it, and has changed nothing then.</summary>
    public void Write(string sql, params object?[] values)
    {
        Begin();
        Execute(sql, values);
        written.Add((sql, values));
    }

    /// <summary>The first that is found. A row that can't be understood is as good as none.</summary>
    public T? Find<T>(string sql, Func<SqliteDataReader, T> convert, params object?[] values)
    {
        ReadFromNow();
        using var row = Prepare(sql, values).ExecuteReader();
        var found = default(T);
        if (row.Read())
            Read(sql, row, () => found = convert(row));
        return found;
    }

    /// <summary>All but those that can't be understood: one damaged row must not cost anybody the others.</summary>
    public List<T> List<T>(string sql, Func<SqliteDataReader, T> convert, params object?[] values)
    {
        ReadFromNow();
        var found = new List<T>();
        using var row = Prepare(sql, values).ExecuteReader();
        while (row.Read())
            Read(sql, row, () => found.Add(convert(row)));
        return found;
    }

    /// <summary>The next of a row of numbers, of which none comes again, whatever becomes of the thing that has it.</summary>
    /// <param name="row">The fact that holds the newest.</param>
    /// <param name="highest">Asks the things themselves, in case that the fact is damaged.</param>
    public int NextNumber(string row, string highest)
    {
        var newest = Find("SELECT value FROM facts WHERE name = $0", found => int.Parse(found.GetString(0), CultureInfo.InvariantCulture), row);
        var next = 1 + (newest > 0 ? newest : Find(highest, found => found.IsDBNull(0) ? 0 : found.GetInt32(0)));
        Write("INSERT OR REPLACE INTO facts VALUES ($0, $1)", row, next.ToString(CultureInfo.InvariantCulture));
        return next;
    }

    /// <summary>Keeps all that is written meanwhile, or nothing of it when the work answers false or fails.</summary>
    public bool InOne(Func<bool> work)
    {
        Begin();
        Execute("SAVEPOINT unit");
        var (before, done) = (written.Count, false);
        try
        {
            return done = work();
        }
        finally
        {
            if (!done)
            {
                Execute("ROLLBACK TO unit");
                written.RemoveRange(before, written.Count - before);
            }
            Execute("RELEASE unit");
        }
    }

    /// <summary>Calls back, on another thread, when everything that was written so far is on the disk; with false when that takes too long.</summary>
    public void WhenSaved(Action<bool> then) => waiting.Add((then, DateTime.UtcNow));

    /// <summary>To be called whenever the server's thread has done something. Commits if the disk has time.</summary>
    public void Commit()
    {
        if (Trouble != null && DateTime.UtcNow < retryAt)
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
        foreach (var command in prepared.Values)
            command.Dispose();
        connection.Dispose();
        if (Trouble == null)
            file.KeepCopy();
        file.Dispose();
    }

    void CommitNow()
    {
        Committing?.Invoke();
        var hasNews = written.Count > 0;
        if ((isOpen || hasNews) && !TryCommit())
        {
            GiveUpWaiting();
            return;
        }
        if (Trouble != null)
            wzLog.Warn(this, "Everything can be saved again.");
        Trouble = null;
        written.Clear();
        if (!hasNews && waiting.Count == 0)
            return;
        disk.Take(hasNews, [.. waiting.Select(w => w.Then)]);
        waiting.Clear();
    }

    bool TryCommit()
    {
        try
        {
            Begin();
            if (written.Count > 0)
                Execute("INSERT OR REPLACE INTO facts VALUES ($0, $1)", StoreFile.SavedAtFact, $"{DateTime.UtcNow.Ticks}");
            Execute("COMMIT");
            isOpen = false;
            if (file.LogIsLong)
                Execute("PRAGMA wal_checkpoint(TRUNCATE)");
            return true;
        }
        catch (SqliteException e)
        {
            if (Trouble == null)
                wzLog.Error(this, $"Nothing can be saved: {e.Message.TrimEnd('.')}. It is tried again every second.");
            (Trouble, retryAt) = (e.Message, DateTime.UtcNow + RetryAfter);
            isOpen = raw.sqlite3_get_autocommit(connection.Handle) == 0;
            return false;
        }
    }

    void GiveUpWaiting()
    {
        var late = waiting.FindAll(w => DateTime.UtcNow - w.Since > LongestWait);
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

    // A failed commit has taken back what was written: whoever reads must find it all the same.
    void Begin()
    {
        if (isOpen)
            return;
        Execute("BEGIN");
        isOpen = true;
        foreach (var (sql, values) in written)
            Execute(sql, values);
    }

    void ReadFromNow()
    {
        if (written.Count > 0)
            Begin();
    }

    void Execute(string sql, params object?[] values) => Prepare(sql, values).ExecuteNonQuery();

    // Values are $0, $1 and so on.
    SqliteCommand Prepare(string sql, object?[] values)
    {
        if (!prepared.TryGetValue(sql, out var command))
        {
            prepared[sql] = command = connection.CreateCommand();
            command.CommandText = sql;
            for (var i = 0; i < values.Length; i++)
                command.Parameters.Add(new() { ParameterName = $"${i}" });
        }
        for (var i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i] ?? DBNull.Value;
        return command;
    }
}
