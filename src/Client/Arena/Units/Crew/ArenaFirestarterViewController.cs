using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Shows a Cannonball. He drops in with a thud, and closes in with a leap: he crouches, flies, and touches down in the moment of the blow.
/// While he leaps nothing else is seen of him.
/// </summary>
[Awaits(nameof(MakeDeployGroundHitFX_FromAnimation), nameof(MakeAttackFX_L_FromAnimation), nameof(MakeAttackFX_R_FromAnimation))]
public sealed class ArenaFirestarterViewController : ArenaUnitViewController
{
    const int DeployRadius = 2500;

    enum DASH_STATE_ENUM { DISABLE, PREPARE, JUMP }

    DASH_STATE_ENUM dash;
    bool jumpCompleteOnThisTick;
    float jumpSpeed = 1;

    /// <summary>When he touches down in the clip of his leap, in seconds.</summary>
    public float LandingTimeOnJumpAnimation = 1;

    /// <summary>A punch, and where his fists are.</summary>
    public VfxInstfntiateProperties FirestarterAttackFX = new();
    public SceneObject AttackTrL = null!, AttackTrR = null!;

    /// <summary>The codes of what is seen on the ground: where a blow lands, where he lands after a leap, and where he drops in.</summary>
    public string FirestarterAttackGroundFX = "", DashGroundHitFX = "", DeployGroundHitFX = "";

    /// <summary>What rises around him while he crouches.</summary>
    public ParticleSystem JumpFX = null!;

    public override bool NeedUseTeleportationEffectOnDeploy => false;

    public override float AnimationSpeedOnMoveState => dash switch
    {
        DASH_STATE_ENUM.DISABLE => base.AnimationSpeedOnMoveState,
        DASH_STATE_ENUM.PREPARE => 1,
        _ => jumpSpeed,
    };

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        (dash, jumpCompleteOnThisTick, jumpSpeed) = (DASH_STATE_ENUM.DISABLE, false, 1);
        JumpFX.Clear();
        JumpFX.Emitting = false;
    }

    public override void OnEveryTickUpdateStart()
    {
        base.OnEveryTickUpdateStart();
        if (Record is not { ActorObj: var actor })
            return;
        var now = actor.ActorData.DashAt > 0 ? DASH_STATE_ENUM.PREPARE : actor.Dashing() ? DASH_STATE_ENUM.JUMP : DASH_STATE_ENUM.DISABLE;
        if (now != dash)
            OnDashStateChange(now, actor);
    }

    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed)
    {
        if (in_state == StateType.Dead || dash == DASH_STATE_ENUM.DISABLE && !(jumpCompleteOnThisTick && in_state == StateType.Stay))
            base.ChangeAnimation(in_state, in_instantly, in_playSpeed);
        jumpCompleteOnThisTick = false;
    }

    public override void OnAttackCulmination(bool in_dealDamage)
    {
        base.OnAttackCulmination(in_dealDamage);
        if (in_dealDamage && Record is { ActorObj: var actor })
            Effect.Play(FirestarterAttackGroundFX, MovingState.GetConvertedVectorFromInt2(actor.GetDamagePoint(true)));
    }

    public override void OnDeath()
    {
        JumpFX.Emitting = false;
        base.OnDeath();
    }

    // Called by clips.

    public void MakeDeployGroundHitFX_FromAnimation() => HitGround(DeployGroundHitFX, DeployRadius);
    public void MakeAttackFX_L_FromAnimation() => MakeAttackFX(AttackTrL);
    public void MakeAttackFX_R_FromAnimation() => MakeAttackFX(AttackTrR);

    void MakeAttackFX(SceneObject fist)
    {
        if (Record is not { ActorObj.ActorData.NextState.LogicalState: var state } || state.Type() is not (StateType.Attack or StateType.Delay))
            return;
        FirestarterAttackFX.ParentTransform = fist;
        FirestarterAttackFX.CreateVFX();
    }

    void OnDashStateChange(DASH_STATE_ENUM now, Actor actor)
    {
        var before = dash;
        dash = now;
        JumpFX.Emitting = now == DASH_STATE_ENUM.PREPARE;
        switch (now)
        {
            case DASH_STATE_ENUM.PREPARE:
                AnimatorController?.SetSpecialState(CrewAnimation.Prepare, in_instantly: false);
                AnimatorController?.SetSpeed(1);
                break;
            case DASH_STATE_ENUM.JUMP:
                jumpSpeed = JumpSpeed(actor);
                AnimatorController?.SetSpecialState(CrewAnimation.Jump, in_instantly: true);
                AnimatorController?.SetSpeed(jumpSpeed);
                break;
            default:
                if (before == DASH_STATE_ENUM.JUMP)
                {
                    jumpCompleteOnThisTick = true;
                    HitGround(DashGroundHitFX, actor.Properties.DashDamageArea);
                }
                if (actor.ActorData.NextState.LogicalState.Type() == StateType.Moving)
                    ChangeAnimation(StateType.Moving, in_instantly: false, AnimationSpeedOnMoveState);
                break;
        }
    }

    /// <summary>So fast that the clip touches down when he does.</summary>
    float JumpSpeed(Actor actor)
    {
        // He lands as soon as his blow reaches, and it falls in the tick after that.
        var way = actor.ActorData.DashTo is { } target ? (float)(target - actor.Position).GetMagnitude() - actor.Properties.AttackRange : 0;
        var ticks = MathF.Ceiling(way / Math.Max(1, actor.GetSpeed())) + 1;
        return way > 0 ? LandingTimeOnJumpAnimation * 1000 / (ticks * actor.AIOwner.TICK_LENGTH) : 1;
    }

    void HitGround(string effect, int radius)
    {
        if (Record is not { ActorObj: var actor })
            return;
        var place = MovingState.GetConvertedVectorFromInt2(actor.Position);
        Effect.Play(effect, place);
        SplashDamageRenderMgr.instance.AddSplashDamage(place, radius, IsEnemy);
    }
}
