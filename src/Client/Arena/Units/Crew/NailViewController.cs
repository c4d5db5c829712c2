using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Hatpin: it points at its target, shoots out to it and back, and clatters to the ground in pieces.</summary>
public sealed class NailViewController : ArenaBroughtUnitViewController
{
    /// <summary>How fast it tilts towards a target and back, in parts a second.</summary>
    const float TiltSpeed = 8;

    static readonly Vector3 TO_TARGET_CULMINATION_SCALE = new(0.6f, 0.6f, 1.9f);

    Quaternion tilt;
    float lastThrust;

    /// <summary>How far it is on its way to the target, as a part of that way. Clips of attacks drive it.</summary>
    public float Thrust;

    public Trail Trail = null!;
    public VfxInstfntiateProperties DronHitFX = new(), DronDeathFX = new();

    /// <summary>What it breaks into, and the pushes when it was not under way.</summary>
    public ArenaPhisxExplosionParts PhisXParts = null!;
    public ArenaPhisxHandTuneForceDesc DronCustomForces = null!;

    /// <summary>Who is hit on the way there flies on, on the way back he flies back; metres a second.</summary>
    public float MoveToTargetVelocity = 1.5f, MoveBackVelocity = 1;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        (tilt, Thrust, lastThrust) = (Quaternion.Identity, 0, 0);
        Trail.Clear();
        Trail.Emitting = true;
    }

    public override void OnBlow()
    {
        base.OnBlow();
        DronHitFX.CreateVFX();
    }

    public override void OnDeath()
    {
        var (forward, way) = (DronSpawnTransform.Forward, Thrust - lastThrust);
        base.OnDeath();
        DronDeathFX.CreateVFX();
        PhisXParts.StartSimulate(ArenaPhisxExplosionParts.ApplayHandTuneForcesEnum.YES);
        if (way > 0)
            PhisXParts.AddWorldVelocity(forward * MoveToTargetVelocity);
        else if (way < 0)
            PhisXParts.AddWorldVelocity(-forward * MoveBackVelocity);
        else
            PhisXParts.AddCustomHandTuneForces(DronCustomForces, MoveTransform);
    }

    public override void OnReleaseGameObj()
    {
        base.OnReleaseGameObj();
        Trail.Clear();
    }

    // After the clip, which says how far it is.
    protected override void OnLateFrame()
    {
        if (Record is not { ActorObj.ActorData.Dead: false } || FliesOut)
            return;
        var way = Vector3.Zero;
        var attacks = Record.LastState is StateType.Attack or StateType.Delay && GetTargetViewController() != null;
        if (attacks)
        {
            GetTargetPos(out var target, out _);
            way = DronSpawnTransform.Parent!.ToLocal(target) - RestPosition;
        }
        var goal = way == Vector3.Zero ? Quaternion.Identity : Turn.Look(way with { X = 0, Z = Math.Max(way.Z, 0.1f) });
        tilt = Quaternion.Slerp(tilt, goal, Math.Min(1, TiltSpeed * Clock.Delta));
        DronSpawnTransform.LocalPosition = RestPosition + way * Thrust;
        DronSpawnTransform.LocalRotation = tilt;
        DronSpawnTransform.LocalScale = RestScale * SizeInCrowd * Vector3.Lerp(Vector3.One, TO_TARGET_CULMINATION_SCALE, Math.Clamp(Thrust, 0, 1));
        Trail.Emitting = Thrust == 0;
        lastThrust = Thrust;
    }
}
