/*
 * Checks the ground of the arena and who may use it. Both halves must match, each fallen light
 * must open its own lane, and a faulty map text must be refused. Cells are indexed [x, y], with x
 * running from one side to the other.
 */
namespace Vorrak.Tests;

public class MapDataTests
{
    static readonly MapData map = MapData.Arena;

    [Fact]
    public void Both_sides_have_the_same_ground()
    {
        // Opposite cells are found by turning the map half round: (0, 0) meets the last x and the
        // last y, and thereby left and right change places.
        for (var x = 0; x < MapData.SIZE_X_MINI_CELLS; x++)
            for (var y = 0; y < MapData.SIZE_Y_MINI_CELLS; y++)
                Assert.Equal(Swap(map.map_by_type[x, y]), map.map_by_type[MapData.SIZE_X_MINI_CELLS - 1 - x, MapData.SIZE_Y_MINI_CELLS - 1 - y]);

        static CellType Swap(CellType type) => type switch
        {
            CellType.roadL => CellType.roadR,
            CellType.roadR => CellType.roadL,
            CellType.kingL => CellType.kingR,
            CellType.kingR => CellType.kingL,
            _ => type,
        };
    }

    [Fact]
    public void A_side_gains_the_lane_whose_light_it_put_out()
    {
        Assert.True(map.initial_map[14, 4] && !map.initial_map[17, 4] && !map.initial_map[2, 9], "own half without the Beacon");
        // (17, 4) lies beyond the middle in the left lane and (17, 14) in the right one, so each
        // map opens just one of them.
        Assert.True(map.left_map[17, 4] && !map.left_map[17, 14] && !map.left_map[21, 4]);
        Assert.True(map.right_map[17, 14] && !map.right_map[17, 4]);
        Assert.True(map.both_map[20, 4] && map.both_map[20, 14] && !map.both_map[21, 14]);
        Assert.True(map.empty_map[31, 0] && !map.empty_map[15, 0] && !map.empty_map[2, 9], "all ground");
        Assert.True(map.empty_map_only_river[2, 9] && !map.empty_map_only_river[15, 0], "all but the gap");
    }

    [Fact]
    public void A_map_with_a_hole_is_refused_with_its_line()
    {
        var lines = Enumerable.Repeat(string.Join(',', new int[MapData.SIZE_Y_MINI_CELLS]), MapData.SIZE_X_MINI_CELLS).ToArray();
        lines[4] = "0,0,99";
        Assert.Equal(5, Assert.Throws<ContentException>(() => new MapData(string.Join('\n', lines))).Line);
    }
}
