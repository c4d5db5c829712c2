namespace Vorrak;

/// <summary>Shows a Sunpetal: one steady beam, and petals that turn with its heat.</summary>
public sealed class PrismaticTwrViewController : ArenaTowerViewController;
