using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel;

/// <summary>Finds on the screen what stands on the Bridge.</summary>
static class LobbyPlaces
{
    /// <summary>The pixel at which the cockpit's camera sees the object with that tag; null when there is none.</summary>
    public static Vector2? OnScreen(string tag)
    {
        if (Scene.Tagged(tag) is not { } place || ArenaLobbyMgr.instance.Cockpit?.CockpitCameraCtr?.CockpitCamera is not { } camera)
            return null;
        var at = camera.ToScreen(place.Position);
        return new(at.X, at.Y);
    }
}
