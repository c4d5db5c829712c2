using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Shows an actor with a body, one that walks or one that stands: it arrives in light, has a shadow and the ring of its side, flashes when
/// it is hit, and lets the cues of its clips be seen and heard.
/// </summary>
public abstract class ArenaBodyViewController : ArenaViewControllerBase,
    ITeleportationFXUser, IArenaDamageHighlightUser, IBlobShadowUser, IBackplateHiglightUser
{
    /// <summary>The radius of the rules for which effects have their own size, and how far they grow and shrink.</summary>
    const float MiddlingRadius = 500, SmallestEffect = 0.7f, LargestEffect = 1.7f;

    static readonly int hit = Animator.Id("Hit");

    BlowTiming blow;
    AnimatorViewControllerDesc.AnimationGroup? attack;
    float attackSpeed;
    bool attackIsSilent, isHushed, hasArrived;

    /// <summary>Where bullets start.</summary>
    public SceneObject? ShotTransform;

    /// <summary>What turns as long as nobody hushes it: the bone of the wind-up key.</summary>
    public string Key = "";

    /// <summary>The code of the ray with which those hit who shoot without a bullet; empty for those who draw their shots themselves.</summary>
    public string Ray = "fx_ray";

    /// <summary>What its clips' cues bring.</summary>
    public CueEffects Cues = new();

    /// <summary>A clip calls it in the moment of its blow: only now the attack is heard.</summary>
    public virtual void OnBlow()
    {
        if (attackIsSilent)
            base.PlayStandartSound(StateType.Attack);
        attackIsSilent = false;
    }

    /// <summary>A clip calls it at its cues.</summary>
    public void OnCue(string name)
    {
        if (Record == null)
            return;
        foreach (var cue in Cues.On)
            if (cue.Cue == name)
                cue.Play(PlaceOf(cue.At), MoveTransform.Rotation, SizeOf(cue), As<TwoHands>()?.MuzzleRoll ?? 0, IsEnemy);
        // Who shoots without a bullet hits at once.
        if (name == "shot" && Ray != "" && Record is { ActorObj.Properties.BulletCode: 0 })
            ShotRay.Play(Ray, GetShotPosition(), PlaceOf(CueEffects.Place.Target), IsEnemy);
    }

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        blow.Cancel();
        attack = null;
        attackIsSilent = false;
        // Whom a parcel has brought has landed with it.
        hasArrived = in_actorViewData is { ActorObj.Parent.Properties.IsBullet: true };
        SetHushed(false);
        RegistryBlobShadow();
    }

    public override void UpdateMove(float tickProgress)
    {
        if (blow.Advance(Clock.Delta))
            PlayAttack(attackSpeed);
    }

    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed)
    {
        blow.Cancel();
        // After a thaw the state begins anew, but nobody arrives twice.
        if (in_state == StateType.Deploy && hasArrived)
            in_state = StateType.Stay;
        hasArrived |= in_state == StateType.Deploy;
        if (in_state == StateType.Attack && Record is { ActorObj: var actor } && AnimatorController is { } animator)
        {
            // Damage falls in the tick after the decision, and the tick that is shown is the last one that has run. The blow comes half a tick before,
            // since some move on in the very moment of the damage.
            var ticks = actor.ActorData.NextState.Tick - actor.AIOwner.CurrentTick + 1.5f;
            (attack, attackSpeed) = (ChooseAttack(), in_playSpeed);
            blow.Begin(animator.ChangeStateAnimator, ticks * actor.AIOwner.TICK_LENGTH / 1000f, animator.TimeOfBlow(attack), in_playSpeed);
            if (!blow.IsWaiting)
                PlayAttack(in_playSpeed);
        }
        else
            base.ChangeAnimation(in_state, in_instantly, in_playSpeed);
    }

    /// <summary>The animation of the next attack. It is chosen first, so that its own blow can be timed.</summary>
    protected virtual AnimatorViewControllerDesc.AnimationGroup? ChooseAttack() =>
        As<TwoHands>() is { } hands ? hands.NextAttack(AnimatorController)
        : AnimatorController == null ? null : AnimatorViewController.GetRandomAnimationGroup(AnimatorController.Desc.AttackStateBind);

    /// <summary>The attack begins, now that its blow can fall in time.</summary>
    protected virtual void PlayAttack(float speed)
    {
        // At once, or the blow would come a frame late.
        AnimatorController?.SetAnimationGroup(attack, in_instantly: true, in_order: false);
        AnimatorController?.SetSpeed(speed);
    }

    /// <summary>Shows an attack whose blow has just fallen.</summary>
    protected void Strike()
    {
        attack = ChooseAttack();
        blow.Begin(AnimatorController?.ChangeStateAnimator, 0, 0, 1);
        PlayAttack(1);
    }

    /// <summary>Some buffs stop the whole body, the others its key alone.</summary>
    public override void OnFreezedStateChange(bool in_isFrozen)
    {
        base.OnFreezedStateChange(in_isFrozen);
        blow.Cancel();
        SetHushed(in_isFrozen && Record is { ActorObj: var actor } && !BuffHighlights.StopsBody(actor));
        // Who is frozen while he arrives would hang in the air, and in the light.
        var isArriving = in_isFrozen && Record?.LastState == StateType.Deploy;
        if (isArriving)
            ClearUnitTeleportationEffect();
        if (isHushed || isArriving)
            base.ChangeAnimation(StateType.Stay, isArriving, 1);
    }

    public override void ChangeAnimationSpeed(float in_playSpeed)
    {
        if (!isHushed || in_playSpeed > 0)
            base.ChangeAnimationSpeed(in_playSpeed);
    }

    /// <summary>An attack sounds when its blow falls, not when somebody begins to wind up.</summary>
    public override void PlayStandartSound(StateType in_state)
    {
        if (in_state == StateType.Attack && AnimatorController?.TimeOfBlow(attack ??= ChooseAttack()) > 0)
            attackIsSilent = true;
        else
            base.PlayStandartSound(in_state);
    }

    public override void OnDamageReceived()
    {
        base.OnDamageReceived();
        ApplyDamageHighlighEffectImpl();
        AnimatorController?.ChangeStateAnimator.Fire(hit);
    }

    public override void OnDeath()
    {
        blow.Cancel();
        base.OnDeath();
        LeaveGround();
    }

    public override void OnReleaseGameObj()
    {
        base.OnReleaseGameObj();
        LeaveGround();
        ClearUnitTeleportationEffect();
        ClearDamageHighlighEffectImpl();
    }

    public override Vector3 GetShotPosition()
    {
        if (As<TwoHands>() is { } hands)
            return hands.ShotPosition;
        if (ShotTransform != null)
            return ShotTransform.Position;
        wzLog.Error("AssetSetupBug", $"Prefab: {Object.Name}. Попытка взять позицию выстрела, но трансформ не назначен");
        return Object.Position;
    }

    // Arriving. While the light builds it up, buffs have to wait.

    public ArenaTeleportFXDesc? TeleportFXDesc { get; set; }
    public bool DeployTeleportationFXIsUsedNow { get; set; }
    public SceneObject? DeployTeleportationFX { get; set; }
    public UnitTeleportFXController? DeployTeleportationFXController { get; set; }

    public override bool CanApplayBuffs() => !DeployTeleportationFXIsUsedNow;

    public override void OnDeployComplite()
    {
        base.OnDeployComplite();
        ClearUnitTeleportationEffect();
    }

    public virtual void ApplyUnitTeleportationEffect() =>
        UnitTeleportFXControllerHelper.ApplyUnitTeleportationEffect(this, this, Record?.ActorObj.RendUseTeleportationWithGhost ?? false);

    public virtual void ClearUnitTeleportationEffect() => UnitTeleportFXControllerHelper.ClearUnitTeleportationEffect(this);

    // Flashes and glows.

    public DamageAndBuffHighlightController? DamageAndBuffHighlightControllerInstance { get; set; }
    public bool AllowDamageHighlight { get; set; } = true;

    public bool AllowDamageRimHighlight
    {
        get;
        set
        {
            field = value;
            DamageHighlighFXControllerHelper.OnChangeRimHiglightAllowanceImpl(this);
        }
    } = true;

    public void ApplyDamageHighlighEffectImpl() => DamageHighlighFXControllerHelper.ApplyDamageHighlighEffect(this);
    public void ClearDamageHighlighEffectImpl() => DamageHighlighFXControllerHelper.ClearDamageHighlighEffect(this);
    public void SetBuffImpl(HighlightColorPair in_buffCulminationColor, HighlightColorPair in_buffAmbientColor) =>
        DamageHighlighFXControllerHelper.SetBuffImpl(this, in_buffCulminationColor, in_buffAmbientColor);
    public void StopBuffImpl() => DamageHighlighFXControllerHelper.StopBuffImpl(this);

    // What lies on the ground under it.

    public int BlobShadowObjectHashCode { get; set; }
    public bool BlobShadowEnable { get; set; }
    public int BackplateHiglightObjectHashCode { get; set; }
    public bool BackplateHiglightEnable { get; set; }

    public virtual void RegistryBlobShadow()
    {
        if (Record != null)
            BlobShadowHelper.RegistryBlobShadow(this, Record.ActorObj.Properties.ActorCode, MoveTransform.Position, IsEnemy);
    }

    public void UnregistryBlobShadow() => BlobShadowHelper.UnregistryBlobShadow(this);
    public void UpdateBlobShadowPosition(Vector3 in_worldPosition) => BlobShadowHelper.UpdateBlobShadowPosition(this, in_worldPosition);

    public void RegistryBackplateHighlight(BackplateHiglightMgr.HIGHLIGHT_TYPE_ENUM in_type) =>
        BackplateHiglightHelper.RegistryBackplateHighlight(this, in_type,
            GetVisualCollisionRadius() * BackplateHiglightHelper.INVERCE_BACKPLATE_HIGLIGHT_REFERENCE_RADIUS, MoveTransform.Position);
    public void UnregistryBackplateHighlight() => BackplateHiglightHelper.UnregistryBackplateHighlight(this);
    public void UpdateBackplateHighlightPosition(Vector3 in_worldPosition) => BackplateHiglightHelper.UpdateBackplateHighlightPosition(this, in_worldPosition);

    void LeaveGround()
    {
        if (BlobShadowEnable)
            UnregistryBlobShadow();
        if (BackplateHiglightEnable)
            UnregistryBackplateHighlight();
    }

    // What a template leaves at the joint of the whole body finds its place by that: hearts in the middle, muzzles in front of it.
    protected override void OnCreated()
    {
        if (Object.GetBelow<ModelRenderer>(inactiveToo: true) is not { Mesh.Bounds: var body, Bones: [var root, ..] })
            return;
        if (DamagePoint is { LocalPosition: var heart } && heart == Vector3.Zero)
            DamagePoint.LocalPosition = new Vector3(0, body.Center.Y, 0);
        if (ShotTransform is { LocalPosition: var muzzle } && muzzle == Vector3.Zero && ShotTransform.Parent == root)
            ShotTransform.LocalPosition = new Vector3(0, body.Center.Y, body.Max.Z);
    }

    float SizeOf(CueEffects.CueEffect cue) =>
        cue.AreaRadius > 0 && Record is { ActorObj.Properties.AreaDamageRadius: > 0 and var reach }
            ? reach * MovingState.INVERCE_METERS_TO_INTS_COEFF / cue.AreaRadius
            : Math.Clamp(GetVisualCollisionRadius() / MiddlingRadius, SmallestEffect, LargestEffect) * VorrakCamera.ActorDpiSizeScale;

    void SetHushed(bool hushed)
    {
        if (isHushed != hushed)
            AnimatorController?.ChangeStateAnimator.Hold(Key, hushed);
        isHushed = hushed;
    }

    Vector3 PlaceOf(CueEffects.Place place)
    {
        switch (place)
        {
            case CueEffects.Place.Feet:
                return MoveTransform.Position;
            case CueEffects.Place.Muzzle:
                return GetShotPosition();
            case CueEffects.Place.Target when GetTargetDamageWorldPosWithRadius(out var hull, out _, GetDamagePoint(), 0):
                return hull;
            case CueEffects.Place.Target:
                // Whom it hit is gone already.
                return GetDamagePoint() + MoveTransform.Forward * (Record!.ActorObj.Properties.AttackRange * MovingState.INVERCE_METERS_TO_INTS_COEFF);
            default:
                return GetDamagePoint();
        }
    }
}
