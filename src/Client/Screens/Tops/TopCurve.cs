namespace Vantorel;

/// <summary>Guesses anybody's place from samples of the list: between two of them it runs softly from one place to the other.</summary>
public sealed class TopCurve
{
    readonly SortedList<int, int> places = []; // by Shine

    public TopCurve(IEnumerable<TopResponse.TopPoint> samples)
    {
        // Of two with the same Shine the first one counts.
        foreach (var sample in samples)
            places.TryAdd(sample.fame, sample.place);
    }

    /// <summary>-1 without samples.</summary>
    public int PlaceOf(int fame)
    {
        if (places.Count == 0)
            return -1;
        var (shines, last) = (places.Keys, places.Count - 1);
        // Whoever is not in the list stands behind the next sample; only above all of them they stand before it.
        if (fame < shines[last])
            return (int)(Evaluate(fame) + 1);
        return places.Values[last] - (fame > shines[0] ? 1 : 0);
    }

    double Evaluate(int fame)
    {
        var next = 0;
        while (places.Keys[next] <= fame)
            next++;
        if (next == 0)
            return places.Values[0];
        var (from, to) = (places.Values[next - 1], places.Values[next]);
        var way = (fame - places.Keys[next - 1]) / (double)(places.Keys[next] - places.Keys[next - 1]);
        return from + (to - from) * (3 * way * way - 2 * way * way * way);
    }
}
