using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Keeps a rectangle of the screen at the height where a place of the bridge is seen at rest, in windows of any shape.</summary>
public sealed class CockpitPlace : Component
{
    int seen;

    /// <summary>Within the bridge, in metres.</summary>
    public Vector3 Point;

    protected override void OnEnabled() => seen = 0;

    protected override void OnLateFrame()
    {
        // While the player is elsewhere, the bridge does not follow the window.
        if (!ArenaLobbyMgr.Initialized || ArenaLobbyMgr.instance.Cockpit is not { } bridge || bridge.CockpitCameraCtr.Views == seen)
            return;
        seen = bridge.CockpitCameraCtr.Views;
        var rect = Object.Get<UIRect>()!;
        rect.AnchoredPosition = rect.AnchoredPosition with { Y = bridge.CockpitCameraCtr.HeightAtRest(Point) };
    }
}
