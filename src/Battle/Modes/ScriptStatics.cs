/*
 * Builds the three tables that GameModeSettings.AddStaticUserData gives to scripts. Constants and
 * fixed positions are found by reflection and copied in at once, while methods become script
 * functions that convert arguments and results. What may change or is large goes through
 * FindLater, which looks a name up when a script asks for it. Grid and ReadColour translate
 * between C# values and script tables.
 */
using System.Reflection;
using Lua;

namespace Vorrak;

/// <summary>
/// The fixed members of battles, of the arena and of colours as scripts see them: <c>map_data_static.initial_map[3][9]</c>,
/// <c>color_int_static.CreateColorInt(255, 120, 0, 255)</c>. Positions are tables with x and y, colours with R, G, B and A.
/// </summary>
static class ScriptStatics
{
    /// <summary>
    /// A new public constant of MapData reaches scripts by itself, but it must be an int: the
    /// unboxing throws on another type.
    /// </summary>
    static readonly (string Name, int Value)[] measures =
        [.. typeof(MapData).GetFields().Where(field => field.IsLiteral).Select(field => (field.Name, (int)field.GetRawConstantValue()!))];

    /// <summary>
    /// These must be static: OfBattle reads them without an instance, and GetValue(null) throws for
    /// an instance field.
    /// </summary>
    static readonly FieldInfo[] places = [.. typeof(BattleProcessor).GetFields().Where(field => field.FieldType == typeof(Int2))];

    public static LuaTable OfBattle(ScriptHost scripts, BattleProcessor battle)
    {
        var table = new LuaTable { ["TICKS_ADJUSTMENT_PERIOD"] = TickPacing.TICKS_ADJUSTMENT_PERIOD };
        foreach (var place in places)
            table[place.Name] = ((Int2)place.GetValue(null)!).ToScript();
        scripts.Define("AIVersion", c => c.Return(BattleContext.NewestRules), table);
        scripts.Define("BuildVersion", c => c.Return(battle.Surroundings.BuildVersion), table);
        scripts.Define("Platform", c => c.Return($"{battle.Surroundings.Platform}"), table);
        // Scripts pass the settings last, while CardLevel takes them before the two numbers.
        scripts.Define("GetCardLevelForCardData", c => c.Return(
            LevelRules.CardLevel(battle.Context, c.GetArgument<GameModeSettings>(2), c.GetArgument<int>(0), c.GetArgument<int>(1))), table);
        // The only one that changes.
        FindLater(scripts, table, name => name == "CURRENT_BATTLE_AI_VERSION" ? battle.Context.RuleVersion : LuaValue.Nil);
        return table;
    }

    public static LuaTable OfMap(ScriptHost scripts, MapData map)
    {
        var table = new LuaTable();
        foreach (var (name, value) in measures)
            table[name] = value;
        // Cell types come as their numbers: GetWeight(1, true, false) is a diagonal step onto a
        // road and gives 560, or 1120 with true at the end.
        scripts.Define("GetWeight", c => c.Return(MapData.GetWeight((CellType)c.GetArgument<int>(0), c.GetArgument<bool>(1), c.GetArgument<bool>(2))), table);
        scripts.Define("GetCenterOfArena", c => c.Return(MapData.GetCenterOfArena().ToScript()), table);
        scripts.Define("GetCenterOfSide", c => c.Return(MapData.GetCenterOfSide((ActorSide)c.GetArgument<int>(0)).ToScript()), table);
        // Large, and most battles ask for none.
        FindLater(scripts, table, name => table[name] = name switch
        {
            nameof(MapData.initial_map) => Grid(map.initial_map, open => open),
            nameof(MapData.left_map) => Grid(map.left_map, open => open),
            nameof(MapData.right_map) => Grid(map.right_map, open => open),
            nameof(MapData.both_map) => Grid(map.both_map, open => open),
            nameof(MapData.empty_map) => Grid(map.empty_map, open => open),
            nameof(MapData.empty_map_only_river) => Grid(map.empty_map_only_river, open => open),
            nameof(MapData.map_by_type) => Grid(map.map_by_type, type => (int)type),
            _ => LuaValue.Nil,
        });
        return table;
    }

    public static LuaTable OfColours(ScriptHost scripts)
    {
        var table = new LuaTable();
        scripts.Define("CreateColorInt", c => c.Return(new LuaTable
        {
            ["R"] = c.GetArgument<int>(0),
            ["G"] = c.GetArgument<int>(1),
            ["B"] = c.GetArgument<int>(2),
            ["A"] = c.GetArgument<int>(3),
        }), table);
        return table;
    }

    /// <summary>
    /// CreateColorInt keeps plain ints in its table; they are narrowed to bytes only here.
    /// </summary>
    public static ColorInt ReadColour(LuaValue value) => value.TryRead<LuaTable>(out var table)
        ? ColorInt.CreateColorInt((byte)table["R"].Read<int>(), (byte)table["G"].Read<int>(), (byte)table["B"].Read<int>(), (byte)table["A"].Read<int>())
        : throw new ArgumentException("A colour of color_int_static is expected here.");

    /// <summary>
    /// Lua calls __index only for keys that the table lacks. The map's finder stores each grid it
    /// makes, so it is asked once for each; the battle's stores nothing and reads the rule version
    /// afresh every time. Nil from a finder becomes an error, so a misspelt name doesn't pass for
    /// an empty value.
    /// </summary>
    static void FindLater(ScriptHost scripts, LuaTable table, Func<string, LuaValue> find)
    {
        table.Metatable = [];
        scripts.Define("__index", c => c.GetArgument(1).ToString() is var name && find(name) is { Type: not LuaValueType.Nil } found
            ? c.Return(found)
            : throw new ArgumentException($"Scripts are offered no {name} here: see ScriptStatics.cs."), table.Metatable);
    }

    // Columns first, both counted from 0.
    public static LuaTable Grid<T>(T[,] cells, Func<T, LuaValue> write)
    {
        // The script gets a copy, so writing to it leaves the shared arena as it is. Lua's ipairs
        // starts at 1 and would pass over column 0 and row 0.
        var columns = new LuaTable();
        for (var x = 0; x < cells.GetLength(0); x++)
        {
            var column = new LuaTable();
            for (var y = 0; y < cells.GetLength(1); y++)
                column[y] = write(cells[x, y]);
            columns[x] = column;
        }
        return columns;
    }
}
