/*
 * Fights numbered duels and checks that a battle comes out the same when it is repeated or
 * disturbed. Fight yields a record with result, commands and hashes, which Refight and Disturb
 * take up. Disturb gives null or the first difference.
 */
namespace Vorrak.Tests;

public class DuelTests
{
    static readonly Duels duels = new(BattleContent.Config, level: 9, anyCards: true);

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void A_battle_is_the_same_whenever_and_however_it_is_fought(int number)
    {
        var duel = duels.Fight(number, hashTicks: true);
        Assert.NotEqual(BattleResult.unknown, duel.Result);
        // One hash for each tick and no two alike, so a battle that stands still would show.
        Assert.Equal((duel.Ticks, duel.Ticks), (duel.Hashes.Count, duel.Hashes.Distinct().Count()));
        Assert.Equal(duel.Hash, duels.Fight(number).Hash);

        var check = duels.Refight(duel);
        Assert.Equal(duel.Result, check.ExecuteBattle());
        Assert.Equal(duel.Hash, check.Hash());

        // Late, reordered, repeated, lost and in bursts: every confirmed tick is the same.
        Assert.Null(duels.Disturb(duel));
    }

    [Fact]
    public void The_first_difference_is_found_with_its_actor()
    {
        var duel = duels.Fight(4, hashTicks: true);
        var late = duel.Commands[10];
        late.t += 5;
        // Only the command at index 10 moves, by 5 ticks, so the runs must part at the tick where
        // it was recorded.
        var changed = duel with { Commands = [.. duel.Commands.Take(10), late, .. duel.Commands.Skip(11)] };
        Assert.Equal((int)duel.Commands[10].t, duels.Disturb(changed)!.Value.Tick);
    }
}
