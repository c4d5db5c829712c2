namespace Vantorel;

// For testers. The server refuses them for everybody else.

public sealed class VorrakBuyTechTestAction(RulesContext rules, int techId, int buyCount)
    : ActionBase(rules, "vx_buy_tech_test", ("tech_id", techId), ("buy_count", buyCount));
public sealed class VorrakResetShopTimersAction(RulesContext rules) : ActionBase(rules, "vx_reset_shop_timers");
public sealed class ResetDonateRequest(RulesContext rules) : ActionBase(rules, "reset_donate_request");
public sealed class SpecialOfferTestAction(RulesContext rules, int test_id, bool test_offer, int offerType)
    : ActionBase(rules, "generate_special_offer_test", ("test_offer", test_offer), ("test_offer_type", offerType), ("test_id", test_id));
public sealed class BetaResetAccount(RulesContext rules) : ActionBase(rules, "beta_reset_account");
public sealed class BetaTransferAccountFromProd(RulesContext rules) : ActionBase(rules, "beta_transfer_account_from_prod");

/// <summary>A command that no configuration knows, to see what an error does.</summary>
public sealed class ProducedErrorAction(RulesContext rules) : ActionBase(rules, "__this_action_produce_error");
