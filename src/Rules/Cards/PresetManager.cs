using Vantorel;

namespace Vorrak;

/// <summary>The player's decks and cards.</summary>
public sealed class PresetManager(RulesContext rules)
{
    const int PresetsForAll = 3;

    /// <summary>The decks of the player who sits at this machine.</summary>
    public static PresetManager Instance => RulesContext.Client.Presets;

    // The decks.

    /// <param name="forChat">Writes the positions of cards as "c1" to "c8", as decks in messages do.</param>
    public Deck GetTechsForPresetNew(int preset, bool forChat = false)
    {
        var deck = new Deck();
        foreach (var position in DeckStructure.Deck)
            deck[forChat && !DeckStructure.IsItHeroCard(position) ? "c" + position : position] =
                rules.Model.Get(GlobalConstants.WorldSections.VorrakDecks, $"{preset}", position);
        return deck;
    }

    public Dictionary<PresetPosition, Deck> GetItems() =>
        Enum.GetValues<PresetPosition>().ToDictionary(preset => preset, preset => GetTechsForPresetNew((int)preset));

    public bool HasActiveDeck() => ActivePreset != 0;

    /// <summary>The deck that the player takes to a battle; an empty one when none is chosen.</summary>
    public Deck GetActiveDeckNew() => HasActiveDeck() ? GetTechsForPresetNew(ActivePreset) : [];

    public int GetSelectedOrActivePreset() => HasActiveDeck() ? ActivePreset : (int)PresetPosition.first;

    /// <summary>How many decks the player may have. One that holds cards stays, whatever the level.</summary>
    public int GetAvailablePresetsCount()
    {
        var constants = rules.Config.Constants;
        return IsOpen(PresetPosition.fifth, constants.preset_five_user_level_value) ? (int)PresetPosition.fifth
            : IsOpen(PresetPosition.fourth, constants.preset_four_user_level_value) ? (int)PresetPosition.fourth
            : PresetsForAll;
    }

    public static bool ContainsItemInPresetByCode(Deck deck, int code) => deck.ContainsValue(code);

    [Given] public static bool ContainsNotEmptyCards(Deck? deck) => deck != null && deck.Values.Any(code => code >= 1);

    public bool ContainsEmptyCards(Deck? deck) =>
        deck != null && deck.Any(card => card.Value == 0 && (HasHeroCards() || !DeckStructure.IsItHeroCard(card.Key)));

    public bool HasHeroCards() => rules.Config.Constants.heroes_in_deck > 0;

    // Their cards.

    /// <summary>A card as the player has it; an empty item for code 0.</summary>
    public CardItem GetCardItem(int cardCode)
    {
        var item = new CardItem(rules) { State = CardItemWidgetState.Normal };
        if (cardCode != 0)
        {
            item.Code = cardCode;
            RefreshCardItem(item);
        }
        return item;
    }

    /// <summary>Reads the item's card from the configuration and the player's world again.</summary>
    public void RefreshCardItem(CardItem item)
    {
        var level = rules.Cards.GetCardLevelFromOurWorld(item.Code);
        if (rules.Cards.GetCardItem(item.Code, level) is not { } card)
            return;
        item.Describe(card);
        item.Level = level;
        item.DeployCount = card.SummonNumber;
        item.Arena = card.Arena;
        item.At = rules.Cards.GetCardTime(item.Code);
        item.ProgressValue = rules.Cards.GetCardsCountFromOurWorld(item.Code);
    }

    /// <summary>The deck that the player sees first, a card for each position. Empty ones are there too.</summary>
    public CardItem[] GetActiveDeckCardsData(bool onlyDeckCards, bool onlyHeroicCards)
    {
        var items = new List<CardItem>();
        foreach (var (position, code) in GetTechsForPresetNew(GetSelectedOrActivePreset()))
        {
            if (DeckStructure.IsItHeroCard(position) ? onlyDeckCards : onlyHeroicCards)
                continue;
            var item = code != 0
                ? GetCardItem(code)
                : new(rules) { State = CardItemWidgetState.Empty, Slot = DeckStructure.GetSlotNameByPresetPosition(position) };
            item.PresetCardPosition = position;
            items.Add(item);
        }
        return [.. items];
    }

    /// <summary>What the cards cost on average; the hero's parts cost nothing and don't count. Halves go to the even digit.</summary>
    public static float GetAvarageCost(CardItem[] items)
    {
        var costs = items.Where(item => item.Code != 0 && string.IsNullOrEmpty(item.Slot)).Select(item => (float)item.Energy).ToArray();
        return costs.Length == 0 ? 0 : (float)Math.Round((double)(costs.Sum() / costs.Length), 2);
    }

    // The collection.

    /// <summary>Every card that there is now, found or not.</summary>
    /// <param name="slotsFilter">Only cards of these slots; "" stands for those of the deck.</param>
    public List<CardItem> GetAllAvailableCards(IReadOnlyCollection<string>? slotsFilter = null) =>
        [.. AvailableCards(slotsFilter).Select(card => GetCardItem(card.CardCode))];

