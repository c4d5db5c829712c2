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
        // A connection of its own: in one transaction with a damaged file, the whole one can't be committed.
        using var source = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = damaged, Pooling = false }.ToString());
        const string version = "PRAGMA user_version";
        if (!Try(source.Open) || !Equals(Ask(source, version), Ask(whole, version)))
            return 0;
        using var transaction = whole.BeginTransaction();
        var saved = 0;
        foreach (var table in Tables(whole))
        {
            var newest = $"SELECT MAX(rowid) FROM {table}";
            var last = Ask(source, newest) is long highest ? highest : (Ask(whole, newest) as long? ?? 0) + FurthestAhead;
            var all = $"SELECT * FROM {table} WHERE rowid = $0";
            // The harbour folk count down from -1.
            for (var id = Ask(whole, $"SELECT MIN(rowid) FROM {table}") is long and < 0 and var first ? first : 1; id <= last; id++)
                if (Read(source, table == "accounts" ? all + " AND json_valid(world)" : all, id) is { } record
                    && Read(whole, all, id)?.SequenceEqual(record) != true
                    && Try(() => Write(whole, table, record)))
                    saved++;
        }
        transaction.Commit();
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

    static object? Ask(SqliteConnection store, string sql) => Read(store, sql)?[0];

    /// <summary>Null where there is nothing, or nothing readable.</summary>
    static object[]? Read(SqliteConnection store, string sql, params object[] values)
    {
        object[]? found = null;
        Try(() =>
        {
            using var command = Command(store, sql, values);
            using var row = command.ExecuteReader();
            if (!row.Read())
                return;
            var record = new object[row.FieldCount];
            row.GetValues(record);
            found = record;
        });
        return found;
    }

    static void Write(SqliteConnection store, string table, object[] record)
    {
        using var command = Command(store, $"INSERT OR REPLACE INTO {table} VALUES ({string.Join(", ", record.Select((_, i) => $"${i}"))})", record);
        command.ExecuteNonQuery();
    }

    static SqliteCommand Command(SqliteConnection store, string sql, object[] values)
    {
        var command = store.CreateCommand();
        command.CommandText = sql;
        for (var i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"${i}", values[i]);
        return command;
    }

    // A record that can't be read is lost, but not the next.
    static bool Try(Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (SqliteException)
        {
            return false;
        }
    }
}
