using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

public enum ARENA_MOVEMENT_TYPE_ENUM { NONE, LINEAR, LINEAR_ORIENTATION, PARABOLIC_ORIENTATION }

/// <summary>Shows whatever flies from somebody to somebody else, and what happens where it lands.</summary>
public class ArenaBulletViewController : ArenaViewControllerBase
{
    /// <summary>How large a landing is shown that hurts one alone, in battle units.</summary>
    const int SingleHitRadius = 1000;

    readonly ArenaMovementAlgorithmDescParabolic way = new();
    ArenaMovementAlgorithmBase? shape;

    /// <summary>Its shape while it is in the air.</summary>
    ArenaMovementAlgorithmBase? flight;
    Vector3 start;
    List<ModelRenderer>? models;

    public ARENA_MOVEMENT_TYPE_ENUM MovementType;

    /// <summary>How high an arc is, in metres, for flights at least as long as the reference distance.</summary>
    public float ParabolicMovementHeight, ParabolicMovementRefDistance;

    /// <summary>The code of the effect where it lands, and how long that lives; up to 0 seconds the effect itself knows.</summary>
    public string DamageEffectName = "";
    public float DamageLifetime = -1;

    /// <summary>The radius for which that effect was made, in metres; it is as large as the hit of an actor who strikes all around.</summary>
    public float DamageEffectRadius;

    /// <summary>The effect is turned like the bullet, or by its heading alone.</summary>
    public bool UseDamageRotation, UseGroundLockRotation;
    public bool UseDamageOnGroundPosition;
    public string DamageSoundEffectName = "";

    /// <summary>What must not be seen any more when it has landed.</summary>
    public SceneObject[] HideRenderAfterDamage = [];

    /// <summary>The effect of the last landing.</summary>
    protected Pooled<SceneObject>? DamageObject { get; private set; }

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        DamageObject = null;
        if (in_actorViewData != null)
            Launch(TargetOf(in_actorViewData.ActorObj));
    }

    /// <summary>For what another view launches by itself: there is no actor, so it is moved by hand.</summary>
    public void InitWithStartPosition(MainRenderer? in_renderer, ActorViewData? in_actorViewData, Vector3 targetPosition)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        Launch(targetPosition);
    }

    public override void UpdateMove(float tickProgress)
    {
        if (flight == null || Record is not { ActorObj: var actor })
            return;
        var target = TargetOf(actor);
        if (actor.Properties.Homing)
            GetTargetPos(out target, out _);
        UpdateMoveBullet(target, tickProgress);
    }

    public virtual void UpdateMoveBullet(Vector3 targetPosition, float progress)
    {
        if (flight == null)
            return;
        flight.UpdateMove(targetPosition, progress);
        Follow(flight);
    }

    public override void OnDeath()
    {
        base.OnDeath();
        if (Record is { ActorObj.Properties.SplashRadius: > 0 and var radius } record)
            SplashDamageRenderMgr.instance.AddSplashDamage(MovingState.GetConvertedVectorFromInt2(record.CurrentBulletLogicPosition), radius, IsEnemy);
        flight = null;
        SetVisibleRenders(false);
        ClearAllLinkedVfxImpl();
        ShowDamage();
        if (DamageSoundEffectName != "")
            PlaySoundFromController(DamageSoundEffectName);
    }

    public void SetVisibleRenders(bool visible)
    {
        foreach (var part in HideRenderAfterDamage)
            part.Active = visible;
    }

    /// <summary>Its models show whose it is. What has no actor is told so.</summary>
    public void WearColours(bool isEnemy)
    {
        if (models == null)
            Object.GetAllBelow(models = [], inactiveToo: true);
        foreach (var model in models)
            model.Side = isEnemy ? ModelSide.Red : ModelSide.Blue;
    }

    /// <summary>Begins the flight that the template asks for.</summary>
    public void InitMovementAlgorithm(Vector3 targetPosition)
    {
        start = MoveTransform.Position;
        flight = shape ??= MovementType switch
        {
            ARENA_MOVEMENT_TYPE_ENUM.LINEAR => new ArenaMovementAlgorithmLinear(),
            ARENA_MOVEMENT_TYPE_ENUM.LINEAR_ORIENTATION => new ArenaMovementAlgorithmLinearWithMoveOrientation(),
            ARENA_MOVEMENT_TYPE_ENUM.PARABOLIC_ORIENTATION => new ArenaMovementAlgorithmParabolicWithMoveOrientation(),
            _ => null,
        };
        if (flight == null)
            return;
        (way.StartPosition, way.TargetPosition) = (start, targetPosition);
        (way.HeightAmplitude, way.ReferenceDistance) = (ParabolicMovementHeight, ParabolicMovementRefDistance);
        flight.SetStartDesc(way);
        flight.UpdateMove(0);
        Follow(flight);
    }

    /// <summary>A new flight has begun: whatever is left of the last one has to go.</summary>
    protected virtual void OnLaunched() { }

    /// <summary>The code of the effect of this landing.</summary>
    protected virtual string DamageEffect => DamageEffectName;

    protected static Vector3 TargetOf(Actor bullet) => MovingState.GetConvertedVectorFromInt2(bullet.ActorData.TargetData.Position);

    void Launch(Vector3 targetPosition)
    {
        InitMovementAlgorithm(targetPosition);
        WearColours(IsEnemy);
        SetVisibleRenders(true);
        OnLaunched();
    }

    void Follow(ArenaMovementAlgorithmBase shape)
    {
        MoveTransform.Position = shape.GetPosition();
        if (MovementType != ARENA_MOVEMENT_TYPE_ENUM.LINEAR)
            MoveTransform.Rotation = shape.GetRotation();
    }

    void ShowDamage()
    {
        var place = MoveTransform.Position;
        // A hit on one alone is shown on the side from which it came, or his body would swallow it. Whoever strikes all around strikes where he lands.
        if (Record is { ActorObj.Properties.SplashRadius: 0 } && GetTargetDamageWorldPosWithRadius(out var hull, out _, start, 0))
            place += hull - GetTargetViewController()!.GetDamagePoint();
        if (UseDamageOnGroundPosition)
            place.Y = 0;
        var turn = !UseDamageRotation ? Quaternion.Identity
            : UseGroundLockRotation ? Turn.Look(MoveTransform.Forward with { Y = 0 })
            : MoveTransform.Rotation;
        if (DamageEffectName == "" || ArenaObjectsPool.get.request_object(DamageEffect, place, turn, activate: true) is not { } effect)
            return;
        Crowd.instance.Thin(effect.Get<ParticleSystem>(), place);
        if (DamageEffectRadius > 0 && Record is { ActorObj.Properties.SplashRadius: var reach })
            effect.LocalScale = new Vector3((reach > 0 ? reach : SingleHitRadius) * MovingState.INVERCE_METERS_TO_INTS_COEFF / DamageEffectRadius);
        ArenaAutoDisableObject.LinkAndSetup(effect, LifetimeHolder.GetLifetime(effect, DamageLifetime), initialAutoScale: Vector3.One);
        DamageObject = new(effect);
    }
}
