using Vantorel.Engine;

namespace Vorrak;

/// <summary>On the preview of a Stunt: outlines the ground that it will strike.</summary>
public sealed class GhostAim : Component
{
    public GroundCircle Outline = null!;

    /// <summary>The part of the template that only the real one shows.</summary>
    public SceneObject? Instead;

    public void Show(ActorConfig config)
    {
        Instead?.Active = false;
        var (radius, length) = config.IsRollingBullet() ? (config.ProjectileRadius, config.ProjectileRange) : (config.SplashRadius, 0);
        Outline.Radius = radius * MovingState.INVERCE_METERS_TO_INTS_COEFF;
        Outline.Length = length * MovingState.INVERCE_METERS_TO_INTS_COEFF;
    }
}
