using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets a canvas be seen by the camera that takes the pictures of models.</summary>
public sealed class CanvasConfig : Component
{
    protected override void OnFirstFrame() => Object.Get<Canvas>()!.Camera = RenderCamera.get.Camera;
}
