-- The lines on the page of cards that the program has no lines for.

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
    row.divisor = 1000
    return row
end

local function speed_name(speed)
    return speed < 53 and "speed_type_Slow" or speed < 76 and "speed_type_Medium" or speed < 106 and "speed_type_Fast" or "speed_type_VeryFast"
end

function info_crew(code, level)
    local card = global_config.vorrak_cards[tostring(code)]
    local body = get_actor_data(card.ActorCode, level)
    local hit = body.BulletCode and get_actor_data(body.BulletCode, level + body.BulletLevelIndex) or body
    local lines = {
        line("hitpoints", "hitpoints", WHOLE, body.Hitpoints),
        line("dps", "dps", WHOLE, math.floor(hit.Damage * 20 / body.AttackCooldown + 0.5)),
        line("damage", "area_damage", WHOLE, hit.Damage),
        time("hit_speed", body.AttackCooldown),
        line("targets", "targets", TEXT, body.AttacksAir and "cpc_targets_all" or "cpc_targets_ground"),
        line("speed", "speed", TEXT, speed_name(body.Speed)),
        body.AttackRange < 2000 and line("range", "range", TEXT, "cpc_melee") or metres("range", body.AttackRange),
        time("deploy_time", body.ActivationTime),
    }
    if card.SummonNumber then
        table.insert(lines, line("count", "lvl", WHOLE, card.SummonNumber))
    end
    return { modifiers = lines }
end

function info_understudies(code, level)
    local area = get_actor_data(global_config.vorrak_cards[tostring(code)].ActorCode, level)
    return { modifiers = { metres("radius", area.SplashRadius) } }
end
