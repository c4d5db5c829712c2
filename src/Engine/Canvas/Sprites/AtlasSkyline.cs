namespace Vantorel.Engine;

/// <summary>Finds room in a rectangle for pictures of all sizes: it piles them up, each where the pile is lowest.</summary>
sealed class AtlasSkyline(int wide, int high)
{
    // The upper edge of the pile from left to right; each step reaches to where the next one begins.
    readonly List<(int X, int Y)> steps = [(0, 0)];

    public (int X, int Y)? Take(int width, int height)
    {
        var (best, lowest) = (-1, high - height + 1);
        for (var i = 0; i < steps.Count && steps[i].X + width <= wide; i++)
        {
            var y = 0;
            for (var under = i; under < steps.Count && steps[under].X < steps[i].X + width && y < lowest; under++)
                y = Math.Max(y, steps[under].Y);
            if (y < lowest)
                (best, lowest) = (i, y);
        }
        if (best < 0)
            return null;
        var left = steps[best].X;
        Raise(best, left + width, lowest + height);
        return (left, lowest);
    }

    void Raise(int first, int right, int top)
    {
        var last = first;
        while (last + 1 < steps.Count && steps[last + 1].X <= right)
            last++;
        var (left, beyond) = (steps[first].X, steps[last].Y);
        steps.RemoveRange(first, last - first + 1);
        steps.Insert(first, (left, top));
        steps.Insert(first + 1, (right, beyond));
    }
}
