using Vantorel.Engine;

namespace Vorrak;

/// <summary>Builds up a body inside of the light in which it arrives.</summary>
public sealed class UnitTeleportFXController : Component
{
}
