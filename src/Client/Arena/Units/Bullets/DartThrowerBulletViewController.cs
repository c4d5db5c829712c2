namespace Vorrak;

/// <summary>Shows an Inkslinger's ink.</summary>
public sealed class DartThrowerBulletViewController : ScaledBulletViewController;
