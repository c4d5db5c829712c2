using Vantorel.Engine;

namespace Vantorel;

/// <summary>The other side's lights fall: a Watchlight after half a second, the Beacon three seconds later. Made for strips.</summary>
public sealed class FallShot : ShotScene
{
    public override string Name => "fall";

    public override void Build()
    {
        Services.StartWithContent();
        Routines.Start(Fall(BattleStage.Open(number: 1, level: 9, arena: 3, red: false, alone: true).Battle.AIInst));
    }

    static IEnumerator<Wait?> Fall(AI world)
    {
        yield return Wait.Game(0.5f);
        world.Dead.CreateState(world.Actors.First(actor => actor.IsEnemy && actor.IsSecondaryTower()));
        yield return Wait.Game(3);
        world.Dead.CreateState(world.Actors.First(actor => actor.IsEnemy && actor.IsMainTower()));
    }
}
