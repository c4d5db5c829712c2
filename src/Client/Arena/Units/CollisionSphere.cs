/*
 * Takes a ball from the pool, hangs it on the view's MoveTransform and later gives it back; one
 * field remembers which, so Hide must come between two calls of Show.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A development aid: a ball as wide as the room that a view's actor takes.</summary>
sealed class CollisionSphere(ArenaViewControllerBase view)
{
    const string Blue = "collisionSphere_blue", Red = "collisionSphere_red";

    SceneObject? ball;

    public void Show()
    {
        if (!ArenaViewControllerBase.DebugCollisionRadiusIsWork || view.Record is not { ActorObj: var actor })
            return;
        ball = ArenaObjectsPool.get.request_object(actor.IsEnemy ? Red : Blue);
        ball?.SetParent(view.MoveTransform, keepWorld: false);
        // The radius is doubled to a width before conversion: 1400 becomes 2800 times the
        // coefficient.
        ball?.LocalScale = new Vector3(actor.Properties.CollisionRadius * 2 * MovingState.INVERCE_METERS_TO_INTS_COEFF);
    }

    public void Hide()
    {
        if (ball != null)
            ArenaObjectsPool.get.return_object_to_pool(ball);
        ball = null;
    }
}
