using System.Text.Json;

namespace Vantorel;

/// <summary>
/// Keeps the commands that the server has not confirmed on disk, so that neither a crash nor the end of the program loses them.
/// Each state is at once written as a numbered draft, which outlives the program. Waiting for the disk itself would hold up the frame,
/// so that happens in the background, and only then the draft takes the file's place.
/// </summary>
/// <param name="diskFull">Called, on any thread, when the disk takes nothing more.</param>
public sealed class SavedActions(string folder, ProtocolCipher cipher, Action diskFull)
{
    const int LargestFile = 1 << 20;

    readonly Lock settling = new();
    Draft? unsettled;
    int lastNumber;

    /// <summary>Runs what waits for the disk.</summary>
    public Action<Action> InBackground { get; init; } = static work => Task.Run(work);

    /// <param name="request">Null when nothing waits any more.</param>
    /// <returns>False when it could not be written; what was kept before is still there.</returns>
    public bool Save(string userId, SyncData.SystemRequest? request)
    {
        var (file, bytes) = (PathOf(userId), cipher.Encrypt(Json.Write(request))!);
        return Try("Error during flushing actions", () =>
        {
            Directory.CreateDirectory(folder);
            lastNumber = Math.Max(lastNumber, DraftsOf(file).FirstOrDefault()?.Number ?? 0) + 1;
            var draft = new Draft(file, lastNumber);
            File.WriteAllBytes(draft.Path, bytes);
            Interlocked.Exchange(ref unsettled, draft);
            InBackground(Finish);
        });
    }

    /// <summary>What an earlier run has left; null for nothing.</summary>
    public SyncData.SystemRequest? Load(string userId)
    {
        var file = PathOf(userId);
        SyncData.SystemRequest? request = null;
        lock (settling)
        {
            // A draft that cannot be read was cut short, and the state before it holds.
            foreach (var path in DraftsOf(file).Select(draft => draft.Path).Append(file))
                if (File.Exists(path) && Try("Error during loading saved action", () => request = Read(path), writes: false))
                    break;
        }
        return request;
    }

    /// <summary>Returns once the newest state is safe even if the machine loses its power.</summary>
    public void Finish()
    {
        lock (settling)
            if (Interlocked.Exchange(ref unsettled, null) is { } draft)
                Try("Error during flushing actions", () => Settle(draft));
    }

    // In this order the newest state is the one that is found, wherever a crash comes between.
    void Settle(Draft draft)
    {
        using (var stream = new FileStream(draft.Path, FileMode.Open, FileAccess.Write))
            stream.Flush(flushToDisk: true);
        foreach (var older in DraftsOf(draft.File).Where(other => other.Number < draft.Number))
            File.Delete(older.Path);
        File.Move(draft.Path, draft.File, overwrite: true);
    }

    SyncData.SystemRequest? Read(string path) => new FileInfo(path).Length > LargestFile ? null
        : Json.Parse<SyncData.SystemRequest>(cipher.DecryptInstantly(File.ReadAllBytes(path)) ?? throw new InvalidDataException("It cannot be deciphered."));

    /// <summary>The newest first.</summary>
    List<Draft> DraftsOf(string file) => !Directory.Exists(folder) ? [] :
    [
        .. from path in Directory.GetFiles(folder, Path.GetFileName(file) + ".*")
           let number = int.TryParse(Path.GetExtension(path).AsSpan(1), out var given) ? given : 0
           where number > 0
           orderby number descending
           select new Draft(file, number),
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
            if (writes && e is IOException)
                diskFull();
            return false;
        }
    }

    string PathOf(string userId) => Path.Combine(folder, $"actions_v3.{StringUtils.GetMD5FromString(userId)}.json");

    sealed record Draft(string File, int Number)
    {
        public string Path => $"{File}.{Number}";
    }
}
