using System.Numerics;

namespace Vorrak;

/// <summary>Answers what views ask about the battle that is being watched.</summary>
public static class MainRendererHelper
{
    /// <summary>Seen from the blue side, as always outside of a battle.</summary>
    public static bool IsBlueMapSide => true;

    /// <summary>Turns marks on the ground towards whoever watches.</summary>
    public static Quaternion GetActualMarkerWorldRotation() => Quaternion.CreateFromAxisAngle(Vector3.UnitY, (IsBlueMapSide ? 1 : -1) * MathF.PI / 2);
}
