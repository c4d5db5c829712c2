namespace Vantorel;

public sealed class VorrakActivateDeckAction(RulesContext rules, int deckPreset) : ActionBase(rules, "vx_activate_deck", ("deck_preset", deckPreset));

/// <summary>Puts a card at a position of a deck; card 0 empties the position.</summary>
public sealed class VorrakAddToDeckAction(RulesContext rules, int deckPreset, string indexInDeck, int techId)
    : ActionBase(rules, "vx_add_to_deck", ("deck_preset", deckPreset), ("index_in_deck", indexInDeck), ("tech_id", techId));

/// <summary>Copies a deck into a preset: another preset's, or the given one.</summary>
/// <param name="techsToCopyFrom">Cards by their positions.</param>
public sealed class VorrakCopyDeckAction(RulesContext rules, int deckPresetFrom, int deckPresetTo, JsonMap? techsToCopyFrom = null)
    : ActionBase(rules, "vx_copy_deck", ("deck_to", deckPresetTo),
        techsToCopyFrom == null ? ("deck_from", deckPresetFrom) : ("techs_to_copy", techsToCopyFrom));

public sealed class VorrakUpgradeTechAction(RulesContext rules, int techId)
    : SpendingAction(rules, "vx_upgrade_tech", SpendType.upgrade_tech, ("tech_id", techId))
{
    protected override ResourceType Currency => ResourceType.minerals;

    protected override int Price => MineralsNeeded;

    protected override int Item => techId;
}

/// <summary>Leaves what the rules know of a card's actor at a level under "result".</summary>
public sealed class VorrakGetTechDataAction(RulesContext rules, int techCode, int level)
    : ActionBase(rules, "vx_get_tech_data", ("tech_id", techCode), ("level", level));

/// <summary>The player looks at a card, which is no longer new from then on.</summary>
public sealed class VorrakGetCardDataAction(RulesContext rules, int cardCode, int level)
    : ActionBase(rules, "vx_get_card_data", ("card_id", cardCode), ("level", level));
