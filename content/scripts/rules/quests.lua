-- Quests and medals (config/rules/quests.json). A quest is started (1), then finished (2); its reward is taken apart from that.

local STARTED, FINISHED = 1, 2
local NOT_NOW = { code = "quest is not available" }

local function state(quest, name)
    return model_get("quests", tostring(quest), name)
end

function start_quest(_, cmd)
    local quest = global_config.quests[tostring(cmd.quest_id)]
    local before = quest and quest._start_after
    if not quest or state(cmd.quest_id, "status") ~= 0 or before and state(before, "status") ~= FINISHED then
        return NOT_NOW
    end
    model_set("quests", tostring(cmd.quest_id), "status", STARTED)
end

function finish_quest(_, cmd)
    local quest = global_config.quests[tostring(cmd.quest_id)]
    if not quest or state(cmd.quest_id, "status") ~= STARTED or model_get(quest.counter[1], quest.counter[2], quest.counter[3]) < quest.target then
        return NOT_NOW
    end
    model_set("quests", tostring(cmd.quest_id), "status", FINISHED)
end

function reward_quest(_, cmd)
    local quest = global_config.quests[tostring(cmd.quest_id)]
    if not quest or state(cmd.quest_id, "status") ~= FINISHED or state(cmd.quest_id, "reward") > 0 then
        return NOT_NOW
    end
    model_set("quests", tostring(cmd.quest_id), "reward", 1)
    player.add("redmin", quest.Glints)
end
