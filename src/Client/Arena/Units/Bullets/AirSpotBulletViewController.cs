/*
 * Flies one object along an arc: Begin makes the arc, and UpdateMove poses the object on it until
 * death or release drops it.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a single thing that is dropped on a place.</summary>
public sealed class AirSpotBulletViewController : SkyBulletViewController
{
    ArenaMovementAlgorithmBase? arc;

    /// <summary>What flies, and its smoke.</summary>
    public SceneObject RocketObj = null!;
    public ParticleSystem RocketSmokePS = null!;

    public override void UpdateMove(float tickProgress)
    {
        // Without an arc, before Begin or after death, the object keeps its last pose.
        if (arc == null)
            return;
        arc.UpdateMove(tickProgress);
        RocketObj.SetPose(arc.GetPosition(), arc.GetRotation());
    }

    public override void OnDeath()
    {
        base.OnDeath();
        arc = null;
        // Smoke already out is cleared only by the next Begin.
        RocketSmokePS.Emitting = false;
    }

    public override void OnReleaseGameObj()
    {
        base.OnReleaseGameObj();
        arc = null;
    }

    protected override void Begin(Actor bullet)
    {
        RocketSmokePS.Clear();
        arc = ArcToTarget();
        // Takes the object to the arc's start before smoke is emitted again.
        UpdateMove(0);
        RocketSmokePS.Emitting = true;
    }
}
