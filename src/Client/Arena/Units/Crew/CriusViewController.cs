namespace Vorrak;

/// <summary>Shows a Herald, who blows his trumpets by turns.</summary>
public sealed class CriusViewController : ArenaUnitWithGroundAndAirAttackViewController;
