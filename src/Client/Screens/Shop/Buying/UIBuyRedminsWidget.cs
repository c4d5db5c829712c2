namespace Vorrak;

/// <summary>Packs of the premium currency that cover what is missing. They come from the store.</summary>
public sealed class UIBuyRedminsWidget : UIBundlesWidget
{
    protected override List<ArenaShopData> BundlesOf(ShopData shop) => shop.redmins;
}
