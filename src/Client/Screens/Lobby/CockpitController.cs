using Vantorel.Engine;

namespace Vorrak;

/// <summary>The player's bridge, from which he goes everywhere. Here is only what the arena's managers ask of it.</summary>
public sealed class CockpitController : Component
{
    public CockpitCameraController? CockpitCameraCtr;
    public CockpitAvatarController? CockpitAvatarCtr;

    public void OnInstantiate() => wzLog.InfoOnce(nameof(CockpitController), "The bridge has no screens yet.");
}
