using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Granny Moth. She brings others along, and every few steps she looks after her lantern.</summary>
[Awaits(nameof(OnEndWalkAnimation_FromAnimator), nameof(WalkSkytheFromAnimator), nameof(AttackSkytheFromAnimator))]
public sealed class LordViewController : ArenaUnitViewController
{
    /// <summary>The fewest seconds between two puffs.</summary>
    const float WAIT_TO_UNLOCK_DRONE_SPAWN_VFX_CREATION = 0.5f;

    float sincePuff;
    int stepsLeft;

    /// <summary>Where those whom she brings start from.</summary>
    public SceneObject DronSpawnTrancform = null!;

    /// <summary>Her care for the lantern, its flash in an attack, and the puff out of which the others come.</summary>
    public VfxInstfntiateProperties WalkSkytheFX = new(), AttackSkytheFX = new(), DronSpawnSmokeFX = new();

    /// <summary>The fewest and the most rounds of her walk between two looks.</summary>
    public Vector2 BeforeWalkSkytheAnimationsCountRange = new(2, 3);

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        sincePuff = WAIT_TO_UNLOCK_DRONE_SPAWN_VFX_CREATION;
        ResetBeforeWalkSkytheCounter();
    }

    public override void OnEveryTickUpdateStart()
    {
        base.OnEveryTickUpdateStart();
        if (sincePuff < WAIT_TO_UNLOCK_DRONE_SPAWN_VFX_CREATION || Record is not { ActorObj.ActorData.RendSpawnWasThisTick: true })
            return;
        sincePuff = 0;
        DronSpawnSmokeFX.CreateVFX();
    }

    public override void UpdateMove(float tickProgress)
    {
        base.UpdateMove(tickProgress);
        sincePuff += Clock.Delta;
    }

    // Called by clips.

    public void OnEndWalkAnimation_FromAnimator()
    {
        if (Record is not { LastState: StateType.Moving } || --stepsLeft > 0)
            return;
        AnimatorController?.SetSpecialState(CrewAnimation.Flourish, in_instantly: false);
        ResetBeforeWalkSkytheCounter();
    }

    public void WalkSkytheFromAnimator() => WalkSkytheFX.CreateVFX();
    public void AttackSkytheFromAnimator() => AttackSkytheFX.CreateVFX();

    void ResetBeforeWalkSkytheCounter() =>
        stepsLeft = Chance.Range((int)BeforeWalkSkytheAnimationsCountRange.X, (int)BeforeWalkSkytheAnimationsCountRange.Y + 1);
}
