namespace Vorrak;

/// <summary>What a list of cards is shown for.</summary>
public enum DeckMode
{
    /// <summary>A deck, card by card.</summary>
    DeckModeMainCards = 0,

    /// <summary>All cards, to choose one.</summary>
    DeckModeChooseAvailableCard = 1,

    None = 2,
}
