using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>What only one kind of crew or building shows.</summary>
public sealed class CrewViewTests : EngineTest
{
    const int Porter = 50001;

    readonly ShownBattle battle;

    public CrewViewTests()
    {
        Services.StartWithContent();
        battle = ShownBattle.Alone();
    }

    /// <summary>Everybody whom a card can bring, and whom those bring along.</summary>
    public static TheoryData<int> Everybody =>
        [.. Enumerable.Range(50001, 42), 50043, 50049, .. Enumerable.Range(51003, 10)];

    [Theory]
    [MemberData(nameof(Everybody))]
    public void Whoever_fights_and_runs_down_leaves_nothing_behind_and_is_whole_again(int code)
    {
        battle.RunTo(5);
        var before = ShownBattle.Things();
        var first = Live(code);
        Assert.Equal(before, ShownBattle.Things());
        var second = Live(code);
        Assert.Same(first, second);
        Assert.Equal(before, ShownBattle.Things());
    }

    /// <summary>He arrives, fights, does some of it again after a step back in time, and runs down.</summary>
    SceneObject Live(int code)
    {
        const float Frame = 1 / 30f;
        var start = battle.World.CurrentTick;
        var (one, other) = (battle.Put(code, ActorSide.b, 12, 9), battle.Put(Porter, ActorSide.r, 14.5f, 9));
        battle.RunTo(start + 3, Frame);
        var view = battle.ViewOf<ArenaViewControllerBase>(one);
        Assert.All(view.Object.GetBelow<ModelRenderer>()!.Bones, bone => Assert.True(bone is { ActiveInTree: true, Parent: not null }, bone.Name));
        battle.RunTo(start + 50, Frame);
        battle.Processor.BackupManager.Backup();
        battle.RunTo(start + 80, Frame);
        battle.Processor.BackupManager.RestoreBackup("test");
        battle.RunTo(start + 110, Frame);
        for (var wave = 0; wave < 3; wave++)
        {
            foreach (var actor in battle.World.Actors.Where(a => !AI.IsMainOrSecondaryTower(a.Properties.ActorCode) && !a.ActorData.Dead).ToList())
                if (actor.Properties.IsUnit || actor.Properties.IsBuilding)
                {
                    actor.ReceiveDamage(100000, other);
                    actor.ReceiveDamage(100000, other);
                }
            battle.RunTo(battle.World.CurrentTick + 50, Frame);
        }
        battle.RunTo(battle.World.CurrentTick + 160, Frame);
        Assert.Equal(0, WzAudioManager.get.GetCurrentlyPlayingSounds);
        return view.Object;
    }
}
