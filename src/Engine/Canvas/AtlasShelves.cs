namespace Vantorel.Engine;

/// <summary>Finds room in a square for pictures of all sizes: it lays them on shelves, each as high as the first one on it.</summary>
sealed class AtlasShelves(int side)
{
    readonly List<Shelf> shelves = [];
    int top;

    public (int X, int Y)? Take(int width, int height)
    {
        var best = -1;
        for (var i = 0; i < shelves.Count; i++)
        {
            var shelf = shelves[i];
            // A much higher shelf would waste its room.
            if (shelf.Height >= height && shelf.Height <= height + height / 3 + 2 && shelf.Used + width <= side
                && (best < 0 || shelf.Height < shelves[best].Height))
                best = i;
        }
        if (best < 0)
        {
            if (top + height > side || width > side)
                return null;
            best = shelves.Count;
            shelves.Add(new Shelf(top, height, 0));
            top += height;
        }
        var (y, _, x) = shelves[best];
        shelves[best] = shelves[best] with { Used = x + width };
        return (x, y);
    }

    readonly record struct Shelf(int Y, int Height, int Used);
}
