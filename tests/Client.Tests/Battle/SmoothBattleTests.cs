using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Counts what makes a battle stutter. Times would tell more of the machine than of the game.</summary>
public sealed class SmoothBattleTests() : WindowTest(640, 960)
{
    [Fact]
    public void From_its_hand_to_the_end_of_overtime_a_battle_loads_no_template_and_never_meets_the_collector()
    {
        const float Speed = 4;
        const long MostBytes = 20_000_000;
        Starter.Begin();
        Await(() => StandInPlayer.HasCards);
        StandInPlayer.SitDown();
        var battle = App.get.VorrakMapView!;
        var (collections, misses, bytes) = (GC.CollectionCount(0), FpsCounter.get.PrefabMiss, GC.GetAllocatedBytesForCurrentThread());

        Clock.Scale = Speed;
        while (!battle.BattleFinished)
            Frames(1, 1 / 60.0);

        Assert.True(battle.AIInst.OvertimeWas);
        Assert.Equal((collections, misses), (GC.CollectionCount(0), FpsCounter.get.PrefabMiss));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - bytes, 0, MostBytes);
    }
}
