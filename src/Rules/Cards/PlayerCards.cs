using Vantorel;

namespace Vorrak;

/// <summary>Which cards a player has, at which level, and which of them can be had.</summary>
public sealed class PlayerCards(RulesContext rules)
{
    const string Section = GlobalConstants.WorldSections.VorrakTechs;

    /// <summary>The cards of the player who sits at this machine.</summary>
    public static PlayerCards Instance => RulesContext.Client.Cards;

    /// <summary>Null for code 0 and for a card that the configuration lacks. Levels begin at 1.</summary>
    public CardConfig? GetCardItem(int cardCode, int level) => rules.Config.Cards.GetCardItem(cardCode, level);

    // The player's own cards, whatever a dry run does and whoever is visited.
    public int GetCardLevelFromOurWorld(int cardCode) => FromOurWorld(cardCode, "level");
    public int GetCardsCountFromOurWorld(int cardCode) => FromOurWorld(cardCode, "count");
    public bool CardIsFound(int cardCode) => GetCardLevelFromOurWorld(cardCode) >= 1 || GetCardsCountFromOurWorld(cardCode) > 0;

    /// <summary>Whether a command has brought the player the first card of a kind, or would.</summary>
    public static bool WasFoundBy(Changes changes, int cardCode) => changes.Find(Section, $"{cardCode}", "level") is { OldValue: < 1, Value: >= 1 };

    // The same in the world that commands act on.
    public int GetCardLevelFromWorld(int cardCode) => rules.Model.Get(Section, $"{cardCode}", "level");
    public int GetCardsCountFromWorld(int cardCode) => rules.Model.Get(Section, $"{cardCode}", "count");
    public bool CardIsFoundCurrentWorld(int cardCode) => GetCardLevelFromWorld(cardCode) >= 1 || GetCardsCountFromWorld(cardCode) > 0;

    /// <summary>The player has never looked at the card.</summary>
    public bool IsUnseen(int cardCode) => CardIsFound(cardCode) && FromOurWorld(cardCode, "active") == 0 && FromOurWorld(cardCode, "seen") == 0;

    /// <summary>When the card last came, by which lists sort.</summary>
    public int GetCardTime(int cardCode) => FromOurWorld(cardCode, "at");

    /// <summary>The cards held without those that are on their way to others.</summary>
    public int CurrentCountWithDonateQueue(int cardCode) =>
        GetCardsCountFromOurWorld(cardCode) - rules.Onlines.ReadOnlineStateAllUids(OnlineStateManager.DONATED_UNITS, $"{cardCode}");

    public bool CardAvailable(CardConfig card) => !card.NotInUse && rules.ServerTimeSec >= card.StartAt;

    public bool CardAvailableForArena(CardConfig card, int arena) => card.Arena == arena && CardAvailable(card);

    /// <summary>The player must rise to the card's arena first.</summary>
    public bool IsUnavailableForOurCurrentArena(CardConfig card) => !CardIsFound(card.CardCode) && rules.Model.OurCurrentArena < card.Arena;

    /// <summary>The configured records of the cards that an arena unlocks.</summary>
    public JsonMap GetCardsForArena(int arena)
    {
        var cards = new JsonMap();
        foreach (var (key, record) in rules.Config.Value<JsonMap>("vorrak_cards") ?? [])
            if (record is JsonMap map && GetCardItem(map.Get("code", 0), 1) is { } card && CardAvailableForArena(card, arena))
                cards.Add(key, map);
        return cards;
    }

    int FromOurWorld(int cardCode, string name) => rules.Model.GetFromOurWorldNoDry(Section, $"{cardCode}", name);
}
