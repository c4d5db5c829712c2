using Vantorel.Engine;

namespace Vantorel;

/// <summary>Which offers run now, and which of them the player has not been told about.</summary>
public static class SpecialOffersHelper
{
    /// <summary>Under this and an offer's code the preferences remember until when it ran when the player was last told.</summary>
    const string SpecialOffersKey = "SO_";

    const string Places = GlobalConstants.WorldSections.VorrakSpecialOffers, NewCards = GlobalConstants.WorldSections.VorrakNewCardsOffers;

    static LibModel Model => LibModel.Instance;

    static int Now => RulesContext.Client.ServerTimeSec;

    /// <summary>Codes by their places, in the order in which the shop shows them; null when there can be none.</summary>
    public static OrderedDictionary<ProductType, int>? AvailableSpecialOffers()
    {
        if (Offers(Places) is not { } offers)
            return null;
        var running = from place in offers.Keys
                      let code = Model.Ours.Offer(place).Code
                      where code != 0 && Model.Ours.Offer(place).Till > Now && int.TryParse(place, out var number) && Enum.IsDefined((ProductType)number)
                      orderby RulesContext.Client.Config.GetVorrakRedminItem($"{code}")?.Get("sort_id", 0) ?? 0
                      select KeyValuePair.Create((ProductType)int.Parse(place), code);
        return new(running);
    }

    /// <summary>Cards that are sold for the premium currency for a while; null when there can be none.</summary>
    public static List<int>? GetNewCardOffers() => Offers(NewCards) is not { } offers ? null :
    [
        .. from card in offers.Keys
           where card != GlobalConstants.WorldSections.VorrakEpicCardsOffers
           let offer = Model.Ours.NewCard(card)
           where offer is { Code: not 0, IsBought: false } && offer.Till > Now
           select offer.Code,
    ];

    public static bool HasEpicCardOffer() => Model.OurWorldLoaded && Model.HasEpicCardOffer();

    public static bool HasSpecialOffer() =>
        !Feature.PurchasesSwitchedOff && (AvailableSpecialOffers() is { Count: > 0 } || GetNewCardOffers() is { Count: > 0 } || HasEpicCardOffer());

    [Given] public static bool GetEpicSpecialOfferIsActiveOrNotAvailable() => !Model.CanBeOfferedEpicCard();

    /// <summary>An offer has begun, or goes on for longer, since the player was last told.</summary>
    public static bool HasNewSpecialOffers() => Running().Any(offer => Prefs.GetInt(SpecialOffersKey + offer.Code) < offer.Till);

    /// <summary>The player has been told of all that runs now.</summary>
    public static void SaveSpecialOffers()
    {
        foreach (var (code, till) in Running())
            Prefs.Set(SpecialOffersKey + code, till);
        Prefs.Save();
    }

    static IEnumerable<(int Code, int Till)> Running() =>
    [
        .. (AvailableSpecialOffers() ?? []).Select(offer => (offer.Value, Model.Ours.Offer($"{(int)offer.Key}").Till)),
        .. (GetNewCardOffers() ?? []).Select(card => (card, Model.Ours.NewCard($"{card}").Till)),
    ];

    static JsonMap? Offers(string section) => Feature.PurchasesSwitchedOff ? null : Model.our_world?.Map(section);
}
