/*
 * Checks how the ticks at which lights fell become stars and a battle result. The shared cases go
 * through BattleResultFixture.Judge, while a second test fills StarsData by hand.
 */
namespace Vorrak.Tests;

public class StarsDataTests
{
    public static TheoryData<int> Cases => [.. Enumerable.Range(0, BattleResultFixture.Cases.Count)];

    [Theory]
    [MemberData(nameof(Cases))]
    public void The_lights_that_fell_until_a_tick_decide(int number)
    {
        var battle = BattleResultFixture.Cases[number];
        Assert.Equal((battle.Result, battle.End), (BattleResultFixture.Judge(battle, out var end), end));
    }

    [Fact]
    public void The_main_light_gives_all_stars_that_are_left()
    {
        var stars = new StarsData();
        stars.AddStar(10, main: false);
        stars.AddStar(50, main: true);
        stars.AddStar(60, main: false);
        // The main light at 50 fills both remaining stars, so the one added at 60 finds no place.
        Assert.Equal([10, 50, 50], Enumerable.Range(0, 3).Select(stars.GetAt));
    }
}
