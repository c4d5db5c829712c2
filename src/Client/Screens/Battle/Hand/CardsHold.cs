namespace Vorrak;

/// <summary>Somebody's hold on the cards of the hand: none hears a finger or the mouse.</summary>
sealed class CardsHold : Hold<CardsHold>;
