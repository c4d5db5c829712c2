using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows what a Rocket Pram fires: all its fireworks.</summary>
public sealed class ArenaRocketBuggyBulletViewController : SalvoBulletViewController
{
    protected override SceneObject? MuzzleOf(ArenaViewControllerBase shooter) => shooter.MoveTransform;
}
