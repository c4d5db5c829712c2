using SortingType = Vorrak.DeckControlData.SortingType;

namespace Vorrak;

/// <summary>Turns decks and collections into what the screens of decks show, and asks the rules whether a deck can sail.</summary>
public static class CardsDeckHelper
{
    /// <summary>The cards of a deck, in the order of its places. An empty place has a card with the code 0. Null: there is no such deck.</summary>
    public static List<CardItem>? GetDeckCardItemsData(PresetPosition preset, IReadOnlyCollection<CardItem> availableCards,
        Dictionary<PresetPosition, Deck> itemsCodesByTabs, bool onlyDeckCards = false, bool onlyHeroicItems = false)
    {
        if (!itemsCodesByTabs.TryGetValue(preset, out var deck))
            return null;
        var items = new List<CardItem>(deck.Count);
        foreach (var (position, code) in deck)
        {
            if (DeckStructure.IsItHeroCard(position) ? onlyDeckCards : onlyHeroicItems)
                continue;
            var item = code == 0 ? null : availableCards.FirstOrDefault(card => card.Code == code);
            item ??= new(RulesContext.Client) { Slot = DeckStructure.GetSlotNameByPresetPosition(position) };
            item.PresetCardPosition = position;
            items.Add(item);
        }
        return items;
    }

    public static void SetCardItemsStateByMode(DeckMode mode, IEnumerable<CardItem>? items)
    {
        foreach (var item in items ?? [])
        {
            item.State = GetCardItemVisualData(mode, item);
            item.OptionalButtonMode = mode == DeckMode.DeckModeMainCards
                ? CardItem.NotUpgradeStateOptionalButtonMode.Add
                : CardItem.NotUpgradeStateOptionalButtonMode.Info;
        }
    }

    /// <summary>How the card looks there. What a screen has decided about a card to choose stays.</summary>
    public static CardItemWidgetState GetCardItemVisualData(DeckMode mode, CardItem item) =>
        item.Code == 0 ? CardItemWidgetState.Empty
        : mode == DeckMode.DeckModeMainCards ? CardItemWidgetState.IsInDeck
        : mode == DeckMode.DeckModeChooseAvailableCard && !item.Available ? CardItemWidgetState.Unavailable
        : item.State;

    /// <summary>Makes a page of the cards; null without any list.</summary>
    public static DeckControlData? GetDeckControlData(DeckMode mode, List<CardItem>? data, SortingType sortType = SortingType.None,
        bool sortingByIncrease = false, bool compact = false, List<CardItem>? heroicData = null)
    {
        if (data == null)
            return null;
        SetCardItemsStateByMode(mode, data);
        SetCardItemsStateByMode(mode, heroicData);
        return new()
        {
            Compact = compact,
            DataList = SortCards([.. data], sortType, sortingByIncrease)!,
            HeroicDataList = heroicData?.ToArray(),
            mode = mode,
        };
    }

    /// <summary>Sorts the cards where they are.</summary>
    public static CardItem[]? SortCards(CardItem[]? cards, SortingType sortType, bool sortingByIncrease)
    {
        if (cards == null)
            return null;
        Func<CardItem, int>? first = sortType switch
        {
            SortingType.Popularity => card => card.At,
            SortingType.Arena => card => card.Arena,
            SortingType.Energy => _ => 0,
            _ => null,
        };
        if (first != null)
            Array.Sort(cards, (a, b) => InOrder(sortingByIncrease, first(a), first(b)) is not 0 and var order ? order : SortByEnergy(sortingByIncrease, a, b));
        return cards;
    }

    /// <summary>Cards of one cost stand by their names, from A on in either direction.</summary>
    public static int SortByEnergy(bool sortingByIncrease, CardItem a, CardItem b) =>
        InOrder(sortingByIncrease, a.Energy, b.Energy) is not 0 and var order ? order : string.Compare(NameOf(a), NameOf(b), StringComparison.CurrentCulture);

    /// <summary>Whether something is missing in the deck; one that is not there misses all.</summary>
    public static bool CurrentDecksListsContainsEmptyCards(PresetPosition preset, Dictionary<PresetPosition, Deck> currentDecksLists) =>
        !currentDecksLists.TryGetValue(preset, out var deck) || PresetManager.Instance.ContainsEmptyCards(deck);

    /// <summary>Makes the deck the one that goes to battle. Returns whether it can be.</summary>
    /// <param name="dryModeOnly">Only asks: nothing changes.</param>
    /// <param name="showMessage">The player reads why it can't.</param>
    public static bool SetCurrentDeckPresetInModel(ToolBase tool, bool dryModeOnly, PresetPosition deckPreset, bool showMessage)
    {
        var action = new VorrakActivateDeckAction(RulesContext.Client, (int)deckPreset);
        return dryModeOnly ? action.TryOut() == "" : tool.ExecuteAction(action, showMessage);
    }

    /// <summary>Greys what can't be done with a deck as it is: to sail with it, and to copy it.</summary>
    internal static void ShowWhatDeckAllows(ToolBase tool, UIDeckBase deck, PresetPosition preset, Dictionary<PresetPosition, Deck> currentDecksLists)
    {
        var canSail = Network.Connection.Battles.BattlesJoiningDisabledTill <= DateTimeOffset.UtcNow
            && SetCurrentDeckPresetInModel(tool, dryModeOnly: true, preset, showMessage: false);
        deck.ControlFightButtonsGrayscale(!canSail);
        deck.ControlCopyButtonsGrayscale(CurrentDecksListsContainsEmptyCards(preset, currentDecksLists));
    }

    // As the player reads it
    static string NameOf(CardItem card) => L10N.GetCardName(StringUtils.TextForm(card.Code), card.Name);

    static int InOrder(bool rising, int a, int b) => rising ? a.CompareTo(b) : b.CompareTo(a);
}
