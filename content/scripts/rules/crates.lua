-- Crates: hauling them up, opening them, and what is inside (config/rules/crates.json).

crates = {}

local PLACES = { "1st", "2nd", "3rd", "4th" }
local RARITIES = { "Common", "Rare", "Epic", "Legendary" }
local FREE, STAR = 9, 10
crates.PARCEL = 11
local STARS_FOR_CRATE = 10

local function at_place(place, name)
    return model_get("vx_packs", place, name)
end

-- The crate that a crate of one arena is a variant of.
local function base_of(code)
    local crate = global_config.vorrak_packs[tostring(code)]
    return crate.BaseChest and global_config.vorrak_packs[tostring(crate.BaseChest)] or crate
end

local variants -- codes by base code and arena

-- Whether an arena sends such crates at all.
function crates.is_sent(base, arena)
    return arena >= (base_of(base).FromArena or 0)
end

function crates.for_arena(base, arena)
    if not crates.is_sent(base, arena) then
        base = base_of(base).Before
    end
    if not variants then
        variants = {}
        for _, crate in pairs(global_config.vorrak_packs) do
            if crate.BaseChest and not crate.OfNoArena then
                variants[crate.BaseChest] = variants[crate.BaseChest] or {}
                variants[crate.BaseChest][crate.Arena] = crate.code
            end
        end
    end
    return variants[base][arena]
end

