using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Last Flame: a trail behind it, and a tongue of fire that reaches its target.</summary>
public sealed class MorosSphereViewController : ArenaUnitViewController
{
    const string Shot = "shot";

    static readonly Vector3[] ahead = [Vector3.Zero, Vector3.UnitZ];

    /// <summary>The tongue, and what it is made of, one over the other.</summary>
    public SceneObject BulletDirectionTransform = null!;
    public Line[] Fire = [];
    public Trail MorosSphereTrail = null!;

    /// <summary>Lets the tongue dart out and back.</summary>
    public ClipPlayer ShotPlayer = null!;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        MorosSphereTrail.Clear();
    }

    public override void OnBlow()
    {
        base.OnBlow();
        if (GetTargetViewController() == null)
            return;
        foreach (var line in Fire)
            line.SetPoints(ahead);
        ShotPlayer.Stop();
        ShotPlayer.Play(Shot);
    }

    // The body goes on moving under it.
    protected override void OnLateFrame()
    {
        if (!ShotPlayer.IsPlaying || GetTargetViewController() is not { } target)
            return;
        var way = target.GetDamagePoint() - BulletDirectionTransform.Position;
        if (way == Vector3.Zero)
            return;
        BulletDirectionTransform.Rotation = Turn.Look(way);
        BulletDirectionTransform.LocalScale = new Vector3(1, 1, way.Length() / BulletDirectionTransform.Parent!.WorldScale.Z);
    }
}
