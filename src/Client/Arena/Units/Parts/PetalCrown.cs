using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Petals that turn the faster the more their owner does, and fly off at that speed when it runs down. In their middle there can be a beam,
/// which heats up as long as it stays on the same target.
/// </summary>
[Beside(typeof(ArenaViewControllerBase))]
public sealed class PetalCrown : Component, IViewPart, IPrismaticRayUser
{
    // What a buff or its lack makes of the speed.
    const float Fast = 4, Slow = 0.25f, SlowestThatTurns = 0.2f;

    ArenaViewControllerBase? owner;
    PrismaticRayHelper? ray;
    float angle;
    bool isOverheated, isFrozen;

    /// <summary>What turns, about which of its own axes, and how fast: that many degrees a second.</summary>
    public SceneObject PetalRotator = null!;
    public Vector3 PetalAxis = Vector3.UnitY;
    public float PetalRotatorSpeedMul = 90;

    /// <summary>So many times as fast in an attack that has become hot.</summary>
    public float PetalOverheatRotationMul = 4;

    /// <summary>The code of the beam, empty for none, what it hangs on, and how deep it goes into its target, in metres.</summary>
    public string RayPrefabName = "";
    public SceneObject? RayLinkTransform;
    public float DamageRadiusReduction;

    /// <summary>The petals, for when they fly off.</summary>
    public BreakApart Petals = new();

    public void Begin(ArenaViewControllerBase view)
    {
        Release();
        (owner, angle, isOverheated, isFrozen) = (view, 0, false, false);
        if (RayPrefabName != "" && RayLinkTransform != null)
            ray = new(view.IsEnemy ? ArenaObjectsPool.EnemyCode(RayPrefabName) : RayPrefabName, RayLinkTransform, in_isForUI: view.Record == null);
    }

    public void SetRayOverheatState(PrismaticStates in_state)
    {
        isOverheated = in_state != PrismaticStates.normal;
        ray?.SetRayOverheatState(in_state);
    }

    public void OnFreezedStateChange(bool frozen) => isFrozen = frozen;

    public void OnDeath()
    {
        var (middle, axis, speed) = (PetalRotator.Position, PetalRotator.DirectionToWorld(PetalAxis), Speed * PetalRotatorSpeedMul);
        Petals.Play(owner!)?.AddTangentInertiaForce(middle, axis, speed);
        ray?.TurnOffRay();
    }

    public void Release()
    {
        ray?.ReleaseRay();
        (ray, owner) = (null, null);
    }

    // After the clips.
    protected override void OnLateFrame()
    {
        if (owner == null)
            return;
        var isThere = owner.Record is null or { LastState: not StateType.Deploy, ActorObj.ActorData.Dead: false };
        var attacks = isThere && owner.Record?.LastState == StateType.Attack;
        isOverheated &= attacks;
        angle = (angle + PetalRotatorSpeedMul * Speed * Clock.Delta) % 360;
        PetalRotator.LocalRotation = Turn.About(PetalAxis, angle);
        // It is lit when its owner has arrived, and Frost cuts it.
        if (isThere && !isFrozen)
            ray?.TurnOnRay();
        else
            ray?.TurnOffRay();
        ray?.SetRayAttackState(attacks);
        ray?.UpdateRayTargeting(owner, DamageRadiusReduction);
    }

    float Speed => (isOverheated ? PetalOverheatRotationMul : 1)
        * (isFrozen ? 0 : owner?.AnimatorController?.ChangeStateAnimator.Speed ?? 1) switch { > 1 => Fast, 1 => 1, > SlowestThatTurns => Slow, _ => 0 };
}
