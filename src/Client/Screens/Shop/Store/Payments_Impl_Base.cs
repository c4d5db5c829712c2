using Vantorel.Engine;

namespace Vantorel;

/// <summary>What all stores have in common: a purchase that charges nothing.</summary>
public abstract class Payments_Impl_Base : Payments_Impl_Interface
{
    /// <summary>For how long a test purchase pretends to be one.</summary>
    protected const float DummySeconds = 1;

    const string TestText = "Nothing is charged";

    public abstract bool GivesAway { get; }

    public abstract void init();

    public abstract void requestPrices(IReadOnlyList<string> productsIdentifiers, Action<List<IAPProduct>?> on_complete);

    public abstract void purchaseProduct(int code, string product_id, PaymentCompletedCallback on_complete);

    public virtual void consumeProducts(IReadOnlyList<string> productIdentifiers) => wzLog.Debug(this, "Consuming of products is not supported by this api");

    protected static IEnumerator<Wait?> _purchaseProductDummy(PaymentCompletedCallback on_complete)
    {
        yield return Wait.Real(DummySeconds);
        on_complete(true, transaction: new(PurchaseTransactionType.DUMMY, new() { ["signature"] = CryptoUtils.GetMd5FromString(TestText) }, ""));
    }
}
