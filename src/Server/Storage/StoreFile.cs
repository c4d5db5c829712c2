using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>
/// The store's file and the last good copy beside it. A file that is damaged or gone is replaced by the copy, or by an empty one where that is no
/// better, with all from the damaged one that can still be read. The log says so in one line.
/// </summary>
sealed class StoreFile : IDisposable
{
    const string DatabaseName = "server.db", CopyName = "server.good.db";

    /// <summary>Under which each commit notes its time, so that it can be told which of two files is newer.</summary>
    public const string SavedAtFact = "saved_at";

    /// <summary>The log of commits is folded into the file when it has grown so large, in bytes.</summary>
    const long LargestLog = 4 << 20;

    /// <summary>Between the copies. A young world changes fast and is copied in no time, so each pause is twice as long as the last.</summary>
    static readonly TimeSpan FirstPause = TimeSpan.FromMinutes(1), LongestPause = TimeSpan.FromHours(1);

    readonly string folder, database, copy;
    readonly FileStream claim;
    readonly Lock copying = new();
    DateTime nextCopy;
    TimeSpan pause = FirstPause;
    bool isClosed;

    /// <param name="folder">Only one server at a time can use it.</param>
    public StoreFile(string folder)
    {
        this.folder = folder;
        (database, copy) = (Path.Combine(folder, DatabaseName), Path.Combine(folder, CopyName));
        claim = SoleUse.TryClaim(Path.Combine(folder, "server.lock")) ?? throw new FolderInUseException(folder);
    }

    /// <summary>Checks the file, mends it if need be, and brings it to the newest version.</summary>
    public SqliteConnection Open()
    {
        var hasCopy = File.Exists(copy);
        if (hasCopy && (!File.Exists(database) || new FileInfo(database).Length == 0))
            return Restore("is missing");
        // Asked first: whoever opens the file loses what stands behind the damage. It may fit together no longer, so it is checked in full.
        var isCut = CommitLog.IsCut(database + "-wal");
        SqliteConnection? connection = null;
        try
        {
            connection = ConnectFirst(database);
            if (Ask(connection, isCut ? "PRAGMA integrity_check(1)" : "PRAGMA quick_check(1)") is not "ok" and var fault)
                throw new InvalidDataException($"{fault}");
            if (hasCopy && IsEmpty(connection))
                throw new InvalidDataException("it is empty");
            if (isCut && IsWhole(copy) && SavedAt(copy) > SavedAt(database))
                throw new InvalidDataException("its newest commits are lost");
            Migrations.Run(connection);
            MendWorlds(connection);
        }
        catch (Exception e) when (e is InvalidDataException or SqliteException { SqliteErrorCode: SqliteErrors.Corrupt or SqliteErrors.NotADatabase })
        {
            connection?.Dispose();
            return Restore($"is damaged ({e.Message.ReplaceLineEndings(" ")})", isOlder: isCut && SavedAt(copy) > SavedAt(database));
        }
        catch
        {
            connection?.Dispose();
            throw;
        }
        if (isCut)
            wzLog.Warn(this, $"The log of commits beside {DatabaseName} is damaged. What was done last may be lost.");
        return connection;
    }

    /// <summary>The log of commits has grown in spite of all folding. Only the server's thread can begin it anew.</summary>
    public bool LogIsLong { get; private set; }

    /// <summary>Waits until all commits are on the disk. May run beside the server's thread while that does not commit.</summary>
    public void Flush()
    {
        if (DateTime.UtcNow >= nextCopy)
        {
            nextCopy = DateTime.UtcNow + pause;
            pause = pause * 2 < LongestPause ? pause * 2 : LongestPause;
            _ = Task.Run(KeepCopy);
        }
        var log = database + "-wal";
        using (var handle = File.OpenHandle(log, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete))
        {
            RandomAccess.FlushToDisk(handle);
            var length = RandomAccess.GetLength(handle);
            LogIsLong = length > 16 * LargestLog;
            if (length < LargestLog)
                return;
        }
        try
        {
            using var connection = Connect(database);
            Ask(connection, "PRAGMA wal_checkpoint(PASSIVE)");
        }
        catch (SqliteException e)
        {
            // The log holds everything, and is folded the next time.
            wzLog.Warn(this, $"The store's log can't be folded yet: {e.Message}");
        }
    }

    /// <summary>Replaces the copy. Reading every page, it fails on a damaged file and leaves the old copy alone.</summary>
    public void KeepCopy()
    {
        lock (copying)
            // The hourly copy may get its turn only when the folder belongs to another server already.
            if (!isClosed)
                Copy();
    }

