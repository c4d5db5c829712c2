using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>Takes over from a damaged store whatever can still be read, record by record.</summary>
static class Salvage
{
    /// <summary>How far beyond the last known number records are looked for, where the damaged file can't tell its own.</summary>
    const long FurthestAhead = 10_000;

    /// <param name="whole">An older state of the same store.</param>
    /// <returns>How many records were newer.</returns>
    public static int Run(SqliteConnection whole, string damaged)
    {
        var isReadable = Try(whole, "ATTACH $0 AS damaged", out _, damaged) && Try(whole, "PRAGMA damaged.user_version", out var version)
            && Equals(version, Ask(whole, "PRAGMA user_version"));
        if (!isReadable)
            return 0;
        // Each record by itself: a damaged page can end a transaction, and would take with it what was saved before.
        var saved = 0;
        foreach (var table in Tables(whole))
        {
            var last = Try(whole, $"SELECT MAX(rowid) FROM damaged.{table}", out var found) && found is long highest ? highest
                : Convert.ToInt64(Ask(whole, $"SELECT COALESCE(MAX(rowid), 0) FROM main.{table}")) + FurthestAhead;
            var condition = table == "accounts" ? " AND json_valid(world)" : "";
            var take = $"INSERT OR REPLACE INTO main.{table} SELECT * FROM damaged.{table} WHERE rowid = $0{condition} "
                + $"EXCEPT SELECT * FROM main.{table} WHERE rowid = $0 RETURNING 1";
            for (var id = 1L; id <= last; id++)
                if (Try(whole, take, out var isNews, id) && isNews != null)
                    saved++;
        }
        Try(whole, "DETACH damaged", out _);
        return saved;
    }

    static List<string> Tables(SqliteConnection store)
    {
        var tables = new List<string>();
        using var command = store.CreateCommand();
        command.CommandText = "SELECT name FROM main.sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'";
        using var row = command.ExecuteReader();
        while (row.Read())
            tables.Add(row.GetString(0));
        return tables;
    }

    static bool Try(SqliteConnection store, string sql, out object? answer, params object[] values)
    {
        try
        {
            answer = Ask(store, sql, values);
            return true;
        }
        catch (SqliteException)
        {
            // This record is lost, but not the next.
            answer = null;
            return false;
        }
    }

    static object? Ask(SqliteConnection store, string sql, params object[] values)
    {
        using var command = store.CreateCommand();
        command.CommandText = sql;
        for (var i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"${i}", values[i]);
        return command.ExecuteScalar();
    }
}
