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

-- The count of days begins on a Thursday, that of weeks on a Monday.
local WEEKDAYS = { "Thursday", "Friday", "Saturday", "Sunday", "Monday", "Tuesday", "Wednesday" }
local MONDAY = 4

function days.weekday(at)
    return WEEKDAYS[days.number(at) % 7 + 1]
end

local function week(at)
    return math.floor((days.number(at) - MONDAY) / 7)
end

-- When the week ends to which a time belongs.
function days.end_of_week(at)
    return ((week(at) + 1) * 7 + MONDAY) * DAY
end

-- What the player does is counted anew each day ("by_day") and each week ("by_week"). Each count knows its own day, so that nothing has to clear it.
local PERIODS = { by_day = days.number, by_week = week }

function days.counted(period, name, at)
    return model_get("user", period, name .. "_in") == PERIODS[period](at) and model_get("user", period, name) or 0
end

function days.count(period, name, amount, at)
    model_set("user", period, name, days.counted(period, name, at) + amount)
    model_set("user", period, name .. "_in", PERIODS[period](at))
end

function begin_day(_, cmd)
    local over = player.get("next_day")
    if cmd.at < over then
        return { code = "too_early_to_finish" }
    end
    -- The player's own day may end half a day after the server's: an afternoon and the next evening are two days in a row everywhere.
    local in_row = cmd.at < over + DAY * 3 / 2 and player.get("days_in_row") or 0
    model_set("user", "stats", "days_in_row", in_row + 1)
    model_set("user", "stats", "next_day", days.end_of(cmd.at))
    model_remove_key(true, "user", "today", "")
    gifts.next_morning()
    leagues.give_tickets()
end

function is_sunday(_, cmd)
    return { no_err_copy_to_cmd = true, is_sunday = days.weekday(cmd.at) == "Sunday" }
end
