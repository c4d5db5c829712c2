/*
 * Moves, turns and animates an actor between ticks, and keeps a shadow and a health bar for units
 * and buildings. Each tick start stores the present place in from, and UpdateMove blends from
 * there to the actor's position by the tick's progress. Whatever is neither unit nor building goes
 * through Fly instead, in an arc and without shadow or bar. OnInstantiate has to set the start
 * values before the first move, and OnReleaseGameObj gives shadow and bar back.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows any actor simply, as long as his kind has no view of its own: where he is, whose he is, how he is.</summary>
public sealed class PlainArenaView : ArenaViewControllerBase, IBlobShadowUser
{
    const float TurnTime = 0.1f;
    const float ArcHeight = 2;

    Vector3 from, heading;
    ProgressBblArenaMgr.ProgressBarBubble? bar;

    public Animator? Animator;

    public int BlobShadowObjectHashCode { get; set; }
    public bool BlobShadowEnable { get; set; }

    public void RegistryBlobShadow() => BlobShadowHelper.RegistryBlobShadow(this, Record!.ActorObj.Properties.ActorCode, Object.Position, IsEnemy);
    public void UnregistryBlobShadow() => BlobShadowHelper.UnregistryBlobShadow(this);
    public void UpdateBlobShadowPosition(Vector3 in_worldPosition) => BlobShadowHelper.UpdateBlobShadowPosition(this, in_worldPosition);

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        if (Record is not { } record)
            return;
        (from, heading) = (Object.Position, Object.Forward);
        var actor = record.ActorObj;
        if (!HasBody(actor))
            return;
        RegistryBlobShadow();
        // Towers go by their role, the rest by maximum health: 800 gets the heavy bar, 799 and 100
        // the middle one, 99 the light one.
        var kind = actor.IsMainTower() ? ProgressBblArenaMgr.PROGRESS_TYPE_ENUM.TOWER_MAIN
            : actor.IsSecondaryTower() ? ProgressBblArenaMgr.PROGRESS_TYPE_ENUM.TOWER_SIDE
            : record.MaxHP > 799 ? ProgressBblArenaMgr.PROGRESS_TYPE_ENUM.MAP_HEAVY
            : record.MaxHP > 99 ? ProgressBblArenaMgr.PROGRESS_TYPE_ENUM.MAP_MID : ProgressBblArenaMgr.PROGRESS_TYPE_ENUM.MAP_LITE;
        var top = Object.GetBelow<ModelRenderer>()?.Bounds.Max.Y ?? 2;
        // Only a tower's bar is shown from the start; OnChangeHP shows the others at their first
        // change.
        bar = ProgressBblArenaMgr.instance.CreateAndRegistryProgressBarBubble(Object.Position, kind, IsEnemy, top + 0.2f, 1);
        (bar.Lvl, bar.HP, bar.ProgressIsShown) = (actor.Properties.ActorLevel, actor.ActorData.HP, AI.IsMainOrSecondaryTower(actor.Properties.ActorCode));
    }

    public override void OnEveryTickUpdateStart()
    {
        // A bullet keeps the place where it appeared, so Fly spans its whole way and not one
        // tick's step.
        if (Record is { ActorObj.Properties.IsBullet: false })
            from = Object.Position;
    }

    public override void UpdateMove(float tickProgress)
    {
        if (Record is not { ActorObj: var actor })
            return;
        if (!HasBody(actor))
        {
            Fly(actor, tickProgress);
            return;
        }
        var to = MovingState.GetConvertedVectorFromInt2(actor.Position);
        Object.Position = Vector3.Lerp(from, to, tickProgress);
        // Outside the Moving state it faces its focused target, if it has one; otherwise it faces
        // along its step.
        var towards = (Record.LastFocusTargetActor is { } target && Record.LastState != StateType.Moving ? MovingState.GetConvertedVectorFromInt2(target.Position) : to) - from;
        // At a length of 0.01 or less the old heading stays, since a zero vector cannot be
        // normalized. Buildings keep the one they began with.
        if (actor.Properties.IsUnit && towards.LengthSquared() > 1e-4f)
            heading = Vector3.Normalize(towards);
        // A frame of 0.02 seconds turns a fifth of what is left; from 0.1 seconds on, the cap
        // makes it the full turn.
        Object.Rotation = Quaternion.Slerp(Object.Rotation, Turn.Look(heading), Math.Min(1, Clock.Delta / TurnTime));
        UpdateBlobShadowPosition(Object.Position);
        bar?.WorldPos = Object.Position;
    }

    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed)
    {
        Animator?.Play(in_state switch { StateType.Deploy => "Arrive", StateType.Attack => "Attack", StateType.Moving or StateType.Jumping => "Walk", _ => "Idle" });
        ChangeAnimationSpeed(in_playSpeed);
    }

    public override void ChangeAnimationSpeed(float in_playSpeed) => Animator?.Speed = in_playSpeed;

    public override void RepeatStateAnimation(StateType in_state)
    {
        if (in_state == StateType.Attack)
            Animator?.Play("Attack");
    }

    public override void OnChangeHP(int in_currentHP, float in_relativeHP)
    {
        if (bar != null)
            (bar.ProgressIsShown, bar.CurrentValue, bar.HP) = (true, in_relativeHP, in_currentHP);
    }

    public override void OnDamageReceived() => bar?.NeedStartBlink = true;

    public override void OnReleaseGameObj()
    {
        if (BlobShadowEnable)
            UnregistryBlobShadow();
        if (bar != null)
            ProgressBblArenaMgr.instance.UnregistryProgressBarBubble(bar);
        // The next use may be an actor without a body, which must not find the old bar here.
        bar = null;
        base.OnReleaseGameObj();
    }

    public override Vector3 GetShotPosition() => GetDamagePoint() + Object.Forward * 0.6f;

    public override Vector3 GetDamagePoint() => Object.Position + new Vector3(0, (Object.GetBelow<ModelRenderer>()?.Bounds.Size.Y ?? 2) / 2, 0);

    static bool HasBody(Actor actor) => actor.Properties.IsUnit || actor.Properties.IsBuilding;

    void Fly(Actor actor, float progress)
    {
        var target = actor.ActorData.TargetData;
        // Follows the target's view as long as there is one, or else flies to the position in the
        // target data.
        var to = target.Actor != null && Renderer?.GetArenaViewControllerBaseByActor(target.Actor) is { } view
            ? view.GetDamagePoint()
            : MovingState.GetConvertedVectorFromInt2(target.Position);
        // The lift is 0 at both ends and 2 halfway. Lerp itself runs on past 1, but the clamp
        // keeps the arc from dipping below its line.
        Object.Position = Vector3.Lerp(from, to, progress) + new Vector3(0, MathF.Sin(Math.Clamp(progress, 0, 1) * MathF.PI) * ArcHeight, 0);
    }
}