    void Copy()
    {
        var fresh = copy + ".new";
        try
        {
            File.Delete(fresh);
            using (var connection = Connect(database))
            using (var command = connection.CreateCommand())
            {
                if (IsEmpty(connection))
                    throw new IOException($"{DatabaseName} is empty");
                command.CommandText = "VACUUM INTO $file";
                command.Parameters.AddWithValue("$file", fresh);
                command.ExecuteNonQuery();
            }
            using (var handle = File.OpenHandle(fresh, FileMode.Open, FileAccess.ReadWrite))
                RandomAccess.FlushToDisk(handle);
            WholeFile.Hide(fresh);
            File.Move(fresh, copy, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or SqliteException)
        {
            wzLog.Error(this, $"The store has no fresh copy: {e.Message}");
        }
    }

    public void Dispose()
    {
        lock (copying)
            isClosed = true;
        claim.Dispose();
    }

    // Before anybody has it open: closing it would take the locks from all who have. The log beside it takes over its rights.
    static SqliteConnection ConnectFirst(string file)
    {
        File.Open(file, FileMode.OpenOrCreate).Dispose();
        // It holds the key that all players share.
        WholeFile.Hide(file);
        return Connect(file);
    }

    // It makes none: where a store has vanished, an empty one would pass for it, and its copy for the good one.
    static SqliteConnection Connect(string file)
    {
        var source = new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = 5, Mode = SqliteOpenMode.ReadWrite };
        var connection = new SqliteConnection(source.ToString());
        try
        {
            connection.Open();
            // Commits reach the log at once and the disk with the next flush; a transaction stays in memory until then.
            Ask(connection, "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 0; "
                + "PRAGMA cache_spill = OFF; PRAGMA temp_store = MEMORY");
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    // One damaged player must not cost the others what they have done since the copy.
    void MendWorlds(SqliteConnection connection)
    {
        if (Ask(connection, "SELECT GROUP_CONCAT(id) FROM accounts WHERE NOT json_valid(world)") is not string damaged)
            return;
        var mended = 0L;
        if (File.Exists(copy))
        {
            Ask(connection, $"ATTACH '{copy.Replace("'", "''")}' AS good");
            Ask(connection, "UPDATE accounts SET world = g.world FROM good.accounts g "
                + "WHERE g.id = accounts.id AND NOT json_valid(accounts.world) AND json_valid(g.world)");
            mended = (long)Ask(connection, "SELECT changes()")!;
            Ask(connection, "DETACH good");
        }
        wzLog.Warn(this, $"The worlds of accounts {damaged} were damaged. {mended} of them have been taken from the copy.");
    }

    /// <param name="isOlder">Than the copy, which therefore takes over nothing from it.</param>
    SqliteConnection Restore(string what, bool isOlder = false)
    {
        var isCopyGood = IsWhole(copy);
        var aside = Path.Combine(folder, $"server.damaged-{DateTime.Now:yyyyMMdd-HHmmss}.db");
        Move(database, aside);
        SqliteConnection? connection = null;
        try
        {
            if (isCopyGood)
                File.Copy(copy, database);
            connection = ConnectFirst(database);
            Migrations.Run(connection);
            var saved = File.Exists(aside) && !isOlder ? Salvage.Run(connection, aside) : 0;
            if (!isCopyGood && saved == 0)
                throw new InvalidDataException($"{database} {what}, nothing of it can be read, and there is no good copy.");
            var time = File.GetLastWriteTime(copy).ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
            wzLog.Warn(this, $"{DatabaseName} {what}. "
                + (isCopyGood ? $"The copy of {time} has taken its place, with {saved} newer records"
                    : $"There is no good copy, so a new one has taken over {saved} records")
                + (File.Exists(aside) ? $" from the damaged file, which is kept as {Path.GetFileName(aside)}." : "."));
            return connection;
        }
        catch
        {
            connection?.Dispose();
            // Whoever looks for help finds everything as it was.
            Move(aside, database);
            throw;
        }
    }

    static void Move(string from, string to)
    {
        foreach (var end in (string[])["", "-wal", "-shm"])
        {
            File.Delete(to + end);
            if (File.Exists(from + end))
                File.Move(from + end, to + end);
        }
    }

    static bool IsWhole(string file)
    {
        if (!File.Exists(file))
            return false;
        try
        {
            var source = new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, Mode = SqliteOpenMode.ReadOnly };
            using var connection = new SqliteConnection(source.ToString());
            connection.Open();
            return Ask(connection, "PRAGMA quick_check(1)") is "ok" && !IsEmpty(connection);
        }
        catch (SqliteException)
        {
            return false;
        }
    }

    static long SavedAt(string file)
    {
        try
        {
            var source = new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, Mode = SqliteOpenMode.ReadWrite };
            using var connection = new SqliteConnection(source.ToString());
            connection.Open();
            return Ask(connection, $"SELECT CAST(value AS INTEGER) FROM facts WHERE name = '{SavedAtFact}'") as long? ?? 0;
        }
        catch (SqliteException)
        {
            // There is none, or it is too damaged to tell, or of an earlier version.
            return 0;
        }
    }

    static bool IsEmpty(SqliteConnection connection) => Ask(connection, "SELECT COUNT(*) FROM sqlite_master") is 0L;

    static object? Ask(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar();
    }
}

/// <summary>Another program uses the data folder.</summary>
public sealed class FolderInUseException(string folder) : IOException($"Another game or server is using the data in {folder}.");

static class SqliteErrors
{
    public const int Corrupt = 11, NotADatabase = 26;
}
