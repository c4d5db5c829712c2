namespace Vorrak;

/// <summary>Bundles of Brass that cover what is missing.</summary>
public sealed class UIMineralsOfferWidget : UIBundlesWidget
{
    protected override List<ArenaShopData> BundlesOf(ShopData shop) => shop.minerals;
}
