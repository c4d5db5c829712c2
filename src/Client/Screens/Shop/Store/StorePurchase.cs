namespace Vantorel;

/// <summary>Something that a player has bought in a store: the receipt as the store has written and signed it.</summary>
public sealed class StorePurchase(string originalJson, string signature)
{
    const int Paid = 0;

    readonly JsonMap receipt = Json.ParseMap(originalJson);

    public string OriginalJson => originalJson;
    public string Signature => signature;

    public string OrderId => receipt.Get("orderId", "");
    public string ProductId => receipt.Get("productId", "");

    /// <summary>Off as long as the store still waits for the money.</summary>
    public bool IsPaid => receipt.Get("purchaseState", Paid) == Paid;
}
