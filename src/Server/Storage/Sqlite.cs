using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vantorel;

/// <summary>Opens files of SQLite, and asks them.</summary>
static class Sqlite
{
    /// <summary>For a file that nobody needs before it is done.</summary>
    public const string Unshared = "PRAGMA journal_mode = MEMORY; PRAGMA synchronous = OFF";

    /// <summary>The fault of a store that was never begun.</summary>
    public const string Empty = "it is empty";

    const int DamagedFolder = raw.SQLITE_IOERR | 33 << 8;

    /// <param name="mode">By itself it makes no file: where a store has vanished, an empty one would pass for it.</param>
    public static SqliteConnection Open(string file, string settings = "", SqliteOpenMode mode = SqliteOpenMode.ReadWrite)
    {
        var source = new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = 5, Mode = mode };
        var store = new SqliteConnection(source.ToString());
        try
        {
            store.Open();
            store.Ask("PRAGMA temp_store = MEMORY; " + settings);
            return store;
        }
        catch
        {
            store.Dispose();
            throw;
        }
    }

    /// <summary>Leaves everything as it is, even commits that lie in the log behind a damage.</summary>
    public static SqliteConnection Look(string file)
    {
        var store = Open(file);
        store.LeaveLog();
        return store;
    }

    /// <summary>Whoever closes a store last would fold its log into it.</summary>
    public static void LeaveLog(this SqliteConnection store) => raw.sqlite3_db_config(store.Handle, raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, out _);

    /// <returns>The first value of the first row.</returns>
    public static object? Ask(this SqliteConnection store, string sql)
    {
        using var command = store.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar();
    }

    /// <summary>Reads all of it. An index that has lost somebody's name would make a stranger of them, so those are compared, too.</summary>
    /// <returns>What is wrong with the file; null when it is whole.</returns>
    public static string? FaultOf(string file)
    {
        try
        {
            using var store = Look(file);
            return store.Ask("PRAGMA integrity_check(1)") is not "ok" and var fault ? $"{fault}"
                : store.Ask("SELECT COUNT(*) FROM sqlite_master") is 0L ? Empty
                : null;
        }
        // It can be no other error: the question is always the same.
        catch (SqliteException e) when (e.TellsOfDamage() || e.SqliteErrorCode == raw.SQLITE_ERROR)
        {
            return e.Message;
        }
    }

    /// <summary>A fault as the log tells of it.</summary>
    public static string OneLine(string fault) => fault.ReplaceLineEndings(" ").TrimEnd('.');

    /// <summary>Whether the store is at fault, and not who wrote there: the same may work at another time.</summary>
    public static bool TellsOfStore(this Exception e) => e is SqliteException { SqliteErrorCode: var code }
        && code is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB or raw.SQLITE_BUSY or raw.SQLITE_FULL or raw.SQLITE_IOERR or raw.SQLITE_READONLY
            or raw.SQLITE_CANTOPEN;

    /// <summary>Whether the file itself is at fault, or the disk beneath it.</summary>
    public static bool TellsOfDamage(this SqliteException e) => e.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB
        || e.SqliteExtendedErrorCode is raw.SQLITE_IOERR_READ or raw.SQLITE_IOERR_SHORT_READ or DamagedFolder;
}
