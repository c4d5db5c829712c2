-- What is on offer for a while, and what the store has sold (config/rules/offers.json).

offers = {}

local NOT_ON_OFFER = { code = "offer has ended" }
local WRONG = { code = "Wrong action parameters" }
local EPIC_OFFER, EPIC = "epic_card_offer", "1"
local HOUR = 3600

-- The places of the shop, one offer in each.

local function in_place(place, name)
    return model_get("special_offers", place, name)
end

local function put(place, code, till)
    model_set("special_offers", place, "code", code)
    model_set("special_offers", place, "till", till)
end

-- Each of the rules tells until when its offer runs that begins now; nothing when none does.
local BEGINS = {
    -- The first time that the player comes to an arena.
    arena = function(place, rule, now)
        local arena = player.get("current_arena")
        if arena >= rule.FromArena and arena > in_place(place, "arena") then
            model_set("special_offers", place, "arena", arena)
            return now + rule.Seconds
        end
    end,
    -- Once.
    level = function(place, rule, now)
        if player.get("level") >= rule.FromLevel and in_place(place, "begun") == 0 then
            model_set("special_offers", place, "begun", now)
            return now + rule.Seconds
        end
    end,
    -- Each week. An offer that was taken leaves its end behind, so that the day brings no second one.
    weekday = function(place, rule, now)
        if days.weekday(now) == rule.Weekday and player.get("current_arena") >= rule.FromArena and in_place(place, "till") <= now then
            return days.end_of(now)
        end
    end,
}

local function has_captain()
    return global_config.constants.heroes_in_deck.value > 0
end

local function renew_places(now)
    for place, rule in pairs(global_config.offer_places) do
        if not rule.OfCaptain or has_captain() then
            local till = BEGINS[rule.Begins](place, rule, now)
            if till then
                put(place, rule.Offer + (rule.ByArena and player.get("current_arena") or 0), till)
            end
        end
    end
end

-- Glint packs pay more on one day of the week, and the shopkeeper tells of the Hamper that begins with a level.
local function tell_of_glints(now)
    local bonus = global_config.glint_bonus
    if days.weekday(now) == bonus.Weekday and model_get("user", "other", "bonus_redmin_end_at") <= now then
        model_set("user", "other", "bonus_redmin_end_at", days.end_of(now))
        model_set("user", "bonus_redmin", "bonus_value", bonus.Percent)
    end
    local place = global_config.special_glints.Place
    local till = in_place(place, "code") > 0 and in_place(place, "till") or 0
    if model_get("user", "special_redmin", "special_redmin_end_at") ~= till then
        model_set("user", "special_redmin", "special_redmin_at", in_place(place, "begun"))
        model_set("user", "special_redmin", "special_redmin_end_at", till)
    end
end

-- Cards that the player still lacks some time after their arena has opened, the oldest arena first.
local function latecomers(now)
    local found = {}
    for code, card in pairs(global_config.vorrak_cards) do
        if cards.is_newcomer(code, player.get("current_arena"))
            and now >= model_get("user", "arenas", tostring(card.UnlockArena)) + global_config.latecomers.Seconds then
            table.insert(found, { code = code, arena = card.UnlockArena })
        end
    end
    table.sort(found, function(a, b)
        if a.arena ~= b.arena then
            return a.arena < b.arena
        end
        return a.code < b.code
    end)
    return found
end

