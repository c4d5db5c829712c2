/*
 * Takes the light of an arrival from the pool, starts it on a view and later gives it back.
 * Between the two calls the user holds the state: a flag, the pooled object and its controller.
 * Clearing goes by the flag, so a second call does nothing.
 */
namespace Vorrak;

/// <summary>Lets views arrive in light, and takes the light back.</summary>
public static class UnitTeleportFXControllerHelper
{
    public const string UnitTeleportationFXName = "TeleportFX", UnitTeleportationFXNameForEnemy = "TeleportFX_r";

    public static void ApplyUnitTeleportationEffect(ArenaViewControllerBase view, ITeleportationFXUser user, bool withGhost)
    {
        // A user without a description gets no light, and its state stays untouched.
        if (user.TeleportFXDesc is not { } desc)
            return;
        user.DeployTeleportationFXIsUsedNow = true;
        user.DeployTeleportationFX = ArenaObjectsPool.get.request_object(
            view.IsEnemy ? UnitTeleportationFXNameForEnemy : UnitTeleportationFXName,
            view.MoveTransform.Position, view.MoveTransform.Rotation, activate: true);
        user.DeployTeleportationFXController = user.DeployTeleportationFX?.Get<UnitTeleportFXController>();
        user.DeployTeleportationFXController?.ApplyTeleportationEffect(view, desc, withGhost);
    }

    public static void ClearUnitTeleportationEffect(ITeleportationFXUser user)
    {
        if (!user.DeployTeleportationFXIsUsedNow)
            return;
        // Stop has to come before the return, since it takes the ghosts and the effect off the
        // body.
        user.DeployTeleportationFXController?.Stop();
        if (user.DeployTeleportationFX != null)
            ArenaObjectsPool.get.return_object_to_pool(user.DeployTeleportationFX);
        (user.DeployTeleportationFXIsUsedNow, user.DeployTeleportationFX, user.DeployTeleportationFXController) = (false, null, null);
    }
}
