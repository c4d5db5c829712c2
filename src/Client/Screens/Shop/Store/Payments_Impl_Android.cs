/*
 * Passes purchases and price queries to the billing library and turns its events into calls on
 * Payments. A price query also brings the unconsumed receipts, so each answer first settles what
 * was paid but not yet consumed and then hands on the prices. Answers come through events, not
 * return values, so one waiting callback for purchases and one for prices is kept between call and
 * event. init has to run before the other calls, since it subscribes the handlers.
 */
namespace Vantorel;

/// <summary>
/// A store that takes money and gives receipts. What was paid stays in its inventory until the server has credited it, so that a purchase survives
/// whatever happens to this program.
/// </summary>
public sealed class Payments_Impl_Android(IStoreBilling billing) : Payments_Impl_Base
{
    const float SECONDS_BEFORE_RETRY = 3, TIME_SEC_TILL_INVENTORY_REQUEST = 2;

    /// <summary>
    /// Holds a single buyer: another purchase replaces the callback.
    /// </summary>
    PaymentCompletedCallback? purchased;
    Action<List<IAPProduct>?>? priced;

    public override bool GivesAway => false;

    /// <summary>
    /// The handlers are subscribed before Begin, so that nothing the library tells while it starts
    /// is missed. A failed start is tried once more after 3 seconds, and only that second success
    /// asks for prices from here.
    /// </summary>
    public override void init()
    {
        billing.Supported.Subscribe(() => wzLog.Debug(this, "Billing IS supported"));
        billing.NotSupported.Subscribe(data => wzLog.Warn(this, "Billing not supported: " + data));
        billing.AwaitsVerification.Subscribe(_ => wzLog.Internal(this, "A purchase awaits its verification"));
        billing.Purchased.Subscribe(TakePurchase);
        billing.PurchaseFailed.Subscribe(failure => TakeFailure(failure.Error, null));
        billing.InventoryCame.Subscribe(inventory => TakeInventory(inventory.Purchases, inventory.Products));
        billing.InventoryFailed.Subscribe(error => wzLog.Error(this, "Error quering inventory: " + error));
        billing.Consumed.Subscribe(purchase =>
        {
            wzLog.Internal(this, "Consuming of product succeded: " + purchase.ProductId);
            StatUtils.get.inAppPaymentConsumed(purchase.ProductId);
        });
        billing.ConsumeFailed.Subscribe(error => wzLog.Error(this, "Error consuming purchase: " + error));
        if (!Begin())
            wzTimer.Wait(SECONDS_BEFORE_RETRY, () =>
            {
                if (Begin())
                    Payments.get.requestPriceForItemsWithIapCodes();
            });
    }

    public override void requestPrices(IReadOnlyList<string> productsIdentifiers, Action<List<IAPProduct>?> on_complete)
    {
        priced = on_complete;
        billing.QueryInventory(productsIdentifiers);
    }

    /// <summary>
    /// On stage without real payments the billing library is never reached: the dummy reports
    /// success after a second, with no receipt to consume.
    /// </summary>
    public override void purchaseProduct(int code, string product_id, PaymentCompletedCallback on_complete)
    {
        // Rehearsals cost nothing, unless they are about paying.
        if (Feature.IsItStage() && !RulesContext.Client.Application.RealPaymentsOnStage)
        {
            Job.make(_purchaseProductDummy(on_complete));
            return;
        }
        purchased = on_complete;
        billing.Purchase(product_id);
    }

    public override void consumeProducts(IReadOnlyList<string> productIdentifiers)
    {
        wzLog.Debug(this, "Consuming products: " + string.Join(',', productIdentifiers));
        billing.Consume(productIdentifiers);
    }

    bool Begin()
    {
        try
        {
            billing.Init("");
            return true;
        }
        // Whatever a strange library throws, the game goes on without it.
        catch (Exception e)
        {
            wzLog.Error(e);
            return false;
        }
    }

    /// <summary>
    /// A receipt that is not paid yet goes to the buyer as a failure with its own text key, and
    /// nothing is credited for it.
    /// </summary>
    void TakePurchase(StorePurchase purchase)
    {
        wzLog.Debug(this, "_onPurchaseCompleted");
        if (!purchase.IsPaid)
        {
            TakeFailure("pending", "store_pending");
            return;
        }
        // Cleared before the call, so that a purchase started inside the callback keeps its own.
        var tell = purchased;
        purchased = null;
        tell?.Invoke(true, transaction: ToTransaction(purchase));
    }

    // It may have been paid all the same: the inventory will tell.
    void TakeFailure(string error, string? userError)
    {
        wzLog.Warn(this, "Purchase error: " + error);
        purchased?.Invoke(false, error, userError);
        // Two seconds later the price query brings the inventory too, and TakeInventory credits
        // any paid receipt it finds there.
        wzTimer.Wait(TIME_SEC_TILL_INVENTORY_REQUEST, Payments.get.requestPriceForItemsWithIapCodes);
    }

    void TakeInventory(IReadOnlyList<StorePurchase> purchases, IReadOnlyList<IAPProduct> products)
    {
        wzLog.Debug(this, $"Inventory query sucess, not consumed: {purchases.Count}");
        foreach (var purchase in purchases.Where(static one => one.IsPaid))
        {
            // The session's last payment already bears this order's id, so the receipt is only
            // consumed; crediting it again would pay out twice. For any other id the item is
            // looked up by its product and sent to the server.
            if (purchase.OrderId == LibModel.Instance.Session.LastPaymentTransactionId)
            {
                consumeProducts([purchase.ProductId]);
                continue;
            }
            StatUtils.get.inAppPaymentOldConsumeFound(purchase.ProductId);
            Payments.get.onItemPurchased(Payments.get.getItemCodeByIapCode(purchase.ProductId), ToTransaction(purchase));
        }
        // Prices are told after the receipts are dealt with. An inventory that comes with no
        // request waiting still settles receipts, but its products go nowhere.
        var tell = priced;
        priced = null;
        tell?.Invoke([.. products]);
    }

    /// <summary>
    /// Signature and JSON travel together and unaltered, because a signature fits only the exact
    /// text that was signed.
    /// </summary>
    static PurchaseTransaction ToTransaction(StorePurchase purchase) => new(
        PurchaseTransactionType.ANDROID, new() { ["signature"] = purchase.Signature, ["original_json"] = purchase.OriginalJson }, purchase.ProductId);
}
