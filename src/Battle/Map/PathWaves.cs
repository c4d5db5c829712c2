namespace Vorrak;

/// <summary>
/// The cheapest steps from everywhere to a target cell, searched once for each target and kept for all battles:
/// what a wave finds depends on nothing but the map.
/// </summary>
sealed class PathWaves(MapData map)
{
    // One column and row of border around the field saves the look at its edges.
    const int Stride = MapData.SIZE_Y_MINI_CELLS + 2;
    const int Cells = (MapData.SIZE_X_MINI_CELLS + 2) * Stride;
    const int Modes = 3;

    // The search tries its neighbours in this order, straight steps first.
    static readonly (int X, int Y)[] directions = [(1, 0), (-1, 0), (0, 1), (0, -1), (1, 1), (-1, -1), (-1, 1), (1, -1)];
    const int StraightDirections = 4;

    readonly short[]?[] waves = new short[Modes * Cells][];

    /// <summary>For each cell the next one on the way to the target, as numbers of <see cref="Location"/>. The target leads to itself.</summary>
    public short[] To(Int2 target, PathFindingMode mode)
    {
        ref var wave = ref waves[(int)mode * Cells + Location(target)];
        // Two battles may search the same wave at once; both find the same.
        return Volatile.Read(ref wave) ?? (wave = Search(target, mode));
    }

    public static int Location(Int2 cell) => (cell.x + 1) * Stride + cell.y + 1;
    public static Int2 Cell(int location) => new(location / Stride - 1, location % Stride - 1);

    short[] Search(Int2 target, PathFindingMode mode)
    {
        // Seen from the other half of the field, the neighbours come in mirrored order, so that both sides walk alike.
        var mirrorX = target.x < MapData.SIZE_X_MINI_CELLS / 2 ? 1 : -1;
        var mirrorY = target.y < MapData.SIZE_Y_MINI_CELLS / 2 ? 1 : -1;

        var next = new short[Cells];
        var costs = new int[Cells]; // the border stays at 0, which nothing undercuts
        for (var x = 0; x < MapData.SIZE_X_MINI_CELLS; x++)
            costs.AsSpan(Location(new(x, 0)), MapData.SIZE_Y_MINI_CELLS).Fill(int.MaxValue);

        var front = new PriorityQueueB<(int Cost, int Location)>(Comparer<(int Cost, int Location)>.Create((a, b) => a.Cost.CompareTo(b.Cost)));
        var start = Location(target);
        costs[start] = 0;
        next[start] = (short)start;
        front.Push((0, start));
        while (front.Count > 0)
        {
            var (cost, location) = front.Pop();
            if (cost > costs[location])
                continue; // a cheaper way here was found since
            for (var i = 0; i < directions.Length; i++)
            {
                var neighbour = location + directions[i].X * mirrorX * Stride + directions[i].Y * mirrorY;
                if (costs[neighbour] <= cost)
                    continue;
                var type = map.map_by_type[Cell(neighbour).x, Cell(neighbour).y];
                if (mode == PathFindingMode.IGNORE_RIVER && type == CellType.river)
                    type = CellType.empty;
                var total = cost + MapData.GetWeight(type, i >= StraightDirections, mode == PathFindingMode.OFFROAD);
                if (total >= costs[neighbour])
                    continue;
                costs[neighbour] = total;
                next[neighbour] = (short)location;
                front.Push((total, neighbour));
            }
        }
        return next;
    }
}
