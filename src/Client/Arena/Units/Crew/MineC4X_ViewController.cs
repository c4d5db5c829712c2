using System.Numerics;

namespace Vorrak;

/// <summary>Shows a trap: it is laid where its layer stands, shimmers while it waits, and bursts.</summary>
public sealed class MineC4X_ViewController : ArenaBurstingUnitViewController
{
    const float EXPLOSION_TIME_LENGTH = 4;

    /// <summary>The reach for which the explosion was made, in battle units.</summary>
    const float ExplosionRadius = 2000;

    static readonly Vector3 EXPLOSION_OFFSET = new(0, 0, 0.7f);

    public string ExplosionName = "C4X_Explosion";

    // It never walks, and breathes all the same.
    public override float AnimationSpeedOnMoveState => 1;

    protected override bool MakesRoom => false;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        if (in_actorViewData?.ActorObj.Parent is { } layer && in_renderer?.GetArenaViewControllerBaseByActor(layer) is { MoveTransform: var place })
            MoveTransform.SetPose(place.Position, place.Rotation);
        base.OnInstantiate(in_renderer, in_actorViewData);
    }

    public void MakeExplosion() => Effect.Play(ExplosionName, Object.ToWorld(EXPLOSION_OFFSET), EXPLOSION_TIME_LENGTH,
        scale: (Record?.ActorObj.Properties.AreaDamageRadius ?? ExplosionRadius) / ExplosionRadius);

    protected override void Burst() => MakeExplosion();
}
