-- Chance that falls alike on the player's machine and on the server, and that a player cannot choose by waiting.

chance = {}

local LARGEST = 2147483646

-- A function that rolls whole numbers from the first to the last one, always the same row for the same seed.
local function dice(seed)
    local state = seed % LARGEST + 1
    return function(first, last)
        state = state * 16807 % (LARGEST + 1)
        return rnd(state, first, last + 1)
    end
end

-- Dice that have never been rolled: for everything that the player gets once.
function chance.next()
    local draws = model_get("user", "other", "draws") + 1
    model_set("user", "other", "draws", draws)
    return dice(model_get("user", "other", "seed") + draws * 104729)
end

-- The dice of a day: whoever asks again, or asks ahead, sees the same.
function chance.of_day(day)
    return dice(model_get("user", "other", "seed") + day * 7919)
end
