-- The player's decks: eight places for cards, three for the Captain's parts.

decks = {}

local PRESETS = 5
local PLACES = { "1", "2", "3", "4", "5", "6", "7", "8" }
local CAPTAIN = { t = "torso", la = "l_arm", ra = "r_arm" }

local WRONG = { code = "Wrong action parameters" }

local function is_place(place)
    for _, known in ipairs(PLACES) do
        if place == known then
            return true
        end
    end
    return CAPTAIN[place] ~= nil
end

local function is_preset(preset)
    return preset >= 1 and preset <= PRESETS and preset % 1 == 0
end

-- A card of the deck has no slot, and neither has a place for one.
local function fits(code, place)
    local card = global_config.vorrak_cards[tostring(code)]
    return card ~= nil and card.slot == CAPTAIN[place]
end

local function put(preset, place, code)
    model_set("vx_decks", tostring(preset), place, code)
    if code ~= 0 then
        model_set("vx_techs", tostring(code), "seen", 1)
    end
end

local function is_full(deck)
    for _, place in ipairs(PLACES) do
        if deck(place) == 0 then
            return false
        end
    end
    return true
end

-- Where the Captain comes along, nobody sails without him.
local function is_ready(deck)
    if global_config.constants.heroes_in_deck.value > 0 then
        for place in pairs(CAPTAIN) do
            if deck(place) == 0 then
                return false
            end
        end
    end
    return is_full(deck)
end

local function deck_of(preset)
    local name = tostring(preset)
    return function(place)
        return model_get("vx_decks", name, place)
    end
end

function decks.is_active(code)
    local deck = deck_of(player.get("active_deck_id"))
    for _, place in ipairs(PLACES) do
        if deck(place) == code then
            return true
        end
    end
    return false
end

function activate_deck(_, cmd)
    if not is_preset(cmd.deck_preset) then
        return WRONG
    end
    if not is_ready(deck_of(cmd.deck_preset)) then
        return { code = "deck is not full" }
    end
    model_set("user", "stats", "active_deck_id", cmd.deck_preset)
end

-- Card 0 empties the place. Nobody goes to a battle with a deck that is not full, so it is no longer the active one.
function add_to_deck(_, cmd)
    local preset, place, code = cmd.deck_preset, cmd.index_in_deck, cmd.tech_id
    if not is_preset(preset) or not is_place(place) or code ~= 0 and not fits(code, place) then
        return WRONG
    end
    if code ~= 0 then
        if not cards.is_found(code) then
            return { code = "not enough techs", expected = 1, have = 0 }
        end
        for _, other in ipairs(PLACES) do
            if other ~= place and deck_of(preset)(other) == code then
                return { code = "tech is already in the deck" }
            end
        end
    end
    -- A deck that had no Captain yet gets its first one by itself.
    local before = deck_of(preset)(place)
    if CAPTAIN[place] and code ~= 0 and before ~= 0 and before ~= code then
        player.add("parts_changed", 1)
    end
    put(preset, place, code)
    if preset == model_get("user", "stats", "active_deck_id") and not is_ready(deck_of(preset)) then
        model_set("user", "stats", "active_deck_id", 0)
    end
end

-- Copies a preset, or a deck that somebody has posted: there the places are called "c1" to "c8".
function copy_deck(_, cmd)
    local posted = cmd.techs_to_copy
    local from = posted and function(place) return posted["c" .. place] or posted[place] or 0 end or deck_of(cmd.deck_from)
    if not is_preset(cmd.deck_to) then
        return WRONG
    end
    if not is_full(from) then
        return { code = "deck is not full" }
    end
    local copied = {}
    for _, place in ipairs(PLACES) do
        local code = from(place)
        if not fits(code, place) or copied[code] then
            return WRONG
        end
        if not cards.is_found(code) then
            return { code = "not enough techs", expected = 1, have = 0 }
        end
        copied[code] = true
        put(cmd.deck_to, place, code)
    end
    -- The own Captain stays as he is where the other one has parts that the player lacks.
    for place in pairs(CAPTAIN) do
        local code = from(place)
        if code ~= 0 and fits(code, place) and cards.is_found(code) then
            put(cmd.deck_to, place, code)
        end
    end
end
