using Vantorel.Engine;

namespace Vorrak.Hangar;

/// <summary>The camera of the hangar.</summary>
public sealed class HangarCameraViewController : Component
{
}
