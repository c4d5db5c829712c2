namespace Vantorel;

/// <summary>What the player spent a currency on.</summary>
public enum SpendType
{
    upgrade_tech = 0,
    buy_minerals = 1,
    buy_tech = 2,
    buy_minerals_shop = 3,
    buy_pack = 4,
    open_pack_now = 5,
    buy_new_card_offer = 6,
    buy_coins = 7,
    buy_coins_shop = 8,
}

/// <summary>A command that costs a currency, which the statistics learn when it runs for real. The price is that of the last dry run.</summary>
public abstract class SpendingAction(RulesContext rules, string actionName, SpendType type, params ReadOnlySpan<(string Key, object? Value)> parameters)
    : ActionBase(rules, actionName, parameters)
{
    protected virtual ResourceType Currency => ResourceType.redmin;

    protected virtual int Price => RedminsNeeded;

    /// <summary>What was bought: an item's code or number.</summary>
    protected virtual int Item => 0;

    protected virtual int Count => 1;

    public override string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld)
    {
        if (!dry && Price != 0)
            Rules.Statistics.statSpendVirtualCurrency($"{Currency}", Price, type, Item, Count);
        return base.Execute(dry, sendAndCommit, doNotLogGets, clearDryWorld);
    }
}
