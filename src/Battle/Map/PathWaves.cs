using System.Collections.Concurrent;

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
    const int Border = 0; // no step into a cell of the field is free
    const int StraightDirections = 4; // of eight; they are tried first
    const byte Target = 1; // among the steps

    // A wave keeps for each cell the number of one of these: nothing for where no way leads, then the target, then to all sides.
    static readonly int[] steps = [int.MinValue, 0, Stride, -Stride, 1, -1, Stride + 1, Stride - 1, 1 - Stride, -1 - Stride];

    // What a straight and a diagonal step into each cell costs, for each way of weighing.
    readonly (int[] Straight, int[] Diagonal)[] weights =
        [Weigh(map, PathFindingMode.NORMAL), Weigh(map, PathFindingMode.IGNORE_RIVER), Weigh(map, PathFindingMode.OFFROAD)];
    readonly byte[]?[,] waves = new byte[3, Cells][];
    readonly ConcurrentBag<byte[]> spare = [];

    // A search needs much for a moment; each thread keeps that for its next one.
    [ThreadStatic]
    static Scratch? scratch;

    /// <summary>Takes the memory for so many more waves now rather than one by one.</summary>
    public void SetAside(int count)
    {
        while (spare.Count < count)
            spare.Add(new byte[Cells]);
    }

    /// <summary>What <see cref="Next"/> follows to that cell.</summary>
    public byte[] To(Int2 target, PathFindingMode mode)
    {
        ref var wave = ref waves[(int)mode, Location(target)];
        // Two battles may search the same wave at once; both find the same.
        return Volatile.Read(ref wave) ?? (wave = Search(target, mode));
    }

    /// <summary>The next cell on the way to a wave's target, as numbers of <see cref="Location"/>. The target leads to itself.</summary>
    public static int Next(byte[] wave, int location) => wave[location] == 0 ? 0 : location + steps[wave[location]];

    public static int Location(Int2 cell) => (cell.x + 1) * Stride + cell.y + 1;
    public static Int2 Cell(int location) => new(location / Stride - 1, location % Stride - 1);

    byte[] Search(Int2 target, PathFindingMode mode)
    {
        // Seen from the other half of the field, the neighbours come in mirrored order, so that both sides walk alike.
        var across = target.x < MapData.SIZE_X_MINI_CELLS / 2 ? Stride : -Stride;
        var along = target.y < MapData.SIZE_Y_MINI_CELLS / 2 ? 1 : -1;
        ReadOnlySpan<int> directions = [across, -across, along, -along, across + along, -across - along, along - across, across - along];
        var (straight, diagonal) = weights[(int)mode];
        Span<byte> back = stackalloc byte[directions.Length];
        for (var i = 0; i < back.Length; i++)
            back[i] = (byte)Array.IndexOf(steps, -directions[i]);

        var next = spare.TryTake(out var ready) ? ready : new byte[Cells];
        var (costs, front) = scratch ??= new();
        Array.Fill(costs, int.MaxValue);
        Span<bool> done = stackalloc bool[Cells];
        var start = Location(target);
        costs[start] = 0;
        next[start] = Target;
        front.Push(start);
        while (front.Count > 0)
        {
            var location = front.Pop();
            if (done[location])
                continue; // it stood there twice, since a cheaper way to it was found
            for (var i = 0; i < directions.Length; i++)
            {
                var neighbour = location + directions[i];
                var step = (i < StraightDirections ? straight : diagonal)[neighbour];
                if (step == Border || costs[location] + step >= costs[neighbour])
                    continue;
                costs[neighbour] = costs[location] + step;
                next[neighbour] = back[i];
                done[neighbour] = false;
                front.Push(neighbour);
            }
            done[location] = true;
        }
        return next;
    }

    static (int[] Straight, int[] Diagonal) Weigh(MapData map, PathFindingMode mode)
    {
        int[] straight = new int[Cells], diagonal = new int[Cells];
        for (var x = 0; x < MapData.SIZE_X_MINI_CELLS; x++)
            for (var y = 0; y < MapData.SIZE_Y_MINI_CELLS; y++)
            {
                var type = map.map_by_type[x, y];
                if (mode == PathFindingMode.IGNORE_RIVER && type == CellType.river)
                    type = CellType.empty;
                straight[Location(new(x, y))] = MapData.GetWeight(type, false, mode == PathFindingMode.OFFROAD);
                diagonal[Location(new(x, y))] = MapData.GetWeight(type, true, mode == PathFindingMode.OFFROAD);
            }
        return (straight, diagonal);
    }

    sealed class Scratch
    {
        readonly int[] costs = new int[Cells];

        // Cells that cost the same go where the queue puts them: that decides between equally short ways. It is empty after each search.
        readonly PriorityQueueB<int> front;

        public Scratch() => front = new(new ByCost(costs), Cells);

        public void Deconstruct(out int[] costs, out PriorityQueueB<int> front) => (costs, front) = (this.costs, this.front);
    }

    sealed class ByCost(int[] costs) : IComparer<int>
    {
        public int Compare(int a, int b) => costs[a].CompareTo(costs[b]);
    }
}
