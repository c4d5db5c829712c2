using System.Text;

namespace Vorrak;

/// <summary>The arena: its measures, the ground of every path cell, and where cards may be deployed. It never changes, so all battles share it.</summary>
/// <remarks>Deploy grids are seen from the deploying side, whose back line is column 0; for red a cell is (31 - x, 17 - y).</remarks>
public sealed class MapData
{
    // Where a walker may stand, the field's size and its middle, in battle units.
    public const int MIN_X = 500, MAX_X = 31500, MIN_Y = 500, MAX_Y = 17500;
    public const int X_SIZE = 32000, Y_SIZE = 18000, MIDDLE_HORIZONTAL = 16000, MIDDLE_VERTICAL = 9000;

    // Deploy cells are one metre wide, path cells half a metre.
    public const int SIZE_X = 32, SIZE_Y = 18, X_MAX_INDEX = SIZE_X - 1, Y_MAX_INDEX = SIZE_Y - 1;
    public const int SIZE_X_MINI_CELLS = 2 * SIZE_X, SIZE_Y_MINI_CELLS = 2 * SIZE_Y;

    /// <summary>The first columns that a side may not use: at the start, and after a tower of the other side fell.</summary>
    public const int INITIAL_BORDER_ROW = 15, DESTROYED_BORDER_ROW = 21;

    /// <summary>The first row of the right lane.</summary>
    public const int LEFT_BORDER_COLUMN = 9;

    // What a path pays for a step; off the road for those who don't keep to it.
    public const int EMPTY_WEIGHT = 1000, EMPTY_WEIGHT_DIAG = 1400, ROAD_WEIGHT = 400, ROAD_WEIGHT_DIAG = 560;
    public const int OFFROAD_WEIGHT = 800, OFFROAD_WEIGHT_DIAG = 1120, BORDER_WEIGHT = 20000;

    static readonly Lazy<MapData> arena = new(() => new(Encoding.UTF8.GetString(ContentFolder.Bytes(ContentParts.GroundFile))));

    /// <summary>The field on which all battles are fought.</summary>
    public static MapData Arena => arena.Value;

    // Where a side may deploy at the start, and after it put out the left, the right or both lights of the other side.
    public readonly bool[,] initial_map = new bool[SIZE_X, SIZE_Y], left_map = new bool[SIZE_X, SIZE_Y], right_map = new bool[SIZE_X, SIZE_Y],
        both_map = new bool[SIZE_X, SIZE_Y];

    // For cards that go anywhere: all ground, and all but the river.
    public readonly bool[,] empty_map = new bool[SIZE_X, SIZE_Y], empty_map_only_river = new bool[SIZE_X, SIZE_Y];

    public readonly CellType[,] map_by_type = new CellType[SIZE_X_MINI_CELLS, SIZE_Y_MINI_CELLS];

    /// <param name="text">A line for each path column from blue to red, with the cell types of its rows between commas.</param>
    public MapData(string text)
    {
        var lines = text.ReplaceLineEndings("\n").TrimEnd().Split('\n');
        for (var x = 0; x < SIZE_X_MINI_CELLS; x++)
        {
            var values = x < lines.Length ? lines[x].Split(',') : [];
            for (var y = 0; y < SIZE_Y_MINI_CELLS; y++)
                map_by_type[x, y] = y < values.Length && Enum.TryParse<CellType>(values[y], out var type) && Enum.IsDefined(type)
                    ? type
                    : throw new ContentException(ContentParts.GroundFile, x + 1, $"row {y} has no known cell type");
        }
        for (var x = 0; x < SIZE_X; x++)
            for (var y = 0; y < SIZE_Y; y++)
                FillDeployCell(x, y);
        Waves = new(this);
    }

    /// <summary>The ways over this ground.</summary>
    internal PathWaves Waves { get; }

    /// <summary>What a search pays for a step into a cell.</summary>
    public static int GetWeight(CellType cell, bool isDiagonal, bool offroad) => cell switch
    {
        CellType.empty => isDiagonal ? EMPTY_WEIGHT_DIAG : EMPTY_WEIGHT,
        CellType.roadL or CellType.roadR when offroad => isDiagonal ? OFFROAD_WEIGHT_DIAG : OFFROAD_WEIGHT,
        CellType.roadL or CellType.roadR => isDiagonal ? ROAD_WEIGHT_DIAG : ROAD_WEIGHT,
        _ => BORDER_WEIGHT,
    };

    public static Int2 GetCenterOfArena() => new(MIDDLE_HORIZONTAL, MIDDLE_VERTICAL);

    // The blue centre lies one unit beside its mirror image: distances from it decide between equal targets.
    public static Int2 GetCenterOfSide(ActorSide side) => side == ActorSide.b ? new(8001, 8999) : new(23999, 9000);

    // A deploy cell is open when all four of its path cells are.
    void FillDeployCell(int x, int y)
    {
        bool ground = true, noRiver = true;
        for (var i = 0; i < 4; i++)
        {
            var type = map_by_type[2 * x + i / 2, 2 * y + i % 2];
            ground &= type < CellType.border;
            noRiver &= type != CellType.river;
        }
        bool own = ground && x < INITIAL_BORDER_ROW, gained = ground && x < DESTROYED_BORDER_ROW;
        initial_map[x, y] = own;
        left_map[x, y] = own || gained && y < LEFT_BORDER_COLUMN;
        right_map[x, y] = own || gained && y >= LEFT_BORDER_COLUMN;
        both_map[x, y] = gained;
        empty_map[x, y] = ground;
        empty_map_only_river[x, y] = noRiver;
    }
}
