namespace Vantorel;

/// <summary>A price, a reward or a requirement.</summary>
public class Cost(int value, int lootValue = 0)
{
    public int Value { get; } = value;

    /// <summary>A second amount that some rewards carry.</summary>
    public int LootValue { get; } = lootValue;

    /// <summary>What it is an amount of: a <see cref="ResourceType"/> or a <see cref="CrystalType"/>; null for a cost of no certain kind.</summary>
    public virtual Enum? GetCostTypeValue() => null;

    /// <summary>Whether the player has that much. A cost of no certain kind is always met.</summary>
    public virtual bool Enough(RulesContext rules) => true;
}
