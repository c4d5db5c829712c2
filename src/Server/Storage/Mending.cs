using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>
/// Makes a whole store of the last good copy and of all that can still be read in the damaged file. It works in another file beside that one, so whoever
/// is interrupted has lost nothing, and begins anew.
/// </summary>
sealed class Mending(string database, string copy)
{
    const int MostKept = 3;

    readonly string folder = Path.GetDirectoryName(database)!;
    readonly string mended = Path.ChangeExtension(database, ".mended.db"), unfinished = Path.ChangeExtension(database, ".mended.db.new");

    /// <summary>To be called before anything else is done with the store: the last server may have been killed in the middle of its work.</summary>
    public void TakeUp()
    {
        WholeFile.Discard(unfinished);
        // The damaged file is the first to go. As long as it is there, what was made of it may be out of date.
        if (File.Exists(mended) && !File.Exists(database))
            Exchange();
        else
            WholeFile.Discard(mended);
    }

    /// <summary>Touches neither file. Fails with an <see cref="InvalidDataException"/> when nothing can be read in them.</summary>
    /// <param name="isOlder">The damaged file is older than the copy, which therefore takes over nothing from it.</param>
    /// <returns>What it is made of, for the log.</returns>
    public string Make(bool isOlder)
    {
        try
        {
            FirstAid.Give(copy, database);
            var hasCopy = GoodCopy.IsWhole(copy);
            if (hasCopy)
                File.Copy(copy, unfinished, overwrite: true);
            var (records, damaged) = (0, new HashSet<string>());
            // Nobody needs this file before it is done.
            using (var store = Sqlite.Open(unfinished, Sqlite.Unshared, SqliteOpenMode.ReadWriteCreate))
                foreach (var source in hasCopy ? isOlder ? [] : [database] : (string[])[copy, database])
                {
                    var found = TakeOver(store, source);
                    records += found.Records;
                    damaged.UnionWith(found.Damaged);
                }
            if (!hasCopy && records == 0)
                throw new InvalidDataException($"Nothing can be read in {database}, and there is no good copy.");
            WholeFile.Replace(mended, by: unfinished);
            var time = File.GetLastWriteTime(copy).ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
            return (hasCopy ? $"The copy of {time} has taken its place" : "There is no good copy, so a new one has taken its place")
                + (records == 0 ? "." : $", with {records} records from the damaged file.")
                + (damaged.Count == 0 ? "" : $" Not all could be read of {string.Join(", ", damaged)}.");
        }
        catch
        {
            WholeFile.Discard(unfinished);
            throw;
        }
    }

    /// <summary>Puts what was made in the place of the damaged file, which is kept for whoever can read more of it.</summary>
    public void Exchange()
    {
        // Whoever takes this up finds the same name.
        var aside = Path.Combine(folder, $"server.damaged-{File.GetLastWriteTime(mended).ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture)}.db");
        if (File.Exists(database))
            File.Move(database, aside, overwrite: true);
        // The old log would ruin the new file.
        if (File.Exists(database + "-wal"))
            File.Move(database + "-wal", aside + "-wal", overwrite: true);
        File.Delete(database + "-shm");
        File.Move(mended, database);
        foreach (var old in Directory.GetFiles(folder, "server.damaged-*.db").OrderDescending().Skip(MostKept))
        {
            WholeFile.Discard(old);
            WholeFile.Discard(old + "-wal");
        }
    }

    static (int Records, List<string> Damaged) TakeOver(SqliteConnection store, string file)
    {
        if (!File.Exists(file))
            return (0, []);
        using var source = Sqlite.LookAtDamaged(file);
        // What is newer than the copy has the newer form, too. The next opening brings all of it to the newest.
        var version = VersionOf(source);
        if (version == 0 || version < VersionOf(store))
            return (0, []);
        Migrations.Run(store, version);
        return Salvage.Run(store, source);
    }

    static int VersionOf(SqliteConnection store)
    {
        try
        {
            return Convert.ToInt32(store.Ask("PRAGMA user_version"), CultureInfo.InvariantCulture);
        }
        catch (SqliteException)
        {
            return 0;
        }
    }
}
