namespace Vantorel;

/// <summary>
/// Looks at what a store says that it has sold, before the rules credit it. The test store charges nothing and gives no receipts; the practice store of
/// testers works like a real one, so each of its receipts counts once, whoever shows it.
/// </summary>
sealed class StorePurchases(Store store, Config config, ServerSettings settings)
{
    public const string Command = "vx_buy_redmin";

    const string TestStore = "DUMMY", PracticeStore = "ANDROID";
    const int Paid = 0;

    static readonly Refusal NothingSold = new("the store has sold nothing"),
        NotPaid = new("not paid", InGoodFaith: true),
        PaidBefore = new("the receipt was credited before", InGoodFaith: true),
        Closed = new("the test store is closed", InGoodFaith: true, Message: "test_store_closed");

    public ServerCommand ToCommand() => new()
    {
        Parameters = new() { ["item_code"] = "int", ["transaction"] = "receipt" },
        Do = Check,
        Tell = call =>
        {
            if (ReceiptOf(call.Parameters) is { } receipt)
                LetConsume(call, receipt);
        },
    };

    /// <summary>What the store's products cost; a closed store says so in place of that.</summary>
    public JsonMap Prices()
    {
        var prices = new JsonMap();
        foreach (var (code, item) in config.Value<JsonMap>("vorrak_spice") ?? [])
            if (item is JsonMap map && map.Get("IapItemCode", "") != "")
                prices[code] = GlobalConstants.ShopStrings.TestStorePrice;
        return settings.TestStoreIsOpen ? new() { ["result"] = prices, ["error"] = "" } : new() { ["result"] = new JsonMap(), ["error"] = Closed.Message };
    }

    Refusal? Check(CommandCall call)
    {
        var kind = call.Parameters.Map("transaction")?.Get("type", "");
        if (kind == TestStore)
            return settings.TestStoreIsOpen ? null : Closed;
        if (!settings.ForTesters || ReceiptOf(call.Parameters) is not { } receipt
            || config.GetVorrakRedminItem($"{call.Parameters.Get("item_code", 0)}")?.Get("IapItemCode", "") != receipt.Product)
            return NothingSold;
        if (receipt.State != Paid)
            return NotPaid;
        if (store.Find("SELECT 1 FROM receipts WHERE id = $0", _ => true, receipt.Id))
        {
            // The store goes on offering it until it is consumed.
            LetConsume(call, receipt);
            return PaidBefore;
        }
        store.Write("INSERT INTO receipts VALUES ($0, $1)", receipt.Id, call.Account.Id);
        return null;
    }

    static void LetConsume(CommandCall call, Receipt receipt)
    {
        var answer = call.Answer;
        answer.products_to_consume = [.. answer.products_to_consume ?? [], receipt.Product];
        answer.ingame_id_products_to_consume = [.. answer.ingame_id_products_to_consume ?? [], $"{call.Parameters.Get("item_code", 0)}"];
        answer.last_transaction_id = receipt.Id;
    }

    // The names are those of the store's own receipts.
    static Receipt? ReceiptOf(JsonMap parameters)
    {
        if (parameters.Map("transaction") is not { } transaction || transaction.Get("type", "") != PracticeStore
            || transaction.Map("transaction_data")?.Get("original_json", "") is not { Length: > 0 } text)
            return null;
        var map = Json.ParseMap(text);
        return map.Get("orderId", "") is not "" and var id ? new(id, map.Get("productId", ""), map.Get("purchaseState", Paid)) : null;
    }

    sealed record Receipt(string Id, string Product, int State);
}
