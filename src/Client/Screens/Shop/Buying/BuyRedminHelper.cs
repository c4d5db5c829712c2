namespace Vantorel;

/// <summary>Buys premium currency for real money. No store is connected, so nothing of this happens yet.</summary>
public static class BuyRedminHelper
{
    /// <summary>A purchase has begun.</summary>
    public static Action? BeforePurchaseEvent;

    /// <summary>The store has answered: whether it worked, what went wrong, and a code that the player's language knows.</summary>
    public static Action<bool, string, string>? AfterPurchaseEvent;

    /// <summary>A purchase was refused before it began.</summary>
    public static Action? ErrorPurchaseEvent;
}
