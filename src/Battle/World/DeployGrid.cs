namespace Vorrak;

/// <summary>Where a side may put something down: its zone, which grows when towers fall, without the ground under buildings.</summary>
/// <remarks>Cells are seen from the deploying side, so for red they are mirrored.</remarks>
sealed class DeployGrid(AI world)
{
    const int CellSize = MovingState.METERS_TO_INTS_COEFF;

    static readonly Int2 lastCell = new(MapData.X_MAX_INDEX, MapData.Y_MAX_INDEX);

    readonly bool[,] open = new bool[MapData.SIZE_X, MapData.SIZE_Y];

    /// <param name="anywhere">The card may also go into the enemy's half.</param>
    /// <param name="onBuildings">The card may be put on top of buildings.</param>
    /// <param name="guest">Whoever the place is for: his own body is not in his way, and where he stands he may stay.</param>
    /// <returns>The ground, which holds until this is asked for again.</returns>
    public bool[,] Fill(ActorSide side, bool anywhere, bool onBuildings, Actor? guest = null)
    {
        Array.Copy(Zone(side, anywhere, onBuildings), open, open.Length);
        if (onBuildings)
            return open;
        foreach (var actor in world.Actors)
            if (actor.Properties.IsBuilding && !actor.ActorData.Dead && actor != guest)
                Close(PosToMap(actor.Position, side), actor.Properties.Size, side);
        if (guest != null && PosToMap(guest.Position, side) is var here && IsOnField(here))
            open[here.x, here.y] = true;
        return open;
    }

    /// <summary>The ground as it would be without any building.</summary>
    public bool[,] Zone(ActorSide side, bool anywhere, bool onBuildings) => Zone(GetTowersDestroyed(side), anywhere, onBuildings);

    public static bool[,] Zone(TowersDestroyed towersDestroyed, bool anywhere, bool onBuildings)
    {
        var arena = MapData.Arena;
        if (anywhere)
            return onBuildings ? arena.empty_map_only_river : arena.empty_map;
        return towersDestroyed switch
        {
            TowersDestroyed.left => arena.left_map,
            TowersDestroyed.right => arena.right_map,
            TowersDestroyed.both => arena.both_map,
            _ => arena.initial_map,
        };
    }

    public TowersDestroyed GetTowersDestroyed(ActorSide side)
    {
        var fallen = TowersDestroyed.none;
        if (side is not (ActorSide.b or ActorSide.r))
            return fallen;
        foreach (var tower in world.SecondaryTowers)
            if (tower.ActorData.Dead && tower.Side != side)
                fallen |= tower.Left ? TowersDestroyed.left : TowersDestroyed.right;
        return fallen;
    }

    /// <summary>The nearest place for something of a size in cells; the requested one where that is open, or where nothing is.</summary>
    public Int2 Fix(Int2 position, int size, ActorSide side) => Find(open, position, size, side) ?? position;

    /// <summary>The nearest open place of a map; null where nothing is open.</summary>
    public static Int2? Find(bool[,] map, Int2 position, int size, ActorSide side)
    {
        var cell = PosToMap(position, side);
        if (IsOpen(map, cell, size, side))
            return position;
        var middle = size % 2 == 0 ? new Int2() : new Int2(CellSize / 2, CellSize / 2);
        var best = (Int2?)null;
        var nearest = int.MaxValue;
        for (var ring = Math.Max(size / 2, 1); nearest == int.MaxValue; ring++)
        {
            var reachesField = false;
            for (var i = 0; i < 8 * ring; i++)
            {
                var candidate = cell + RingCell(ring, i);
                reachesField |= IsOnField(candidate);
                if (!IsOpen(map, candidate, size, side))
                    continue;
                var place = MapToPos(candidate, side) + middle;
                var distance = position.GetDistanceSquared(place);
                if (distance >= nearest)
                    continue;
                nearest = distance;
                best = place;
            }
            if (!reachesField)
                break;
        }
        return best;
    }

    // The order decides between equally near cells. One corner comes twice and the opposite one never: old battles rest on it.
    public static Int2 RingCell(int ring, int index)
    {
        var along = index % (2 * ring) - ring;
        return (index / (2 * ring)) switch
        {
            0 => new(-ring, along),
            1 => new(along, ring),
            2 => new(along, -ring),
            _ => new(ring, along),
        };
    }

    public static bool IsOpen(bool[,] map, Int2 cell, int size, ActorSide side)
    {
        var (from, to) = Footprint(size, side);
        for (var x = cell.x + from; x <= cell.x + to; x++)
            for (var y = cell.y + from; y <= cell.y + to; y++)
                if (!IsOnField(new(x, y)) || !map[x, y])
                    return false;
        return true;
    }

    void Close(Int2 cell, int size, ActorSide side)
    {
        var (from, to) = Footprint(size, side);
        for (var x = cell.x + from; x <= cell.x + to; x++)
            for (var y = cell.y + from; y <= cell.y + to; y++)
                if (IsOnField(new(x, y)))
                    open[x, y] = false;
    }

    // An even footprint has no middle cell; for red it is shifted, so that it covers the same ground as for blue.
    static (int From, int To) Footprint(int size, ActorSide side)
    {
        var shift = size > 1 && size % 2 == 0 && side == ActorSide.r ? 1 : 0;
        return (-(size / 2) + shift, size / 2 + size % 2 - 1 + shift);
    }

    static bool IsOnField(Int2 cell) => (uint)cell.x <= lastCell.x && (uint)cell.y <= lastCell.y;

    public static Int2 PosToMap(Int2 position, ActorSide side) => Mirror(position / CellSize, side);

    /// <summary>The low corner of a cell.</summary>
    public static Int2 MapToPos(Int2 cell, ActorSide side) => Mirror(cell, side) * CellSize;

    static Int2 Mirror(Int2 cell, ActorSide side) => side == ActorSide.r ? lastCell - cell : cell;
}
