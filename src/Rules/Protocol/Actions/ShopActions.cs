namespace Vantorel;

// The offers of the day.

public sealed class VorrakGenerateShopTechsAction(RulesContext rules) : ActionBase(rules, "vx_generate_shop_techs");
public sealed class VorrakGenerateShopPacksAction(RulesContext rules) : ActionBase(rules, "vx_generate_shop_packs");
public sealed class VorrakBuyTechAction(RulesContext rules, int techId, int buyCount) : ActionBase(rules, "vx_buy_tech", ("tech_id", techId), ("buy_count", buyCount));

/// <param name="packId">The place in the shop that offers the crate.</param>
public sealed class VorrakBuyPackAction(RulesContext rules, string packId) : ActionBase(rules, "vx_buy_pack", ("pack_id", packId));

public sealed class VorrakBuyNewCardOfferAction(RulesContext rules, int cardCode) : ActionBase(rules, "buy_new_card_offer", ("card", cardCode));

/// <summary>Buys a special offer that costs a currency of the game.</summary>
public sealed class VorrakBuySpecialOfferNotIAPAction(RulesContext rules, int itemCode) : ActionBase(rules, "buy_special_offer_not_iap", ("item_code", itemCode));

// Currencies for the premium one: a bundle of the shop, or just what is missing.

public sealed class VorrakBuyCoinsAction(RulesContext rules, int itemId) : ActionBase(rules, "vx_buy_coins", ("id", itemId));
public sealed class VorrakBuyCoinsAnyAction(RulesContext rules, int amount) : ActionBase(rules, "vx_buy_coins_any", ("amount", amount));
public sealed class VorrakBuyMineralsAction(RulesContext rules, int itemId) : ActionBase(rules, "vx_buy_minerals", ("id", itemId));
public sealed class VorrakBuyMineralsAnyAction(RulesContext rules, int amount) : ActionBase(rules, "vx_buy_minerals_any", ("amount", amount));
public sealed class BuyResourceAction(RulesContext rules, int item_code) : ActionBase(rules, "buy_resource", ("item_code", item_code));

public sealed class BuyResourceForSpiceAction(RulesContext rules, ResourceType resource, int amount)
    : ActionBase(rules, "buy_resource_for_spice", ("resource", $"{resource}"), ("amount", amount));

// What a store has sold for money. The transaction is copied: the store's record may change before the command leaves.

public sealed class VorrakBuyRedminAction(RulesContext rules, int item_code, object? transaction)
    : ActionBase(rules, "vx_buy_redmin", ("item_code", item_code), ("transaction", Json.Parse(Json.Write(transaction))));

public sealed class BuySpiceAction(RulesContext rules, int item_code, object? transaction)
    : ActionBase(rules, "buy_spice", ("check_subscriptions", rules.Config.Constants.check_subscriptions), ("item_code", item_code), ("transaction", Json.Parse(Json.Write(transaction))));

public sealed class BuySpiceSaveStateAction(RulesContext rules, int item_code) : ActionBase(rules, "buy_spice_save_state", ("item_code", item_code));
public sealed class InitSteamTransactionAction(RulesContext rules, int code) : ActionBase(rules, "init_steam_txn", ("item_code", code));

// Gifts.

public sealed class CheckCouponAction(RulesContext rules, string coupon) : ActionBase(rules, "promo_coupon_use", ("coupon", coupon));
public sealed class VorrakClaimLessonReward(RulesContext rules, int lessonId) : ActionBase(rules, "claim_lesson_reward", ("lesson_id", lessonId));
public sealed class GetVideoReward(RulesContext rules) : ActionBase(rules, "get_video_reward");
public sealed class GetTamsolAdsReward(RulesContext rules) : ActionBase(rules, "get_tamsol_ads_spice");
