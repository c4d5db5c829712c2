using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vantorel;

/// <summary>An open store, for one thread at a time. Each statement is prepared once; its values are $0, $1 and so on.</summary>
sealed class Statements(SqliteConnection store) : IDisposable
{
    readonly Dictionary<string, SqliteCommand> prepared = [];

    /// <summary>SQLite itself ends it when the disk refuses something.</summary>
    public bool IsInTransaction => raw.sqlite3_get_autocommit(store.Handle) == 0;

    /// <summary>Fails at once while another program writes there: whoever waited for that would make everybody wait.</summary>
    public void Begin() => SqliteException.ThrowExceptionForRC(raw.sqlite3_exec(store.Handle, "BEGIN IMMEDIATE"), store.Handle);

    /// <param name="last">By its numbers it can be told which of two stores is newer, and whether the other lacks more than this one.</param>
    public void Commit(Commit last)
    {
        Execute($"INSERT INTO facts VALUES ('{StoreFiles.NumberFact}', $0), ('{StoreFiles.BeforeFact}', $1) ON CONFLICT DO UPDATE SET value = excluded.value",
            $"{last.Number}", $"{last.Before}");
        Execute("COMMIT");
    }

    public void RollBack()
    {
        if (IsInTransaction)
            Execute("ROLLBACK");
    }

    /// <returns>How many records it has changed.</returns>
    public int Execute(string sql, params object?[] values) => Prepare(sql, values).ExecuteNonQuery();

    public SqliteCommand Prepare(string sql, object?[] values)
    {
        if (!prepared.TryGetValue(sql, out var command))
        {
            prepared[sql] = command = store.CreateCommand();
            command.CommandText = sql;
            for (var i = 0; i < values.Length; i++)
                command.Parameters.Add(new() { ParameterName = $"${i}" });
        }
        for (var i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i] ?? DBNull.Value;
        return command;
    }

    /// <summary>Closes a damaged store, and writes nothing more there.</summary>
    public void Abandon()
    {
        store.LeaveLog();
        Dispose();
    }

    public void Dispose()
    {
        foreach (var command in prepared.Values)
            command.Dispose();
        store.Dispose();
    }
}
