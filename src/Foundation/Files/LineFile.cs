namespace Vantorel;

/// <summary>A file of records, one a line, for whose writing nobody waits. A full one steps aside, and the one before it goes.</summary>
public sealed class LineFile(string path) : IDisposable
{
    const long Largest = 4 << 20;
    const int MostWaiting = 10_000, WrittenAtOnce = 100;

    readonly List<string> waiting = [];
    Task writing = Task.CompletedTask;

    public void Add(string line)
    {
        lock (waiting)
        {
            // What a disk can't take any more harms nobody.
            if (waiting.Count == MostWaiting)
                return;
            waiting.Add(line);
            if (waiting.Count == 1)
                writing = writing.ContinueWith(_ => Write(), TaskScheduler.Default);
        }
    }

    /// <summary>Waits until all of it is written.</summary>
    public void Dispose()
    {
        Task last;
        lock (waiting)
            last = writing;
        last.Wait();
    }

    void Write()
    {
        string[] lines;
        lock (waiting)
        {
            lines = [.. waiting];
            waiting.Clear();
        }
        try
        {
            foreach (var some in lines.Chunk(WrittenAtOnce))
            {
                if (new FileInfo(path) is { Exists: true, Length: > Largest })
                    WholeFile.Move(path, Path.ChangeExtension(path, ".old" + Path.GetExtension(path)));
                File.AppendAllLines(path, some);
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            wzLog.InfoOnce(nameof(LineFile), $"{path} can't be written: {e.Message}");
        }
    }
}
