namespace Vantorel;

/// <summary>What a store tells of one of its products.</summary>
public sealed record IAPProduct(string productId, string title, string price, string description, string currencyCode)
{
    /// <summary>The price with its currency, where the store writes both.</summary>
    public string formattedPrice { get; init; } = "";

    public string uniformProductId() => productId;

    public string formatedPriceOrPrice() => formattedPrice != "" ? formattedPrice : price;

    public override string ToString() =>
        $"[IAPProduct[: productId: {productId}, title: {title}, price: {price}, description: {description}, priceCurrencyCode: {currencyCode}]";
}
