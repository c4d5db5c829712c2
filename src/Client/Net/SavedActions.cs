using System.Text.Json;

namespace Vantorel;

/// <summary>
/// Keeps the commands that the server has not confirmed on disk, so that neither a crash nor the end of the program loses them.
/// A whole state is at once written as a numbered draft, and each further command goes behind it into a file of additions: what the system has
/// been handed outlives the program. Waiting for the disk itself would hold up the frame, so that happens in the background,
/// and only then the draft takes the file's place.
/// </summary>
/// <param name="diskFull">Called, on any thread, when the disk takes nothing more.</param>
public sealed class SavedActions(string folder, ProtocolCipher cipher, Action diskFull)
{
    /// <summary>In bytes. The server takes no more at once.</summary>
    const int LargestFile = 16 << 20;

    const string More = ".more";

    readonly Lock settling = new();
    Draft? unsettled;
    RecordFile? additions;
    string? unflushed;

    // Whose state on disk is whole, so that more can go behind it.
    string? wholeFor;
    int lastNumber;

    /// <summary>Runs what waits for the disk.</summary>
    public Action<Action> InBackground { get; init; } = static work => Task.Run(work);

    /// <param name="request">Null when nothing waits any more.</param>
    /// <returns>False when it could not be written; what was kept before is still there.</returns>
    public bool Save(string userId, SyncData.SystemRequest? request)
    {
        var (file, bytes) = (PathOf(userId), cipher.Encrypt(Json.Write(request))!);
        EndAdditions();
        return Try("Error during flushing actions", () =>
        {
            Directory.CreateDirectory(folder);
            lastNumber = Math.Max(lastNumber, DraftsOf(file).Concat(AdditionsTo(file)).Select(static draft => draft.Number).DefaultIfEmpty().Max()) + 1;
            var draft = new Draft(file, lastNumber);
            File.WriteAllBytes(draft.Path, bytes);
            wholeFor = userId;
            Interlocked.Exchange(ref unsettled, draft);
            InBackground(Finish);
        });
    }

    /// <summary>Keeps one more request. That costs the same however many there are.</summary>
    /// <returns>False when the whole state has to be saved instead.</returns>
    public bool Add(string userId, SyncData.SystemRequest request)
    {
        if (wholeFor != userId)
            return false;
        var record = cipher.Encrypt(Json.Write(request, sparse: true))!;
        var isKept = Try("Error during flushing actions", () =>
        {
            additions ??= new(new Draft(PathOf(userId), ++lastNumber, More).Path);
            additions.Write(record);
            if (Interlocked.Exchange(ref unflushed, additions.Path) == null)
                InBackground(Finish);
        });
        if (!isKept)
            EndAdditions();
        return isKept;
    }

    /// <summary>What an earlier run has left; null for nothing.</summary>
    public SyncData.SystemRequest? Load(string userId)
    {
        var file = PathOf(userId);
        SyncData.SystemRequest? request = null;
        lock (settling)
        {
            var number = 0;
            // A draft that cannot be read was cut short, and the state before it holds.
            foreach (var draft in DraftsOf(file).Append(new(file, 0)))
                if (File.Exists(draft.Path) && Try("Error during loading saved action", () => request = Read(draft.Path), writes: false))
                {
                    number = draft.Number;
                    break;
                }
            foreach (var draft in AdditionsTo(file).Where(more => more.Number > number).Reverse())
                Try("Error during loading saved action", () =>
                {
                    foreach (var record in RecordFile.Read(draft.Path))
                        RequestBatch.Add(request ??= new() { actions = [] }, Decipher(record)!);
                }, writes: false);
        }
        return request;
    }

    /// <summary>Returns once the newest state is safe even if the machine loses its power.</summary>
    public void Finish()
    {
        lock (settling)
        {
            if (Interlocked.Exchange(ref unsettled, null) is { } draft)
                Try("Error during flushing actions", () => Settle(draft));
            // Additions to an older state have gone with it.
            if (Interlocked.Exchange(ref unflushed, null) is { } path && File.Exists(path))
                Try("Error during flushing actions", () => Flush(path));
        }
    }

    // In this order the newest state is the one that is found, wherever a crash comes between.
    void Settle(Draft draft)
    {
        Flush(draft.Path);
        foreach (var older in DraftsOf(draft.File).Concat(AdditionsTo(draft.File)).Where(other => other.Number < draft.Number))
            File.Delete(older.Path);
        WholeFile.Move(draft.Path, draft.File);
    }

    static void Flush(string path)
    {
        using var handle = File.OpenHandle(path, FileMode.Open, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete);
        RandomAccess.FlushToDisk(handle);
    }

    void EndAdditions()
    {
        wholeFor = null;
        additions?.Dispose();
        additions = null;
    }

    SyncData.SystemRequest? Read(string path) => new FileInfo(path).Length > LargestFile ? null : Decipher(File.ReadAllBytes(path));

    SyncData.SystemRequest? Decipher(byte[] bytes) =>
        Json.Parse<SyncData.SystemRequest>(cipher.DecryptInstantly(bytes) ?? throw new InvalidDataException("It cannot be deciphered."));

    List<Draft> DraftsOf(string file) => Numbered(file, "");

    List<Draft> AdditionsTo(string file) => Numbered(file, More);

    /// <summary>The newest first.</summary>
    List<Draft> Numbered(string file, string kind) => !Directory.Exists(folder) ? [] :
    [
        .. from path in Directory.GetFiles(folder, $"{Path.GetFileName(file)}.*{kind}")
           // The pattern also takes the file itself.
           where path.Length > file.Length + 1 + kind.Length
           let number = int.TryParse(path.AsSpan(file.Length + 1)[..^kind.Length], out var given) ? given : 0
           where number > 0
           orderby number descending
           select new Draft(file, number, kind),
    ];

    bool Try(string failure, Action work, bool writes = true)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException or JsonException)
        {
            wzLog.Error(this, $"{failure}: {e.Message}");
            if (writes && e is IOException io && FullDisk.IsReasonOf(io))
                diskFull();
            return false;
        }
    }

    string PathOf(string userId) => Path.Combine(folder, $"actions_v3.{StringUtils.GetMD5FromString(userId)}.json");

    sealed record Draft(string File, int Number, string Kind = "")
    {
        public string Path => Number == 0 ? File : $"{File}.{Number}{Kind}";
    }
}
