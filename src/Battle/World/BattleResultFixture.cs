namespace Vorrak;

/// <summary>Fifteen endings of a battle with their winners. Testers can try them in the running game, and the tests read the same list.</summary>
public static class BattleResultFixture
{
    public const int Length = 3600, Overtime = 1200;

    /// <param name="BlueFell">The ticks at which blue's lights went out, the Beacon last.</param>
    /// <param name="Tick">When the question is asked.</param>
    /// <param name="End">The tick that has decided the battle; the largest number while nothing has.</param>
    /// <param name="BlueBackTo">Blue's lights that went out after this tick burn again.</param>
    public sealed record Case(int[] BlueFell, int[] RedFell, int Tick, BattleResult Result, int End, int? BlueBackTo = null);

    public static IReadOnlyList<Case> Cases { get; } =
    [
        new([], [90], 100, BattleResult.unknown, int.MaxValue),
        new([10], [], 100, BattleResult.unknown, int.MaxValue),
        new([10, 20, 30], [10], 100, BattleResult.red_victory, 30),
        new([10, 10, 21], [10, 10, 20], 1000, BattleResult.blue_victory, 20),
        new([12, 13, 20], [20, 20, 20], 100, BattleResult.draw, 20),
        new([10, 20, 999], [10], 100, BattleResult.unknown, int.MaxValue),
        new([10, 10, 4000], [20, 20, 4000], 5000, BattleResult.draw, 5000),
        new([10, 20, 4000], [20, 4000], 5000, BattleResult.red_victory, 3600),
        new([10, 3800, 4000], [20, 3700], 5000, BattleResult.blue_victory, 3700),
        new([10, 10, 4000], [20, 20, 4001], 5000, BattleResult.red_victory, 4000),
        new([10, 4000], [20, 4001], 5000, BattleResult.red_victory, 4000),
        new([10, 4001], [20, 4001], 4200, BattleResult.unknown, int.MaxValue),
        new([10, 31, 4020], [20, 31, 4020], 4200, BattleResult.draw, 4020),
        new([10, 31], [20, 31], 4800, BattleResult.draw, 4800),
        new([10, 31, 4019], [20, 31, 4020], 4020, BattleResult.blue_victory, 4020, BlueBackTo: 4018),
    ];

    /// <returns>A line for each case that ends otherwise than it should.</returns>
    public static IEnumerable<string> Run()
    {
        for (var i = 0; i < Cases.Count; i++)
            if (Judge(Cases[i], out _) is var actual && actual != Cases[i].Result)
                yield return $"FAILED! id = {i + 1} actual = {actual} expected = {Cases[i].Result}";
    }

    public static BattleResult Judge(Case battle, out int end)
    {
        var (blueFell, redFell) = (Stars(battle.BlueFell), Stars(battle.RedFell));
        if (battle.BlueBackTo is { } tick)
            blueFell.Rollback(tick);
        return StarsData.GetCurrentResult(battle.Tick, blueFell, redFell, Length, Overtime, out end);
    }

    static StarsData Stars(int[] ticks)
    {
        var stars = new StarsData();
        foreach (var tick in ticks)
            stars.AddStar(tick, main: stars.StarsCount == StarsData.MAX_STARS - 1);
        return stars;
    }
}
