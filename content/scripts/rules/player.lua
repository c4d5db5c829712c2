-- What a player has gathered and can spend, and the level that miles lead to.

player = {}

local MISSING = { minerals = "not enough minerals", redmin = "not enough redmins", coins = "not enough coins" }

function player.get(stat)
    return model_get("user", "stats", stat)
end

function player.add(stat, amount)
    model_set("user", "stats", stat, player.get(stat) + amount)
end

-- Takes a price. Whoever has less gets an error to return, and keeps everything.
function player.pay(resource, price)
    local have = player.get(resource)
    if have < price then
        return { code = MISSING[resource], expected = price, have = have }
    end
    model_set("user", "stats", resource, have - price)
end

-- An Outfit changes only how things look. Whoever has it already gets nothing.
function player.dress(outfit)
    if model_get("skins", tostring(outfit), "available") == 0 then
        model_set("skins", tostring(outfit), "available", 1)
    end
end

-- Whatever a record of the configuration promises: Brass, Glints, Cogs, Miles, an Outfit.
function player.reward(record, brass_percent)
    for name, resource in pairs({ Brass = "minerals", Glints = "redmin", Cogs = "coins" }) do
        if record[name] then
            player.add(resource, name == "Brass" and math.floor(record.Brass * (brass_percent or 100) / 100) or record[name])
        end
    end
    if record.Miles then
        player.add_miles(record.Miles)
    end
    if record.Outfit then
        player.dress(record.Outfit)
    end
end

local function miles_to_next(level)
    return global_config.vorrak_exp_levels[tostring(level)].ExpToNextLevel
end

-- What goes beyond a level counts towards the next one. On the last level nobody counts any more.
function player.add_miles(miles)
    local level = math.max(1, player.get("level"))
    local exp = player.get("exp") + miles
    while miles_to_next(level) and exp >= miles_to_next(level) do
        exp = exp - miles_to_next(level)
        level = level + 1
    end
    model_set("user", "stats", "level", level)
    model_set("user", "stats", "exp", miles_to_next(level) and exp or 0)
end

function level_up()
    local level = player.get("level")
    player.add_miles(0)
    if player.get("level") == level then
        return { code = "not enough experience" }
    end
end
