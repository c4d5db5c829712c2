/*
 * Compares an actor's data with what its record noted at the last tick shown, and tells the view
 * what differs. MainRenderer calls Tell when a new tick is shown and TellDeath when the actor
 * dies; ViewMaker uses SetShield, SetCharge and ChangeAnimation to start a fresh view. Within
 * Tell, shield and freezing come before state and health, because those later steps read what the
 * earlier ones wrote to the record.
 */
namespace Vorrak;

/// <summary>Tells a view what has happened to its actor since the last tick that was shown. The order is part of the contract with the views.</summary>
static class ViewTick
{
    // Special states of buildings that hide.
    const int ComeUp = 0, GoDown = 1;

    public static void Tell(ActorViewData record)
    {
        var (actor, view) = (record.ActorObj, record.ViewController);
        ref var data = ref actor.ActorData;
        var thawed = false;
        if (view != null)
        {
            if (actor.RimAndBackCleared)
                view.ClearCustomHiglightBuff();
            view.OnEveryTickUpdateStart();
            view.CheckAppliedBuffs();
            if (data.HasShield != record.HasShieldOnPrevTick)
                ChangeShield(record, view);
            if (data.Charge != record.HasChargeStateOnPrevTick)
                SetCharge(record, data.Charge);
            if (data.WasFreezedLastTick != record.HasFreezedPrevTick)
            {
                record.HasFreezedPrevTick = data.WasFreezedLastTick;
                view.OnFreezedStateChange(data.WasFreezedLastTick);
                // Speed 0 halts the animation where it is. A thaw is only remembered here;
                // TellState uses it to start an animation again.
                if (data.WasFreezedLastTick)
                    view.ChangeAnimationSpeed(0);
                else
                    thawed = true;
            }
            if (actor.IsPrismaticDmgType())
                view.As<IPrismaticRayUser>()?.SetRayOverheatState(actor.GetPrismaticState());
            if (view is IArenaLoadUser loader && actor.Properties.LoadFirstHit)
                loader.SetAttackReadyProgressLevel(actor.GetAttackReadyProgress());
            if (actor.Properties.IsBuilding)
                TellBuilding(actor, view);
        }
        TellTarget(record, view);
        // While the actor is frozen no state is told and LastStateFinalTick stays as it was.
        // Otherwise a state is told once for each new NextState.Tick, so two stretches of walking
        // in a row are told as two.
        if (!record.HasFreezedPrevTick && data.NextState.Tick != record.LastStateFinalTick)
            TellState(record, view, thawed);
        if ((actor.Properties.IsBuilding || actor.Properties.IsUnit) && data.HP != record.HPOnPrevTick)
        {
            if (view != null)
            {
                view.OnChangeHP(data.HP, RelativeHP(record));
                TellDamage(actor, view);
            }
            record.HPOnPrevTick = data.HP;
        }
    }

    /// <summary>True while the view stays to play its end.</summary>
    public static bool TellDeath(ActorViewData record, ArenaViewControllerBase view)
    {
        view.OnStateChange(StateType.Dead, false);
        TellDamage(record.ActorObj, view);
        view.OnDeath();
        view.PlayStandartSound(StateType.Dead);
        // Asks with no time passed whether the view has an end to play. On false the caller
        // releases it at once, but state, damage, death and sound have been told by then.
        if (!view.UpdateAfterDeath(0))
            return false;
        view.ChangeAnimation(StateType.Dead, false, 1);
        return true;
    }

    public static void SetShield(ActorViewData record, bool has)
    {
        // Noted even if the view cannot show shields, or Tell would find the same change again in
        // the next tick.
        record.HasShieldOnPrevTick = has;
        record.ViewController?.As<IArenaShieldUser>()?.SetShieldState(has);
    }

    public static void SetCharge(ActorViewData record, bool charges)
    {
        record.HasChargeStateOnPrevTick = charges;
        record.ViewController?.As<IArenaChargeModeUser>()?.SetChargeState(charges);
    }

    /// <summary>Plays what belongs to a state, as fast as the actor's buffs let it act.</summary>
    public static void ChangeAnimation(ActorViewData record, ArenaViewControllerBase view, StateType state, bool instantly)
    {
        var buffs = record.ActorObj.BuffsManager;
        // States without a case change nothing here; Dead gets its animation from TellDeath.
        switch (state)
        {
            case StateType.Deploy or StateType.PushedBack:
                view.ChangeAnimation(state, instantly, 1);
                break;
            case StateType.Attack:
                view.ChangeAnimation(state, instantly, buffs.AttackSpeedRatio);
                break;
            case StateType.Delay:
                // The blow plays on until it is over.
                view.ChangeAnimationSpeed(record.LastState == StateType.Attack ? buffs.AttackSpeedRatio : view.AnimationSpeedOnMoveState);
                break;
            case StateType.Stay:
                view.ChangeAnimation(state, instantly, MeanRatio(buffs));
                break;
            case StateType.Moving or StateType.Jumping:
                view.ChangeAnimation(state, instantly, view.AnimationSpeedOnMoveState);
                break;
        }
    }

    static void ChangeShield(ActorViewData record, ArenaViewControllerBase view)
    {
        var actor = record.ActorObj;
        var has = actor.ActorData.HasShield;
        // Health starts from a new full mark, so the comparison at the end of Tell sees only what
        // is missing from it. If a shield breaks and the body has 1000 of 1000, nothing more is
        // told; with 940 the view hears of 0.94 once more, and of damage if there was any.
        record.MaxHP = record.HPOnPrevTick = has ? actor.Properties.ShieldHitpoints : record.MaxHP_OnActorCreated;
        SetShield(record, has);
        view.OnChangeHP(actor.ActorData.HP, RelativeHP(record));
    }

