using System.Collections.Concurrent;

namespace Vantorel;

/// <summary>Waits for the disk on a thread of its own, and then lets the answers go that had to wait for it. They keep their order.</summary>
sealed class Disk : IDisposable
{
    readonly BlockingCollection<(bool HasNews, List<Action<bool>> Waiting)> jobs = [];
    readonly StoreFile file;
    readonly Action isFree;
    readonly Thread thread;
    readonly ManualResetEventSlim idle = new(true);
    bool isBehind; // something that was committed has not reached the disk yet
    string? trouble;

    public Disk(StoreFile file, Action isFree)
    {
        (this.file, this.isFree) = (file, isFree);
        thread = new(Run) { Name = "Disk", IsBackground = true };
        thread.Start();
    }

    public bool IsBusy => !idle.IsSet;

    /// <param name="hasNews">Something was committed that must reach the disk first.</param>
    public void Take(bool hasNews, List<Action<bool>> waiting)
    {
        idle.Reset();
        jobs.Add((hasNews, waiting));
    }

    public void Finish() => idle.Wait();

    public void Dispose()
    {
        jobs.CompleteAdding();
        thread.Join();
        jobs.Dispose();
        idle.Dispose();
    }

    void Run()
    {
        foreach (var (hasNews, waiting) in jobs.GetConsumingEnumerable())
        {
            isBehind |= hasNews;
            if (isBehind)
                isBehind = !TryFlush();
            foreach (var then in waiting)
                Guard.Run(() => then(!isBehind));
            idle.Set();
            isFree();
        }
    }

    bool TryFlush()
    {
        try
        {
            file.Flush();
            if (trouble != null)
                wzLog.Warn(this, "The disk takes everything again.");
            trouble = null;
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            if (trouble != e.Message)
                wzLog.Error(this, $"The disk takes nothing: {e.Message}");
            trouble = e.Message;
            return false;
        }
    }
}
