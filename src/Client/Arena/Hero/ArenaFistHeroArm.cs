namespace Vorrak;

/// <summary>The Big Glove.</summary>
public sealed class ArenaFistHeroArm : ArenaHeroArmBase;
