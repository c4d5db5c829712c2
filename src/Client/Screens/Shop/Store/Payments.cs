using System.Globalization;

namespace Vantorel;

/// <summary>
/// What the store sells: it asks for prices, starts purchases, hands what was sold to the server for crediting, and gives the store back what was credited.
/// </summary>
public sealed class Payments : MonoSingleton<Payments>
{
    /// <summary>Under this an item names the store's product. Several items may share one and differ by the sale that they belong to.</summary>
    public const string IapItemCodeField = "IapItemCode";

    internal const int NoObject = -1;

    /// <summary>The store behind it. Testers who pretend another edition get one that works like a real one.</summary>
    public Payments_Impl_Interface Store { get; set; } =
        PlatformHelper.IsGpgsEnabledPlatform ? new Payments_Impl_Android(OutsideNetworks.get.Practice?.Store ?? new()) : new Payments_Impl_Editor();

    public bool isInitialized { get; private set; }

    /// <summary>The item that is being bought, of which there is one at a time.</summary>
    internal int CurrentObjectCode { get; set; } = NoObject;

    /// <summary>The products whose prices are known.</summary>
    public IReadOnlyList<IAPProduct> iap_products { get; private set; } = [];

    static RulesContext Rules => RulesContext.Client;

    static IEnumerable<KeyValuePair<string, JsonMap>> Items =>
        from item in Rules.Config.Value<JsonMap>("vorrak_spice") ?? []
        where item.Value is JsonMap
        select KeyValuePair.Create(item.Key, (JsonMap)item.Value!);

    public void init()
    {
        if (isInitialized)
        {
            wzLog.Warn(this, "Trying to reinit payments - doing nothing");
            return;
        }
        isInitialized = true;
        Store.init();
        wzLog.Info(this, "Initialized payment system");
    }

    public void requestPriceForItemsWithIapCodes()
    {
        if (!Rules.Config.ConfigLoaded)
            wzLog.Error(this, "Can't request requestPriceForItemsWithIapCodes before config loaded!");
        requestPrices([.. Items.Select(item => ProductOf(item.Value)).Where(product => product != "")]);
    }

    public void requestPrices(IReadOnlyList<string> productsIdentifiers)
    {
        wzLog.Debug(this, "Requesting prices for products " + string.Join(',', productsIdentifiers));
        Store.requestPrices(productsIdentifiers, products =>
        {
            if (products == null)
            {
                wzLog.Debug(this, "Products is null. Doing nothing");
                return;
            }
            foreach (var product in products)
                wzLog.Debug(this, "Received product info: " + product);
            // What this answer lacks keeps the price that it had.
            iap_products = [.. products, .. iap_products.Where(known => products.TrueForAll(product => product.productId != known.productId))];
        });
    }

    public void purchaseProduct(int code, string productIdentifier, PaymentCompletedCallback on_complete)
    {
        PlayerPrefsManager.SetInt(productIdentifier, code);
        Store.purchaseProduct(code, productIdentifier, on_complete);
    }

    /// <summary>What the store has told of a product; null when it has told nothing.</summary>
    public IAPProduct? fetchIAPProduct(string productId) => iap_products.FirstOrDefault(product => product.uniformProductId() == productId);

    /// <summary>The item that the store's product stands for: the one that was being bought, or else the one that is sold now. 0 for none.</summary>
    public int getItemCodeByIapCode(string productId)
    {
        if (PlayerPrefsManager.GetIntValue(productId) is { } running)
        {
            PlayerPrefsManager.DeleteKey(productId);
            return running;
        }
        var sale = Rules.Application.LastResponse?.GetSaleType(Rules) ?? SyncData.GetSaleTypeFromModel(Rules);
        var sold = Items.Where(item => ProductOf(item.Value) == productId).ToLookup(item => item.Value.Get("SaleShopCategory", ""), item => item.Key);
        // Not every sale has an item of its own for every product.
        var code = (string.IsNullOrEmpty(sale) ? null : sold["SupplySale_" + sale].FirstOrDefault()) ?? sold[""].FirstOrDefault();
        return int.TryParse(code, out var number) ? number : 0;
    }

    /// <summary>Has the server credit what the store has sold.</summary>
    /// <returns>The command, which tells what it has brought once it is through; null when the rules refuse it.</returns>
    public VorrakBuyRedminAction? onItemPurchased(int code, PurchaseTransaction transaction)
    {
        wzLog.Info(this, $"onItemPurchased for code: {code}");
        if (Sold(code) is not { } item)
            return null;
        var action = new VorrakBuyRedminAction(Rules, code, transaction.ToMap());
        if (!action.ExecuteAction(showMessage: false))
        {
            wzLog.Warn(this, $"{code} can't be credited: {action.Result}");
            return null;
        }
        StatUtils.get.inAppPaymentEnded(ProductOf(item));
        StatUtils.get.inAppPayment("spice", item.Get("Cost", 0));
        StatUtils.get.statEarnVirtualCurrency("redmin", action.ResourceDiff("redmin", dry: true));
        if (action.ResourceDiff("minerals", dry: true) - action.ResourceDiff("minerals_from_packs", dry: true) is > 0 and var minerals)
            StatUtils.get.statEarnVirtualCurrency("minerals", minerals);
        return action;
    }

    /// <summary>The server has credited these purchases.</summary>
    /// <param name="productCodes">The items that they were; null leaves that to the store's products.</param>
    public void consumeProducts(IReadOnlyList<string> productIds, IReadOnlyList<string>? productCodes)
    {
        wzLog.Info(this, $"Starting to consume products. Ids: {string.Join(',', productIds)}, Codes: {string.Join(',', productCodes ?? [])}");
        Store.consumeProducts(productIds);
        var codes = productCodes?.Select(static code => int.TryParse(code, out var number) ? number : 0) ?? productIds.Select(getItemCodeByIapCode);
        foreach (var code in codes)
            if (Sold(code) is { } item)
                StatUtils.get.inAppPaymentToConsumeFromServer("spice", item.Get("Cost", 0),
                    float.TryParse(item.Get("CostDollarsNum", ""), CultureInfo.InvariantCulture, out var dollars) ? dollars : 0);
    }

    JsonMap? Sold(int code)
    {
        if (Rules.Config.GetVorrakRedminItem(StringUtils.TextForm(code)) is { } item && ProductOf(item) != "")
            return item;
        wzLog.Error(this, $"Unknown or invalid code for purchasing: {code}");
        return null;
    }

    static string ProductOf(JsonMap item) => item.Get(IapItemCodeField, "");
}
