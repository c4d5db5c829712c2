namespace Vantorel;

/// <summary>Buys premium currency in the store, one purchase at a time. Screens follow it by its three news.</summary>
public static class BuyRedminHelper
{
    /// <summary>A purchase has begun.</summary>
    public static News BeforePurchaseEvent { get; } = new();

    /// <summary>It is over: whether it worked, what went wrong, a code that the player's language knows, and what the player has got.</summary>
    public static News<(bool Success, string Error, string UserErrorCode, Changes? Credited)> AfterPurchaseEvent { get; } = new();

    /// <summary>A purchase was refused before it began.</summary>
    public static News ErrorPurchaseEvent { get; } = new();

    /// <summary>The item that is being bought; -1 for none.</summary>
    public static int CurrentObjectCode { get => Payments.get.CurrentObjectCode; private set => Payments.get.CurrentObjectCode = value; }

    /// <param name="code">An item of the store, such as a Glint pack.</param>
    public static void BuyRedmin(int code)
    {
        if (CurrentObjectCode != Payments.NoObject)
        {
            wzLog.Warn(nameof(BuyRedminHelper), $"Already purchasing another item: {CurrentObjectCode}");
            ErrorPurchaseEvent.Tell();
            return;
        }
        if (ProductOf(code) is not { } product)
        {
            wzLog.Error(nameof(BuyRedminHelper), $"Item {code} do not have key {Payments.IapItemCodeField}!");
            ErrorPurchaseEvent.Tell();
            return;
        }
        CurrentObjectCode = code;
        BeforePurchaseEvent.Tell();
        StatUtils.get.inAppPaymentStarted(product);
        StatUtils.get.sendIAPPredict(product);
        Payments.get.purchaseProduct(code, product, _onItemPurchased);
    }

    /// <summary>The store's answer.</summary>
    static void _onItemPurchased(bool success, string error, string? user_error_code, PurchaseTransaction? transaction)
    {
        var code = CurrentObjectCode;
        CurrentObjectCode = Payments.NoObject;
        Changes? credited = null;
        if (!success)
        {
            wzLog.Warn(nameof(BuyRedminHelper), "Error purchasing item");
            StatUtils.get.inAppPaymentError(ProductOf(code) ?? "unknown", error);
        }
        else if (transaction == null)
            wzLog.Error(nameof(BuyRedminHelper), $"Transaction is null! error: {error}, user_error_code: {user_error_code}, _current_object_code: {code}");
        else if ((credited = Credit(code, transaction)) == null)
            // What was really paid waits in the store, and is credited as soon as it can be.
            user_error_code = transaction.type == PurchaseTransactionType.DUMMY ? "test_store_offer_ended" : "store_pending";
        AfterPurchaseEvent.Tell((credited != null, error, user_error_code ?? "", credited));
        // When the screen that asked has gone, nothing flies.
        App.get.GetCurrentMapView()?.ResourcesTool?.CatchUp();
    }

    /// <summary>Returns what the player has got; null when it was nothing.</summary>
    static Changes? Credit(int code, PurchaseTransaction transaction)
    {
        wzLog.Internal(nameof(BuyRedminHelper), $"Creating purchase transaction with transaction_data type: {transaction.type}");
        // A store may also answer long after the game has given up.
        if (code < 1 && transaction.store_object_code != "")
            code = Payments.get.getItemCodeByIapCode(transaction.store_object_code);
        if (code < 1)
        {
            wzLog.Error(nameof(BuyRedminHelper), $"Can't process with unknown product code: {code} for transaction code: {transaction.store_object_code}");
            return null;
        }
        // Screens let it fly to the bar, which counts it when it lands.
        using (BarHold.Now())
        {
            var purchase = Payments.get.onItemPurchased(code, transaction);
            LibProcessor.Instance.ProcessRequests(true);
            return purchase?.Changes;
        }
    }

    /// <summary>The store's product that the item stands for; null for none.</summary>
    static string? ProductOf(int code)
    {
        var product = RulesContext.Client.Config.GetVorrakRedminItem(StringUtils.TextForm(code))?.Get(Payments.IapItemCodeField, "");
        return product == "" ? null : product;
    }
}
