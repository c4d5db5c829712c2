using System.Globalization;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vantorel;

/// <summary>
/// The two equal files of the store. Players' answers come from the first; the second takes its place when it is damaged. A damaged one is never written
/// into, but set aside when there is a new one.
/// </summary>
sealed class StoreFiles : IDisposable
{
    /// <summary>Under which each commit notes its number, and that of the one before.</summary>
    public const string NumberFact = "saved_at", BeforeFact = "saved_before";

    /// <summary>A longer log of commits is folded into the file, in bytes. It keeps that length, since a disk is slower where a file grows.</summary>
    const long LargestLog = 4 << 20;

    const int MostSetAside = 3;

    static readonly string[] Names = ["server.db", "server.good.db"];

    readonly string folder;
    readonly IDisposable claim;
    bool keepsSecond; // somebody may have put it there, and want it back

    /// <param name="folder">Only one server at a time can use it.</param>
    public StoreFiles(string folder)
    {
        this.folder = folder;
        (First, Second) = (Path.Combine(folder, Names[0]), Path.Combine(folder, Names[1]));
        claim = SoleUse.TryClaimFolder(folder, "server.lock") ?? throw new FolderInUseException(folder);
        // Copies that the last server has not finished
        foreach (var left in Directory.GetFiles(folder, "server*.db.new*"))
            WholeFile.Discard(left);
    }

    public string First { get; private set; }

    public string Second { get; private set; }

    /// <summary>Why the first one has to be exchanged, even if nobody who plays ever comes to the place.</summary>
    public string? Fault { get; set; }

    /// <summary>All that stood in the first one's log is in the file, too. It begins anew with the next transaction.</summary>
    public bool LogIsFolded { get; set; }

    /// <summary>What the store in a folder knows under a name, without any server.</summary>
    public static string? FindFact(string folder, string name) =>
        Names.Select(file => FactOf(Path.Combine(folder, file), name)).FirstOrDefault(static value => value != null);

