using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows what a Rocket Pram fires: all its fireworks.</summary>
public sealed class ArenaRocketBuggyBulletViewController() : SalvoBulletViewController(SUBBULLET_NAME)
{
    public const string SUBBULLET_NAME = "RocketBuggyMissile";

    protected override SceneObject? MuzzleOf(ArenaViewControllerBase shooter) => shooter.MoveTransform;
}
