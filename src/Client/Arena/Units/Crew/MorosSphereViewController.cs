using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Last Flame: a trail behind it, and a tongue of fire that reaches its target.</summary>
public sealed class MorosSphereViewController : ArenaUnitViewController
{
    const string Shot = "shot";

    /// <summary>The tongue, and how long it is by itself, in metres.</summary>
    public SceneObject BulletDirectionTransform = null!;
    public float ReferenceDistanceToTarget = 1;
    public Trail MorosSphereTrail = null!;
    public Line Fire = null!;

    /// <summary>Lets the tongue dart out and back.</summary>
    public ClipPlayer ShotPlayer = null!;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        MorosSphereTrail.Clear();
    }

    public override void OnAttackCulmination(bool in_dealDamage)
    {
        base.OnAttackCulmination(in_dealDamage);
        if (GetTargetViewController() is not { } target)
            return;
        var way = target.GetDamagePoint() - BulletDirectionTransform.Position;
        if (way == Vector3.Zero)
            return;
        BulletDirectionTransform.Rotation = Turn.Look(way);
        BulletDirectionTransform.LocalScale = new Vector3(1, 1, way.Length() / ReferenceDistanceToTarget);
        Fire.SetPoints([Vector3.Zero, new(0, 0, ReferenceDistanceToTarget)]);
        ShotPlayer.Stop();
        ShotPlayer.Play(Shot);
    }
}
