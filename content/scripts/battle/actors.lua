-- Everybody who acts in a battle, at any level: the rows of config/battle/actors.json and what follows from them.

local UNDERSTUDIES = 53010

local GROWTH = 1.09 -- for each step above the first
local GROWING = { "Hitpoints", "ShieldHitpoints", "Damage", "DamageSpecial", "DashDamage", "DeathDamage", "VariableDamage2", "VariableDamage3", "DamagePerSecond" }

-- The first two digits of a code say what it is. Buffs and the Pennant are none of these.
local CREW = 50
local KINDS = { [CREW] = "IsUnit", [51] = "IsBuilding", [52] = "IsBullet", [53] = "IsAreaEffect", [55] = "IsUnit" }

-- What one actor brings may stand on another scale of levels; these carry the difference.
local LEVEL_INDEXES = {
    { "BulletCode", "BulletLevelIndex" },
    { "BuffCode", "BuffLevelIndex" },
    { "SpawnObject", "SpawnObjectLevelIndex" },
    { "SpawnActorCode", "SpawnCharacterLevelIndex" },
    { "DeathSpawnActorCode", "SpawnCharacterLevelIndex" },
}

local rarities -- the rarity of each actor that a card brings, by the actor's code
local cards -- that card's code
local steps -- how many steps above the first a rarity begins

local function prepare()
    if rarities then
        return
    end
    rarities, cards, steps = {}, {}, {}
    for _, card in pairs(global_config.vorrak_cards) do
        if card.ActorCode and not card.SpawnCharacterLevelIndex then
            rarities[card.ActorCode] = card.Rarity
            cards[card.ActorCode] = card.code
        end
    end
    for _, record in pairs(global_config.vorrak_rarities) do
        steps[record.Name] = record.RelativeLevel
    end
end

local function row_of(code)
    return global_config.vorrak_actors[tostring(code)]
end

-- Who comes without a card counts like a common one, unless the row says otherwise.
local function rarity_of(code)
    return row_of(code).Rarity or rarities[code] or "Common"
end

local function grow(value, step)
    -- Multiplied one by one: a power might differ between machines.
    for _ = 2, step do
        value = value * GROWTH
    end
    return math.floor(value + 0.5)
end

local function add(data, defaults)
    for key, value in pairs(defaults) do
        if data[key] == nil then
            data[key] = value
        end
    end
end

-- The more health, the bigger, unless the row gives a radius. Who is bigger is pushed aside less.
local function radius_of(row)
    local health = row.Hitpoints or 0
    return row.CollisionRadius or health <= 90 and 350 or health <= 300 and 500 or 750
end

local function add_body(data, row)
    -- Who walks looks ahead; who stands sees as far as it reaches.
    local radius, reach = radius_of(row), row.AttackRange or 0
    add(data, { CollisionRadius = radius, ActivationTime = 20, ScanRange = row.Speed and math.max(5500, reach) or reach })
    if data.IsBuilding then
        add(data, { Mass = 0, Size = radius <= 500 and 1 or 3 })
    else
        add(data, { Mass = radius <= 350 and 1 or radius <= 500 and 4 or 10 })
    end
end

-- The usual feat: 3, 6 and 10 of the other crew, each within 15 s of the last.
local FEAT = {
    Achievement_cooldown = 300,
    Achievement_goal1 = 3, Achievement_goal2 = 6, Achievement_goal3 = 10,
    Goal1_reward = 5, Goal2_reward = 10, Goal3_reward = 20,
}

function get_actor_data(code, level)
    local row = row_of(code)
    if not row then
        return {}
    end
    prepare()
    local data = { prefab_base = tostring(code), Rarity = rarity_of(code), card_icon_code = row.CardIconCode or cards[code] }
    for key, value in pairs(row) do
        data[key] = value
    end
    local kind = KINDS[math.floor(code / 1000)]
    if kind then
        data[kind] = true
    end

    if row.AttackCooldown then
        add(data, { AttacksGround = true, RechargeDelay = math.max(1, math.floor(row.AttackCooldown / 2)) })
    end
    if data.IsUnit or data.IsBuilding then
        add_body(data, row)
    elseif data.IsBullet then
        -- The reach lets a bullet catch whoever walks on while it arrives.
        add(data, { Speed = 600, OnlyEnemies = true, AoeToGround = true, Homing = not row.ProjectileRange, AttackRange = not row.ProjectileRange and 150 or nil })
    elseif data.IsAreaEffect then
        local hits = row.Damage ~= nil or row.BuffCode ~= nil or row.Clone ~= nil
        add(data, { OnlyEnemies = not row.OnlyOwnTroops, HitsGround = hits, HitsAir = hits })
        data.RechargeDelay = nil -- an area hits at the full pace of its cooldown
    end
    if row.DamagePerSecond then
        add(data, { HitFrequency = 20 })
    end
    -- The Captain's parts are no walkers: nobody counts their deeds.
    if math.floor(code / 1000) == CREW and cards[code] or row.Achievement_goal1 then
        add(data, FEAT)
    end

    local first = steps[data.Rarity]
    for _, key in ipairs(GROWING) do
        if row[key] then
            data[key] = grow(row[key], level + first)
        end
    end
    for _, pair in ipairs(LEVEL_INDEXES) do
        local other = row[pair[1]]
        if other then
            data[pair[2]] = first - steps[rarity_of(other)]
        end
    end
    return data
end

-- A copy is as strong as the Stunt that makes it, counted on the scale of whoever is copied.
local function clone_level(level, cloner_rarity, copied_rarity)
    return { level = math.max(1, level + steps[cloner_rarity] - steps[copied_rarity]) }
end

function get_clone_level(cloner, target)
    prepare()
    return clone_level(cloner.Properties.ActorLevel, rarity_of(cloner.Properties.ActorCode), rarity_of(target.Properties.ActorCode))
end

function get_clone_level_by_rarity(level, rarity)
    prepare()
    local names = { "Common", "Rare", "Epic", "Legendary" }
    return clone_level(level, rarities[UNDERSTUDIES], names[rarity + 1])
end
