-- The squads that a player keeps an eye on.

local MOST_FAVOURITES = 50

local function is_squad(id)
    return type(id) == "number" and id >= 1 and id <= 2147483647 and id % 1 == 0
end

-- The step says whether the squad becomes a favourite (1) or is none any more (0).
function favour_squad(step, cmd)
    if not is_squad(cmd.squad_id) then
        return { code = "Wrong action parameters" }
    end
    local squad = tostring(cmd.squad_id)
    local change = step.value - model_get("user", "favourite_squads", squad)
    local count = model_get("user", "squad", "favourites") + change
    if change > 0 and count > MOST_FAVOURITES then
        return { code = "limit has been reached" }
    elseif change > 0 then
        model_set("user", "favourite_squads", squad, 1)
    elseif change < 0 then
        model_remove_key(true, "user", "favourite_squads", squad)
    end
    model_set("user", "squad", "favourites", count)
end
