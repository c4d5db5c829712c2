using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vantorel;

/// <summary>Opens files of SQLite, and asks them.</summary>
static class Sqlite
{
    /// <summary>For a file that nobody needs before it is done.</summary>
    public const string Unshared = "PRAGMA journal_mode = MEMORY; PRAGMA synchronous = OFF";

    const int DamagedFolder = raw.SQLITE_IOERR | 33 << 8;

    /// <param name="mode">By itself it makes no file: where a store has vanished, an empty one would pass for it, and its copy for the good one.</param>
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
        raw.sqlite3_db_config(store.Handle, raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, out _);
        return store;
    }

    /// <summary>The same, also where definitions of tables can't be understood: then the others are there.</summary>
    public static SqliteConnection LookAtDamaged(string file)
    {
        var store = Look(file);
        try
        {
            store.Ask("PRAGMA writable_schema = ON");
            store.Ask("SELECT 1 FROM sqlite_master");
        }
        catch (SqliteException)
        {
            // Only the first question fails.
        }
        return store;
    }

    /// <returns>The first value of the first row.</returns>
    public static object? Ask(this SqliteConnection store, string sql)
    {
        using var command = store.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar();
    }

    /// <returns>The first value of each row.</returns>
    public static List<T> ListOf<T>(this SqliteConnection store, string sql)
    {
        var values = new List<T>();
        using var command = store.CreateCommand();
        command.CommandText = sql;
        using var row = command.ExecuteReader();
        while (row.Read())
            values.Add(row.GetFieldValue<T>(0));
        return values;
    }

    /// <summary>Reads all of it. An index that has lost somebody's name would make a stranger of them, so those are compared, too.</summary>
    /// <returns>What is wrong with the file; null when it is whole.</returns>
    public static string? FaultOf(string file, bool mayBeEmpty = false)
    {
        try
        {
            using var store = Look(file);
            return store.Ask("PRAGMA integrity_check(1)") is not "ok" and var fault ? $"{fault}"
                : store.IsEmpty() && !mayBeEmpty ? "it is empty"
                : null;
        }
        catch (SqliteException e) when (e.TellsOfDamage())
        {
            return e.Message;
        }
    }

    public static bool IsEmpty(this SqliteConnection store) => store.Ask("SELECT COUNT(*) FROM sqlite_master") is 0L;

    /// <summary>Whether the file itself is at fault, or the disk beneath it.</summary>
    public static bool TellsOfDamage(this SqliteException e) => e.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB
        || e.SqliteExtendedErrorCode is raw.SQLITE_IOERR_READ or raw.SQLITE_IOERR_SHORT_READ or DamagedFolder;
}
