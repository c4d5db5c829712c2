using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vantorel;

/// <summary>Takes over from a damaged store whatever can still be read, record by record.</summary>
static class Salvage
{
    /// <param name="whole">An older state of the same store, or an empty one of the same version.</param>
    /// <returns>How many records could be read, and the tables in which some could not.</returns>
    public static (int Records, List<string> Damaged) Run(SqliteConnection whole, SqliteConnection source)
    {
        var (records, damaged) = (0, new List<string>());
        using var transaction = whole.BeginTransaction();
        foreach (var table in whole.ListOf<string>("SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'"))
        {
            // Without its definition, each try to read it would fail.
            if (source.Ask($"SELECT COUNT(*) FROM pragma_table_info('{table}')") is 0L)
            {
                damaged.Add(table);
                continue;
            }
            var (taken, isAll) = TakeOver(whole, source, table);
            // What was deleted since the copy must not come back. Where not all can be read, nobody knows what that was.
            if (isAll && IsWhole(source, table) && !IndexesKnowMore(source, table, taken.Count))
                Keep(whole, table, taken);
            else
                damaged.Add(table);
            records += taken.Count;
        }
        transaction.Commit();
        return (records, damaged);
    }

    /// <returns>The numbers that the records have now.</returns>
    static (HashSet<long> Taken, bool IsAll) TakeOver(SqliteConnection whole, SqliteConnection source, string table)
    {
        var columns = whole.ListOf<string>($"SELECT name FROM pragma_table_info('{table}')");
        using var insert = Command(whole, $"INSERT OR REPLACE INTO {table} VALUES ({string.Join(", ", columns.Select((_, i) => $"${i}"))})", columns.Count);
        // Somebody who can't be read any more may have a new name, and somebody else their old one: that must not cost them all they have.
        var name = columns.IndexOf("folded");
        using var makeWay = name < 0 ? null
            : Command(whole, $"UPDATE {table} SET folded = folded || '#' || id WHERE folded = ${name} AND id <> $0", columns.Count);
        var (taken, count) = (new HashSet<long>(), 0);
        using var rows = new ReadableRows(source, table);
        foreach (var record in rows.Read())
        {
            count++;
            if (TryWrite(makeWay, record) && TryWrite(insert, record))
                taken.Add(raw.sqlite3_last_insert_rowid(whole.Handle));
        }
        return (taken, taken.Count == count && !rows.AreMissing);
    }

    // Whatever is wrong with its indexes alone costs nothing. SQLite calls each tree by its first page.
    static bool IsWhole(SqliteConnection source, string table)
    {
        if (IndexesOf(source, table) is not { } indexes)
            return false;
        using var command = Command(source, $"PRAGMA integrity_check({table})", parameters: 0);
        try
        {
            using var row = command.ExecuteReader();
            while (row.Read())
                if (!row.GetString(0).Split('\n').All(IsOfIndex))
                    return false;
        }
        catch (SqliteException)
        {
            // All trees come first. Then it goes through the rows, which could be read, and looks for them in the indexes.
        }
        return true;

        bool IsOfIndex(string fault) =>
            fault is "ok" or "*** in database main ***" || fault.Contains(" index ") || indexes.Any(page => fault.StartsWith($"Tree {page} "));
    }

    static List<long>? IndexesOf(SqliteConnection source, string table)
    {
        try
        {
            return source.ListOf<long>($"SELECT rootpage FROM sqlite_master WHERE type = 'index' AND tbl_name = '{table}'");
        }
        catch (SqliteException)
        {
            // Where the definitions can't be read, nobody knows what is whole.
            return null;
        }
    }

    // A page that was written long ago looks whole by itself.
    static bool IndexesKnowMore(SqliteConnection source, string table, int count)
    {
        foreach (var index in source.ListOf<string>($"SELECT name FROM pragma_index_list('{table}') WHERE NOT partial"))
            try
            {
                if (source.Ask($"SELECT COUNT(*) FROM {table} INDEXED BY {index}") is long known && known > count)
                    return true;
            }
            catch (SqliteException)
            {
                // It is the index that is damaged.
            }
        return false;
    }

    static void Keep(SqliteConnection whole, string table, HashSet<long> records)
    {
        using var command = Command(whole, $"DELETE FROM {table} WHERE rowid = $0", parameters: 1);
        foreach (var old in whole.ListOf<long>($"SELECT rowid FROM {table}").Where(number => !records.Contains(number)))
        {
            command.Parameters[0].Value = old;
            command.ExecuteNonQuery();
        }
    }

    static bool TryWrite(SqliteCommand? command, object[] record)
    {
        for (var i = 0; i < command?.Parameters.Count; i++)
            command.Parameters[i].Value = record[i];
        try
        {
            command?.ExecuteNonQuery();
            return true;
        }
        catch (SqliteException e) when (e.SqliteErrorCode is raw.SQLITE_CONSTRAINT or raw.SQLITE_MISMATCH)
        {
            // It can be read, but makes no sense.
            return false;
        }
    }

    static SqliteCommand Command(SqliteConnection store, string sql, int parameters)
    {
        var command = store.CreateCommand();
        command.CommandText = sql;
        for (var i = 0; i < parameters; i++)
            command.Parameters.Add(new() { ParameterName = $"${i}" });
        return command;
    }
}
