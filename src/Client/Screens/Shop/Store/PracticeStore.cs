namespace Vantorel;

/// <summary>
/// A store for tests and testers that works like a real one, but for the money: it gives receipts, remembers over a restart what was bought and not
/// consumed, and can fail or keep a buyer waiting.
/// </summary>
public sealed class PracticeStore : IStoreBilling
{
    const string Inventory = "practice_store";
    const int Paid = 0, Pending = 2, NotSold = 1;

    readonly List<string> receipts = [.. Json.Texts(Json.Parse(PlayerPrefsManager.GetString(Inventory) is { Length: > 0 } saved ? saved : "[]")) ?? []];

    public enum Answer { Sells, KeepsWaiting, Fails }

    /// <summary>How the next purchases end.</summary>
    public Answer Next { get; set; }

    /// <summary>Asks a tester by the product's name how its purchase ends.</summary>
    public Action<string, Action<Answer>>? Asks { get; set; }

    /// <summary>What was bought and not consumed yet.</summary>
    public IReadOnlyList<StorePurchase> Unconsumed => [.. receipts.Select(Signed)];

    public Action? Supported { get; set; }
    public Action<string>? NotSupported { get; set; }
    public Action<IReadOnlyList<StorePurchase>, IReadOnlyList<IAPProduct>>? InventoryCame { get; set; }
    public Action<string>? InventoryFailed { get; set; }
    public Action<StorePurchase>? AwaitsVerification { get; set; }
    public Action<StorePurchase>? Purchased { get; set; }
    public Action<string, int>? PurchaseFailed { get; set; }
    public Action<StorePurchase>? Consumed { get; set; }
    public Action<string>? ConsumeFailed { get; set; }

    public void Init(string publicKey) => wzTimer.SkipFrame(() => Supported?.Invoke());

    public void QueryInventory(IReadOnlyList<string> productIds) => wzTimer.SkipFrame(() => InventoryCame?.Invoke(
        Unconsumed,
        [.. productIds.Distinct().Select(id => new IAPProduct(id, "", GlobalConstants.ShopStrings.TestStorePrice, "", ""))]));

    public void Purchase(string productId)
    {
        if (Asks == null)
            wzTimer.SkipFrame(() => Sell(productId));
        else
            Asks(productId, answer =>
            {
                Next = answer;
                Sell(productId);
            });
    }

    public void Consume(IReadOnlyList<string> productIds) => wzTimer.SkipFrame(() =>
    {
        foreach (var id in productIds)
        {
            if (receipts.Find(receipt => Signed(receipt) is { IsPaid: true } sold && sold.ProductId == id) is not { } consumed)
            {
                ConsumeFailed?.Invoke($"nobody has bought {id}");
                continue;
            }
            receipts.Remove(consumed);
            Save();
            Consumed?.Invoke(Signed(consumed));
        }
    });

    /// <summary>The money has come for all that was waiting for it.</summary>
    public void Settle()
    {
        for (var i = 0; i < receipts.Count; i++)
        {
            var receipt = Json.ParseMap(receipts[i]);
            receipt["purchaseState"] = Paid;
            receipts[i] = Json.Write(receipt);
        }
        Save();
    }

    void Sell(string productId)
    {
        if (Next == Answer.Fails)
        {
            PurchaseFailed?.Invoke("the practice store was told to fail", NotSold);
            return;
        }
        receipts.Add(Json.Write(new JsonMap
        {
            ["orderId"] = Guid.NewGuid().ToString("N"),
            ["productId"] = productId,
            ["purchaseState"] = Next == Answer.KeepsWaiting ? Pending : Paid,
        }));
        Save();
        Purchased?.Invoke(Signed(receipts[^1]));
    }

    void Save()
    {
        PlayerPrefsManager.SetString(Inventory, Json.Write(receipts));
        PlayerPrefsManager.Save();
    }

    static StorePurchase Signed(string receipt) => new(receipt, CryptoUtils.GetMd5FromString(receipt));
}
