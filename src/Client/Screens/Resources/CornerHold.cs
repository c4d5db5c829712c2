namespace Vorrak;

/// <summary>Held by those buttons that stand in the window's upper right corner: the resource bar leaves it to them.</summary>
public sealed class CornerHold : Hold<CornerHold>;
