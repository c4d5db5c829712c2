using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows whoever walks, rolls or flies.</summary>
public class ArenaUnitViewController : ArenaBodyViewController, IArenaDamageHighlightUserForUnit
{
    const float MIN_SCALE_ON_DAMAGE = 1.03f, MAX_SCALE_ON_DAMAGE = 1.25f;

    // Between these radii of the rules a hit squashes less and less.
    const float SmallRadius = 500, LargeRadius = 1000;

    /// <summary>Giants are taller than flyers hover. So much nearer to the camera, in metres, these stay in sight when they are over them.</summary>
    const float OverHeads = 2;

    TickPath path;
    BodyWeight weight;
    BodyCollider? hull;
    ElbowRoom? elbows;

    /// <summary>How far it is seen beside its place, and so beside its way.</summary>
    Vector3 aside;
    bool hitsArea;

    /// <summary>How fast it turns, in parts a second: when it looks there almost, and when it looks away.</summary>
    public Vector2 RotateSpeedMinMax = new(6, 14);

    /// <summary>What a hit squashes, and what leans; the view's own object unless the template names another one.</summary>
    [Posed(PoseValues.Turn | PoseValues.Scale)]
    public SceneObject ScaleOnDamageTransform { get => field ?? Object; set; }

    /// <summary>With 0 it follows from its size.</summary>
    public float ScaleFactorOnDamage;

    /// <summary>Sparks fly and pieces break off when it runs down.</summary>
    public bool NeedPlayOnDeathSparcleFX = true;

    /// <summary>Rays and debris touch it.</summary>
    public bool NeedUsePhysCollider = true;

    /// <summary>Whoever is brought by somebody else simply steps out.</summary>
    public virtual bool NeedUseTeleportationEffectOnDeploy => Record?.ActorObj.Parent == null;

    /// <summary>Whoever doesn't is seen exactly at his place, and through those who stand there.</summary>
    protected virtual bool MakesRoom => true;

    /// <summary>Feet that slide a little are hidden from above, so four paces do for everybody.</summary>
    public override float AnimationSpeedOnMoveState => Record is not { ActorObj: var actor } ? 1 : VorrakCamera.ActorInverseDpiSizeScale
        * actor.BuffsManager.OriginalSpeed switch { < 53 => 0.7f, < 76 => 0.85f, < 106 => 1, _ => 1.15f }
        * (actor.ActorData.Charge ? (float)actor.GetChargedSpeed() / actor.BuffsManager.OriginalSpeed : actor.BuffsManager.MoveSpeedRatio);

    /// <summary>A crowd makes it so much smaller. Whoever changes the size of its figure by the frame keeps to that.</summary>
    protected float SizeInCrowd => elbows?.Size ?? 1;

    public SceneObject DamageScaleTransform => ScaleOnDamageTransform;

