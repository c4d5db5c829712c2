/*
 * Ties a crystal price to the player's count of that kind, so the checks of Cost work for crystals
 * too.
 */
namespace Vantorel;

/// <summary>An amount of one kind of crystal.</summary>
public sealed class CrystalCost(int value, CrystalType type) : Cost(value)
{
    public CrystalType Type { get; } = type;

    public override Enum GetCostTypeValue() => Type;

    public override bool Enough(RulesContext rules) => GetUserResourceCount(rules, Type) >= Value;

    /// <summary>
    /// Kinds from none upwards give -1, so even a price of 0 is unmet.
    /// </summary>
    public static int GetUserResourceCount(RulesContext rules, CrystalType type) =>
        type < CrystalType.none ? rules.User.GetCrystals(type) : CostValueType.NotCounted;
}
