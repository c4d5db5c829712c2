-- The shop: the offers of the day, and currencies for Glints (config/rules/shop.json).

local TOO_EARLY = { code = "too_early_to_finish" }

-- New faces come one at a time, see below. Legendary ones have no other place here.
local function is_offered(code, card, rarity, arena)
    return card.Rarity == rarity and not card.slot and not card.NotInUse and card.UnlockArena <= arena and cards.usable(code) > 0
        and (cards.is_found(code) or rarity == "Legendary")
end

-- A card of the active deck, if it has one that can still rise.
local function take_from_deck(pool, roll)
    local places = {}
    for i, code in ipairs(pool) do
        if decks.is_active(tonumber(code)) then
            table.insert(places, i)
        end
    end
    return #places > 0 and table.remove(pool, places[roll(1, #places)]) or nil
end

-- Of those whom the player has not met, one is on the shelf each day. Rarer ones wait until no others are left.
local function newcomer_of_day(arena, roll)
    for _, rarity in ipairs({ "Common", "Rare", "Epic" }) do
        local found = {}
        for code, card in pairs(global_config.vorrak_cards) do
            if card.Rarity == rarity and cards.is_newcomer(code, arena) then
                table.insert(found, code)
            end
        end
        if #found > 0 then
            return found[roll(1, #found)]
        end
    end
end

-- The first card of each rarity is one that the player needs, the last one may be somebody new.
local function offer_cards(rarity, offer, count, arena, roll, newcomer)
    local pool = {}
    for code, card in pairs(global_config.vorrak_cards) do
        if is_offered(code, card, rarity, arena) and code ~= newcomer then
            table.insert(pool, code)
        end
    end
    local copies = offer.Copies
    if rarity ~= "Legendary" then
        copies = math.floor(copies * global_config.vorrak_arenas[tostring(arena)].CrateCards / 100)
    end
    local is_new = newcomer and global_config.vorrak_cards[newcomer].Rarity == rarity
    local last = math.min(count, #pool + (is_new and 1 or 0))
    for i = 1, last do
        local code = is_new and i == last and newcomer or i == 1 and take_from_deck(pool, roll) or table.remove(pool, roll(1, #pool))
        model_set("vx_tech_shop", code, "code", tonumber(code))
        model_set("vx_tech_shop", code, "count", copies)
    end
end

function renew_card_shop(_, cmd)
    -- Notifications ask a day ahead. A 0 is as good as nothing, which it isn't by itself.
    if cmd.at < player.get("tech_shop_valid_till") and (cmd.no_time_check or 0) == 0 then
        return TOO_EARLY
    end
    local roll, arena = chance.of_day(days.number(cmd.at)), player.get("current_arena")
    local newcomer = newcomer_of_day(arena, roll)
    model_remove_key(true, "vx_tech_shop", "", "")
    for rarity, offer in pairs(global_config.shop_cards) do
        local count = days.weekday(cmd.at) == "Sunday" and offer.SundayOffers or offer.Offers
        offer_cards(rarity, offer, count, arena, roll, newcomer)
    end
    model_set("user", "stats", "tech_shop_valid_till", days.end_of(cmd.at))
end

function renew_crate_shop(_, cmd)
    if cmd.at < player.get("pack_shop_valid_till") then
        return TOO_EARLY
    end
    model_remove_key(true, "vx_pack_shop", "", "")
    local arena, sale = player.get("current_arena"), global_config.crate_sale
    local is_sale = days.weekday(cmd.at) == sale.Weekday
    for place, offer in pairs(global_config.shop_crates) do
        local crate = global_config.vorrak_packs[tostring(offer.Crate)]
        if crates.is_sent(offer.Crate, arena) and (crate.type ~= "h" or global_config.constants.heroes_in_deck.value > 0) then
            local percent = is_sale and not crate.BuyForResource and 100 - sale.Percent or 100
            model_set("vx_pack_shop", place, "code", crates.for_arena(offer.Crate, arena))
            model_set("vx_pack_shop", place, "count", offer.Count)
            model_set("vx_pack_shop", place, "price", math.floor(offer.Price * percent / 100))
        end
    end
    if is_sale then
        model_set("user", "other", "generic_sale", days.end_of(cmd.at))
    end
    model_set("user", "stats", "pack_shop_valid_till", days.end_of(cmd.at))
end

function buy_card(_, cmd)
    local code, count = tostring(cmd.tech_id), cmd.buy_count
    local left = model_get("vx_tech_shop", code, "count")
    if count < 1 or count > left then
        return { code = "not enough techs", expected = count, have = left }
    end
    if cards.usable(code) < count then
        return { code = "tech is already maxed" }
    end
    local refusal = player.pay("minerals", count * global_config.shop_cards[global_config.vorrak_cards[code].Rarity].Price)
    if refusal then
        return refusal
    end
    model_set("vx_tech_shop", code, "count", left - count)
    cards.add(code, count, cmd.at)
    player.add("cards_bought", count)
end

-- Whoever holds so much gets no more of it here. What is won is never cut.
local function is_full(resource)
    return resource == "minerals" and player.get("minerals") >= global_config.constants.resources_minerals_limit.value
end

-- A bundle of a currency. The modifier names the section of the configuration and the currency.
function buy_bundle(params, cmd)
    local bundle = global_config[params.section][tostring(cmd.id)]
    if not bundle then
        return { code = "nodata", key = tostring(cmd.id) }
    elseif is_full(params.resource) then
        return { code = "limit has been reached" }
    end
    local refusal = player.pay(bundle.BuyForResource or "redmin", bundle.Cost)
    if refusal then
        return refusal
    end
    player.add(params.resource, bundle.amount)
end

-- Just as much of a currency as is missing for something else.
function buy_amount(params, cmd)
    if cmd.amount < 1 then
        return { code = "Wrong action parameters" }
    elseif is_full(params.resource) then
        return { code = "limit has been reached" }
    end
    local refusal = player.pay("redmin", math.ceil(cmd.amount / global_config.shop_rates[params.resource].ForOneGlint))
    if refusal then
        return refusal
    end
    player.add(params.resource, cmd.amount)
end
