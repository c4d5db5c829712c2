-- The Lessons (config/rules/lessons.json): whom each is fought against, and what Marigold says. A Lesson lends its cards, and the first light decides.
--
-- The server fights a Lesson again from the player's commands alone. So the rival sees nothing but the battle, and is played here, second by second;
-- what Marigold says and whether anybody reads it changes nothing.

local BLUE, RED = 1, 2
local SECOND = 20 -- ticks
local LENGTH = 120 -- seconds
local FIXED_LEVELS = 1
local DEALT_IN_ORDER = 124 -- the seed by which five cards lie as they are listed

local CAPTAIN = { t = 155001, la = 155002, ra = 155003 }

local DECKHANDS, WHIRLS, STILTER, TIN_GULLS, MOTHS, MERRYGO = 150009, 150003, 150005, 150002, 150011, 150012
local FLARIST, CRAB_BOW, BRASS_BAND, TEACUPS = 150016, 150049, 150028, 150029

-- Red's lights, and the end of the bridge before each
local LANES = { { light = { x = 25500, y = 14500 }, y = 14500 }, { light = { x = 25500, y = 3500 }, y = 3500 } }

local rival -- the other side of this battle: what it does each second, its Oil at the start, and the ticks in which it gets a point

local function at(x, y)
    return { x = x, y = y }
end

local function play(card, x, y)
    return battle_processor:PlayForOil(RED, card, at(x, y))
end

local function count(side, x, y, radius)
    return battle_processor.AIInst:CountCrewNear(side, at(x, y), radius)
end

-- The lane in which we come, and how many of the rival's crew are there already.
local function attacked()
    for _, lane in ipairs(LANES) do
        if count(BLUE, lane.light.x - 3000, lane.y, 6500) > 0 then
            return lane, count(RED, lane.light.x - 2000, lane.y, 6000)
        end
    end
end

function lesson_second(second)
    if second == 1 then
        battle_processor.RedCardManager.EnergyMgr:Init(rival.oil or 6, 10, rival.thrift or 56, -1, -1)
    end
    rival.plays(second)
end

local function begin(code, lesson)
    local record, battle = global_config.vorrak_lessons[tostring(code)], battle_processor
    local settings = battle.GameSettings
    for side = BLUE, RED do
        local deck = record.prewarm_cards_blue
        for slot = 1, 8 do
            battle:ChangeCardInBattleOptions(side, slot, tonumber(deck[slot] or 0), 1)
        end
        for slot, part in pairs(CAPTAIN) do
            battle:ChangeCardInBattleOptions(side, slot, part, 1)
        end
    end
    settings.BlueDeckSeed = DEALT_IN_ORDER
    settings.TournamentCards = FIXED_LEVELS
    settings.StartEnergy = lesson.oil or 6
    settings.EnergySpeed = lesson.speed or settings.EnergySpeed
    settings.FirstLightDecides = true
    settings.BattleLength, settings.OvertimeLength = LENGTH * SECOND, 0
    settings.HeroCanBeActivatedTick = -1
    settings.DontShowHeroActivationHint = true
    settings.SendBattle = true
    battle:AddParameterToBattleAction("lesson_id", tostring(code))
    battle:DisableBot()
    rival = lesson.rival
    for second = 1, LENGTH do
        battle.AIInst:OnTick(second * SECOND, "lesson_second", second)
    end
end

-- Every Lesson is there for everybody; its arena says from when on.
function lesson_available(code)
    return global_config.vorrak_lessons[tostring(code)] ~= nil
end

-- Pip sends his crew at whoever comes, and now and then somebody of his own.
function lesson_after_you()
    begin(1, { rival = {
        plays = function(second)
            local lane, guards = attacked()
            if lane and guards < 3 then
                play(DECKHANDS, lane.light.x - 2500, lane.y)
            elseif not lane and second % 20 == 15 then
                play(STILTER, 20500, 14500)
            end
        end,
    } })
end

-- Pip believes in one tall man at a time.
function lesson_three_cheap_people()
    begin(2, { rival = {
        thrift = 60,
        plays = function(second)
            local lane, guards = attacked()
            if lane and guards == 0 then
                play(STILTER, lane.light.x - 2500, lane.y)
            elseif second % 20 == 3 then
                play(STILTER, 18500, 14500)
            end
        end,
    } })
end

-- Auntie Grommet sends birds, and stays at home with people who never look up.
function lesson_look_up()
    begin(3, { rival = {
        oil = 10,
        plays = function(second)
            local lane, guards = attacked()
            if second == 3 then
                play(TIN_GULLS, 18500, 14500)
            elseif lane and guards < 4 then
                play(second % 2 == 0 and DECKHANDS or STILTER, lane.light.x - 2500, lane.y)
            elseif second % 12 == 4 then
                play(TIN_GULLS, 18500, 14500)
            end
        end,
    } })
end

-- Baron Gust meets one guest at a time.
function lesson_oil_keeps()
    begin(4, { oil = 9, speed = 84, rival = {
        oil = 10, thrift = 130,
        plays = function(second)
            local lane, guards = attacked()
            if lane and guards < 2 then
                play(MERRYGO, lane.light.x - 2500, lane.y)
            elseif not lane and second % 10 == 5 then
                play(DECKHANDS, 18500, 14500)
            end
        end,
    } })
end

-- Maestro Tock plays many small notes.
function lesson_dinner_is_served()
    begin(5, { rival = {
        thrift = 110,
        plays = function(second)
            local lane, guards = attacked()
            if lane and guards < 3 then
                play(WHIRLS, lane.light.x - 2500, lane.y)
            elseif second % 15 == 4 then
                play(WHIRLS, 18500, 14500)
            end
        end,
    } })
end

-- Sergeant Barnacle waits at both bridges, and nowhere else.
function lesson_who_needs_bridges()
    begin(6, { rival = {
        plays = function(second)
            for _, lane in ipairs(LANES) do
                if count(BLUE, 16500, lane.y, 3000) > 0 and count(RED, 18500, lane.y, 3000) == 0 then
                    play(MERRYGO, 18500, lane.y)
                end
            end
            if second % 20 == 10 then
                play(DECKHANDS, 18500, 14500)
            end
        end,
    } })
end

-- Odalys shoots from the back row.
function lesson_your_seat_sir()
    begin(7, { rival = {
        oil = 9, thrift = 70,
        plays = function(second)
            local lane, guards = attacked()
            if lane and guards < 3 then
                play(second % 2 == 0 and CRAB_BOW or FLARIST, lane.light.x - 1500, lane.y)
            elseif second % 20 == 6 then
                play(CRAB_BOW, 20500, 14500)
            end
        end,
    } })
end

-- Lady Vesper brings her band.
function lesson_the_last_word()
    begin(8, { rival = {
        oil = 8, thrift = 110,
        plays = function(second)
            local lane, guards = attacked()
            if second % 30 == 5 then
                play(BRASS_BAND, 20500, 14500)
            elseif lane and guards == 0 then
                play(DECKHANDS, lane.light.x - 2500, lane.y)
            end
        end,
    } })
end
