namespace Vorrak;

/// <summary>Shows a Moth House.</summary>
public sealed class ArenaSpawnViewController : ArenaBuildingViewController;
