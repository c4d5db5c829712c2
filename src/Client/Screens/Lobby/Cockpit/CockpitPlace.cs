using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Keeps a rectangle of the screen at the height where a place of the bridge is seen at rest, in windows of any shape.</summary>
public sealed class CockpitPlace : Component
{
    Vector2 screen;

    /// <summary>Within the bridge, in metres.</summary>
    public Vector3 Point;

    protected override void OnEnabled() => screen = Vector2.Zero;

    protected override void OnLateFrame()
    {
        if (screen == new Vector2(Window.Width, Window.Height) || !ArenaLobbyMgr.Initialized || ArenaLobbyMgr.instance.Cockpit is not { } bridge)
            return;
        screen = new(Window.Width, Window.Height);
        var rect = Object.Get<UIRect>()!;
        rect.AnchoredPosition = rect.AnchoredPosition with { Y = bridge.CockpitCameraCtr.HeightAtRest(Point) };
    }
}
