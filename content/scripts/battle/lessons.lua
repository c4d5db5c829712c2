-- The Lessons (config/rules/lessons.json): whom each is fought against, and what Marigold says. A Lesson lends its cards, and the first light decides.
--
-- The server fights a Lesson again from the player's commands alone. So the rival sees nothing but the battle, and is played here, second by second;
-- what Marigold says, and whether anybody listens, changes nothing.

local BLUE, RED = 1, 2
local SECOND = 20 -- ticks
local LENGTH = 120 -- seconds
local WEAK_LIGHT = 300 -- health; the rival's crew has half of its own, so that what is taught wins without any help
local FIXED_LEVELS = 1
local DEALT_IN_ORDER = 124 -- the seed by which five cards lie as they are listed

local CAPTAIN = { t = 155001, la = 155002, ra = 155003 }

local PORTER, TIN_GULLS, WHIRLS, STILTER, DECKHANDS, MERRYGO, CANNONBALL = 150001, 150002, 150003, 150005, 150009, 150012, 150014
local FLARIST, USHER, INKSLINGERS, POGOIST, BRASS_BAND, HATPINS, CRAB_BOW = 150016, 150019, 150020, 150022, 150028, 150043, 150049
local SALUTER, WINDWELL, FINALE, COLD_SNAP, DINNER_GONG = 151001, 151008, 152004, 152006, 152009

local function at(x, y)
    return { x = x, y = y }
end

-- Red's lights
local LIGHTS = { at(25500, 14500), at(25500, 3500) }

-- Where cards begin: before the left bridge, and in the middle, where there is none
local BRIDGE, MIDDLE = at(14000, 14500), at(14000, 9000)
local GAP = 16000

local lesson -- the one that is fought: its rival and Marigold's lines; those with a guest speak of somebody who comes towards the Gap

-- The rival

local function play(card, x, y)
    return battle_processor:PlayForOil(RED, card, at(x, y))
end

local function weaken(actor, health)
    actor.Properties.Hitpoints = health
    actor:SetHP(health)
end

local function count(side, x, y, radius)
    return battle_processor.AIInst:CountCrewNear(side, at(x, y), radius)
end

-- The light to which we come, and how many of the rival's crew are there already.
local function attacked()
    for _, light in ipairs(LIGHTS) do
        if count(BLUE, light.x - 3000, light.y, 6500) > 0 then
            return light, count(RED, light.x - 2000, light.y, 6000)
        end
    end
end

-- Marigold. How far she is belongs to the player and not to the battle, so no step back takes it from her.

local PAUSE_BETWEEN = 4 -- seconds
local STAYS = 6 -- seconds, unless she asks for something
local FAR, HERE, BELOW = 17500, 11300, 1800 -- the rows on which her words stand: before their lights, before ours, or over our hand
local POINTS, NODS = 6, 5 -- her gestures
local TIMES = 1000 -- that the hand shows where a card goes: until one is played

local said, said_at
local asked -- what her last card brings, until somebody has come of it

local function our_oil()
    return battle_processor.BlueCardManager.EnergyMgr.EffectiveEnergy
end

-- The place where so many of the rival's crew stand together, west of a line.
local function crowd(least, west_of)
    for _, actor in ipairs(battle_processor.AIInst.Actors) do
        if actor.Side == RED and actor.Properties.IsUnit and actor:HasHP() and actor:x() < west_of and count(RED, actor:x(), actor:y(), 2000) >= least then
            return at(actor:x(), actor:y())
        end
    end
end

-- Well behind our crew of that card, at whichever bridge the player has put it.
local function behind(card)
    local crew, y = global_config.vorrak_cards[tostring(card)].ActorCode, BRIDGE.y
    for _, actor in ipairs(battle_processor.AIInst.Actors) do
        if actor.Side == BLUE and actor.Properties.ActorCode == crew and actor:y() < MIDDLE.y then
            y = LIGHTS[2].y
        end
    end
    return at(BRIDGE.x - 3000, y)
end

-- Where her words hide nothing that they speak of, nor where the hand carries a card.
local function beside(line, place)
    if line.guest then
        return place.x > HERE and BELOW or HERE
    end
    return line.card and place.x < GAP and FAR or HERE
end

