/*
 * Names the commands of the shop, the stores and the gifts, and hands their arguments to
 * ActionBase as parameters. Purchases derived from SpendingAction also say what the statistics
 * learn: its Execute reports currency, price, item and count before a real run, unless the price
 * is 0. That price comes from the last dry run, so a dry run has to come first. Properties such as
 * TechsGenerated read the changes of a run, while Amount and SpiceNeeded read parameters.
 * Purchases for money pass through StorePurchaseAction, which adds the transaction and the test
 * marks.
 */
using Sections = Vantorel.GlobalConstants.WorldSections;

namespace Vantorel;

// The offers of the day.

public sealed class VorrakGenerateShopTechsAction(RulesContext rules) : ActionBase(rules, "vx_generate_shop_techs")
{
    /// <summary>The cards that the last dry run would offer.</summary>
    public List<int> TechsGenerated =>
        [.. (DryChanges ?? []).Where(change => change is { Class: Sections.VorrakTechsShop, Name: "code" }).Select(change => change.Value)];
}

public sealed class VorrakGenerateShopPacksAction(RulesContext rules) : ActionBase(rules, "vx_generate_shop_packs");

public sealed class VorrakBuyTechAction(RulesContext rules, int techId, int buyCount)
    : SpendingAction(rules, "vx_buy_tech", SpendType.buy_tech, ("tech_id", techId), ("buy_count", buyCount))
{
    /// <summary>
    /// Currency and Price are overridden together, because the base class would otherwise report
    /// redmin and RedminsNeeded.
    /// </summary>
    protected override ResourceType Currency => ResourceType.minerals;
    protected override int Price => MineralsNeeded;
    protected override int Item => techId;
    protected override int Count => buyCount;
}

/// <param name="packId">The place in the shop that offers the crate.</param>
public sealed class VorrakBuyPackAction(RulesContext rules, string packId) : SpendingAction(rules, "vx_buy_pack", SpendType.buy_pack, ("pack_id", packId))
{
    // Some crates cost nothing.
    protected override int Price => ResourceDiff("redmin", dry: true) == 0 ? 0 : RedminsNeeded;
    /// <summary>
    /// The parameter holds only the place, so the crate's code is looked up there. SpendingAction
    /// reports before it executes, so the purchase has not yet changed that place.
    /// </summary>
    protected override int Item => Rules.Model.GetFromOurWorldNoDry(Sections.VorrakPacksShop, packId, "code");
}

public sealed class VorrakBuyNewCardOfferAction(RulesContext rules, int cardCode)
    : SpendingAction(rules, "buy_new_card_offer", SpendType.buy_new_card_offer, ("card", cardCode))
{
    protected override int Item => cardCode;
}

/// <summary>Buys a special offer that costs a currency of the game.</summary>
public sealed class VorrakBuySpecialOfferNotIAPAction(RulesContext rules, int itemCode)
    : ActionBase(rules, "buy_special_offer_not_iap", ("item_code", itemCode));

// Currencies for the premium one: a bundle of the shop, or just what is missing.

public sealed class VorrakBuyCoinsAction(RulesContext rules, int itemId) : SpendingAction(rules, "vx_buy_coins", SpendType.buy_coins_shop, ("id", itemId))
{
    // The statistics know these purchases by what was bought.
    protected override ResourceType Currency => ResourceType.coins;
    /// <summary>
    /// Price stays the inherited RedminsNeeded, so the report pairs the name of the coins with an
    /// amount of redmins.
    /// </summary>
    protected override int Item => itemId;
}

public sealed class VorrakBuyCoinsAnyAction(RulesContext rules, int amount) : SpendingAction(rules, "vx_buy_coins_any", SpendType.buy_coins, ("amount", amount))
{
    /// <summary>
    /// Reads the parameter instead of the constructor's argument, so a value written there later is
    /// what callers and Count see.
    /// </summary>
    public int Amount => Parameters.Get("amount", 0);
    protected override ResourceType Currency => ResourceType.coins;
    protected override int Count => Amount;
}

public sealed class VorrakBuyMineralsAction(RulesContext rules, int itemId)
    : SpendingAction(rules, "vx_buy_minerals", SpendType.buy_minerals_shop, ("id", itemId))
{
    protected override int Item => itemId;
}

public sealed class VorrakBuyMineralsAnyAction(RulesContext rules, int amount)
    : SpendingAction(rules, "vx_buy_minerals_any", SpendType.buy_minerals, ("amount", amount))
{
    public int Amount => Parameters.Get("amount", 0);
    protected override int Count => Amount;
}

