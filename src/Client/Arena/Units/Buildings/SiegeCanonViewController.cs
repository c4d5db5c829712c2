namespace Vorrak;

/// <summary>Shows a Mortar Buoy.</summary>
public sealed class SiegeCanonViewController : ArenaTowerViewController;
