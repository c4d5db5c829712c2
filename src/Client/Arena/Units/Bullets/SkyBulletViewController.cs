using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Shows a Stunt that comes out of the sky over its own side. The view itself stands where it will land, on the mark that tells so; only
/// its parts fly.
/// </summary>
public abstract class SkyBulletViewController : ArenaBulletViewController
{
    const int BLUE_MARK_ANIMATION_START_INDEX = 0, RED_MARK_ANIMATION_START_INDEX = 1, MARK_ANIMATION_FADEOUT_INDEX = 2;

    /// <summary>Heard where it will land; empty for none.</summary>
    public string StartSoundName = "";

    /// <summary>Where it comes from: beyond the blue player's own edge, and beyond the red one's.</summary>
    public Vector3 PlayerStartProjectileWorldPos = new(-6, 11, 9), EnemyStartProjectileWorldPos = new(38, 11, 9);

    /// <summary>What lies on the ground until it lands, made for a hit of 1 metre.</summary>
    public SceneObject MarkTransform = null!;

    /// <summary>Lets the mark come, for one's own or as a warning, and go.</summary>
    public AnimatorViewController? MarkController;

    protected Vector3 Target { get; private set; }

    protected Vector3 LaunchPoint => IsFromRedMapSide ? EnemyStartProjectileWorldPos : PlayerStartProjectileWorldPos;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        if (in_actorViewData is not { ActorObj: var actor })
            return;
        Target = MoveTransform.Position = TargetOf(actor);
        MarkTransform.Active = true;
        MarkTransform.SetPose(Target, MainRendererHelper.GetActualMarkerWorldRotation());
        MarkTransform.LocalScale = new Vector3(actor.Properties.SplashRadius * MovingState.INVERCE_METERS_TO_INTS_COEFF);
        MarkController?.SetSpecialState(IsEnemy ? RED_MARK_ANIMATION_START_INDEX : BLUE_MARK_ANIMATION_START_INDEX, in_instantly: true);
        Begin(actor);
        if (StartSoundName != "")
            PlaySoundFromController(StartSoundName);
    }

    public override void OnDeath()
    {
        base.OnDeath();
        MarkController?.SetSpecialState(MARK_ANIMATION_FADEOUT_INDEX, in_instantly: false);
    }

    /// <summary>The view stands where it will land.</summary>
    protected abstract void Begin(Actor bullet);

    /// <summary>An arc from the sky to the mark, as high as the template says.</summary>
    protected ArenaMovementAlgorithmBase ArcToTarget()
    {
        var arc = new ArenaMovementAlgorithmParabolicWithMoveOrientation();
        arc.SetStartDesc(new ArenaMovementAlgorithmDescParabolic
        {
            StartPosition = LaunchPoint,
            TargetPosition = Target,
            HeightAmplitude = ParabolicMovementHeight,
            ReferenceDistance = ParabolicMovementRefDistance,
        });
        arc.UpdateMove(0);
        return arc;
    }

    /// <summary>How long the way of the rules is, in metres; never 0, so that speeds can be reckoned by it.</summary>
    protected static float WayOf(Actor bullet) =>
        Math.Max(1, Vector3.Distance(MovingState.GetConvertedVectorFromInt2(bullet.DeployPos), TargetOf(bullet)));
}
