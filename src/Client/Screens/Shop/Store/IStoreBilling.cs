namespace Vantorel;

/// <summary>A store's own client, as the system gives it. It answers by its news, on the main thread.</summary>
public interface IStoreBilling
{
    News Supported { get; }
    News<string> NotSupported { get; }

    /// <summary>What was bought and not consumed yet, and the products that were asked for.</summary>
    News<(IReadOnlyList<StorePurchase> Purchases, IReadOnlyList<IAPProduct> Products)> InventoryCame { get; }

    News<string> InventoryFailed { get; }
    News<StorePurchase> AwaitsVerification { get; }
    News<StorePurchase> Purchased { get; }

    /// <summary>With the store's own code for the reason.</summary>
    News<(string Error, int Code)> PurchaseFailed { get; }

    News<StorePurchase> Consumed { get; }
    News<string> ConsumeFailed { get; }

    /// <summary>Begins without looking at signatures: the server does that.</summary>
    void Init(string publicKey);

    void QueryInventory(IReadOnlyList<string> productIds);
    void Purchase(string productId);
    void Consume(IReadOnlyList<string> productIds);
}
