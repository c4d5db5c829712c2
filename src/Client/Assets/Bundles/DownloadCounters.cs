/*
 * Keeps two running counts: Expect raises Queue for a bundle that is neither counted nor cached,
 * Finish raises Done for one that was counted, and both report through changed.
 */
namespace Vantorel;

/// <summary>Counts the bundles that a player waits for, each once, until all have come.</summary>
sealed class DownloadCounters(Func<string, bool> isCached, Action begin, Action<int, int> changed)
{
    readonly HashSet<string> counted = [];

    public int Done { get; private set; }
    public int Queue { get; private set; }

    public void Expect(string bundle)
    {
        if (counted.Contains(bundle) || isCached(bundle))
            return;
        counted.Add(bundle);
        Queue++;
        begin();
        changed(Done, Queue);
    }

    public void Finish(string bundle)
    {
        if (!counted.Remove(bundle))
            return;
        Done++;
        changed(Done, Queue);
        // The counts start afresh only after the report, so changed sees 2 of 2 and not 0 of 0.
        if (Done == Queue)
            (Done, Queue) = (0, 0);
    }
}