-- A line that asks for a card stops the battle until one is played, so it waits until that card can be. Any card will do then, since Oil spent on another
-- one would not come back while the battle stands still; but she asks once more, and does not go on as if she had been heard.
local function speak(second)
    if second == said_at + STAYS then
        main_tool:ResetDialogs()
    end
    if asked and second >= said_at + PAUSE_BETWEEN then
        said, asked = said - 1, nil
    end
    local line = lesson.lines[said + 1]
    if not line or second < said_at + PAUSE_BETWEEN or not main_tool:HandIsThere() then
        return
    end
    if line.card and not battle_processor.BlueCardManager.DeckMgr:ContainsCard(line.card) then
        said = said + 1 -- some need no telling
        return
    elseif line.card and our_oil() < global_config.vorrak_cards[tostring(line.card)].EnergyCost then
        return
    end
    local place = line.to
    if line.when then
        place = line.when(second)
        if not place then
            return
        end
    end
    said, said_at = said + 1, second
    local asks, has_button = line.card ~= nil, line.button ~= nil
    main_tool:ShowHelpDialog("lesson_" .. lesson.code .. "_" .. said, line.button or "", 0, 0, asks or has_button, not has_button, 0,
        asks and POINTS or NODS, 0, beside(line, place))
    if asks then
        asked = global_config.vorrak_cards[tostring(line.card)].ActorCode
        main_tool:AnimateHandPointer(line.card, true, place, TIMES)
    end
end

-- Whoever comes into the battle, its lights before all others.
function lesson_actor(actor)
    if actor.Side == BLUE then
        if actor.Properties.ActorCode == asked then
            asked = nil
        end
    elseif actor:IsSecondaryTower() then
        weaken(actor, lesson.rival.light or WEAK_LIGHT)
    elseif actor.Properties.IsUnit and not actor:IsMainTower() then
        weaken(actor, math.floor(actor.Properties.Hitpoints / 2))
    end
end

function lesson_second(second)
    if second == 1 then
        battle_processor.RedCardManager.EnergyMgr:Init(lesson.rival.oil or 6, 10, lesson.rival.thrift or 56, -1, -1)
    end
    lesson.rival.plays(second)
    if main_tool then
        speak(second)
    end
end

local function begin(this)
    local deck, battle = global_config.vorrak_lessons[tostring(this.code)].prewarm_cards_blue, battle_processor
    for side = BLUE, RED do
        for slot = 1, 8 do
            battle:ChangeCardInBattleOptions(side, slot, tonumber(deck[slot] or 0), 1)
        end
        for slot, part in pairs(CAPTAIN) do
            battle:ChangeCardInBattleOptions(side, slot, part, 1)
        end
    end
    local settings = battle.GameSettings
    settings.BlueDeckSeed = DEALT_IN_ORDER
    settings.TournamentCards = FIXED_LEVELS
    settings.StartEnergy = this.oil or 6
    settings.EnergySpeed = this.speed or settings.EnergySpeed
    settings.FirstLightDecides = true
    settings.BattleLength, settings.OvertimeLength = LENGTH * SECOND, 0
    settings.HeroCanBeActivatedTick = -1
    settings.DontShowHeroActivationHint = true
    settings.SendBattle = true
    settings.ActorCreatedLuaFunction = "lesson_actor"
    battle:AddParameterToBattleAction("lesson_id", tostring(this.code))
    battle:DisableBot()
    lesson, said, said_at, asked = this, 0, 0, nil
    for second = 1, LENGTH do
        battle.AIInst:OnTick(second * SECOND, "lesson_second", second)
    end
end

-- Every Lesson is there for everybody; its arena says from when on.
function lesson_available(code)
    return global_config.vorrak_lessons[tostring(code)] ~= nil
end

-- The eight. A rival may have its own Oil at the start, get a point in so many ticks, and have lights of another strength.

-- Pip sends his crew at whoever comes, and now and then somebody of his own.
function lesson_after_you()
    begin({
        code = 1,
        lines = {
            { card = PORTER, to = BRIDGE },
            { card = INKSLINGERS, when = function() return behind(PORTER) end },
            {},
        },
        rival = {
            plays = function(second)
                local light, guards = attacked()
                if light and guards < 3 then
                    play(DECKHANDS, light.x - 2500, light.y)
                elseif not light and second % 20 == 15 then
                    play(STILTER, 20500, 14500)
                end
            end,
        },
    })
end

