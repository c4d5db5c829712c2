namespace Vantorel;

/// <summary>What a player pays with. The names are those of the world's values.</summary>
public enum ResourceType
{
    none = 0,
    minerals = 3,

    /// <summary>The premium currency.</summary>
    redmin = 4,

    currency = 5,
    coins = 30,
}
