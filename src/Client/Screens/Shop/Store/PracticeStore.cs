namespace Vantorel;

/// <summary>
/// A store for tests and testers that works like a real one, but for the money: it gives receipts, remembers over a restart what was bought and not
/// consumed, and can fail or keep a buyer waiting.
/// </summary>
/// <param name="ask">Asks a tester by the product's name how its purchase ends.</param>
public sealed class PracticeStore(Action<string, Action<PracticeStore.Answer>>? ask = null) : IStoreBilling
{
    const string Inventory = "practice_store";
    const int Paid = 0, Pending = 2, NotSold = 1;

    readonly List<string> receipts = [.. Json.Texts(Json.Parse(PlayerPrefsManager.GetString(Inventory) is { Length: > 0 } saved ? saved : "[]")) ?? []];

    public enum Answer { Sells, KeepsWaiting, Fails }

    /// <summary>How the next purchases end.</summary>
    public Answer Next { get; set; }

    /// <summary>What was bought and not consumed yet.</summary>
    public IReadOnlyList<StorePurchase> Unconsumed => [.. receipts.Select(Signed)];

    public News Supported { get; } = new();
    public News<string> NotSupported { get; } = new();
    public News<(IReadOnlyList<StorePurchase> Purchases, IReadOnlyList<IAPProduct> Products)> InventoryCame { get; } = new();
    public News<string> InventoryFailed { get; } = new();
    public News<StorePurchase> AwaitsVerification { get; } = new();
    public News<StorePurchase> Purchased { get; } = new();
    public News<(string Error, int Code)> PurchaseFailed { get; } = new();
    public News<StorePurchase> Consumed { get; } = new();
    public News<string> ConsumeFailed { get; } = new();

    public void Init(string publicKey) => wzTimer.SkipFrame(Supported.Tell);

    public void QueryInventory(IReadOnlyList<string> productIds) => wzTimer.SkipFrame(() => InventoryCame.Tell((
        Unconsumed,
        [.. productIds.Distinct().Select(id => new IAPProduct(id, "", GlobalConstants.ShopStrings.TestStorePrice, "", ""))])));

    public void Purchase(string productId)
    {
        if (ask == null)
            wzTimer.SkipFrame(() => Sell(productId));
        else
            ask(productId, answer =>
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
                ConsumeFailed.Tell($"nobody has bought {id}");
                continue;
            }
            receipts.Remove(consumed);
            Save();
            Consumed.Tell(Signed(consumed));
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
            PurchaseFailed.Tell(("the practice store was told to fail", NotSold));
            return;
        }
        receipts.Add(Json.Write(new JsonMap
        {
            ["orderId"] = Guid.NewGuid().ToString("N"),
            ["productId"] = productId,
            ["purchaseState"] = Next == Answer.KeepsWaiting ? Pending : Paid,
        }));
        Save();
        Purchased.Tell(Signed(receipts[^1]));
    }

    void Save()
    {
        PlayerPrefsManager.SetString(Inventory, Json.Write(receipts));
        PlayerPrefsManager.Save();
    }

    static StorePurchase Signed(string receipt) => new(receipt, CryptoUtils.GetMd5FromString(receipt));
}
