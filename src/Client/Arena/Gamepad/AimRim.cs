using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Stops the marker where the ground ends that a battle lets the player aim at. Beyond the rim of the field lie buttons: whoever lets go there, and then
/// pushes on for a moment, comes to them.
/// </summary>
sealed class AimRim
{
    const double HoldsBack = 0.3; // seconds

    bool isAtRim, restedAtRim, isBeyond;
    double restedAt;

    /// <summary>Where the marker has to stay on its way between two points of the screen; null if it gets there.</summary>
    public Vector2? Stop(Vector2 from, Vector2 to)
    {
        var camera = VorrakCamera.get;
        var edge = Navigation.AimLimit?.Invoke(camera.GetRayAndHit(from).Hit, camera.GetRayAndHit(to).Hit);
        if (from == to)
            (restedAtRim, restedAt) = (isAtRim, Clock.RealNow);
        else
            restedAtRim &= isAtRim = edge is { IsRim: true };
        if (edge is not { } stop)
        {
            isBeyond = false;
            return null;
        }
        isBeyond |= restedAtRim && Clock.RealNow - restedAt > HoldsBack;
        return isBeyond ? null : camera.GetActiveCamera().ToScreen(stop.Place).AsVector2();
    }
}
