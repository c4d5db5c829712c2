namespace Vorrak;

/// <summary>Leads the walkers of one battle over the map, in path cells.</summary>
public sealed class Pathfinder(MapData map, AIFixes fixes)
{
    static readonly Int2 lastCell = new(MapData.SIZE_X_MINI_CELLS - 1, MapData.SIZE_Y_MINI_CELLS - 1);

    readonly List<Int2> path = [];

    /// <summary>Takes the memory for so many new ways before a battle begins.</summary>
    internal void SetAside(int ways) => map.Waves.SetAside(ways);

    /// <summary>What lies at a cell; outside the field there is border.</summary>
    public CellType GetNodeType(Int2 cell)
    {
        if (IsOnField(cell))
            return map.map_by_type[cell.x, cell.y];
        if (cell.x < 0 || cell.y < 0 || cell.x > MapData.SIZE_X_MINI_CELLS || cell.y > MapData.SIZE_Y_MINI_CELLS)
            return CellType.border;
        // One cell beyond the far edges, the rules read the next row's first cell, and ground behind the last row.
        var row = cell.x == MapData.SIZE_X_MINI_CELLS ? cell.y + 1 : cell.y;
        return row < MapData.SIZE_Y_MINI_CELLS ? map.map_by_type[0, row] : CellType.empty;
    }

    /// <summary>The cells from the one after the start to the target; empty when both are the same. The list is filled anew by the next call.</summary>
    /// <param name="atMost">How many cells are wanted.</param>
    public List<Int2> GetPathFromTo(Int2 from, Int2 to, bool isHero, ActorConfig properties, int atMost = int.MaxValue)
    {
        path.Clear();
        if (!IsOnField(from))
        {
            path.Add(Clamp(from));
            return path;
        }
        var mode = isHero && fixes.HERO_OFFROAD ? PathFindingMode.OFFROAD
            : properties.JumpEnabled ? PathFindingMode.IGNORE_RIVER
            : PathFindingMode.NORMAL;
        var wave = map.Waves.To(Clamp(to), mode);
        int location = PathWaves.Location(from), next;
        while (path.Count < atMost && (next = PathWaves.Next(wave, location)) != location)
        {
            path.Add(PathWaves.Cell(next));
            location = next;
        }
        return path;
    }

    static bool IsOnField(Int2 cell) => (uint)cell.x <= lastCell.x && (uint)cell.y <= lastCell.y;
    static Int2 Clamp(Int2 cell) => new(Math.Clamp(cell.x, 0, lastCell.x), Math.Clamp(cell.y, 0, lastCell.y));
}
