using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Answers what views ask about the battle that is being watched.</summary>
public static class MainRendererHelper
{
    /// <summary>Seen from the blue side, as always outside of a battle.</summary>
    public static bool IsBlueMapSide => MainRenderer.Current?.World?.TrueBlue ?? true;

    /// <summary>What is shown has happened already: everybody has a health bar from the start.</summary>
    public static bool IsReplay => MainRenderer.Current?.IsReplay ?? false;

    /// <summary>Turns marks on the ground towards whoever watches.</summary>
    public static Quaternion GetActualMarkerWorldRotation() => Turn.FromEuler(0, IsBlueMapSide ? 90 : -90, 0);
}
