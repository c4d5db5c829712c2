using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Crow's Nest: one flash, one line through the air, one hit.</summary>
[Awaits(nameof(ShotFromAnimation))]
public sealed class SentryCanonViewController : ArenaTowerViewController
{
    /// <summary>The codes of the effects, and how long they stay; up to 0 seconds they know it themselves.</summary>
    public string MuzzleFlashName = "", TrailName = "", HitName = "";
    public float MuzzleFlashLifeTime, HitLifeTime;

    /// <summary>Called by clips.</summary>
    public void ShotFromAnimation()
    {
        if (Record == null || ShotTransform == null)
            return;
        GetTargetPos(out var target, out _);
        Effect.Play(MuzzleFlashName, ShotTransform.Position, MuzzleFlashLifeTime, ShotTransform.Rotation);
        Effect.Play(TrailName, ShotTransform.Position)?.Get<ImmediateParticlesTrail>()?.GenerateTrail(ShotTransform.Position, target);
        Effect.Play(HitName, target, HitLifeTime, ShotTransform.Rotation);
    }
}
