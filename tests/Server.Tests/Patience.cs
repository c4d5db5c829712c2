using System.Diagnostics;

namespace Vantorel.Tests;

/// <summary>Waits for what the server does by itself. What never happens fails the test in place of holding it up.</summary>
static class Patience
{
    // On a busy machine much takes long.
    static readonly TimeSpan Longest = TimeSpan.FromMinutes(5);

    public static CancellationToken End => new CancellationTokenSource(Longest).Token;

    /// <param name="pause">Milliseconds between two looks.</param>
    public static void Until(Func<bool> holds, int pause = 10)
    {
        for (var begin = Stopwatch.GetTimestamp(); !holds(); Thread.Sleep(pause))
            Assert.True(Stopwatch.GetElapsedTime(begin) < Longest, "It never happens.");
    }
}
