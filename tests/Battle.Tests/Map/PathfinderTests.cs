/*
 * Checks the ways Pathfinder finds across the arena and the ground it reports for single cells.
 * One finder and two actor configs are shared by the tests, and nothing in them is changed between
 * calls. Each test asks for paths through Path and compares them with a second path, with the
 * ground beneath them or with written cells.
 */
namespace Vorrak.Tests;

public class PathfinderTests
{
    static readonly Pathfinder pathfinder = new(MapData.Arena, new(BattleContext.NewestRules));
    static readonly ActorConfig walker = new(), jumper = new() { JumpEnabled = true };

    static List<Int2> Path(Int2 from, Int2 to, ActorConfig who, bool hero = false) => [.. pathfinder.GetPathFromTo(from, to, hero, who)];
    /// <summary>
    /// Turns the field by half a circle. With (63, 35) as the last cell, (20, 17) becomes (43, 18),
    /// and a second call brings the first cell back.
    /// </summary>
    static Int2 Mirror(Int2 cell) => new(MapData.SIZE_X_MINI_CELLS - 1 - cell.x, MapData.SIZE_Y_MINI_CELLS - 1 - cell.y);

    [Fact]
    public void Red_walks_as_blue_does_from_the_mirrored_place()
    {
        // The fixed seed gives the same 300 pairs of places in each run, so a failure can be
        // repeated.
        var random = new MersenneTwister(7);
        Int2 Anywhere() => new(random.Next(MapData.SIZE_X_MINI_CELLS), random.Next(MapData.SIZE_Y_MINI_CELLS));
        for (var i = 0; i < 300; i++)
        {
            Int2 from = Anywhere(), to = Anywhere();
            // The remainders by 3 and by 5 together bring up walkers and jumpers, each with and
            // without the hero flag, within 15 rounds.
            var who = i % 3 == 0 ? jumper : walker;
            Assert.Equal(Path(from, to, who, i % 5 == 0), Path(Mirror(from), Mirror(to), who, i % 5 == 0).Select(Mirror));
        }
    }

    [Fact]
    public void Walkers_take_a_bridge_where_jumpers_go_straight()
    {
        Int2 from = new(20, 17), to = new(44, 17);
        Assert.DoesNotContain(Path(from, to, walker), c => pathfinder.GetNodeType(c) == CellType.river);
        Assert.Contains(Path(from, to, jumper), c => pathfinder.GetNodeType(c) == CellType.river);
    }

    [Fact]
    public void A_path_leads_cell_by_cell_to_the_target_on_the_field()
    {
        var path = Path(new(5, 5), new(70, -3), walker);
        Assert.Equal(new Int2(63, 0), path[^1]);
        // Pairing each cell with the one before it gives the steps: a squared length of 1 is
        // straight and 2 is diagonal, while 0 would be a cell repeated and 4 a gap.
        Assert.All(path.Prepend(new(5, 5)).Zip(path), step => Assert.InRange((step.First - step.Second).GetMagnitudeSqr(), 1, 2));
        Assert.Equal(path.Take(5), pathfinder.GetPathFromTo(new(5, 5), new(63, 0), false, walker, atMost: 5));

        // The start is not part of a path, so a path to the start itself is empty.
        Assert.Empty(Path(new(9, 9), new(9, 9), walker));
        // From outside the field the path is just the nearest corner cell, although the target
        // lies much further on.
        Assert.Equal([new Int2(63, 35)], Path(new(99, 99), new(9, 9), walker));
    }

    [Fact]
    public void Older_rules_lead_heroes_like_everybody()
    {
        // Along a lane, roads hardly help a hero who leaves them for the shorter way.
        Int2 from = new(16, 2), to = new(47, 12);
        var older = new Pathfinder(MapData.Arena, new(30));
        Assert.Equal(Path(from, to, walker), older.GetPathFromTo(from, to, true, walker));
        Assert.NotEqual(Path(from, to, walker), Path(from, to, walker, hero: true));
    }

    [Theory]
    [InlineData(31, 0, CellType.river)]
    [InlineData(31, 5, CellType.roadL)]
    [InlineData(6, 17, CellType.kingL)]
    [InlineData(-1, 5, CellType.border)]
    [InlineData(65, 5, CellType.border)]
    [InlineData(64, 13, CellType.roadL)] // reads the cell (0, 14)
    [InlineData(5, 36, CellType.empty)]
    public void Ground_is_known_up_to_one_cell_beyond_the_field(int x, int y, CellType type) => Assert.Equal(type, pathfinder.GetNodeType(new(x, y)));
}
