using Vantorel.Engine;
using ShopType = Vorrak.ArenaShopData.ShopType;

namespace Vantorel;

/// <summary>The shelves of currencies: bundles that are always sold, in the configuration's order.</summary>
public static class ShopBundles
{
    internal const string UnknownIcon = "ui_icon_lock";

    static RulesContext Rules => RulesContext.Client;

    /// <summary>How much more Glint packs pay today than on other days, in percent.</summary>
    static int Bonus => Rules.Model.Inbox.BonusRedminAvailableTill() > Rules.ServerTimeSec ? Rules.Model.Inbox.BonusRedminValue() : 0;

    /// <summary>Lists the premium currency's packs. The one that an epic offer of the same shop comes with leaves the shelf for it.</summary>
    public static void AddShopRedmin(ShopData shopData)
    {
        if (Feature.PurchasesSwitchedOff)
            return;
        var offer = shopData.epicCardOffers.FirstOrDefault();
        var bonus = Bonus;
        // Behind the plain packs stand the offers.
        foreach (var item in Items("vorrak_spice").TakeWhile(static item => item.Get("Type", 0) == 0))
        {
            var pack = Bundle(item, ShopType.Redmins, ResourceType.currency, item.Get("spice_amount", 0) * (100 + bonus) / 100);
            pack.PlusPercentsAmount = Payments.get.Store.GivesAway ? 0 : bonus;
            (pack.LocalizedCost, pack.SkinId) = (PriceInStore(item), GetSkinIconId(pack.Code) ?? "");
            if (offer != null && pack.Code == offer.Inapp)
                offer.LinkedData = pack;
            else
                shopData.redmins.Add(pack);
        }
    }

    public static void AddShopMinerals(ShopData shopData) => shopData.minerals.AddRange(Bundles("vorrak_minerals", ShopType.Minerals));

    public static void AddShopCoins(ShopData shopData) => shopData.coins.AddRange(Bundles("vorrak_coins", ShopType.Coins));

    /// <summary>What an item of "vorrak_spice" costs where money is asked for it; nothing when no store has told.</summary>
    public static string PriceInStore(JsonMap item) =>
        LocalizedPricesManager.TryGetLocalizedPrice(item.Get("code", 0)) is { Length: > 0 } price ? price
        : item.Get(Payments.IapItemCodeField, "") is { Length: > 0 } product ? Payments.get.fetchIAPProduct(product)?.formatedPriceOrPrice() ?? ""
        : "";

    /// <summary>The Outfit that the store's item would bring the player; null for none.</summary>
    public static string? GetSkinIconId(int code)
    {
        var purchase = new VorrakBuyRedminAction(Rules, code, new JsonMap());
        purchase.TryOut();
        return purchase.DryChanges?.Find(static change => change is { Class: "skins", Name: "available", Value: 1 })?.Object;
    }

    /// <summary>Shows the Outfit that comes with a ware, if any.</summary>
    internal static void ShowOutfit(Image icon, string outfit) => icon.Object.Active = outfit != ""
        && FormUtility.SetImageFromAtlas(icon, $"ui_icon_skin_{outfit}");

    static IEnumerable<ArenaShopData> Bundles(string section, ShopType type) =>
        Items(section).Select(item => Bundle(item, type, ResourceType.redmin, item.Get("amount", 0)));

    static ArenaShopData Bundle(JsonMap item, ShopType type, ResourceType usualCurrency, int amount) => new()
    {
        Type = type,
        ItemName = item.Get("Name", ""),
        Code = item.Get("code", 0),
        IconId = item.Get("icon_id", UnknownIcon),
        Cost = new(item.Get("Cost", 0), CurrencyOf(item, usualCurrency)),
        Amount = amount,
        SortId = item.Get("sort_id", 0),
    };

    /// <summary>What the item is paid with.</summary>
    internal static ResourceType CurrencyOf(JsonMap item, ResourceType usual) =>
        item.Get("BuyForResource", "") is not { Length: > 0 } name ? usual : EnumUtils.TryParse<ResourceType>(name, out var named) ? named : ResourceType.none;

    static IEnumerable<JsonMap> Items(string section) => (Rules.Config.Value<JsonMap>(section) ?? []).Select(static item => item.Value).OfType<JsonMap>();
}
