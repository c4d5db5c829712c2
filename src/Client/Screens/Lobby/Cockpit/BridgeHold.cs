namespace Vorrak;

/// <summary>Something covers the Bridge, and the player does not look around there.</summary>
public sealed class BridgeHold : Hold<BridgeHold>;
