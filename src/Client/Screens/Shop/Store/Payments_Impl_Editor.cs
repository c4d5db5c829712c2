namespace Vantorel;

/// <summary>The test store of the desktop: it has everything, charges nothing, and says so.</summary>
public sealed class Payments_Impl_Editor : Payments_Impl_Base
{
    public override bool GivesAway => true;

    public override void init() => wzLog.Info(this, "This is the test store: nothing is charged");

    public override void requestPrices(IReadOnlyList<string> productsIdentifiers, Action<List<IAPProduct>?> on_complete) =>
        on_complete([.. productsIdentifiers.Distinct().Select(id => new IAPProduct(id, "", GlobalConstants.ShopStrings.TestStorePrice, "", ""))]);

    /// <summary>
    /// The server keeps its store shut where several play, and without a line to it nothing could be credited: it is asked before anything is promised.
    /// </summary>
    public override void purchaseProduct(int code, string product_id, PaymentCompletedCallback on_complete) =>
        LocalizedPricesManager.Ask("", (error, answer) =>
        {
            if (error != "")
                on_complete(false, error, "test_store_no_line");
            else if (answer!.error is { Length: > 0 } refusal)
                on_complete(false, refusal, refusal);
            else
                Job.make(_purchaseProductDummy(on_complete));
        });
}