/// <summary>The rules write the amount and the price into it.</summary>
public sealed class BuyResourceAction(RulesContext rules, int item_code) : ActionBase(rules, "buy_resource", ("item_code", item_code))
{
    public int Amount => Parameters.Get("amount", 0);
    /// <summary>
    /// Without a written price this gives 1 and not 0, so a missing price does not look like a free
    /// offer.
    /// </summary>
    public int SpiceNeeded => Parameters.Get("spice_needed", 1);
}

/// <summary>
/// The resource travels as the name of its enum member, so renaming a member of ResourceType
/// changes what is sent.
/// </summary>
public sealed class BuyResourceForSpiceAction(RulesContext rules, ResourceType resource, int amount)
    : ActionBase(rules, "buy_resource_for_spice", ("resource", $"{resource}"), ("amount", amount))
{
    public ResourceType Resource => resource;
    public int Amount => Parameters.Get("amount", 0);
    public int SpiceNeeded => Parameters.Get("spice_needed", 1);
}

// What a store has sold for money.

public abstract class StorePurchaseAction : ActionBase
{
    // The transaction is copied: the store's record may change before the command leaves.
    protected StorePurchaseAction(RulesContext rules, string name, int item_code, object? transaction,
        params ReadOnlySpan<(string, object?)> first) : base(rules, name, first)
    {
        // The mark is left out when it does not apply, and never sent as false. The same holds for
        // "sandbox".
        if (rules.Application.TestNoConsume)
            AddParameter("test_no_consume", true);
        AddParameter("item_code", item_code);
        AddParameter("transaction", Json.Parse(Json.Write(transaction)));
        MarkSandbox(this);
    }

    /// <summary>
    /// Static and internal, so that InitSteamTransactionAction can use it without deriving from
    /// this class, whose constructor demands a transaction.
    /// </summary>
    internal static void MarkSandbox(ActionBase purchase)
    {
        if (purchase.Rules.Application.RealPaymentsOnStage)
            purchase.AddParameter("sandbox", true);
    }
}

/// <summary>
/// IsGetEpic looks at the real changes once there are some to look at, and at the dry ones only
/// while Changes is null. An empty list of real changes therefore gives false, whatever the dry run
/// had offered.
/// </summary>
public sealed class VorrakBuyRedminAction(RulesContext rules, int item_code, object? transaction)
    : StorePurchaseAction(rules, "vx_buy_redmin", item_code, transaction)
{
    /// <summary>Whether an epic card is offered because of it.</summary>
    public bool IsGetEpic => (Changes ?? DryChanges)?.Exists(change => change is { Class: "new_card_offers", Object: "epic_card_offer" }) ?? false;
}

/// <summary>
/// The subscription check comes from the configuration and goes in through the base constructor,
/// ahead of the item and the transaction.
/// </summary>
public sealed class BuySpiceAction(RulesContext rules, int item_code, object? transaction)
    : StorePurchaseAction(rules, "buy_spice", item_code, transaction, ("check_subscriptions", rules.Config.Constants.check_subscriptions))
{
    public int SpiceAmount => Parameters.Get("spice_amount", 1);
    public int Bonus => Parameters.Get("_bonus", 0);
}

public sealed class BuySpiceSaveStateAction(RulesContext rules, int item_code) : ActionBase(rules, "buy_spice_save_state", ("item_code", item_code));

public sealed class InitSteamTransactionAction : ActionBase
{
    public InitSteamTransactionAction(RulesContext rules, int code) : base(rules, "init_steam_txn", ("item_code", code)) =>
        StorePurchaseAction.MarkSandbox(this);
}

// Gifts.

public sealed class CheckCouponAction(RulesContext rules, string coupon) : ActionBase(rules, "promo_coupon_use", ("coupon", coupon));
public sealed class VorrakClaimLessonReward(RulesContext rules, int lessonId) : ActionBase(rules, "claim_lesson_reward", ("lesson_id", lessonId));

public sealed class GetVideoReward(RulesContext rules) : ActionBase(rules, "get_video_reward")
{
    /// <summary>
    /// The gain is the difference that the dry run made, so it can be shown before the command runs
    /// for real.
    /// </summary>
    public CostValueType SpiceReward => new(DiffInPath("user", "stats", "redmin", dry: true), ResourceType.redmin);
}

public sealed class AddTamsolAdsReward(RulesContext rules, int reward) : ActionBase(rules, "add_tamsol_ads_spice", ("reward", reward));

public sealed class GetTamsolAdsReward(RulesContext rules) : ActionBase(rules, "get_tamsol_ads_spice")
{
    /// <summary>
    /// Looks under "resources", where GetVideoReward looks under "stats"; the two paths are not
    /// interchangeable.
    /// </summary>
    public CostValueType SpiceReward => new(DiffInPath("user", "resources", "redmin", dry: true), ResourceType.redmin);
}
