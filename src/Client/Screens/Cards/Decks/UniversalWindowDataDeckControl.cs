using Texts = Vantorel.GlobalConstants.FormUniversalConstants;

namespace Vorrak;

/// <summary>How the shared window looks around a deck, or around the cards for it.</summary>
public sealed class UniversalWindowDataDeckControl : UWData
{
    public DeckMode WindowMode = DeckMode.None;
    public List<CardItem>? AvailableCards;

    /// <summary>The decks behind the tabs; null where there are none.</summary>
    public Dictionary<PresetPosition, Deck>? ItemsCodesByTabs;

    /// <summary>Whether the card is in any deck.</summary>
    /// <param name="presets">The deck of each place that holds it.</param>
    [Given]
    public static bool IsItemInDeck(int code, Dictionary<PresetPosition, Deck>? itemsCodesByTabs, out List<PresetPosition> presets)
    {
        presets = [.. from deck in itemsCodesByTabs ?? [] from card in deck.Value.Values where card == code select deck.Key];
        return presets.Count > 0;
    }

    public static List<CardItem>? GetDeckCardItemsData(UniversalWindowDataDeckControl? data, PresetPosition preset,
        bool onlyDeckCards = false, bool onlyHeroicItems = false) =>
        data is { AvailableCards: { } cards, ItemsCodesByTabs: { } decks }
            ? CardsDeckHelper.GetDeckCardItemsData(preset, cards, decks, onlyDeckCards, onlyHeroicItems)
            : null;

    public static string GetWindowTitleByWindowMode(DeckMode mode) => mode switch
    {
        DeckMode.DeckModeMainCards => Texts.DeckModeMainCardsTitle,
        DeckMode.DeckModeChooseAvailableCard => Texts.ChooseAvailableCardModeTitle,
        _ => "",
    };
}
