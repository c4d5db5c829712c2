using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class MainRendererTests : EngineTest
{
    public MainRendererTests() => Services.Start();

    [Fact]
    public void A_step_back_is_not_seen_and_leaves_nothing_behind()
    {
        var battle = new ShownBattle(7, late: 12);
        battle.RunTo(battle.Late.t - 12);
        battle.Processor.BackupManager.Backup();
        battle.RunTo(battle.Late.t + 15);
        var before = battle.Seen;
        Assert.True(before.Count > 8);

        battle.Processor.BattleManager.BattleUpdatedHandler(new() { actions = [battle.Late], ts = battle.Late.t });
        Assert.True(battle.World.CurrentTick < battle.Late.t);
        battle.Frame();

        Assert.True(battle.World.CurrentTick > battle.Late.t);
        var after = battle.Seen;
        var kept = before.Where(one => after.ContainsKey(one.Key)).ToList();
        Assert.True(kept.Count > 8);
        Assert.All(kept, one => Assert.Same(one.Value, after[one.Key]));
    }
}
