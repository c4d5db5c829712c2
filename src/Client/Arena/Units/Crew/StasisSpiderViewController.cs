namespace Vorrak;

/// <summary>Shows a Snowglobe.</summary>
public sealed class StasisSpiderViewController : ArenaBurstingUnitViewController;
