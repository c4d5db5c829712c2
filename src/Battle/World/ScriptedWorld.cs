/*
 * Offers the world's placement and cluster queries to Lua. Define wraps a body that reads its
 * arguments by position, works through AI, DeployGrid or DeployPlacement, and writes the results
 * as tables. Argument 0 is the world; functions that don't need it leave it unread, so their own
 * arguments still count from 1. Lists start at 1 as Lua expects, unlike maps and cells.
 */
using Lua;

namespace Vorrak;

/// <summary>
/// What the world answers scripts in tables: where cards may go, and who stands together. Positions and cells have x and y, maps are columns of cells, both
/// counted from 0. What takes a list adds to it; what has two answers gives both.
/// </summary>
static class ScriptedWorld
{
    public static readonly LuaFunction GetActorClusters = Define("GetActorClusters", c =>
        c.Return(List(World(c).GetActorClusters(Side(c, 1)), static group => new LuaTable
        {
            ["Actors"] = AI.List(group.Actors),
            ["Size"] = group.Size,
            ["SumHp"] = group.SumHp,
            ["SumDmg"] = group.SumDmg,
            ["SumBulletDmg"] = group.SumBulletDmg,
            ["Density"] = group.Density,
            ["Center"] = group.Center.ToScript(),
            ["Radius"] = group.Radius,
        })));

    /// <summary>The places, and the middle between them.</summary>
    public static readonly LuaFunction GetDeployPositions = Define("GetDeployPositions", c =>
    {
        var places = World(c).GetDeployPositions(c.GetArgument<ActorConfig>(1), c.GetArgument<int>(2), c.GetArgument<int>(3), Side(c, 4), Point(c, 5),
            c.GetArgument<bool>(6), c.GetArgument<bool>(7), out var middle);
        // The middle comes back even when the list is empty.
        return c.Return(List(places, static place => new LuaTable
        {
            ["Position"] = place.Position.ToScript(),
            ["Code"] = place.Code,
            ["Level"] = place.Level,
            ["TickOffset"] = place.TickOffset,
        }), middle.ToScript());
    });

    /// <summary>Whether there is any place, and the nearest one.</summary>
    public static readonly LuaFunction FixDeployPosition = Define("FixDeployPosition", c =>
    {
        // Searches the map that the script passed in, not the world's own grid. Without a place it
        // answers false and the point asked about, so a script must look at the first answer.
        var place = DeployGrid.Find(ReadMap(c, 1), Point(c, 2), c.GetArgument<int>(3), Side(c, 4));
        return c.Return(place != null, (place ?? Point(c, 2)).ToScript());
    });

    public static readonly LuaFunction IsPositionValid = Define("IsPositionValid", c =>
        c.Return(DeployGrid.IsOpen(ReadMap(c, 1), Point(c, 2), c.GetArgument<int>(3), Side(c, 4))));

    /// <summary>
    /// The third argument is turned round: true means not on buildings. GetMapForTowersDestroyed
    /// passes its own on as it is.
    /// </summary>
    public static readonly LuaFunction GetCurrentDeployMap = Define("GetCurrentDeployMap", c =>
        c.Return(Write(World(c).GetOpenGround(Side(c, 1), c.GetArgument<bool>(2), onBuildings: !c.GetArgument<bool>(3)))));

    /// <summary>
    /// Works from its arguments alone, so a script can ask about towers that still stand.
    /// </summary>
    public static readonly LuaFunction GetMapForTowersDestroyed = Define("GetMapForTowersDestroyed", c =>
        c.Return(Write(DeployGrid.Zone((TowersDestroyed)c.GetArgument<int>(1), c.GetArgument<bool>(2), c.GetArgument<bool>(3)))));

    /// <summary>The cells of a ring, in the order in which the nearest place is looked for.</summary>
    public static readonly LuaFunction GetCoordsAround = Define("GetCoordsAround", c =>
    {
        var (cell, radius) = (Point(c, 1), c.GetArgument<int>(2));
        // A square ring has 8 cells for each step of radius: 8 at 1, 16 at 2. Radius 0 gives an
        // empty list, not the cell itself, and Max is needed because Range throws on a negative
        // count.
        var ring = Enumerable.Range(0, 8 * Math.Max(0, radius)).Select(i => cell + DeployGrid.RingCell(radius, i));
        return c.Return(List([.. ring], static one => one.ToScript()));
    });

    public static readonly LuaFunction FillDeployPositions = Define("FillDeployPositions", c =>
    {
        var (count, radius, startAngle, angleStep) = (c.GetArgument<int>(1), c.GetArgument<int>(2), c.GetArgument<int>(5), c.GetArgument<int>(6));
        DeployPlacement.FillRing(count, radius, Point(c, 3), Side(c, 4), startAngle, angleStep, Adder(c, 7));
        return c.Return();
    });

    public static readonly LuaFunction AddDeployPositions = Define("AddDeployPositions", c =>
    {
        // Takes the arm as given, without the spacing for bodies and the mirroring for red that
        // FillRing adds.
        DeployPlacement.AddRing(c.GetArgument<int>(1), Point(c, 2), Point(c, 3), c.GetArgument<int>(4), c.GetArgument<int>(5), Adder(c, 6));
        return c.Return();
    });

    public static LuaTable List<T>(IReadOnlyList<T> all, Func<T, LuaValue> write)
    {
        var list = new LuaTable(all.Count, 0);
        for (var i = 0; i < all.Count; i++)
            list[i + 1] = write(all[i]);
        return list;
    }

    /// <summary>
    /// The body runs to its end at once; the number it returns, the count of results, is wrapped as
    /// a finished task.
    /// </summary>
    static LuaFunction Define(string name, Func<LuaFunctionExecutionContext, int> body) => new(name, (c, _) => new(body(c)));

    static AI World(in LuaFunctionExecutionContext c) => c.GetArgument<AI>(0);

    static ActorSide Side(in LuaFunctionExecutionContext c, int index) => (ActorSide)c.GetArgument<int>(index);

    static Int2 Point(in LuaFunctionExecutionContext c, int index) => BattleScripts.ReadPosition(c.GetArgument(index));

    static Action<Int2> Adder(in LuaFunctionExecutionContext c, int index)
    {
        var list = c.GetArgument<LuaTable>(index);
        // The length is read anew for each place, so new places follow whatever the list already
        // holds.
        return place => list[list.ArrayLength + 1] = place.ToScript();
    }

    static LuaTable Write(bool[,] map) => ScriptStatics.Grid(map, static open => open);

    static bool[,] ReadMap(in LuaFunctionExecutionContext c, int index)
    {
        var (columns, map) = (c.GetArgument<LuaTable>(index), new bool[MapData.SIZE_X, MapData.SIZE_Y]);
        // A missing column or cell reads as closed, and what lies beyond the map's size is
        // ignored. The first column is columns[0], so a table filled from 1 would arrive shifted
        // by one.
        for (var x = 0; x < MapData.SIZE_X; x++)
            for (var y = 0; y < MapData.SIZE_Y; y++)
                map[x, y] = columns[x].TryRead<LuaTable>(out var column) && column[y].ToBoolean();
        return map;
    }
}
