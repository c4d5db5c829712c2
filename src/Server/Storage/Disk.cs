using System.Collections.Concurrent;
using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>Waits for the disk on a thread of its own, and then lets the answers go that had to wait for it. They keep their order.</summary>
sealed class Disk : IDisposable
{
    readonly BlockingCollection<(Commit? Commit, List<Action<bool>> Waiting)> jobs = [];
    readonly StoreFiles files;
    readonly SecondStore second;
    readonly Action isFree;
    readonly Thread thread;
    readonly ManualResetEventSlim idle = new(true);
    bool isBehind; // something that was committed has not reached the disk yet
    string? trouble;

    public Disk(StoreFiles files, SecondStore second, Action isFree)
    {
        (this.files, this.second, this.isFree) = (files, second, isFree);
        thread = new(Run) { Name = "Disk", IsBackground = true };
        thread.Start();
    }

    public bool IsBusy => !idle.IsSet;

    /// <param name="commit">What must reach the disk first, and the second store.</param>
    public void Take(Commit? commit, List<Action<bool>> waiting)
    {
        idle.Reset();
        jobs.Add((commit, waiting));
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
        foreach (var (commit, waiting) in jobs.GetConsumingEnumerable())
        {
            isBehind |= commit != null;
            // The disk may take both together.
            var flushing = isBehind ? Task.Run(FlushFirst) : Task.FromResult<string?>(null);
            second.Take(commit);
            var fault = flushing.Result;
            // Then it takes the other's place.
            if (fault != null && second.IsEqual)
                (files.Fault, fault) = (fault, null);
            Tell(fault);
            isBehind = fault != null;
            foreach (var then in waiting)
                Guard.Run(() => then(!isBehind));
            if (!isBehind)
                Fold();
            idle.Set();
            isFree();
        }
    }

    string? FlushFirst()
    {
        try
        {
            StoreFiles.Flush(files.First);
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return e.Message;
        }
    }

    void Fold()
    {
        second.Fold();
        try
        {
            files.LogIsFolded |= StoreFiles.Fold(files.First);
        }
        catch (SqliteException e)
        {
            files.Fault = e.Message;
        }
    }

    void Tell(string? fault)
    {
        if (fault != null && trouble == null)
            wzLog.Error(this, $"The disk takes nothing: {fault}");
        else if (fault == null && trouble != null)
            wzLog.Warn(this, "The disk takes everything again.");
        trouble = fault;
    }
}
