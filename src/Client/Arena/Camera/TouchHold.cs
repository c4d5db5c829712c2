namespace Vorrak;

/// <summary>Somebody's hold on the arena: it feels no finger.</summary>
public sealed class TouchHold : Hold<TouchHold>;
