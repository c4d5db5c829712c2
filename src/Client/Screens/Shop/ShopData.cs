namespace Vantorel;

/// <summary>All that one shop shows, shelf by shelf.</summary>
public sealed class ShopData : IScrollItemData
{
    public readonly List<ArenaShopData> availableTechs = [];
    public readonly List<ArenaShopData> availablePacks = [];

    /// <summary>Crates with parts of the Captain.</summary>
    public readonly List<ArenaShopData> packsWithHeroesParts = [];

    public readonly List<ArenaShopData> redmins = [];
    public readonly List<ArenaShopData> minerals = [];
    public readonly List<ArenaShopData> coins = [];

    /// <summary>In the order in which they are shown.</summary>
    public readonly OrderedDictionary<ProductType, ArenaSpecialOfferData> specialOffers = [];

    public readonly List<NewCardSpecialOfferData> newCardsOffers = [];

    /// <summary>One at most.</summary>
    public readonly List<EpicCardOfferData> epicCardOffers = [];

    public string Name => "";

    public void Clear()
    {
        foreach (var shelf in (List<ArenaShopData>[])[availableTechs, availablePacks, packsWithHeroesParts, redmins, minerals, coins])
            shelf.Clear();
        specialOffers.Clear();
        newCardsOffers.Clear();
        epicCardOffers.Clear();
    }
}
