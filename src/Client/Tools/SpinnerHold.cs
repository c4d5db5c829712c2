namespace Vantorel;

/// <summary>Somebody lets the player wait, and the spinner says so.</summary>
public sealed class SpinnerHold : Hold<SpinnerHold>;
