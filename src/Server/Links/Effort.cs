using System.Diagnostics;

namespace Vantorel;

/// <summary>How much of the server's time somebody has taken, of which half is forgotten within two seconds. Any thread may add to it.</summary>
sealed class Effort
{
    static readonly TimeSpan HalfForgotten = TimeSpan.FromSeconds(2);

    readonly Lock adding = new();

    /// <summary>
    /// Who has taken less has the lower rank. It is a logarithm, and grows with the hour at which the work was done: so two of them compare alike whenever
    /// they are compared, and nothing needs to be forgotten in fact.
    /// </summary>
    public double Rank { get; private set; } = double.NegativeInfinity;

    public void Add(TimeSpan work)
    {
        if (work <= TimeSpan.Zero)
            return;
        var added = Stopwatch.GetElapsedTime(0) / HalfForgotten + Math.Log2(work.TotalSeconds);
        lock (adding)
        {
            var (less, more) = (Math.Min(Rank, added), Math.Max(Rank, added));
            Rank = more + Math.Log2(1 + Math.Pow(2, less - more));
        }
    }
}
