namespace Vorrak;

/// <summary>Shows a Crab Bow's great bolt.</summary>
public sealed class MechaScorpionBulletViewController : ScaledBulletViewController;
