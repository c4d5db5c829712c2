using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets the canvas beside it be seen by the lobby's own camera for labels.</summary>
public sealed class BubblesCanvasCamera : Component
{
    protected override void OnCreated() => Object.Get<Canvas>()!.Camera = VorrakCamera.get.BubblesCamera;
}
