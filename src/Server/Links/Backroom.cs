namespace Vantorel;

/// <summary>
/// Where work is done that takes long, and needs nothing of the server's thread. Only some of it is done at once: whoever brings more waits, and there is
/// always a processor for everybody else.
/// </summary>
/// <param name="done">Called after each piece of work, on any thread.</param>
sealed class Backroom(Action done)
{
    readonly SemaphoreSlim free = new(Math.Clamp(Environment.ProcessorCount / 4, 1, 4));

    /// <param name="log">Of whom the work is done for.</param>
    public async Task<T> Do<T>(LogShare log, Func<T> work)
    {
        await free.WaitAsync().ConfigureAwait(false);
        try
        {
            return await Task.Run(() => wzLog.For(log, work)).ConfigureAwait(false);
        }
        finally
        {
            free.Release();
            done();
        }
    }
}
