namespace Vantorel;

/// <summary>What a store says that it has sold. The server looks at it and believes nothing else.</summary>
/// <param name="store_object_code">The store's product; the test store names none.</param>
public sealed record PurchaseTransaction(PurchaseTransactionType type, JsonMap transaction_data, string store_object_code)
{
    public JsonMap ToMap() => new() { ["type"] = $"{type}", ["transaction_data"] = transaction_data, ["store_object_code"] = store_object_code };
}

/// <summary>The stores that the server knows, by its names for them.</summary>
public enum PurchaseTransactionType
{
    ANDROID = 0,
    IOS = 1,
    WEB_FACEBOOK = 2,
    DUMMY = 3,
    AMAZON = 4,
    WIN_PHONE = 5,
    SAMSUNG = 6,
    TSTORE = 7,
    STEAM = 8,
    BREVANTA = 9,
    MAC_APPSTORE = 10,
}

/// <summary>Hears how a purchase has ended.</summary>
/// <param name="custom_user_error_message">The key of a text for the player; null leaves it to the shop.</param>
public delegate void PaymentCompletedCallback(
    bool success, string error_message = "", string? custom_user_error_message = null, PurchaseTransaction? transaction = null);
