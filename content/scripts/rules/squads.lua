-- What founding a squad and writing to it costs, the squads that a player keeps an eye on, and the friendly evenings that a squad offers.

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

function pay_for_squad()
    return player.pay("minerals", global_config.constants.squad_cost.value)
end

-- Between two letters to the whole squad, and between two to the same member, their writer has to wait.
function write_to_squad(_, cmd)
    local thing, name, pause = "messages", cmd.name, global_config.constants.letter_to_member_interval.value
    if not name or name == "" then
        thing, name, pause = "stats", "next_squad_msg_at", global_config.constants.letter_to_squad_interval.value
    end
    if cmd.at < model_get("user", thing, name) then
        return { code = "too_early_to_finish" }
    end
    model_set("user", thing, name, cmd.at + pause)
end

-- What the squad's menu offers: a caption's key, the screen's operation, and what that takes.
function get_available_modes_in_squad()
    local modes = {}
    for _, mode in pairs(global_config.game_modes) do
        modes[mode.name] = { mode = mode.mode, icon = mode.icon, desc = mode.name .. "_desc" }
    end
    return {
        fsqc_friendly = { func = "friendly_battle_mode", mode = "even_mode" },
        fsqc_other_rules = { func = "friendly_battle_modes", modes = modes },
    }
end
