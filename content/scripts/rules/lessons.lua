-- What a won Lesson pays (config/rules/lessons.json): once, and nothing but Glints.

local WON, PAID = 1, 2

local function state(code)
    return model_get("lessons", code, "state")
end

-- A battle that was a Lesson. The Glints wait in the list of the Lessons.
function lesson_done(cmd)
    if cmd.blue_stars > cmd.red_stars and state(cmd.lesson_id) == 0 then
        model_set("lessons", cmd.lesson_id, "state", WON)
        player.add("lessons_won", 1)
    end
end

function claim_lesson(_, cmd)
    local lesson = global_config.vorrak_lessons[tostring(cmd.lesson_id)]
    if not lesson or state(tostring(cmd.lesson_id)) ~= WON then
        return { code = "quest is not available" }
    end
    model_set("lessons", tostring(cmd.lesson_id), "state", PAID)
    player.add("redmin", lesson.reward_redmin)
end
