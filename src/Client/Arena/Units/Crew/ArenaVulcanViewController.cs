namespace Vorrak;

/// <summary>Shows an Organ Grinder, whose pipes fire by turns.</summary>
public sealed class ArenaVulcanViewController : ArenaUnitViewController;
