namespace Vantorel;

/// <summary>Chooses the bundles that a prompt offers to whoever lacks something.</summary>
static class PromptOffers
{
    /// <summary>Packs of the premium currency that cover what is missing.</summary>
    public static void RemoveNotActualRedminsItemsCalcBenefitPercents(ShopData shopData, int notEnoughRedminsAmount)
    {
        // A pack that comes with the special guest is sold beside him alone.
        ShopShelves.AddEpicCardOffer(shopData);
        ShopBundles.AddShopRedmin(shopData);
        shopData.redmins.RemoveAll(pack => pack.Amount < notEnoughRedminsAmount);
    }

    /// <summary>Bundles that cover what is missing.</summary>
    public static void RemoveNotActualMineralsItemsCalcBenefitPercents(ShopData shopData, int notEnoughMineralsAmount)
    {
        ShopBundles.AddShopMinerals(shopData);
        var price = PriceOf(new VorrakBuyMineralsAnyAction(RulesContext.Client, notEnoughMineralsAmount));
        // Brass goes by whole pieces for a Glint.
        Compare(shopData.minerals, notEnoughMineralsAmount, price,
            bundle => Divide(Divide(bundle.Amount, bundle.Cost.Value) * 100, Divide(notEnoughMineralsAmount, price)));
    }

    public static void RemoveNotActualCoinsItemsCalcBenefitPercents(ShopData shopData, int notEnoughCoinsAmount)
    {
        ShopBundles.AddShopCoins(shopData);
        var price = PriceOf(new VorrakBuyCoinsAnyAction(RulesContext.Client, notEnoughCoinsAmount));
        Compare(shopData.coins, notEnoughCoinsAmount, price,
            bundle => (int)((float)bundle.Amount / bundle.Cost.Value * 100 / ((float)notEnoughCoinsAmount / price)));
    }

    /// <param name="worth">What the player gets for a Glint, in percent of what they get when they buy just what is missing.</param>
    static void Compare(List<ArenaShopData> bundles, int missing, int price, Func<ArenaShopData, int> worth)
    {
        if (missing == 0 || price == 0)
            return;
        bundles.RemoveAll(bundle => bundle.Amount < missing);
        foreach (var bundle in bundles)
            bundle.PlusPercentsAmount = worth(bundle) - 100;
    }

    static int PriceOf(ActionBase purchase)
    {
        purchase.TryOut();
        return purchase.RedminsNeeded;
    }

    static int Divide(int a, int b) => b == 0 ? 0 : a / b;
}
