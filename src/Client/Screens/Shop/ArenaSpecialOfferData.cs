namespace Vorrak;

/// <summary>An offer that runs for a while: several things for one price.</summary>
/// <param name="name">What the player reads.</param>
public sealed class ArenaSpecialOfferData(string name) : IScrollItemData
{
    public ProductType product_type;
    public int code;
    public CostValueType cost = new(0, ResourceType.none);

    /// <summary>How many times its price it calls itself worth; 0 says nothing.</summary>
    public int multiplier_value;

    /// <summary>What is in it, by codes of the sections that are named so.</summary>
    public readonly Dictionary<OfferType, int> offer_items = [];

    /// <summary>The Outfit that comes with it; nothing for none.</summary>
    public string SkinId = "";

    /// <summary>The price as the store writes it; nothing for what no store sells.</summary>
    public string LocalizedCost = "";

    public string Name { get; set; } = name;

    [Given] public bool HasLocalizedCost => LocalizedCost != "";

    public enum OfferType
    {
        vorrak_packs = 0,
        vorrak_spice = 1,
        vorrak_minerals = 2,
        vorrak_coins = 3,
    }
}
