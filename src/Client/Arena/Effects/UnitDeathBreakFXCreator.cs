using System.Numerics;

namespace Vorrak;

/// <summary>Lets pieces break off those who run down.</summary>
public static class UnitDeathBreakFXCreator
{
    /// <summary>Set by the player's choice of graphics.</summary>
    public static bool BreakPartAlow { get; set; }

    public static void CreateDeathBreakParts(ArenaViewControllerBase in_sourceVC, Vector3? in_direction, int in_onDeathDamage) { }
}
