using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>Reads a damaged table, also what stands behind its damaged places.</summary>
sealed class ReadableRows(SqliteConnection source, string table) : IDisposable
{
    /// <summary>So many numbers behind a damaged place are tried one by one, and then ever fewer.</summary>
    const long TriedOneByOne = 10_000;

    /// <summary>With more damaged places than that, everybody would wait for hours.</summary>
    const int MostPlaces = 10_000;

    readonly SqliteCommand command = new($"SELECT *, rowid FROM {table} NOT INDEXED WHERE rowid >= $0 ORDER BY rowid", source);

    /// <summary>Some could not be read, or not where they should be.</summary>
    public bool AreMissing { get; private set; }

    /// <summary>The values of each row, and its number.</summary>
    public IEnumerable<object[]> Read()
    {
        long? next = long.MinValue + 1;
        for (var places = 0; next is { } first && places < MostPlaces; places++)
        {
            var (before, last) = (first - 1, first - 1);
            SqliteDataReader? rows = null;
            while (TryRead(first, ref rows) is var (isReadable, row) && isReadable)
            {
                if (row == null)
                    yield break;
                var number = (long)row[^1];
                AreMissing |= number <= last;
                // Where a number is lower than the last, one of the two is damaged. If it was the last one, this row counts.
                if (number <= before)
                    continue;
                (before, last) = (number > last ? last : before, number);
                yield return row;
            }
            rows?.Dispose();
            AreMissing = true;
            next = NextReadable(Math.Max(first, last) + 1);
        }
    }

    public void Dispose() => command.Dispose();

    long? NextReadable(long from)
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
    }

    bool CanRead(long number)
    {
        SqliteDataReader? rows = null;
        var (isReadable, row) = TryRead(number, ref rows);
        rows?.Dispose();
        return isReadable && (row == null || (long)row[^1] >= number);
    }

    // No row at the end.
    (bool IsReadable, object[]? Row) TryRead(long from, ref SqliteDataReader? rows)
    {
        try
        {
            if (rows == null)
            {
                command.Parameters.Clear();
                command.Parameters.AddWithValue("$0", from);
                rows = command.ExecuteReader();
            }
            if (!rows.Read())
                return (true, null);
            var row = new object[rows.FieldCount];
            rows.GetValues(row);
            return (true, row);
        }
        catch (SqliteException)
        {
            return (false, null);
        }
    }
}
