using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Slipway: it hammers before each launch, and its doors open a moment before somebody comes out.</summary>
[Awaits(nameof(ChargeFxMake_FromAnimator))]
public sealed class MiniboomFactoryViewController : ArenaBuildingViewController
{
    /// <summary>Ticks of life that have to be left after the launch for the doors to open.</summary>
    const int LifeAfterSpawn = 5;

    bool needCheckStartOfWorkAnimation, needCheckStartOfSpawnAnimation;

    /// <summary>How long before the launch each of them begins, in seconds.</summary>
    public float StartSpawnAnimationOffset = 0.5f, StartWorkAnimationOffset = 2;

    /// <summary>The sparks of one blow, and how many.</summary>
    public ParticleSystem ChargeSparksPS = null!;
    public int ChargeSparksCount = 6;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        ChargeSparksPS.Clear();
        needCheckStartOfWorkAnimation = needCheckStartOfSpawnAnimation = true;
    }

    /// <summary>Called by clips.</summary>
    public void ChargeFxMake_FromAnimator() => ChargeSparksPS.Emit(ChargeSparksCount);

    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed)
    {
        // Somebody comes out, and the doors are open already.
        if (in_state == StateType.Attack && !needCheckStartOfSpawnAnimation)
            needCheckStartOfWorkAnimation = needCheckStartOfSpawnAnimation = true;
        else
            base.ChangeAnimation(in_state, in_instantly, in_playSpeed);
    }

    public override void UpdateMove(float tickProgress)
    {
        base.UpdateMove(tickProgress);
        if (Record is not { ActorObj: var actor } || actor.Freezed() || actor.ActorData.NextSpawnTick < 1)
            return;
        var ticks = actor.ActorData.NextSpawnTick - actor.AIOwner.CurrentTick;
        var seconds = (float)ticks / actor.AIOwner.TicksPerSecond;
        if (needCheckStartOfWorkAnimation && seconds <= StartWorkAnimationOffset)
        {
            needCheckStartOfWorkAnimation = false;
            AnimatorController?.SetSpecialState(CrewAnimation.Prepare, in_instantly: false);
        }
        if (!needCheckStartOfSpawnAnimation || seconds > StartSpawnAnimationOffset || DiesBefore(actor, ticks + LifeAfterSpawn))
            return;
        needCheckStartOfSpawnAnimation = false;
        AnimatorController?.SetState(StateType.Attack, in_instantly: true);
    }

    public override void OnDeath()
    {
        base.OnDeath();
        needCheckStartOfWorkAnimation = needCheckStartOfSpawnAnimation = false;
    }

    static bool DiesBefore(Actor actor, int ticks)
    {
        // What old age takes is counted in finer parts since the rules were mended.
        long partsOfAPoint = actor.AIOwner.Context.Fixes.HP_DECREASE_FIX ? 10000 : 100;
        return actor.HPToDecreaseEachTick_X100 > 0 && actor.ActorData.HP * partsOfAPoint / actor.HPToDecreaseEachTick_X100 < ticks;
    }
}
