-- The player's days. They begin at midnight, server time.

local DAY = 86400

function begin_day(_, cmd)
    local over = player.get("next_day")
    if cmd.at < over then
        return { code = "too_early_to_finish" }
    end
    local in_row = cmd.at < over + DAY and player.get("days_in_row") or 0
    model_set("user", "stats", "days_in_row", in_row + 1)
    model_set("user", "stats", "next_day", (math.floor(cmd.at / DAY) + 1) * DAY)
    model_remove_key(true, "user", "today", "")
end

-- The count of days begins on a Thursday.
function is_sunday(_, cmd)
    return { no_err_copy_to_cmd = true, is_sunday = math.floor(cmd.at / DAY) % 7 == 3 }
end
