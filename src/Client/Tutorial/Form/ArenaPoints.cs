using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Tells where the interface lies over a point of the arena, as the battle's camera sees it now.</summary>
public static class ArenaPoints
{
    /// <summary>From (0, 0) at the lower left of the screen to (1, 1); null while nothing shows the arena.</summary>
    public static Vector2? ToViewport(Vector3 point)
    {
        if (ArenaCamera is not { } camera)
            return null;
        var seen = camera.ToScreen(point);
        return new Vector2(seen.X, seen.Y) / new Vector2(Window.Width, Window.Height);
    }

    /// <summary>The same as a place in the world of the interface.</summary>
    public static Vector3? ToInterface(Vector3 point) =>
        ToViewport(point) is { } seen ? OnInterface(seen * new Vector2(Window.Width, Window.Height)) : null;

    /// <param name="pixel">Of the screen.</param>
    public static Vector3 OnInterface(Vector2 pixel) => UICamera.get.Camera.RayAt(pixel).Origin;

    /// <summary>The ground under a place of the interface; null while nothing shows the arena.</summary>
    public static Vector3? UnderInterface(Vector3 place)
    {
        if (ArenaCamera == null)
            return null;
        var seen = UICamera.get.Camera.ToScreen(place);
        return VorrakCamera.get.GetRayAndHit(new(seen.X, seen.Y)).Hit;
    }

    static Camera? ArenaCamera => VorrakCamera.isInstantinated && VorrakCamera.get.GetActiveCamera() is { Works: true } camera ? camera : null;
}
