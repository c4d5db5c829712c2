namespace Vorrak;

/// <summary>Shows a Cask.</summary>
public sealed class MiniBoomViewController : ArenaBurstingUnitViewController;
