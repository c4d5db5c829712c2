using Vantorel.Engine;

namespace Vorrak;

/// <summary>Moves the camera of the bridge. Here is only the camera.</summary>
public sealed class CockpitCameraController : Component
{
    public Camera? CockpitCamera;
}
