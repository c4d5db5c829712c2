namespace Vantorel;

/// <summary>Somebody's hold on loading: whatever has not begun yet waits, unless it is what he himself is waiting for.</summary>
public sealed class LoadingHold : Hold<LoadingHold>;
