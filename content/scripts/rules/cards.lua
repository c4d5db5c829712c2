-- The player's cards: how many there are of each, and their levels.

cards = {}

local LAST_STEP = 17

local ladders -- the record of each level, by rarity and level

local function record_of(code, level)
    if not ladders then
        ladders = {}
        for _, record in pairs(global_config.vorrak_rarities) do
            ladders[record.Name] = ladders[record.Name] or {}
            ladders[record.Name][record.Level] = record
        end
    end
    return ladders[global_config.vorrak_cards[code].Rarity][level]
end

function cards.is_found(code)
    return model_get("vx_techs", tostring(code), "level") > 0
end

-- Somebody who joins in that arena or an earlier one, and whom the player has not met yet. The Captain's parts are nobody.
function cards.is_newcomer(code, arena)
    local card = global_config.vorrak_cards[code]
    return not card.slot and not card.NotInUse and card.UnlockArena <= arena and not cards.is_found(code) and not crates.is_in_parcel(code)
end

-- How many more of a card lead anywhere; none once it can reach its last level.
function cards.usable(code)
    local level = math.max(1, model_get("vx_techs", code, "level"))
    local needed = -model_get("vx_techs", code, "count")
    while record_of(code, level).UpgradeMaterialCount do
        needed = needed + record_of(code, level).UpgradeMaterialCount
        level = level + 1
    end
    return math.max(0, needed)
end

-- How many cards the player has found. The Captain's parts don't count.
function cards.found()
    local count = 0
    for code, card in pairs(global_config.vorrak_cards) do
        if not card.slot and cards.is_found(code) then
            count = count + 1
        end
    end
    return count
end

-- How many there are to find.
function cards.in_game()
    local count = 0
    for _, card in pairs(global_config.vorrak_cards) do
        if not card.slot and not card.NotInUse then
            count = count + 1
        end
    end
    return count
end

-- How often cards and parts were raised, or parts alone.
function cards.raised(only_parts)
    local count = 0
    for code, card in pairs(global_config.vorrak_cards) do
        if card.slot or not only_parts then
            count = count + math.max(0, model_get("vx_techs", code, "level") - 1)
        end
    end
    return count
end

function cards.add(code, count, at)
    model_set("vx_techs", code, "count", model_get("vx_techs", code, "count") + count)
    model_set("vx_techs", code, "at", at)
    if not cards.is_found(code) then
        model_set("vx_techs", code, "level", 1)
    end
end

function upgrade_card(_, cmd)
    local code = tostring(cmd.tech_id)
    if not cards.is_found(code) then
        return { code = "not enough techs", expected = 1, have = 0 }
    end
    local level, count = model_get("vx_techs", code, "level"), model_get("vx_techs", code, "count")
    local step = record_of(code, level)
    if not step.UpgradeCost then
        return { code = "tech is already maxed" }
    end
    if count < step.UpgradeMaterialCount then
        return { code = "not enough techs", expected = step.UpgradeMaterialCount, have = count }
    end
    local refusal = player.pay("minerals", step.UpgradeCost)
    if refusal then
        return refusal
    end
    model_set("vx_techs", code, "count", count - step.UpgradeMaterialCount)
    model_set("vx_techs", code, "level", level + 1)
    model_set("vx_techs", code, "seen", 1)
    player.add_miles(step.UpgradeExp)
end

-- Screens announce a card as new until the player has looked at it.
function look_at_card(_, cmd)
    if cards.is_found(cmd.card_id) then
        model_set("vx_techs", tostring(cmd.card_id), "seen", 1)
    end
end

-- For testers.
function give_card(_, cmd)
    cards.add(tostring(cmd.tech_id), cmd.buy_count, cmd.at)
end

-- What battles know of an actor, for screens.
function actor_data(_, cmd)
    local data = get_actor_data(cmd.tech_id, math.min(cmd.level, LAST_STEP))
    data.no_err_copy_to_cmd = true
    return data
end
