using System.Diagnostics;

namespace Vantorel;

/// <summary>
/// Where work is done that takes long, and needs nothing of the server's thread. Only some of it is done at once, so that there is always a processor for
/// everybody else. Whoever has taken least of the server's time comes first.
/// </summary>
/// <param name="done">Called after each piece of work, on any thread.</param>
sealed class Backroom(Action done)
{
    readonly Lock door = new();
    readonly PriorityQueue<TaskCompletionSource, double> waiting = new();
    int free = Math.Clamp(Environment.ProcessorCount / 4, 1, 4);

    public Task Do(Account whose, Action work) => Do(whose, () =>
    {
        work();
        return true;
    });

    public async Task<T> Do<T>(Account whose, Func<T> work)
    {
        await Enter(whose.Effort.Rank).ConfigureAwait(false);
        var start = Stopwatch.GetTimestamp();
        try
        {
            return await Task.Run(() => wzLog.For(whose.Log, work)).ConfigureAwait(false);
        }
        finally
        {
            whose.Effort.Add(Stopwatch.GetElapsedTime(start));
            Leave();
            done();
        }
    }

    Task Enter(double rank)
    {
        lock (door)
        {
            if (free > 0)
            {
                free--;
                return Task.CompletedTask;
            }
            var place = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            waiting.Enqueue(place, rank);
            return place.Task;
        }
    }

    void Leave()
    {
        lock (door)
        {
            if (waiting.TryDequeue(out var next, out _))
                next.SetResult();
            else
                free++;
        }
    }
}