    static void TellBuilding(Actor actor, ArenaViewControllerBase view)
    {
        ref var data = ref actor.ActorData;
        // Hidden and ChangeHiddenTo differ for as long as the building is on its way up or down.
        // The look at the animation's name keeps a movement that is already playing from starting
        // over in each tick.
        if (actor.Properties.HidesWhenNotAttacking && data.Hidden != data.ChangeHiddenTo && view.AnimatorController is { } animator
            && animator.GetCurrentAnimationName() != (data.ChangeHiddenTo ? "Deactivation" : "Activation"))
            animator.SetSpecialState(data.ChangeHiddenTo ? GoDown : ComeUp, false);
        if (data.RendSpawnWasThisTick)
        {
            // Borrows the attack's animation and sound without touching LastState, so TellState
            // still compares with the actor's real last state.
            view.ChangeAnimation(StateType.Attack, true, actor.BuffsManager.SpawnSpeedRatio);
            view.PlayStandartSound(StateType.Attack);
        }
        if (view is not IArenaCollectorUser collector)
            return;
        if (data.EnergyAddedThisThisTick)
            collector.OnCollectEnergyDone();
        collector.UpdateFillLevelVisuals(actor.AIOwner.CurrentTick);
    }

    static void TellTarget(ActorViewData record, ArenaViewControllerBase? view)
    {
        var actor = record.ActorObj;
        var target = actor.ActorData.TargetData.Actor;
        // A target out of scan range counts as none, unless it is an attractor or the actor is a
        // bullet, which keeps its target at any distance. A dead target is dropped in every case.
        if (target != null && (target.ActorData.Dead || !target.IsAttractor() && !actor.Properties.IsBullet && !actor.TargetWithinScanRange(target)))
            target = null;
        if (target == record.LastFocusTargetActor)
            return;
        view?.OnTargetChange(target);
        record.LastFocusTargetActor = target;
    }

    static void TellState(ActorViewData record, ArenaViewControllerBase? view, bool thawed)
    {
        var actor = record.ActorObj;
        var state = actor.ActorData.NextState.LogicalState.Type();
        // Who loads before each shot stands there until he has loaded.
        if (state == StateType.Attack && actor.Properties.LoadFirstHit && !actor.ReadyToAttack())
            state = StateType.Stay;
        record.LastStateFinalTick = actor.ActorData.NextState.Tick;
        // After a thaw even the same state takes the long way below, because freezing has set the
        // animation's speed to 0.
        if (state == record.LastState && !thawed)
        {
            view?.RepeatStateAnimation(state);
            if (state == StateType.Moving)
                view?.ChangeAnimationSpeed(view.AnimationSpeedOnMoveState);
            return;
        }
        if (view != null)
        {
            view.OnStateChange(state, false);
            // LastState must still be the old one here and in ChangeAnimation, which both choose
            // by it; it is replaced only at the end.
            var shown = EndLastState(record, view, state, thawed);
            ChangeAnimation(record, view, shown, instantly: false);
            view.PlayStandartSound(shown);
        }
        record.LastState = state;
    }

    /// <summary>Tells how the last state ended, and answers whose animation comes now.</summary>
    static StateType EndLastState(ActorViewData record, ArenaViewControllerBase view, StateType state, bool thawed)
    {
        switch (record.LastState)
        {
            case StateType.Deploy:
                view.OnDeployComplite();
                return state;
            case StateType.Attack:
                // Going from Attack to Delay is the moment when the blow lands.
                if (state == StateType.Delay)
                    view.OnAttackCulmination(record.ActorObj.ActorData.RendDamageDoneThisTick);
                // The pattern covers both states, so this reads: thawed, and in Attack or Delay.
                // Such an actor stands at first; without a thaw, Delay passes through and lets the
                // blow play on.
                return thawed && state is StateType.Attack or StateType.Delay ? StateType.Stay : state;
            case StateType.Moving or StateType.PushedBack or StateType.Jumping:
                // Delay only changes the speed of the animation that is playing, so a walker would
                // go on walking on the spot. Stay gives it a standing one.
                return state == StateType.Delay ? StateType.Stay : state;
            default:
                return state;
        }
    }

    static void TellDamage(Actor actor, ArenaViewControllerBase view)
    {
        if (!actor.ActorData.RendReceivedDamage)
            return;
        if (actor.ActorData.HasShield)
            view.OnShieldDamageReceived();
        else
            view.OnDamageReceived();
    }

    /// <summary>
    /// The cast comes before the division, which would otherwise drop the fraction: 300 of 1200
    /// gives 0.25, not 0. Without a maximum the bar counts as full.
    /// </summary>
    static float RelativeHP(ActorViewData record) => record.MaxHP > 0 ? (float)record.ActorObj.ActorData.HP / record.MaxHP : 1;

    static float MeanRatio(BuffsManager buffs)
    {
        // Ratios of 0 or less are left out instead of pulling the mean down: 1.5, 0 and 1 give 2.5
        // / 2 = 1.25. If none is left, the speed is the normal 1.
        var (sum, count) = (0f, 0);
        foreach (var ratio in (ReadOnlySpan<float>)[buffs.AttackSpeedRatio, buffs.MoveSpeedRatio, buffs.SpawnSpeedRatio])
            if (ratio > 0)
            {
                sum += ratio;
                count++;
            }
        return count == 0 ? 1 : sum / count;
    }
}
