using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>
/// Puts right the few places in a store without which SQLite reads nothing, or all of it wrongly: the beginning of its file, its number of version and
/// the definitions of its tables. All stores have the same there, so a damage needs to cost nobody anything.
/// </summary>
static class FirstAid
{
    const int HeaderSize = 100, WriteVersion = 18, ReadVersion = 19;

    /// <summary>With more wrong bytes at its beginning, it is something else than a store.</summary>
    const int MostWrong = 8;

    /// <summary>What tables, columns and indexes are called. No two versions have the same.</summary>
    const string Names = "SELECT m.name || ' ' || COALESCE(c.name, '') FROM sqlite_master m LEFT JOIN pragma_table_info(m.name) c "
        + "WHERE m.name NOT LIKE 'sqlite_%'";

    // Who it is, the size of its pages and how they are filled; and how tables and texts are written
    static readonly (int Place, byte[] Bytes)[] OfAll = [(0, [.. "SQLite format 3\0"u8, 16, 0]), (20, [0, 64, 32, 32])],
        WithTables = [(44, [0, 0, 0, 4]), (56, [0, 0, 0, 1])];

    /// <summary>To be called while nobody has the file open. What can't be put right is left as it is.</summary>
    /// <param name="other">The store's copy, or the store of a copy. Where it has the same definitions, they are right: to make a sample takes longer.</param>
    public static void Give(string file, string other)
    {
        if (new FileInfo(file) is not { Exists: true, Length: > HeaderSize })
            return;
        var mended = RestoreHeader(file) ? "beginning" : null;
        try
        {
            using var store = Sqlite.LookAtDamaged(file);
            if (!File.Exists(other) || DefinitionsIn(store) != DefinitionsOf(other))
                mended = RestoreDefinitions(file, store) ?? mended;
        }
        catch (SqliteException)
        {
            // Whoever examines the file next finds the damage, too, and tells of it.
        }
        if (mended != null)
            wzLog.Warn(nameof(FirstAid), $"{Path.GetFileName(file)} had a damaged {mended}, which is put right.");
    }

    static bool RestoreHeader(string file)
    {
        using var stream = new FileStream(file, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete);
        var found = new byte[HeaderSize];
        stream.ReadExactly(found);
        var right = found.ToArray();
        // Those of a new store may still stand in its log of commits alone.
        var hasTables = WithTables.Any(part => found.AsSpan(part.Place, part.Bytes.Length).ContainsAnyExcept((byte)0));
        foreach (var (place, bytes) in hasTables ? [.. OfAll, .. WithTables] : OfAll)
            bytes.CopyTo(right, place);
        // 1 before its first log of commits
        if ((found[WriteVersion], found[ReadVersion]) is not ((1, 1) or (2, 2)))
            right[WriteVersion] = right[ReadVersion] = 2;
        if (found.Zip(right).Count(pair => pair.First != pair.Second) is 0 or > MostWrong)
            return false;
        stream.Position = 0;
        stream.Write(right);
        stream.Flush(flushToDisk: true);
        return true;
    }

    /// <returns>What was damaged, or nothing.</returns>
    static string? RestoreDefinitions(string file, SqliteConnection store)
    {
        var (number, names) = (Convert.ToInt32(store.Ask("PRAGMA user_version"), CultureInfo.InvariantCulture), NamesIn(store));
        // Whoever writes there now would lose what stands in the log behind a damage.
        if (names.Count == 0 || CommitLog.IsCut(file + "-wal"))
            return null;
        if (!names.SetEquals(NamesOf(number)))
            for (var version = Migrations.Newest; version > 0; version--)
                if (names.SetEquals(NamesOf(version)))
                {
                    store.Ask($"PRAGMA user_version = {version}");
                    return "number of its version";
                }
        return IsKnown(number) && RestoreTexts(store, number) > 0 ? "definition of a table" : null;
    }

    /// <returns>How many were wrong.</returns>
    static int RestoreTexts(SqliteConnection store, int version)
    {
        using var sample = Sample(version);
        using var transaction = store.BeginTransaction();
        var count = 0;
        foreach (var name in sample.ListOf<string>("SELECT name FROM sqlite_master WHERE sql <> ''"))
        {
            using var command = new SqliteCommand("UPDATE sqlite_master SET sql = $sql WHERE name = $name AND sql <> $sql", store, transaction);
            command.Parameters.AddWithValue("$name", name);
            command.Parameters.AddWithValue("$sql", sample.Ask($"SELECT sql FROM sqlite_master WHERE name = '{name}'"));
            count += command.ExecuteNonQuery();
        }
        transaction.Commit();
        return count;
    }

    static string? DefinitionsOf(string file)
    {
        try
        {
            using var store = Sqlite.Look(file);
            return DefinitionsIn(store);
        }
        catch (SqliteException)
        {
            return null;
        }
    }

    static string DefinitionsIn(SqliteConnection store)
    {
        var texts = store.ListOf<string>("SELECT name || ' ' || sql FROM sqlite_master WHERE sql <> '' ORDER BY 1");
        return $"{store.Ask("PRAGMA user_version")} {string.Join('\n', texts)}";
    }

    static HashSet<string> NamesIn(SqliteConnection store) => [.. store.ListOf<string>(Names)];

    // Others are of a newer program.
    static bool IsKnown(int version) => version > 0 && version <= Migrations.Newest;

    static HashSet<string> NamesOf(int version)
    {
        if (!IsKnown(version))
            return [];
        using var sample = Sample(version);
        return NamesIn(sample);
    }

    static SqliteConnection Sample(int version)
    {
        var sample = Sqlite.Open(":memory:", mode: SqliteOpenMode.Memory);
        Migrations.Run(sample, version);
        return sample;
    }
}
