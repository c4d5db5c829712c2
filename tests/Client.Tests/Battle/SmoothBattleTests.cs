using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>Counts what makes a battle stutter. Times would tell more of the machine than of the game.</summary>
public sealed class SmoothBattleTests : PlayedBattleTest
{
    [Fact]
    public void From_its_hand_to_the_end_of_overtime_a_battle_loads_no_template_and_leaves_little_garbage()
    {
        const float Speed = 4;
        // Most battles take less than half of it: actors, their bullets, and the log.
        const long MostBytes = 20_000_000;
        AwaitHand();
        StandInPlayer.SitDown();
        var (misses, bytes) = (FpsCounter.get.PrefabMiss, GC.GetAllocatedBytesForCurrentThread());

        new PaceHold().Begin(Speed);
        while (!Battle.BattleFinished)
            Frames(1, Frame);

        Assert.True(Battle.AIInst.OvertimeWas);
        Assert.Equal(misses, FpsCounter.get.PrefabMiss);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - bytes, 0, MostBytes);
    }
}
