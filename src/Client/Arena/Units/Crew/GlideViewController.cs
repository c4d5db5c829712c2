namespace Vorrak;

/// <summary>Shows a Kite Ray.</summary>
public sealed class GlideViewController : ArenaUnitViewController;
