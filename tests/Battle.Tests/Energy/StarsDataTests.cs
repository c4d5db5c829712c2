/*
 * Checks how the ticks at which lights fell decide a battle. Each side's StarsData holds those
 * ticks, and GetCurrentResult works out from both who has won by a given tick and when. So a
 * rollback of the ticks is enough to change the answer.
 */
namespace Vorrak.Tests;

public class StarsDataTests
{
    /// <summary>
    /// In ticks: a battle that is still even after both, at 4800, is a draw.
    /// </summary>
    const int Length = 3600, Overtime = 1200;

    /// <summary>
    /// A third fall ends the battle at its tick, two third falls at once as a draw; falls after the
    /// asked tick don't count. At 3600 fewer falls win: 2 against 1 gives red the victory there,
    /// whatever falls at 4000. If the counts are even then, the next tick that makes them uneven
    /// decides, as 3700 does before 3800, while a fall on both sides at 4001 leaves all open. An
    /// open battle reports int.MaxValue as its end.
    /// </summary>
    [Theory]
    [InlineData(new int[0], new[] { 90 }, 100, BattleResult.unknown, int.MaxValue)]
    [InlineData(new[] { 10 }, new int[0], 100, BattleResult.unknown, int.MaxValue)]
    [InlineData(new[] { 10, 20, 30 }, new[] { 10 }, 100, BattleResult.red_victory, 30)]
    [InlineData(new[] { 10, 10, 21 }, new[] { 10, 10, 20 }, 1000, BattleResult.blue_victory, 20)]
    [InlineData(new[] { 12, 13, 20 }, new[] { 20, 20, 20 }, 100, BattleResult.draw, 20)]
    [InlineData(new[] { 10, 20, 999 }, new[] { 10 }, 100, BattleResult.unknown, int.MaxValue)]
    [InlineData(new[] { 10, 10, 4000 }, new[] { 20, 20, 4000 }, 5000, BattleResult.draw, 5000)]
    [InlineData(new[] { 10, 20, 4000 }, new[] { 20, 4000 }, 5000, BattleResult.red_victory, 3600)]
    [InlineData(new[] { 10, 3800, 4000 }, new[] { 20, 3700 }, 5000, BattleResult.blue_victory, 3700)]
    [InlineData(new[] { 10, 10, 4000 }, new[] { 20, 20, 4001 }, 5000, BattleResult.red_victory, 4000)]
    [InlineData(new[] { 10, 4000 }, new[] { 20, 4001 }, 5000, BattleResult.red_victory, 4000)]
    [InlineData(new[] { 10, 4001 }, new[] { 20, 4001 }, 4200, BattleResult.unknown, int.MaxValue)]
    [InlineData(new[] { 10, 31, 4020 }, new[] { 20, 31, 4020 }, 4200, BattleResult.draw, 4020)]
    [InlineData(new[] { 10, 31 }, new[] { 20, 31 }, 4800, BattleResult.draw, 4800)]
    public void The_lights_that_fell_until_a_tick_decide(int[] blueFell, int[] redFell, int tick, BattleResult result, int end)
    {
        Assert.Equal(result, StarsData.GetCurrentResult(tick, Stars(blueFell), Stars(redFell), Length, Overtime, out var endedAt));
        Assert.Equal(end, endedAt);
    }

    [Fact]
    public void A_star_taken_back_changes_the_answer_for_the_same_tick()
    {
        // Both have lost 2 by 3600, so blue's loss at 4019 decides; once Rollback(4018) drops it,
        // red's loss at 4020 does.
        StarsData blueFell = Stars([10, 31, 4019]), redFell = Stars([20, 31, 4020]);
        Assert.Equal(BattleResult.red_victory, StarsData.GetCurrentResult(4020, blueFell, redFell, Length, Overtime, out _));
        blueFell.Rollback(4018);
        Assert.Equal(BattleResult.blue_victory, StarsData.GetCurrentResult(4020, blueFell, redFell, Length, Overtime, out _));
    }

    [Fact]
    public void The_main_light_gives_all_stars_that_are_left()
    {
        // The main light fills both free places with tick 50, so the fall at 60 finds none left.
        var stars = Stars([10]);
        stars.AddStar(50, main: true);
        stars.AddStar(60, main: false);
        Assert.Equal([10, 50, 50], Enumerable.Range(0, 3).Select(stars.GetAt));
    }

    static StarsData Stars(int[] ticks)
    {
        var stars = new StarsData();
        foreach (var tick in ticks)
            stars.AddStar(tick, main: false);
        return stars;
    }
}
