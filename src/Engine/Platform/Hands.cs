using System.Runtime.ExceptionServices;

namespace Vantorel.Engine;

/// <summary>Shares many small tasks between all processors.</summary>
static class Hands
{
    /// <summary>
    /// Does something for each number below the count, in any order, and comes back when all of it is done. The caller does whatever nobody else gets round to,
    /// so that a busy machine keeps him waiting no longer than if he were alone.
    /// </summary>
    public static void Share(int count, Action<int> work)
    {
        var (next, left) = (-1, new CountdownEvent(count));
        Exception? failure = null;
        for (var i = Math.Min(count, Environment.ProcessorCount) - 1; i > 0; i--)
            ThreadPool.UnsafeQueueUserWorkItem(static help => help(), Help, preferLocal: false);
        Help();
        left.Wait();
        if (failure != null)
            ExceptionDispatchInfo.Throw(failure);

        void Help()
        {
            for (int mine; (mine = Interlocked.Increment(ref next)) < count; left.Signal())
                try
                {
                    work(mine);
                }
                catch (Exception e)
                {
                    failure = e;
                }
        }
    }
}
