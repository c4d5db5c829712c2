namespace Vorrak;

/// <summary>Bundles of Cogs that cover what is missing.</summary>
public sealed class UICoinsOfferWidget : UIBundlesWidget
{
    protected override List<ArenaShopData> BundlesOf(ShopData shop) => shop.coins;
}
