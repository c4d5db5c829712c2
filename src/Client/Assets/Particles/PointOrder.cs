/*
 * Hands out the indices 0 to count - 1, each once per round, from one array that is reordered in
 * place between rounds.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Goes round some points: in their order, or shuffled anew for each round.</summary>
sealed class PointOrder
{
    readonly int[] points;
    readonly bool shuffled;
    int next;

    /// <summary>
    /// Needs a count of at least 1: with 0, Next indexes an empty array and throws.
    /// </summary>
    public PointOrder(int count, bool shuffled)
    {
        points = [.. Enumerable.Range(0, count)];
        this.shuffled = shuffled;
        Shuffle();
    }

    public int Next()
    {
        // With 3 points the fourth call lands here; shuffled, it may repeat the third's point.
        if (next == points.Length)
        {
            next = 0;
            Shuffle();
        }
        return points[next++];
    }

    void Shuffle()
    {
        for (var i = 0; shuffled && i < points.Length; i++)
        {
            var other = Chance.Range(0, points.Length);
            (points[i], points[other]) = (points[other], points[i]);
        }
    }
}
