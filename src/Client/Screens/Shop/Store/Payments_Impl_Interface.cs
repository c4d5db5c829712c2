namespace Vantorel;

/// <summary>One store behind the shop.</summary>
public interface Payments_Impl_Interface
{
    /// <summary>
    /// Whether it charges nothing. What it has is then nothing to win a player for: no screen points at it, and before the first Glints it asks whether
    /// he really wants to skip ahead.
    /// </summary>
    bool GivesAway { get; }

    void init();

    /// <param name="on_complete">Gets the products that the store knows; null when it has no answer.</param>
    void requestPrices(IReadOnlyList<string> productsIdentifiers, Action<List<IAPProduct>?> on_complete);

    /// <param name="code">The game's own code for what is bought.</param>
    void purchaseProduct(int code, string product_id, PaymentCompletedCallback on_complete);

    /// <summary>The server has credited these: the store may sell them to the player again.</summary>
    void consumeProducts(IReadOnlyList<string> productIdentifiers);
}
