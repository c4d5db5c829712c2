using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vantorel;

/// <summary>Takes over from a damaged store whatever can still be read, record by record.</summary>
static class Salvage
{
    const int ReadAtOnce = 100;

    /// <summary>So many numbers behind a damaged place are tried one by one, and then ever fewer.</summary>
    const long TriedOneByOne = 10_000;

    /// <param name="whole">An older state of the same store, or an empty one of the same version.</param>
    /// <returns>How many records could be read, and the tables in which some could not.</returns>
    public static (int Records, List<string> Damaged) Run(SqliteConnection whole, SqliteConnection source)
    {
        var (records, damaged) = (0, new List<string>());
        using var transaction = whole.BeginTransaction();
        foreach (var table in ListOf<string>(whole, "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'"))
        {
            var (taken, isWhole) = TakeOver(whole, source, table);
            // What was deleted since the copy must not come back. Where not all can be read, nobody knows what that was.
            if (isWhole && !IndexesKnowMore(source, table, taken.Count))
                Keep(whole, table, taken);
            else
                damaged.Add(table);
            records += taken.Count;
        }
        transaction.Commit();
        return (records, damaged);
    }

    /// <returns>The numbers that the records have now.</returns>
    static (HashSet<long> Taken, bool IsWhole) TakeOver(SqliteConnection whole, SqliteConnection source, string table)
    {
        var columns = ListOf<string>(whole, $"SELECT name FROM pragma_table_info('{table}')");
        using var insert = Command(whole, $"INSERT OR REPLACE INTO {table} VALUES ({string.Join(", ", columns.Select((_, i) => $"${i}"))})", columns.Count);
        // Somebody who can't be read any more may have a new name, and somebody else their old one: that must not cost them all they have.
        var name = columns.IndexOf("folded");
        using var makeWay = name < 0 ? null
            : Command(whole, $"UPDATE {table} SET folded = folded || '#' || id WHERE folded = ${name} AND id <> $0", columns.Count);
        var (taken, isWhole) = (new HashSet<long>(), true);
        foreach (var record in ReadableOf(source, table, () => isWhole = false))
            if (TryWrite(makeWay, record) && TryWrite(insert, record))
                taken.Add(raw.sqlite3_last_insert_rowid(whole.Handle));
            else
                isWhole = false;
        return (taken, isWhole);
    }

    // A page that was written long ago looks whole by itself.
    static bool IndexesKnowMore(SqliteConnection source, string table, int count)
    {
        foreach (var index in ListOf<string>(source, $"SELECT name FROM pragma_index_list('{table}') WHERE NOT partial"))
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
        foreach (var old in ListOf<long>(whole, $"SELECT rowid FROM {table}").Where(number => !records.Contains(number)))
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

    static IEnumerable<object[]> ReadableOf(SqliteConnection source, string table, Action meetDamage)
    {
        using var command = Command(source, $"SELECT *, rowid FROM {table} NOT INDEXED WHERE rowid >= $0 ORDER BY rowid LIMIT $1", parameters: 2);
        for (long? next = long.MinValue; next is { } from;)
        {
            var (records, isDamaged) = Read(command, from, ReadAtOnce);
            foreach (var record in records)
                yield return record;
            if (records.Count > 0)
                next = (long)records[^1][^1] is < long.MaxValue and var last ? last + 1 : null;
            if (isDamaged)
            {
                meetDamage();
                next = NextReadable(command, next ?? from);
            }
            else if (records.Count < ReadAtOnce)
                next = null;
        }
    }

    static long? NextReadable(SqliteCommand command, long from)
    {
        // The harbour folk count down from -1.
        var (first, step) = (Math.Max(from, -TriedOneByOne), 1L);
        var number = first;
        for (; !CanRead(number); number += step)
        {
            if (number - first >= TriedOneByOne)
                step *= 2;
            if (step > long.MaxValue / 8)
                return null;
        }
        // That went too far by less than the last step.
        for (step /= 2; step > 0; step /= 2)
            if (CanRead(number - step))
                number -= step;
        return number;

        bool CanRead(long place) => !Read(command, place, most: 1).IsDamaged;
    }

    static (List<object[]> Records, bool IsDamaged) Read(SqliteCommand command, long from, int most)
    {
        var records = new List<object[]>();
        (command.Parameters[0].Value, command.Parameters[1].Value) = (from, most);
        try
        {
            using var row = command.ExecuteReader();
            while (row.Read())
            {
                var record = new object[row.FieldCount];
                row.GetValues(record);
                records.Add(record);
            }
            return (records, false);
        }
        catch (SqliteException)
        {
            return (records, true);
        }
    }

    static List<T> ListOf<T>(SqliteConnection store, string sql)
    {
        var values = new List<T>();
        using var command = Command(store, sql, parameters: 0);
        using var row = command.ExecuteReader();
        while (row.Read())
            values.Add(row.GetFieldValue<T>(0));
        return values;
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