    /// <summary>That of the last commit which a file has.</summary>
    public static long NumberOf(string file, string fact = NumberFact) =>
        long.TryParse(FactOf(file, fact), CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>Looks at both files, and makes the first one of whichever is whole and newer.</summary>
    /// <returns>Whether the second one is equal. Otherwise it has to be made anew.</returns>
    public bool Choose()
    {
        // To read all of a large one takes long.
        var looking = Task.Run(() => Look(Second));
        var (first, second) = (Look(First), looking.GetAwaiter().GetResult());
        // A whole one that was left behind can't stand in for the damaged one: what players were told since would be gone.
        // Only the last commit may be missing. A server that is killed leaves one without it, and has told nobody then.
        var needed = Math.Max(first.Before, second.Before);
        if (!first.Has(needed) && !second.Has(needed))
        {
            if (first.IsThere || second.IsThere)
                throw new InvalidDataException($"No store has everything, and none was touched: {First} {first}, {Second} {second}. "
                    + "The server's README tells how to go on.");
            File.Create(First).Dispose();
            return false;
        }
        var fault = second.Fault != null ? null : first.Fault ?? WeaknessOf(first, second);
        if (fault == null)
            return first == second && first.Version == Migrations.Newest;
        wzLog.Warn(this, $"{Path.GetFileName(First)} {fault}: {Path.GetFileName(Second)} takes its place.");
        (First, Second, keepsSecond) = (Second, First, first.IsThere);
        return false;
    }

    /// <summary>Opens the second in place of the first.</summary>
    /// <param name="number">That of the last commit.</param>
    /// <returns>Null where it can't be opened, or lacks something.</returns>
    public SqliteConnection? TryExchange(long number)
    {
        if (NumberOf(Second) != number)
            return null;
        try
        {
            var next = Connect(Second);
            (First, Second) = (Second, First);
            return next;
        }
        catch (SqliteException e)
        {
            wzLog.Warn(this, $"{Path.GetFileName(Second)} can't be opened: {e.Message}");
            return null;
        }
    }

    /// <summary>Opens the first one, and brings it to the newest version.</summary>
    public SqliteConnection Open()
    {
        // It holds the key that all players share. The log beside it takes over its rights.
        WholeFile.Hide(First);
        var store = Connect(First);
        try
        {
            Migrations.Run(store);
            return store;
        }
        catch
        {
            store.Dispose();
            throw;
        }
    }

    /// <summary>
    /// Commits reach the log at once, and the disk with the next <see cref="Flush"/>. A transaction stays in memory until then.
    /// </summary>
    public static SqliteConnection Connect(string file) => Sqlite.Open(file, $"PRAGMA journal_mode = WAL; PRAGMA journal_size_limit = {LargestLog}; "
        + "PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 0; PRAGMA cache_spill = OFF");

    /// <summary>Waits until all commits to a file are on the disk. Fails where it is gone, or its log: SQLite would write on into nowhere.</summary>
    public static void Flush(string file)
    {
        if (!File.Exists(file))
            throw new FileNotFoundException($"{file} is gone");
        using var log = File.OpenHandle(file + "-wal", FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete);
        RandomAccess.FlushToDisk(log);
    }

    /// <summary>Writes a long log of commits into its file. To be called when both files have them all, and no other is under way.</summary>
    /// <returns>Whether it was done. Otherwise the log still holds everything.</returns>
    public static bool Fold(string file)
    {
        if (new FileInfo(file + "-wal") is not { Exists: true, Length: > LargestLog })
            return false;
        try
        {
            using var store = Connect(file);
            store.Ask("PRAGMA wal_checkpoint(PASSIVE)");
            return true;
        }
        catch (SqliteException e) when (!e.TellsOfDamage())
        {
            return false;
        }
    }

    /// <summary>Makes room for a new second one. A damaged one is kept for whoever can read more of it.</summary>
    public void ClearSecond()
    {
        if (File.Exists(Second) && (keepsSecond || Sqlite.FaultOf(Second) != null))
            SetAside(Second);
        keepsSecond = false;
    }

    /// <summary>An account's world as it stands there; null where it makes no sense, either.</summary>
    public string? WorldInSecond(int account)
    {
        try
        {
            using var store = Sqlite.Look(Second);
            return store.Ask($"SELECT world FROM accounts WHERE id = {account} AND json_valid(world)") as string;
        }
        catch (SqliteException)
        {
            return null;
        }
    }

    public void Dispose() => claim.Dispose();

    void SetAside(string file)
    {
        var aside = Path.Combine(folder, $"server.damaged-{DateTime.Now.ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture)}.db");
        WholeFile.Move(file, aside);
        if (File.Exists(file + "-wal"))
            WholeFile.Move(file + "-wal", aside + "-wal");
        // A clock that was once ahead must not cost this one.
        foreach (var old in Directory.GetFiles(folder, "server.damaged-*.db").Where(other => other != aside).OrderDescending().Skip(MostSetAside - 1))
        {
            WholeFile.Discard(old);
            WholeFile.Discard(old + "-wal");
        }
    }

    static Found Look(string file)
    {
        var hasLog = HasContent(file + "-wal");
        if (!HasContent(file))
            return new(hasLog, hasLog ? "is missing, but not its log" : "is missing");
        // Whoever ends in order removes both of these.
        var hasLostLog = File.Exists(file + "-shm") && !File.Exists(file + "-wal");
        var (fault, number, before) = (hasLostLog ? "its log is gone" : Sqlite.FaultOf(file), NumberOf(file), NumberOf(file, BeforeFact));
        // SQLite has made an empty one, which the next start would take for it.
        if (hasLostLog)
            File.Delete(file + "-wal");
        if (fault != null)
            return new(fault != Sqlite.Empty, $"is damaged ({Sqlite.OneLine(fault)})", Before: before);
        // No commit comes before itself. To a wrong digit there, both files would seem to lack something.
        before = before < number ? before : 0;
        using var store = Sqlite.Look(file);
        return new(true, null, hasLog, number, before, Migrations.VersionOf(store), DefinitionsIn(store));
    }

    // Both are whole.
    static string? WeaknessOf(Found first, Found second) =>
        first.Number != second.Number ? first.Number < second.Number ? "is older" : null
        // It may have been on its way into the file.
        : !first.HasLog && second.HasLog ? "has lost its log"
        : first.Definitions != second.Definitions && !IsOwn(first) && IsOwn(second) ? "has strange tables, or can't be written"
        : null;

    // A wrong letter in what all stores have in common: SQLite reads the rest, but takes it for something else, or can't write there.
    static bool IsOwn(Found found)
    {
        if (found.Version > Migrations.Newest)
            return false;
        using var sample = Sqlite.Open(":memory:", mode: SqliteOpenMode.Memory);
        Migrations.Run(sample, found.Version);
        return found.Definitions == DefinitionsIn(sample);
    }

    static string DefinitionsIn(SqliteConnection store) =>
        store.Ask("SELECT GROUP_CONCAT(name || ' ' || sql, CHAR(10)) FROM (SELECT * FROM sqlite_master WHERE sql <> '' ORDER BY name)")
        + $" {Migrations.VersionOf(store)} {raw.sqlite3_db_readonly(store.Handle, "main")}";

    static bool HasContent(string file) => new FileInfo(file) is { Exists: true, Length: > 0 };

    static string? FactOf(string file, string name)
    {
        // Beside an empty one, SQLite would remove the log.
        if (!HasContent(file))
            return null;
        try
        {
            using var store = Sqlite.Look(file);
            return store.Ask($"SELECT value FROM facts WHERE name = '{name}'") as string;
        }
        catch (SqliteException)
        {
            // There is none, or it is too damaged to tell, or of an earlier version.
            return null;
        }
    }
}

/// <summary>What a file of the store is like at the start.</summary>
readonly record struct Found(bool IsThere, string? Fault, bool HasLog = false, long Number = 0, long Before = 0, int Version = 0, string Definitions = "")
{
    public bool Has(long number) => Fault == null && Number >= number;

    public override string ToString() => Fault ?? $"is whole, but ends at {new DateTime(Number):u}";
}

/// <summary>Another program uses the data folder.</summary>
public sealed class FolderInUseException(string folder) : IOException($"Another game or server is using the data in {folder}.");
