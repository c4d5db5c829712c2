namespace Vorrak;

/// <summary>Shows somebody under a shell that breaks.</summary>
public sealed class ArenaDroidViewController : ArenaUnitViewController;
