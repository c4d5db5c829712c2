namespace Vorrak;

/// <summary>Shows a Whirl, whose blades never stand still.</summary>
public sealed class PrismaticShipViewController : ArenaUnitViewController;