    public float DamageScaleFactor => ScaleFactorOnDamage > 0 ? ScaleFactorOnDamage
        : float.Lerp(MAX_SCALE_ON_DAMAGE, MIN_SCALE_ON_DAMAGE,
            Math.Clamp(((Record?.ActorObj.Properties.CollisionRadius ?? 0) - SmallRadius) / (LargeRadius - SmallRadius), 0, 1));

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        if (ScaleOnDamageTransform != Object)
            weight.Begin(ScaleOnDamageTransform);
        if (in_actorViewData is not { ActorObj: var actor })
            return;
        aside = Vector3.Zero;
        path.Begin(MoveTransform.Position, actor.AIOwner.CurrentTick);
        // A Captain's parts keep their size.
        if (MakesRoom)
            (elbows ??= new(actor.IsMainTower() ? null : Body?.Bones[0].Parent)).Begin(MoveTransform.Position, actor.Properties, actor.IsEnemy);
        if (actor.Properties.FlyingHeight > 0 || !MakesRoom)
            Body?.Nearer = OverHeads;
        hitsArea = actor.Properties.AreaDamageRadius > 0;
        if (NeedUsePhysCollider)
            (hull ??= new(this)).Show(actor.Properties.FlyingHeight > 0);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (NeedUsePhysCollider)
            hull = new(this);
    }

    public override void OnDeployStart()
    {
        base.OnDeployStart();
        if (NeedUseTeleportationEffectOnDeploy)
            ApplyUnitTeleportationEffect();
    }

    // Nobody is hit before he has arrived.
    public override void ApplyUnitTeleportationEffect()
    {
        AllowDamageHighlight = false;
        base.ApplyUnitTeleportationEffect();
    }

    public override void ClearUnitTeleportationEffect()
    {
        base.ClearUnitTeleportationEffect();
        AllowDamageHighlight = true;
    }

    public override void OnEveryTickUpdateStart()
    {
        base.OnEveryTickUpdateStart();
        if (Record is not { ActorObj: var actor })
            return;
        // Before a Captain wakes he is a light.
        elbows?.Stays = actor.IsMainTower() && !actor.ActorData.Activated;
        elbows?.Jumps = actor.IsJumping || actor.ActorData.Jumping;
        path.NextTick(MovingState.GetConvertedVectorFromInt2(actor.Position), actor.AIOwner.CurrentTick, MoveTransform.Position - aside);
    }

    public override void UpdateMove(float tickProgress)
    {
        base.UpdateMove(tickProgress);
        if (Record is not { ActorObj: var actor })
            return;
        var place = path.At(tickProgress);
        var position = elbows?.Spread(place) ?? place;
        aside = position - place;
        MoveTransform.Position = position;
        MoveHealthBubble(position, elbows == null ? 0 : Crowd.instance.At(elbows.Middle));
        // Nobody turns in ice, whoever walks past.
        var turned = Record.HasFreezedPrevTick ? 0 : TurnTowards(Goal(actor, position) - position);
        if (ScaleOnDamageTransform != Object)
            weight.Update(ScaleOnDamageTransform, turned,
                actor.IsJumping ? actor.Properties.JumpHeight * MovingState.INVERCE_METERS_TO_INTS_COEFF : 0,
                actor.Properties.FlyingHeight > 0);
        if (BlobShadowEnable)
            UpdateBlobShadowPosition(position);
        if (BackplateHiglightEnable)
            UpdateBackplateHighlightPosition(position);
    }

    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed)
    {
        base.ChangeAnimation(in_state, in_instantly, in_playSpeed);
        if (in_state == StateType.Dead && GameObjCodeWithoutEnemySuffix is { } code
            && AnimatorController?.GetCurrentAnimationName() is { Length: > 0 } animation)
            ArenaUnitDeathEffectMgr.instance.ApplyUnitDeathEffect(this, code, animation);
    }

    public override void OnAttackCulmination(bool in_dealDamage)
    {
        base.OnAttackCulmination(in_dealDamage);
        if (in_dealDamage && hitsArea && Record is { ActorObj: var actor })
            SplashDamageRenderMgr.instance.AddSplashDamage(MovingState.GetConvertedVectorFromInt2(actor.GetDamagePoint(true)),
                actor.Properties.AreaDamageRadius, IsEnemy);
    }

    public override void OnDeath()
    {
        base.OnDeath();
        elbows?.End();
        hull?.Hide();
        if (NeedPlayOnDeathSparcleFX && DamagePoint != null && Record != null)
            DeathSparks.Play(this, Record.ActorObj);
    }

    public override void OnReleaseGameObj()
    {
        base.OnReleaseGameObj();
        elbows?.Release();
        hull?.Hide();
        ArenaUnitDeathEffectMgr.instance.ClearUnitFromDeathEffect(this);
    }

    /// <summary>What it wants to look at; where it stands when it has no wish.</summary>
    Vector3 Goal(Actor actor, Vector3 position)
    {
        switch (actor.ActorData.NextState.LogicalState.Type())
        {
            case StateType.Attack or StateType.Delay:
                GetTargetPos(out var target, out var exists);
                return exists ? target : position;
            case StateType.Moving or StateType.Jumping:
                var destination = MovingState.GetConvertedVectorFromInt2(actor.Position) + aside;
                // Halfway between this step and the next, it cuts corners like somebody who knows the way.
                return actor.ActorData.PathPoint is not { } next ? destination
                    : position + Direction(destination - position) + Direction(MovingState.GetConvertedVectorFromInt2(next) + aside - position);
            default:
                return position;
        }
    }

    /// <summary>Since he was sent out, in seconds.</summary>
    protected static float AgeOf(Actor actor) => (float)(actor.AIOwner.CurrentTick - actor.DeployTick) / actor.AIOwner.TicksPerSecond;

    /// <summary>Turns a little and answers by how many degrees, to the right above 0.</summary>
    float TurnTowards(Vector3 way)
    {
        way.Y = 0;
        if (way.LengthSquared() < 1e-8f)
            return 0;
        var before = MoveTransform.Forward;
        var (now, goal) = (MoveTransform.LocalRotation, Turn.Look(way));
        // Small corrections go slowly, turns about the whole body fast.
        var speed = float.Lerp(RotateSpeedMinMax.Y, RotateSpeedMinMax.X, Math.Clamp(MathF.Abs(Quaternion.Dot(now, goal)), 0, 1));
        MoveTransform.LocalRotation = Quaternion.Slerp(now, goal, Math.Min(1, speed * Clock.Delta));
        var after = MoveTransform.Forward;
        return MathF.Asin(Math.Clamp(before.Z * after.X - before.X * after.Z, -1, 1)) * 180 / MathF.PI;
    }

    static Vector3 Direction(Vector3 way) => way == Vector3.Zero ? way : Vector3.Normalize(way);
}