local function renew_latecomers(now)
    -- The first arena opens with the player's first visit to the Bridge.
    if model_get("user", "arenas", "0") == 0 then
        model_set("user", "arenas", "0", now)
    end
    if now < player.get("latecomers_till") then
        return
    end
    local found = latecomers(now)
    for i = 1, math.min(global_config.latecomers.AtOnce, #found) do
        local code = found[i].code
        for id, offer in pairs(global_config.new_card_offers) do
            if offer.Rarity == global_config.vorrak_cards[code].Rarity then
                model_set("new_card_offers", code, "offer_code", tonumber(id))
            end
        end
        model_set("new_card_offers", code, "code", tonumber(code))
        model_set("new_card_offers", code, "bought", 0)
        model_set("new_card_offers", code, "till", days.end_of(now))
        model_set("user", "stats", "latecomers_till", days.end_of(now))
    end
end

-- The lobby asks each time that it opens. Testers can name an offer that they want to see.
function renew_offers(_, cmd)
    if cmd.test_offer then
        local item = global_config.vorrak_spice[tostring(cmd.test_id)]
        if model_get("user", "other", "tester") == 0 or not item or item.Type == 0 or not global_config.offer_places[tostring(cmd.test_offer_type)] then
            return WRONG
        end
        put(tostring(cmd.test_offer_type), cmd.test_id, cmd.at + HOUR)
        return
    end
    renew_places(cmd.at)
    renew_latecomers(cmd.at)
    tell_of_glints(cmd.at)
end

-- "No hard feelings": an epic card that the player has met and lacks.

local function of_epic(name)
    return model_get("new_card_offers", EPIC_OFFER, name)
end

local function epic_runs(now)
    return of_epic("till") > now and of_epic("bought") == 0
end

function offers.epic_card(code, now)
    local card, offer = global_config.vorrak_cards[tostring(code)], global_config.epic_card_offers[EPIC]
    if not card or card.Rarity ~= "Epic" or card.slot or cards.is_found(code) or now < math.max(of_epic("till"), of_epic("next_available")) then
        return
    end
    for name, value in pairs({
        code = code, epic_offer_code = tonumber(EPIC), inapp = offer.Inapp, bought = 0,
        till = now + offer.Seconds, next_available = now + offer.Seconds + offer.PauseSeconds,
    }) do
        model_set("new_card_offers", EPIC_OFFER, name, value)
    end
end

-- The card on offer that a crate holds for certain, if it is such a crate.
function offers.card_in(base_crate, now)
    if base_crate == global_config.epic_card_offers[EPIC].ChestCode and epic_runs(now) then
        return tostring(of_epic("code"))
    end
end

-- Buying.

-- Glints as a pack pays them now.
local function glints_of(pack, now)
    local percent = model_get("user", "other", "bonus_redmin_end_at") > now and model_get("user", "bonus_redmin", "bonus_value") or 0
    return math.floor(pack.spice_amount * (100 + percent) / 100)
end

local TAKE_HOME = {
    vorrak_packs = function(code, now) crates.open(code, now) end,
    vorrak_spice = function(code) player.add("redmin", global_config.vorrak_spice[tostring(code)].spice_amount) end,
    vorrak_minerals = function(code) player.add("minerals", global_config.vorrak_minerals[tostring(code)].amount) end,
    vorrak_coins = function(code) player.add("coins", global_config.vorrak_coins[tostring(code)].amount) end,
}

local function take_home(item, now)
    for i = 0, 2 do
        local kind = item["item_" .. i .. "_type"]
        if kind then
            TAKE_HOME[kind](item["item_" .. i .. "_code"], now)
        end
    end
    if item.Outfit then
        player.dress(item.Outfit)
    end
end

-- The place where an offer runs. What was bought has left it.
local function place_of(item, now)
    local place = tostring(item.Type - 1)
    if in_place(place, "code") == item.code and in_place(place, "till") > now then
        return place
    end
end

-- Whoever has paid money gets what he has paid for, even if the money came after the offer had ended. The test store takes none.
local function is_paid(cmd)
    local store = cmd.transaction.type
    return store and store ~= "DUMMY"
end

-- Sold by the store. Whether it has really sold it, the server looks at before.
function credit_purchase(_, cmd)
    local item, now = global_config.vorrak_spice[tostring(cmd.item_code)], cmd.at
    if not item or item.BuyForResource then
        return WRONG
    end
    if item.Type == 0 then
        player.add("redmin", glints_of(item, now))
        if epic_runs(now) and of_epic("inapp") == item.code then
            crates.open(crates.for_arena(global_config.epic_card_offers[EPIC].ChestCode, player.get("current_arena")), now)
            model_set("new_card_offers", EPIC_OFFER, "bought", 1)
        else
            -- From now on the shop doesn't ask any more whether the player wants to skip ahead.
            model_set("user", "stats", "last_rozurav_at", now)
        end
    else
        local place = place_of(item, now)
        if place then
            model_set("special_offers", place, "code", 0)
            tell_of_glints(now)
        elseif not is_paid(cmd) then
            return NOT_ON_OFFER
        end
    end
    take_home(item, now)
end

-- An offer for a currency of the game.
function buy_offer(_, cmd)
    local item, now = global_config.vorrak_spice[tostring(cmd.item_code)], cmd.at
    local place = item and item.BuyForResource and place_of(item, now)
    if not place then
        return NOT_ON_OFFER
    end
    local refusal = player.pay(item.BuyForResource, item.Cost)
    if refusal then
        return refusal
    end
    model_set("special_offers", place, "code", 0)
    take_home(item, now)
end

function buy_latecomer(_, cmd)
    local code = tostring(cmd.card)
    local function of_card(name)
        return model_get("new_card_offers", code, name)
    end
    if of_card("code") == 0 or of_card("bought") > 0 or of_card("till") <= cmd.at then
        return NOT_ON_OFFER
    end
    local offer = global_config.new_card_offers[tostring(of_card("offer_code"))]
    local refusal = player.pay("redmin", offer.Cost)
    if refusal then
        return refusal
    end
    model_set("new_card_offers", code, "bought", 1)
    cards.add(code, offer.CardsCount, cmd.at)
    player.add("cards_bought", offer.CardsCount)
end
