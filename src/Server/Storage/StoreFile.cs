using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>
/// The store's file. One that is damaged or gone is replaced by the last good copy, or by an empty one where that is no better, with all from the damaged
/// one that can still be read. The log says so in one line.
/// </summary>
sealed class StoreFile : IDisposable
{
    /// <summary>Under which each commit notes its time, so that it can be told which of two files is newer.</summary>
    public const string SavedAtFact = "saved_at";

    /// <summary>The log of commits is folded into the file when it has grown so large, in bytes.</summary>
    const long LargestLog = 4 << 20;

    const string DatabaseName = "server.db", CopyName = "server.good.db";

    readonly string database, copy, log;
    readonly FileStream claim;
    readonly Mending mending;
    string? trouble;

    /// <param name="folder">Only one server at a time can use it.</param>
    public StoreFile(string folder)
    {
        (database, copy) = (Path.Combine(folder, DatabaseName), Path.Combine(folder, CopyName));
        (log, Copy, mending) = (database + "-wal", new(database, copy), new(database, copy));
        claim = SoleUse.TryClaim(Path.Combine(folder, "server.lock")) ?? throw new FolderInUseException(folder);
        Copy.Clear();
    }

    public GoodCopy Copy { get; }

    /// <summary>The log of commits has grown in spite of all folding. Only the server's thread can begin it anew.</summary>
    public bool LogIsLong { get; private set; }

    /// <summary>What the store in a folder knows under a name, or its copy, without any server.</summary>
    public static string? FindFact(string folder, string name) =>
        FactOf(Path.Combine(folder, DatabaseName), name) ?? FactOf(Path.Combine(folder, CopyName), name);

    /// <summary>Checks the file, mends it if need be, and brings it to the newest version.</summary>
    public SqliteConnection Open()
    {
        mending.TakeUp();
        FirstAid.Give(database, copy);
        var (fault, isOlder) = Examine();
        if (fault == null)
            try
            {
                if (!File.Exists(database))
                    File.Create(database).Dispose();
                return Connect();
            }
            catch (SqliteException e) when (e.TellsOfDamage())
            {
                fault = e.Message;
            }
        Mend(fault, isOlder);
        return Connect();
    }

    /// <summary>Puts a whole file in the place of this one, which has to be opened anew then.</summary>
    /// <param name="letGo">Closes this one when the other is ready.</param>
    public void MendInPlay(string fault, Action letGo)
    {
        Copy.FindRoom();
        Mend(fault, isOlder: false, letGo);
    }

    /// <summary>Waits until all commits are on the disk. May run beside the server's thread while that does not commit.</summary>
    public void Flush()
    {
        Copy.KeepNowAndThen();
        using (var handle = File.OpenHandle(log, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete))
        {
            RandomAccess.FlushToDisk(handle);
            var length = RandomAccess.GetLength(handle);
            LogIsLong = length > 16 * LargestLog;
            if (length < LargestLog)
                return;
        }
        try
        {
            using var store = ConnectOnce();
            store.Ask("PRAGMA wal_checkpoint(PASSIVE)");
            trouble = null;
        }
        catch (SqliteException e)
        {
            // The log holds everything, and is folded the next time.
            if (trouble != e.Message)
                wzLog.Warn(this, $"The store's log can't be folded yet: {e.Message}");
            trouble = e.Message;
        }
    }

    public void Dispose()
    {
        Copy.Close();
        claim.Dispose();
    }

    /// <param name="isOlder">This file is older than the copy, which therefore takes over nothing from it.</param>
    void Mend(string fault, bool isOlder, Action? letGo = null)
    {
        lock (Copy.Exchanging)
        {
            var origin = mending.Make(isOlder);
            letGo?.Invoke();
            mending.Exchange();
            Copy.Hurry();
            wzLog.Warn(this, $"{DatabaseName} had to be replaced: {fault.ReplaceLineEndings(" ").TrimEnd('.')}. {origin}");
        }
    }

    SqliteConnection Connect()
    {
        // It holds the key that all players share. The log beside it takes over its rights.
        WholeFile.Hide(database);
        var store = ConnectOnce();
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

    // Commits reach the log at once and the disk with the next flush; a transaction stays in memory until then.
    SqliteConnection ConnectOnce() => Sqlite.Open(database, "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 0; "
        + "PRAGMA cache_spill = OFF");

    // Whoever opens the file for writing loses what stands in its log behind a damage, so this only looks.
    (string? Fault, bool IsOlder) Examine()
    {
        var hasCopy = File.Exists(copy);
        if (new FileInfo(database) is not { Exists: true, Length: > 0 })
            return (hasCopy ? "it is missing" : null, IsOlder: hasCopy);
        // The other file beside it comes and goes with the log.
        var isCut = CommitLog.IsCut(log) || !File.Exists(log) && File.Exists(database + "-shm");
        var isOlder = isCut && SavedAt(copy) > SavedAt(database) && GoodCopy.IsWhole(copy);
        var fault = Sqlite.FaultOf(database, mayBeEmpty: !hasCopy) ?? (isOlder ? "its newest commits are lost" : null);
        if (isCut && fault == null)
            wzLog.Warn(this, $"The log of commits beside {DatabaseName} is damaged. What was done last may be lost.");
        return (fault, isOlder);
    }

    static long SavedAt(string file) => long.TryParse(FactOf(file, SavedAtFact), CultureInfo.InvariantCulture, out var time) ? time : 0;

    static string? FactOf(string file, string name)
    {
        if (!File.Exists(file))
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

/// <summary>Another program uses the data folder.</summary>
public sealed class FolderInUseException(string folder) : IOException($"Another game or server is using the data in {folder}.");