    public void GetAllAvailableCardsCount(out int found, out int max, IReadOnlyCollection<string>? slotsFilter = null)
    {
        (found, max) = (0, 0);
        foreach (var card in AvailableCards(slotsFilter))
        {
            max++;
            if (rules.Cards.CardIsFoundCurrentWorld(card.CardCode))
                found++;
        }
    }

    public List<CardItem> GetAllFoundCards()
    {
        var codes = rules.Model.our_world?.Map(GlobalConstants.WorldSections.VorrakTechs)?.Keys.Select(int.Parse) ?? [];
        return [.. codes.Where(rules.Cards.CardIsFoundCurrentWorld).Select(GetCardItem)];
    }

    /// <summary>How many cards the player has never looked at.</summary>
    /// <param name="withParts">Those of the Captain count, too, which no list of cards shows.</param>
    public int GetNewCardsCount(bool withParts = true) =>
        GetAllFoundCards().Count(item => item.IsItUnseenItem() && (withParts || string.IsNullOrEmpty(item.Slot)));

    /// <summary>The player looks at a card: from now on it is no news.</summary>
    public void LookAt(int code)
    {
        if (rules.Cards.IsUnseen(code))
            new VorrakGetCardDataAction(rules, code, rules.Cards.GetCardLevelFromOurWorld(code)).ExecuteImmediatelyIfChanges();
    }

    /// <summary>How many more of a card the player needs to bring it to its last level.</summary>
    public int GetCardsLeftToMax(int code)
    {
        var level = rules.Cards.GetCardLevelFromOurWorld(code);
        if (rules.Cards.GetCardItem(code, level) is not { } card)
            return 0;
        var needed = -rules.Cards.GetCardsCountFromOurWorld(code);
        for (var step = Math.Max(level, 1); step < card.LevelCount; step++)
            needed += rules.Config.GetVorrakRarityByTypeAndLevel(card.Rarity, step)?.Get("UpgradeMaterialCount", 0) ?? 0;
        return Math.Max(needed, 0);
    }

    // Changing them.

    /// <summary>Puts a card in place of another, and tells the player why if it can't.</summary>
    /// <param name="activeCardsDeck">The deck as the screen holds it; it is kept up to date.</param>
    public bool SaveChosenItemToDeck(CardItem itemToChange, CardItem newItem, int preset, Deck activeCardsDeck)
    {
        var position = itemToChange.PresetCardPosition != ""
            ? itemToChange.PresetCardPosition
            : activeCardsDeck.FirstOrDefault(card => card.Value == itemToChange.Code).Key;
        if (position == null || !new VorrakAddToDeckAction(rules, preset, position, newItem.Code).ExecuteAction(showMessage: true))
            return false;
        activeCardsDeck[position] = newItem.Code;
        rules.Processor.ProcessRequests(true);
        return true;
    }

    /// <summary>Puts a card at a position without a word to the player.</summary>
    public bool SetCardToPresetPosition(int preset, string position, int cardCode, bool processRequests)
    {
        var action = new VorrakAddToDeckAction(rules, preset, position, cardCode);
        if (!action.ExecuteAction(showMessage: false))
        {
            wzLog.Error(this, $"SetCardToPresetPosition -> error: {action.Result}");
            return false;
        }
        if (processRequests)
            rules.Processor.ProcessRequests(true);
        return true;
    }

    /// <summary>Copies a deck into a preset. Returns why not, nothing on success.</summary>
    /// <param name="techsToCopyFrom">The deck to copy in place of a preset.</param>
    public string CopyDeckFromTo(int from, int to, Deck? techsToCopyFrom = null)
    {
        if (techsToCopyFrom == null && ContainsEmptyCards(GetTechsForPresetNew(from)))
            return GlobalConstants.FormUniversalConstants.DeckIsNotFullCopyError;
        rules.Processor.ProcessRequests(false);
        var action = new VorrakCopyDeckAction(rules, from, to, AsParameter(techsToCopyFrom));
        if (!action.ExecuteAction(showMessage: false))
            return action.Result;
        rules.Processor.ProcessRequests(true);
        return "";
    }

    public bool CanCopyDeckFromTo(Deck deck) => new VorrakCopyDeckAction(rules, 1, 2, AsParameter(deck)).TryOut() == "";

    int ActivePreset => rules.Model.Get("user", "stats", "active_deck_id");

    bool IsOpen(PresetPosition preset, int level) => rules.Processor.level() >= level
        // Every deck has a Captain, so he tells nothing.
        || GetTechsForPresetNew((int)preset).Any(card => card.Value > 0 && !DeckStructure.IsItHeroCard(card.Key));

    IEnumerable<CardConfig> AvailableCards(IReadOnlyCollection<string>? slotsFilter) =>
        from key in rules.Config.Value<JsonMap>("vorrak_cards")?.Keys ?? Enumerable.Empty<string>()
        let card = rules.Cards.GetCardItem(int.Parse(key), 1)
        where card != null && rules.Cards.CardAvailable(card) && (slotsFilter is not { Count: > 0 } || slotsFilter.Contains(card.Slot))
        select card;

    static JsonMap? AsParameter(Deck? deck) => deck == null ? null : new(deck.Select(card => KeyValuePair.Create(card.Key, (object?)card.Value)));
}
