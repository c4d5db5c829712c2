namespace Vorrak;

/// <summary>The same behind a shield. When that breaks he runs out of it, and it stays where it was.</summary>
public sealed class ArenaJetBootsWithShieldViewController : ArenaJetBootsViewController;
