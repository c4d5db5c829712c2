using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows somebody small who flies. If a <see cref="LordViewController"/> has brought him, he comes out of there, growing as he goes.</summary>
public abstract class ArenaBroughtUnitViewController : ArenaUnitViewController
{
    const float SPAWN_LERP_TIME = 1, SPAWN_LERP_SCALE = 0.5f;

    Vector3 from;
    float age = SPAWN_LERP_TIME;

    /// <summary>The body between its place on the field and its bones: "#figure".</summary>
    [Posed(PoseValues.Place | PoseValues.Turn | PoseValues.Scale)] public SceneObject DronSpawnTransform = null!;

    /// <summary>Where the body hovers and how large it is when it has arrived.</summary>
    protected Vector3 RestPosition { get; private set; }
    protected Vector3 RestScale { get; private set; }
    protected bool FliesOut => age < SPAWN_LERP_TIME;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        EndFlyOut();
        if (in_actorViewData is not { ActorObj: { Parent: { } parent } actor }
            || in_renderer?.GetArenaViewControllerBaseByActor(parent) is not LordViewController carrier)
            return;
        from = DronSpawnTransform.Parent!.ToLocal(carrier.DronSpawnTrancform.Position);
        // Who comes into view in mid-life has arrived long ago.
        age = AgeOf(actor);
        if (FliesOut)
            FlyOut();
    }

    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed) =>
        base.ChangeAnimation(in_state == StateType.Deploy && FliesOut ? StateType.Moving : in_state, in_instantly, in_playSpeed);

    public override void UpdateMove(float tickProgress)
    {
        base.UpdateMove(tickProgress);
        if (!FliesOut)
            return;
        age += Clock.Delta;
        if (FliesOut)
            FlyOut();
        else
            EndFlyOut();
    }

    public override void OnDeath()
    {
        EndFlyOut();
        base.OnDeath();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        (RestPosition, RestScale) = (DronSpawnTransform.LocalPosition, DronSpawnTransform.LocalScale);
    }

    // Fast out of the door, and softly to its place.
    void FlyOut()
    {
        var share = 1 + MathF.Pow(age / SPAWN_LERP_TIME - 1, 5);
        DronSpawnTransform.LocalPosition = Vector3.Lerp(from, RestPosition, share);
        DronSpawnTransform.LocalRotation = Turn.FromEuler(-90 * (1 - share), 0, 0);
        DronSpawnTransform.LocalScale = RestScale * SizeInCrowd * float.Lerp(SPAWN_LERP_SCALE, 1, share);
    }

    void EndFlyOut()
    {
        age = SPAWN_LERP_TIME;
        (DronSpawnTransform.LocalPosition, DronSpawnTransform.LocalRotation, DronSpawnTransform.LocalScale) =
            (RestPosition, Quaternion.Identity, RestScale * SizeInCrowd);
    }
}
