namespace Vantorel;

/// <summary>An amount of one resource.</summary>
public sealed class CostValueType(int value, ResourceType type, int lootValue = 0) : Cost(value, lootValue)
{
    /// <summary>What the player holds of a resource that nobody counts.</summary>
    internal const int NotCounted = -1;

    public ResourceType Type { get; } = type;

    public override Enum GetCostTypeValue() => Type;

    public override bool Enough(RulesContext rules) => EnoughResources(rules, Type, Value);

    public static bool EnoughResources(RulesContext rules, ResourceType type, int value) => GetUserResourceCount(rules, type) >= value;

    public static int GetUserResourceCount(RulesContext rules, ResourceType type) => type switch
    {
        ResourceType.minerals => rules.Model.VorrakMinerals,
        ResourceType.redmin => rules.Model.VorrakRedmin,
        ResourceType.coins => rules.Model.VorrakCoins,
        _ => NotCounted,
    };

    /// <summary>The amount with its icon, for labels. What the player lacks has another colour, but for the premium currency: that can be bought.</summary>
    public string GetCostTag(RulesContext rules, bool grayscale, bool doNotCheckResource)
    {
        var amount = rules.Application.ToDigitNumber(Value);
        if (Type != ResourceType.redmin && !grayscale && !doNotCheckResource && !Enough(rules))
            amount = $"#O{amount}##";
        var icon = Type is ResourceType.minerals or ResourceType.redmin or ResourceType.coins ? $"<sprite={Type}>" : "";
        return amount + TextHelper.NonBreakingSpace + icon;
    }

    public override string ToString() => $"[CostValueType: Value={Value}, Type={Type}]";
}
