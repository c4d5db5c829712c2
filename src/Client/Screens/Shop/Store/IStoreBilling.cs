namespace Vantorel;

/// <summary>A store's own client, as the system gives it. It answers by its events, on the main thread.</summary>
public interface IStoreBilling
{
    Action? Supported { get; set; }
    Action<string>? NotSupported { get; set; }

    /// <summary>What was bought and not consumed yet, and the products that were asked for.</summary>
    Action<IReadOnlyList<StorePurchase>, IReadOnlyList<IAPProduct>>? InventoryCame { get; set; }

    Action<string>? InventoryFailed { get; set; }
    Action<StorePurchase>? AwaitsVerification { get; set; }
    Action<StorePurchase>? Purchased { get; set; }

    /// <summary>With the store's own code for the reason.</summary>
    Action<string, int>? PurchaseFailed { get; set; }

    Action<StorePurchase>? Consumed { get; set; }
    Action<string>? ConsumeFailed { get; set; }

    /// <summary>Begins without looking at signatures: the server does that.</summary>
    void Init(string publicKey);

    void QueryInventory(IReadOnlyList<string> productIds);
    void Purchase(string productId);
    void Consume(IReadOnlyList<string> productIds);
}
