namespace Vantorel.Engine;

/// <summary>
/// Finds room in a rectangle for pictures of all sizes: it piles them up, each where the pile is lowest, and fills the holes that are left below.
/// </summary>
sealed class AtlasSkyline(int wide, int high)
{
    // Nothing is so small that it fits in there.
    const int Crack = 4;

    // The upper edge of the pile from left to right; each step reaches to where the next one begins.
    readonly List<(int X, int Y)> steps = [(0, 0)];

    readonly List<Hole> holes = [];

    public (int X, int Y)? Take(int width, int height)
    {
        if (TakeHole(width, height) is { } hole)
            return hole;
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
        for (var under = best; under < steps.Count && steps[under].X < left + width; under++)
        {
            var right = Math.Min(under + 1 < steps.Count ? steps[under + 1].X : wide, left + width);
            Keep(new(steps[under].X, steps[under].Y, right - steps[under].X, lowest - steps[under].Y));
        }
        Raise(best, left + width, lowest + height);
        return (left, lowest);
    }

    // The smallest that is large enough; what it has to spare stays two holes.
    (int X, int Y)? TakeHole(int width, int height)
    {
        var best = -1;
        for (var i = 0; i < holes.Count; i++)
            if (holes[i].Width >= width && holes[i].Height >= height && (best < 0 || holes[i].Area < holes[best].Area))
                best = i;
        if (best < 0)
            return null;
        var (x, y, wide, high) = holes[best];
        holes.RemoveAt(best);
        var isUpright = wide - width > high - height;
        Keep(new(x + width, y, wide - width, isUpright ? high : height));
        Keep(new(x, y + height, isUpright ? width : wide, high - height));
        return (x, y);
    }

    void Keep(Hole hole)
    {
        if (hole is { Width: > Crack, Height: > Crack })
            holes.Add(hole);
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

    readonly record struct Hole(int X, int Y, int Width, int Height)
    {
        public int Area => Width * Height;
    }
}
