namespace Vorrak;

/// <summary>Shows a Watchlight.</summary>
public class ArenaDefaultTowerViewController : ArenaTowerViewController;