-- Whether a Parcel that is still to come introduces somebody: they must not be there before it.
function crates.is_in_parcel(code)
    if cards.is_found(code) then
        return false
    end
    local parcels, opened = global_config.crate_rules.Parcels, player.get("parcels_opened")
    local coming = math.max(0, #parcels - player.get("wins"))
    for _, place in ipairs(PLACES) do
        coming = coming + (at_place(place, "pack_code") == crates.PARCEL and 1 or 0)
    end
    for i = opened + 1, math.min(#parcels, opened + coming) do
        if parcels[i][tostring(code)] then
            return true
        end
    end
    return false
end

-- The cards of each rarity that an arena can send. Captain's crates hold his parts, the others none.
local function pools(crate, arena, at)
    local found = { Common = {}, Rare = {}, Epic = {}, Legendary = {} }
    for code, card in pairs(global_config.vorrak_cards) do
        local is_part = card.slot ~= nil
        if is_part == (crate.type == "h") and not card.NotInUse and (card.UnlockArena or 0) <= arena and at >= (card.start_at or 0)
            and (is_part or not crates.is_in_parcel(code)) then
            table.insert(found[card.Rarity], code)
        end
    end
    return found
end

-- What a crate's record says of its cards, as the arena multiplies it. Legendary ones are never multiplied.
local function multiplied(crate, rarity, arena)
    local count = crate[rarity] or 0
    return rarity == "Legendary" and count or math.floor(count * global_config.vorrak_arenas[tostring(arena)].CrateCards / 100)
end

-- How many cards of each rarity there are, without luck. An arena that has none of a rarity sends commoner ones.
-- The epic card on offer is there for certain.
local function certain_cards(crate, pool, arena, at)
    local counts, left = {}, multiplied(crate, "Cards", arena)
    for i = #RARITIES, 2, -1 do
        local rarity = RARITIES[i]
        counts[rarity] = #pool[rarity] > 0 and multiplied(crate, rarity, arena) or 0
        if rarity == "Epic" and offers.card_in(crate.code, at) then
            counts.Epic = math.max(1, counts.Epic)
        end
        left = left - counts[rarity]
    end
    counts.Common = #pool.Common > 0 and left or 0
    return counts
end

local function brass(crate, arena)
    local percent = global_config.vorrak_arenas[tostring(arena)].CrateMinerals
    return math.floor(crate.MinMinerals * percent / 100), math.floor(crate.MaxMinerals * percent / 100)
end

-- What is in the next Parcel that is opened, by the codes of the cards.
local function parcel()
    local parcels, found = global_config.crate_rules.Parcels, {}
    for code, count in pairs(parcels[math.min(player.get("parcels_opened") + 1, #parcels)]) do
        if not global_config.vorrak_cards[code].NotInUse then
            table.insert(found, { code = code, count = count })
        end
    end
    table.sort(found, function(a, b) return a.code < b.code end)
    return found
end

function crate_facts(_, cmd)
    local crate = base_of(cmd.code)
    local least, most = brass(crate, cmd.arena)
    if crate.code == crates.PARCEL then
        local count = 0
        for _, cards_of_kind in ipairs(parcel()) do
            count = count + cards_of_kind.count
        end
        return { no_err_copy_to_cmd = true, techs_count = count, min_minerals = crate.MinMinerals, max_minerals = crate.MaxMinerals }
    end
    local certain = certain_cards(crate, pools(crate, cmd.arena, cmd.at), cmd.arena, cmd.at)
    return {
        no_err_copy_to_cmd = true,
        techs_count = certain.Common + certain.Rare + certain.Epic + certain.Legendary,
        min_rare = certain.Rare, min_epic = certain.Epic, min_legendary = certain.Legendary,
        min_minerals = least, max_minerals = most,
    }
end

-- Cards that lead nowhere any more are paid for.
local function give(code, count, at)
    local used = math.min(count, cards.usable(code))
    if used > 0 then
        cards.add(code, used, at)
    end
    if used < count then
        local pay = (count - used) * global_config.shop_cards[global_config.vorrak_cards[code].Rarity].Price
        model_set("vx_techs", code, "compensation", model_get("vx_techs", code, "compensation") + pay)
        player.add("minerals", pay)
    end
end

-- Many cards come as a few stacks of unequal height: 6 as 2, 40 as 6. A newcomer's is the first.
local function deal(pool, count, roll, at, newcomer)
    local stacks = math.min(#pool, math.floor(math.sqrt(count)))
    for left = stacks, 1, -1 do
        local mean = math.floor(count / left)
        local size = left == 1 and count or roll(math.ceil(mean / 2), mean + math.floor(mean / 2))
        size = math.min(size, count - (left - 1))
        count = count - size
        give(table.remove(pool, newcomer or roll(1, #pool)), size, at)
        newcomer = nil
    end
end

-- Somebody whom the player has not met, of a rarity that the crate holds: the rarity, and the place in its pool.
local function newcomer_of(pool, counts, arena, roll)
    local found = {}
    for _, rarity in ipairs(RARITIES) do
        for i, code in ipairs(pool[rarity]) do
            if counts[rarity] > 0 and cards.is_newcomer(code, arena) then
                table.insert(found, { rarity = rarity, place = i })
            end
        end
    end
    return #found > 0 and found[roll(1, #found)] or {}
end

local function unpack_parcel(at)
    for _, cards_of_kind in ipairs(parcel()) do
        give(cards_of_kind.code, cards_of_kind.count, at)
    end
    player.add("parcels_opened", 1)
end

local function unpack_cards(crate, arena, roll, at, brings_newcomer)
    local pool = pools(crate, arena, at)
    local counts = certain_cards(crate, pool, arena, at)
    for i = #RARITIES, 2, -1 do
        local rarity = RARITIES[i]
        if #pool[rarity] > 0 and counts.Common > 0 and roll(1, 1000) <= (crate[rarity .. "Luck"] or 0) then
            counts[rarity] = counts[rarity] + 1
            counts.Common = counts.Common - 1
        end
    end
    local offered = offers.card_in(crate.code, at)
    if offered then
        give(offered, 1, at)
        counts.Epic = counts.Epic - 1
    end
    local newcomer = brings_newcomer and newcomer_of(pool, counts, arena, roll) or {}
    for _, rarity in ipairs(RARITIES) do
        deal(pool[rarity], counts[rarity], roll, at, rarity == newcomer.rarity and newcomer.place or nil)
    end
end

local function open(code, arena, at, brings_newcomer)
    local crate, roll = base_of(code), chance.next()
    local minerals = roll(brass(crate, arena))
    player.add("minerals", minerals)
    player.add("minerals_from_packs", minerals)
    if crate.Glints then
        player.add("redmin", crate.Glints)
        player.add("redmin_from_packs", crate.Glints)
    end
    if crate.code == crates.PARCEL then
        unpack_parcel(at)
    else
        unpack_cards(crate, arena, roll, at, brings_newcomer)
    end
    player.add("packs_opened", 1)
    days.count("by_day", "crates", 1, at)
end

-- Crates that were won or bought know their arena.
function crates.open(code, at, brings_newcomer)
    open(code, global_config.vorrak_packs[tostring(code)].Arena or 0, at, brings_newcomer)
end

-- On the winches.

-- Puts a crate on the first free winch, if there is one.
function crates.store(code)
    for _, place in ipairs(PLACES) do
        if at_place(place, "pack_code") == 0 then
            model_set("vx_packs", place, "pack_code", code)
            return true
        end
    end
    return false
end

local function is_hauling(place, now)
    return at_place(place, "at") > now
end

local function other_is_hauling(place, now)
    for _, other in ipairs(PLACES) do
        if other ~= place and is_hauling(other, now) then
            return true
        end
    end
    return false
end

local function take_out(place, now)
    local code = at_place(place, "pack_code")
    for _, name in ipairs({ "pack_code", "at", "unlocked" }) do
        model_set("vx_packs", place, name, 0)
    end
    -- The first crate that was won, and then every second one, brings somebody new while there is anybody to meet.
    if code ~= crates.PARCEL then
        player.add("won_packs_opened", 1)
    end
    crates.open(code, now, player.get("won_packs_opened") % 2 == 1)
end

-- Only one winch hauls at a time.
function haul_crate(_, cmd)
    local place, now = cmd.pack_id, cmd.at
    local code = at_place(place, "pack_code")
    if code == 0 then
        return { code = "pack can't be open now" }
    elseif at_place(place, "unlocked") > 0 then
        return { code = "pack is unlocked" }
    elseif at_place(place, "at") > 0 then
        return { code = "pack is opening" }
    elseif other_is_hauling(place, now) then
        return { code = "one pack is opening now" }
    end
    model_set("vx_packs", place, "at", now + base_of(code).TimeToOpen)
end

-- The crate has arrived and waits to be opened.
function unlock_crate(_, cmd)
    local place = cmd.pack_id
    if at_place(place, "at") == 0 or is_hauling(place, cmd.at) then
        return { code = "pack can't be open now" }
    end
    model_set("vx_packs", place, "at", 0)
    model_set("vx_packs", place, "unlocked", 1)
end

local function is_up(place, now)
    return at_place(place, "unlocked") > 0 or at_place(place, "at") > 0 and not is_hauling(place, now)
end

function open_crate(_, cmd)
    if not is_up(cmd.pack_id, cmd.at) then
        return { code = "pack can't be open now" }
    end
    take_out(cmd.pack_id, cmd.at)
end

-- Glints pay for the time that is left.
function open_crate_now(_, cmd)
    local place, now = cmd.pack_id, cmd.at
    local code = at_place(place, "pack_code")
    if code == 0 then
        return { code = "pack can't be open now" }
    end
    if not is_up(place, now) then
        local left = is_hauling(place, now) and at_place(place, "at") - now or base_of(code).TimeToOpen
        local refusal = player.pay("redmin", math.ceil(left / global_config.crate_rules.SecondsPerGlint))
        if refusal then
            return refusal
        end
    end
    take_out(place, now)
end

-- The two that need no winch.

local function open_free_crate(now)
    if at_place("free", "at") > now then
        return { code = "pack can't be open now" }
    end
    model_set("vx_packs", "free", "at", now + base_of(FREE).Pause)
    open(FREE, player.get("current_arena"), now)
end

local function open_star_crate(now)
    if at_place("stars", "at") > now then
        return { code = "pack can't be open now" }
    elseif at_place("stars", "stars") < STARS_FOR_CRATE then
        return { code = "you need more stars" }
    end
    model_set("vx_packs", "stars", "at", now + base_of(STAR).Pause)
    model_set("vx_packs", "stars", "stars", 0)
    model_set("vx_packs", "stars", "packs_opened", at_place("stars", "packs_opened") + 1)
    open(STAR, player.get("current_arena"), now)
end

function crates.add_stars(stars)
    model_set("vx_packs", "stars", "stars", math.min(STARS_FOR_CRATE, at_place("stars", "stars") + stars))
end

-- Whatever comes next with a crate.
function click_crate(params, cmd)
    local place, now = cmd.pack_id, cmd.at
    if place == "free" then
        return open_free_crate(now)
    elseif place == "stars" then
        return open_star_crate(now)
    elseif at_place(place, "at") == 0 and at_place(place, "unlocked") == 0 and not other_is_hauling(place, now) then
        return haul_crate(params, cmd)
    end
    return open_crate_now(params, cmd)
end

-- In the shop.

function buy_crate(_, cmd)
    local place = cmd.pack_id
    local code, count = model_get("vx_pack_shop", place, "code"), model_get("vx_pack_shop", place, "count")
    if count == 0 then
        return { code = "pack can't be open now" }
    end
    local refusal = player.pay(base_of(code).BuyForResource or "redmin", model_get("vx_pack_shop", place, "price"))
    if refusal then
        return refusal
    end
    model_set("vx_pack_shop", place, "count", count - 1)
    crates.open(code, cmd.at)
end
