using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Finds on the screen what stands on the Bridge.</summary>
static class LobbyPlaces
{
    /// <summary>The pixel at which the cockpit's camera sees the object with that tag; null when there is none.</summary>
    public static Vector2? OnScreen(string tag) => Scene.Tagged(tag) is { } place && ArenaLobbyMgr.instance.Cockpit != null ? OnScreen(place) : null;

    /// <summary>The same for something of the Bridge that is at hand: it may stand on the ship, or lie on the screen itself.</summary>
    public static Vector2 OnScreen(SceneObject place)
    {
        var canvas = place.GetAbove<Canvas>();
        var camera = canvas is { InScene: false } ? UICamera.get.Camera : ArenaLobbyMgr.instance.Cockpit!.CockpitCameraCtr.CockpitCamera;
        return camera.ToScreen(place.Position).AsVector2();
    }
}
