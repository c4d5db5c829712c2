using System.Text.Json;

namespace Vantorel;

/// <summary>
/// Keeps the commands that the server has not confirmed on disk, so that neither a crash nor the end of the program loses them.
/// Writing happens in the background; only the newest state matters.
/// </summary>
public sealed class SavedActions(string folder, ProtocolCipher cipher)
{
    const int LargestFile = 1 << 20;

    readonly EncryptedFile file = new(cipher);
    readonly Lock door = new();
    (string Path, string Text)? waiting;
    Task writing = Task.CompletedTask;

    /// <param name="request">Null when nothing waits any more.</param>
    public void Save(string userId, SyncData.SystemRequest? request)
    {
        var text = Json.Write(request);
        lock (door)
        {
            var idle = waiting == null && writing.IsCompleted;
            waiting = (PathOf(userId), text);
            if (idle)
                writing = Task.Run(WriteAll);
        }
    }

    /// <summary>What an earlier run has left; null for nothing.</summary>
    public SyncData.SystemRequest? Load(string userId)
    {
        Finish();
        var path = PathOf(userId);
        if (!File.Exists(path) || new FileInfo(path).Length > LargestFile || file.LoadData(path) is not { Length: > 0 } text)
            return null;
        try
        {
            return Json.Parse<SyncData.SystemRequest>(text);
        }
        catch (JsonException e)
        {
            wzLog.Error(this, $"Error during loading saved action: {e.Message}");
            return null;
        }
    }

    /// <summary>Waits until everything is on disk, as before the program ends.</summary>
    public void Finish()
    {
        Task last;
        lock (door)
            last = writing;
        last.Wait();
    }

    void WriteAll()
    {
        while (true)
        {
            string path, text;
            lock (door)
            {
                if (waiting is not { } next)
                {
                    // Whoever comes now must start a new task, although this one has still to return.
                    writing = Task.CompletedTask;
                    return;
                }
                (path, text) = next;
                waiting = null;
            }
            file.SaveData(path, text);
        }
    }

    string PathOf(string userId) => Path.Combine(folder, $"actions_v3.{StringUtils.GetMD5FromString(userId)}.json");
}
