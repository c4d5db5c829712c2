namespace Vorrak;

/// <summary>Bundles of Brass that hold more than is missing.</summary>
public sealed class UIMineralsOfferWidget : UIBundlesWidget
{
    protected override List<ArenaShopData> BundlesOf(ShopData shop) => shop.minerals;
}
