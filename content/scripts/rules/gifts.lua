-- Coupons, and Glints that come by letter each morning (config/rules/gifts.json).

gifts = {}

local STARTED, OVER = 1, 0

local function subscription(name)
    return model_get("user", "subscriptions", name)
end

-- Today's part waits in its letter until it is taken; only then does the next morning bring another.
local function start_letters(code)
    local letters = global_config.items[tostring(code)]
    model_set("user", "subscriptions", "active", code)
    model_set("user", "subscriptions", "total_active_claimed", 1)
    model_set("quests", tostring(letters.subscription_quest_id), "status", STARTED)
    model_set("quests", tostring(letters.subscription_quest_id), "reward", 0)
end

function gifts.next_morning()
    local active = subscription("active")
    if active == 0 then
        return
    end
    local letters = global_config.items[tostring(active)]
    local quest = tostring(letters.subscription_quest_id)
    if model_get("quests", quest, "reward") == 0 then
        return
    end
    if subscription("total_active_claimed") < letters.subscription_days then
        model_set("user", "subscriptions", "total_active_claimed", subscription("total_active_claimed") + 1)
        model_set("quests", quest, "reward", 0)
    else
        model_set("user", "subscriptions", "active", 0)
        model_set("quests", quest, "status", OVER)
    end
end

-- It always succeeds, since its answer is what it says.
function use_coupon(_, cmd)
    local name = string.upper(cmd.coupon or "")
    local coupon = global_config.coupons[name]
    local message = "coupon_unknown"
    if coupon and model_get("user", "coupons", name) > 0 then
        message = "coupon_used"
    elseif coupon then
        message = "coupon_" .. string.lower(name)
        if coupon.pays then
            player.reward(coupon.pays)
        elseif coupon.Letters then
            start_letters(coupon.Letters)
        end
        if not coupon.IsOver then
            model_set("user", "coupons", name, 1)
        end
    end
    return { no_err_copy_to_cmd = true, message = message }
end

-- For testers: what a notification of a campaign brings. However often it is clicked, once.
function join_campaign()
    if model_get("user", "other", "tester") == 1 and model_get("user", "other", "campaign") == 0 then
        model_set("user", "other", "campaign", 1)
        player.add("redmin", 5)
    end
end

-- The server writes down when it sent a letter. One that was put away doesn't come again.
function put_away_letter(_, cmd)
    if model_get("user", "letters", tostring(cmd.letter)) <= 0 then
        return { code = "nodata" }
    end
    model_set("user", "letters", tostring(cmd.letter), -1)
end
