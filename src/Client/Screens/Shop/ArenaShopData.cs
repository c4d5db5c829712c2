using Vantorel;

namespace Vorrak;

/// <summary>One thing that the shop sells, or that a battle has earned, as lists show it.</summary>
public class ArenaShopData
{
    public ShopType Type;
    public string ItemName = "";
    public int Code;
    public string IconId = "";

    /// <summary>How much of a currency it is.</summary>
    public int Amount;

    /// <summary>Shown as what the player has missed.</summary>
    public bool RewardIsUnavailable;

    /// <summary>The crate holds parts for the Captain.</summary>
    public static bool IsHeroPack(int packCode) =>
        RulesContext.Client.Config.GetVorrakPack(StringUtils.TextForm(packCode)) is { } pack
        && EnumUtils.TryParse<PackType>(StringUtils.TextForm(pack.GetValueOrDefault("type")), out var type) && type == PackType.h;

    /// <summary>As the configuration calls them.</summary>
    public enum PackType
    {
        /// <summary>Cards for the deck</summary>
        g = 0,

        /// <summary>Parts for the Captain</summary>
        h = 1,
    }

    public enum ShopType
    {
        Pack = 0,
        Technology = 1,
        Minerals = 2,
        Redmins = 3,
        Coins = 4,
    }
}
