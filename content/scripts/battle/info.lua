-- The lines on the page of cards that the program has no lines for. A card that names no function here gets those of info_crew.

local WHOLE, FRACTION, TEXT, TIME = 0, 1, 2, 3 -- kinds of values

local function line(name, icon, kind, value)
    return { name = "cpc_" .. name, icon = "ui_icon_property_" .. icon, val_type = kind, val = value }
end

local function time(name, ticks)
    local row = line(name, name, TIME, ticks * 50)
    row.interval = "ms"
    return row
end

local function metres(name, length)
    local row = line(name, name, FRACTION, tostring(length))
    row.divisor, row.unit = 1000, "cpc_metres_format"
    return row
end

local function some(number)
    return number ~= nil and number > 0
end

local function speed_name(body)
    local speed = body.Speed
    return (some(body.FlyingHeight) and "flies_" or "speed_type_")
        .. (speed < 53 and "Slow" or speed < 76 and "Medium" or speed < 106 and "Fast" or "VeryFast")
end

local function count(number)
    local row = line("count", "lvl", TEXT, "ds_x_count")
    row.pars = { ["0"] = number }
    return row
end

local function speed(body)
    return line("speed", "speed", TEXT, speed_name(body))
end

local function targets(body)
    local air = body.AttacksAir or body.IsAreaEffect and body.HitsAir
    return line("targets", "targets", TEXT, air and "cpc_targets_all" or "cpc_targets_ground")
end

local function range(body)
    return body.AttackRange < 2000 and line("range", "range", TEXT, "cpc_melee") or metres("range", body.AttackRange)
end

-- Who shoots does his harm through what he shoots.
local function hit_of(body, level)
    return body.BulletCode and get_actor_data(body.BulletCode, level + body.BulletLevelIndex) or body
end

local function damage_per_second(body, level)
    return line("dps", "dps", WHOLE, math.floor(hit_of(body, level).Damage * 20 / body.AttackCooldown + 0.5))
end

local function actor_of(code, level)
    return get_actor_data(global_config.vorrak_cards[tostring(code)].ActorCode, level)
end

-- What can be told of anybody whom a card brings, and of what a Stunt does where it lands.
function info_crew(code, level)
    local body, lines = actor_of(code, level), {}
    local function tell(is_so, row, ...)
        if is_so then
            table.insert(lines, row(...))
        end
    end
    local damage = hit_of(body, level).Damage
    local fights = some(damage) and some(body.AttackCooldown)
    tell(some(body.Hitpoints), line, "hitpoints", "hitpoints", WHOLE, body.Hitpoints)
    tell(fights, damage_per_second, body, level)
    tell(some(damage), line, "damage", "area_damage", WHOLE, damage)
    tell(fights, time, "hit_speed", body.AttackCooldown)
    tell(fights, targets, body)
    tell(some(body.Speed), speed, body)
    tell(fights and some(body.AttackRange), range, body)
    tell(not some(body.Hitpoints) and some(body.SplashRadius), metres, "radius", body.SplashRadius)
    tell(some(body.Hitpoints), time, "deploy_time", body.ActivationTime)
    tell(some(body.LifeTime), time, "life_time", body.LifeTime)
    local number = global_config.vorrak_cards[tostring(code)].SummonNumber
    tell(some(number), count, number)
    return { modifiers = lines }
end

function info_understudies(code, level)
    return { modifiers = { metres("radius", actor_of(code, level).SplashRadius) } }
end

-- The Captain's parts: what carries him, what he fights with, and what his Trick does

function info_captain_body(code, level)
    local body = actor_of(code, level)
    return { modifiers = { line("hitpoints", "hitpoints", WHOLE, body.Hitpoints), speed(body) } }
end

function info_captain_weapon(code, level)
    local hand = actor_of(code, level)
    return { modifiers = {
        line("damage", "area_damage", WHOLE, hit_of(hand, level).Damage),
        damage_per_second(hand, level),
        time("hit_speed", hand.AttackCooldown),
        range(hand),
        targets(hand),
    } }
end

local function first_step(rarity)
    for _, record in pairs(global_config.vorrak_rarities) do
        if record.Name == rarity then
            return record.RelativeLevel
        end
    end
end

-- What a Trick sends out is as strong as the hand that does it, whatever scale its own levels have.
local function sent_by(hand, level, code)
    return get_actor_data(code, level + first_step(hand.Rarity) - first_step(get_actor_data(code, 1).Rarity))
end

local function trick(hand, ...)
    local pause = time("hit_speed", hand.HeroAbilityCooldown)
    pause.name = "cpc_trick_pause"
    return { modifiers = { pause, ... } }
end

function info_lantern_dome(code, level)
    local hand = actor_of(code, level)
    return trick(hand, line("shield_hitpoints", "shield_hitpoints", WHOLE, hand.ShieldHitpoints))
end

function info_sky_letter(code, level)
    local hand = actor_of(code, level)
    local rocket = sent_by(hand, level, 52308)
    return trick(hand, line("damage", "area_damage", WHOLE, rocket.Damage), metres("radius", rocket.SplashRadius))
end

function info_supper_bell(code, level)
    local hand = actor_of(code, level)
    local ring = sent_by(hand, level, 53015)
    return trick(hand, time("stun_duration", ring.BuffTime), metres("radius", ring.SplashRadius))
end

-- The whole Captain, as the Hangar shows him
function get_general_hero_info(body_code, body_level, weapon_code, weapon_level, lamp_code, lamp_level)
    local body = actor_of(body_code, body_level)
    return { modifiers = {
        line("hitpoints", "hitpoints", WHOLE, body.Hitpoints),
        damage_per_second(actor_of(weapon_code, weapon_level), weapon_level),
        speed(body),
        line("abilities", "rage_effect", TEXT, "name_" .. math.floor(lamp_code)),
    } }
end
