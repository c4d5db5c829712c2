namespace Vorrak;

/// <summary>Shows a Merrygo.</summary>
public sealed class BerserkViewController : ArenaUnitViewController;
