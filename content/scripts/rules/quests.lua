-- Quests and Medals (config/rules/quests.json). A quest is started (1), then finished (2); its reward is taken apart from that.

local STARTED, FINISHED = 1, 2
local NOT_NOW = { code = "quest is not available" }

-- What must be there before a quest means anything to a player.
local NEEDS = {
    captain = function() return global_config.constants.heroes_in_deck.value > 0 end,
    lessons = function() return global_config.vorrak_lessons ~= nil end,
}

-- Counters that nobody keeps: they follow from the player's cards.
local COUNTERS = {
    cards_found = function() return cards.found() end,
    cards_raised = function() return cards.raised(false) end,
    parts_raised = function() return cards.raised(true) end,
}

-- Some want everything that there is.
local TARGETS = {
    all_cards = function() return cards.in_game() end,
}

local function state(quest, name)
    return model_get("quests", tostring(quest), name)
end

local function set_state(quest, name, value)
    if state(quest, name) ~= value then
        model_set("quests", tostring(quest), name, value)
    end
end

local function progress(quest, now)
    local counter = quest.counter
    if not counter then
        return 0
    elseif #counter == 3 then
        return model_get(counter[1], counter[2], counter[3])
    elseif #counter == 2 then
        return days.counted(counter[1], counter[2], now)
    end
    return COUNTERS[counter[1]]()
end

local function target_of(quest)
    local all = TARGETS[quest.target]
    return all and all() or quest.target or 0
end

-- When a quest ends that goes by the clock.
local function end_of(quest)
    local path = quest.path_at_finish_mgr
    return model_get(path[1], path[2], path[3])
end

local function is_meant(quest)
    return quest ~= nil and (not quest.needs or NEEDS[quest.needs]())
end

-- A Medal's next star begins with the end of the one before, an errand when the one before is paid.
local function is_next(quest)
    local before = quest._start_after
    return not before or state(before, "status") == FINISHED and (quest.type ~= "quest" or state(before, "reward") > 0)
end

local function may_start(id, quest, now)
    if quest.by_itself == false or state(id, "status") == STARTED or not is_next(quest) then
        return false
    elseif quest.path_at_finish_mgr and not quest.Seconds then
        return end_of(quest) > now -- it runs as long as what it tells of
    end
    return state(id, "status") == 0 or quest.repeatable and state(id, "reward") > 0 and now >= state(id, "at")
end

function filter_quest(_, cmd)
    if not is_meant(global_config.quests[tostring(cmd.quest_id)]) then
        return NOT_NOW
    end
end

function start_quest(_, cmd)
    local id, now = cmd.quest_id, cmd.at
    local quest = global_config.quests[tostring(id)]
    if not is_meant(quest) or not may_start(id, quest, now) then
        return NOT_NOW
    end
    set_state(id, "status", STARTED)
    for _, name in ipairs({ "reward", "seen", "waiting", "at" }) do
        set_state(id, name, 0)
    end
    if quest.Seconds then
        local path = quest.path_at_finish_mgr
        model_set(path[1], path[2], path[3], now + quest.Seconds)
    end
end

function finish_quest(_, cmd)
    local id, now = cmd.quest_id, cmd.at
    local quest = global_config.quests[tostring(id)]
    if not quest or quest.by_itself == false or state(id, "status") ~= STARTED then
        return NOT_NOW
    end
    local is_done
    if quest.path_at_finish_mgr then
        is_done = now >= end_of(quest)
    else
        is_done = progress(quest, now) >= target_of(quest)
    end
    if not is_done then
        return NOT_NOW
    end
    set_state(id, "status", FINISHED)
end

function quest_progress(_, cmd)
    local quest = global_config.quests[tostring(cmd.quest_id)]
    if not quest then
        return { code = "nodata", key = tostring(cmd.quest_id) }
    end
    return { no_err_copy_to_cmd = true, progress = progress(quest, cmd.at), target = target_of(quest) }
end

-- What comes again waits for the next day, or for the next week.
local function rest(id, quest, now)
    set_state(id, "at", quest.counter[1] == "by_week" and days.end_of_week(now) or days.end_of(now))
    set_state(id, "waiting", quest.countdown or 0)
end

-- It writes what it pays in any case, so that a screen that only tries it out can show that; an error takes everything back.
function reward_quest(_, cmd)
    local id = cmd.quest_id
    local quest = global_config.quests[tostring(id)]
    if not quest or not quest.pays then
        return NOT_NOW
    end
    local is_due = state(id, "status") == (quest.by_itself == false and STARTED or FINISHED) and state(id, "reward") == 0
    set_state(id, "reward", 1)
    local percent = quest.by_arena and global_config.vorrak_arenas[tostring(player.get("current_arena"))].CrateMinerals
    player.reward(quest.pays, percent)
    if quest.repeatable then
        rest(id, quest, cmd.at)
    end
    if not is_due then
        return NOT_NOW
    end
end
