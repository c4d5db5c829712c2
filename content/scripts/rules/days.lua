-- The player's days. They begin at midnight, server time.

days = {}

local DAY = 86400

function days.number(at)
    return math.floor(at / DAY)
end

-- When the day ends to which a time belongs.
function days.end_of(at)
    return (days.number(at) + 1) * DAY
end

function begin_day(_, cmd)
    local over = player.get("next_day")
    if cmd.at < over then
        return { code = "too_early_to_finish" }
    end
    local in_row = cmd.at < over + DAY and player.get("days_in_row") or 0
    model_set("user", "stats", "days_in_row", in_row + 1)
    model_set("user", "stats", "next_day", days.end_of(cmd.at))
    model_remove_key(true, "user", "today", "")
end

-- The count of days begins on a Thursday.
function is_sunday(_, cmd)
    return { no_err_copy_to_cmd = true, is_sunday = days.number(cmd.at) % 7 == 3 }
end
