using Vantorel.Engine;

namespace Vorrak.Hangar;

/// <summary>The hall in which the player puts his Captain together. Here is only what the arena's managers ask of it.</summary>
public sealed class HangarViewController : Component
{
    public HangarCameraViewController? HangarCameraVC;

    public void OnInstantiate() => wzLog.InfoOnce(nameof(HangarViewController), "The hangar has nothing in it yet.");
    public void OnRelease() { }
}
