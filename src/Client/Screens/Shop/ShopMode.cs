namespace Vantorel;

/// <summary>The shelf at which the shop opens.</summary>
public enum ShopMode
{
    none = 0,
    minerals = 1,
    redmin = 2,
    coins = 3,
}