-- Pip believes in one tall man at a time.
function lesson_three_cheap_people()
    begin({
        code = 2,
        lines = {
            { card = DECKHANDS, to = BRIDGE, guest = true },
            { card = WHIRLS, to = BRIDGE, guest = true },
            {},
        },
        rival = {
            thrift = 250, light = 200,
            plays = function(second)
                local light, guards = attacked()
                if light and guards == 0 then
                    play(STILTER, light.x - 2500, light.y)
                elseif second % 20 == 3 then
                    play(STILTER, 18500, 14500)
                end
            end,
        },
    })
end

-- Auntie Grommet sends birds, and keeps people at home who never look up.
function lesson_look_up()
    begin({
        code = 3,
        lines = {
            { card = FLARIST, to = at(9000, 14500), guest = true },
            { card = TIN_GULLS, to = BRIDGE },
            {},
        },
        rival = {
            oil = 4, thrift = 100, light = 200,
            plays = function(second)
                local light, guards = attacked()
                if second % 20 == 3 then
                    play(TIN_GULLS, 18500, 14500)
                elseif light and guards == 0 then
                    play(DECKHANDS, light.x - 2500, light.y)
                end
            end,
        },
    })
end

-- Baron Gust meets one guest at a time, and spends on visits what he should keep for guests.
function lesson_oil_keeps()
    begin({
        code = 4,
        oil = 9, speed = 84,
        lines = {
            { card = WINDWELL, to = at(4000, 9000) },
            { card = SALUTER, to = at(10000, 14500) },
            {
                card = PORTER, to = BRIDGE,
                when = function() return our_oil() == 10 and BRIDGE end,
            },
        },
        rival = {
            oil = 10, thrift = 130,
            plays = function(second)
                local light, guards = attacked()
                if light and guards < 2 then
                    play(MERRYGO, light.x - 2500, light.y)
                elseif not light and second % 10 == 5 then
                    play(DECKHANDS, 18500, 14500)
                end
            end,
        },
    })
end

-- Maestro Tock plays many small notes.
function lesson_dinner_is_served()
    begin({
        code = 5,
        lines = {
            { card = PORTER, to = at(13000, 14500) },
            { card = DINNER_GONG, when = function() return crowd(3, 24000) end },
            {},
        },
        rival = {
            thrift = 150, light = 200,
            plays = function(second)
                local light, guards = attacked()
                if light and guards < 3 then
                    play(WHIRLS, light.x - 2500, light.y)
                elseif second % 20 == 4 then
                    play(WHIRLS, 18500, 14500)
                end
            end,
        },
    })
end

-- Sergeant Barnacle waits at both bridges, and nowhere else.
function lesson_who_needs_bridges()
    begin({
        code = 6,
        lines = {
            { card = POGOIST, to = MIDDLE },
            { card = HATPINS, to = MIDDLE },
            {},
        },
        rival = {
            oil = 4, thrift = 200, light = 500,
            plays = function(second)
                for _, light in ipairs(LIGHTS) do
                    if count(BLUE, 16500, light.y, 1500) > 0 and count(RED, 18500, light.y, 3000) == 0 then
                        play(MERRYGO, 18500, light.y)
                    end
                end
                if second % 20 == 19 then
                    play(DECKHANDS, 18500, 14500)
                end
            end,
        },
    })
end

-- Odalys shoots from the back row.
function lesson_your_seat_sir()
    begin({
        code = 7,
        lines = {
            { card = USHER, to = BRIDGE },
            { card = COLD_SNAP, when = function() return crowd(1, 26000) end },
            {},
        },
        rival = {
            oil = 6, thrift = 130,
            plays = function(second)
                local light, guards = attacked()
                if second % 20 == 2 then
                    play(CRAB_BOW, 28500, 14500)
                elseif light and guards == 0 then
                    play(FLARIST, light.x - 1500, light.y)
                end
            end,
        },
    })
end

-- Lady Vesper brings her band, and has little Oil left for anybody else.
function lesson_the_last_word()
    begin({
        code = 8,
        lines = {
            { button = "ds_continue" },
            { card = FINALE, when = function() return crowd(3, 14500) end },
            { card = CANNONBALL, to = BRIDGE },
        },
        rival = {
            oil = 8, thrift = 110,
            plays = function(second)
                local light, guards = attacked()
                if second % 30 == 5 then
                    play(BRASS_BAND, 20500, 14500)
                elseif light and guards == 0 then
                    play(DECKHANDS, light.x - 2500, light.y)
                end
            end,
        },
    })
end
