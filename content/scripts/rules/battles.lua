-- What an evening earns (config/rules/arenas.json).

local FRIENDLY = 2

local function arena_record()
    return global_config.vorrak_arenas[tostring(player.get("current_arena"))]
end

local function arena_before(code)
    for _, arena in pairs(global_config.vorrak_arenas) do
        if arena.NextArena == code and arena.code ~= code then
            return arena
        end
    end
end

-- Shine lifts into the next arena as soon as it suffices. Nobody falls back out of one, except out of the last.
local function add_fame(change, now)
    local arena = arena_record()
    local fame = player.get("fame") + change
    if arena.NextArena ~= arena.code then
        fame = math.max(arena.TrophyLimit, fame)
    elseif fame < global_config.battle_rules.StayInLast then
        arena = arena_before(arena.code)
    end
    while arena.NextArena ~= arena.code and fame >= global_config.vorrak_arenas[tostring(arena.NextArena)].TrophyLimit do
        arena = global_config.vorrak_arenas[tostring(arena.NextArena)]
        if model_get("user", "arenas", tostring(arena.code)) == 0 then
            model_set("user", "arenas", tostring(arena.code), now)
            -- The shelf has the new island's folk at once.
            model_set("user", "stats", "tech_shop_valid_till", 0)
        end
    end
    model_set("user", "stats", "fame", fame)
    model_set("user", "stats", "max_fame", math.max(fame, player.get("max_fame")))
    model_set("user", "stats", "current_arena", arena.code)
end

-- For testers: so much Shine, and the arena that it opens.
function set_shine(_, cmd)
    model_set("user", "stats", "fame", 0)
    model_set("user", "stats", "current_arena", 0)
    add_fame(math.max(0, math.min(cmd.fame or 0, global_config.battle_rules.StayInLast * 2)), cmd.at)
end

-- The first victories bring a Parcel each. Then crates come in a fixed order, so that luck hurts nobody for long.
local function next_crate()
    local order = global_config.crate_rules.Order
    if player.get("wins") < #global_config.crate_rules.Parcels then
        return crates.PARCEL
    end
    return crates.for_arena(order[player.get("packs_won") % #order + 1], player.get("current_arena"))
end

local function reward_victory(now)
    local day = days.number(now)
    if player.get("rewards_day") ~= day then
        model_set("user", "stats", "rewards_day", day)
        model_set("user", "stats", "rewards_today", 0)
    end
    if player.get("rewards_today") < arena_record().BattleRewardsPerDay then
        player.add("rewards_today", 1)
        player.add("minerals", arena_record().BattleRewardMinerals)
        player.add("coins", global_config.battle_rules.VictoryCogs)
    end
    local crate = next_crate()
    if crates.store(crate) and crate ~= crates.PARCEL then
        player.add("packs_won", 1)
    end
end

-- Steps of feats wait to be claimed. A report can also name a card that the other crew had and the player lacks.
local function note_feats(reported, now)
    for actor, steps in pairs(reported) do
        if (steps.eo or 0) > 0 and model_get("user", "tutor", "completed") > 0 then
            offers.epic_card(steps.eo, now)
        end
        for _, step in ipairs({ "g1", "g2", "g3" }) do
            if (steps[step] or 0) > 0 and model_get("battle_achievements", actor, step) == 0 then
                model_set("battle_achievements", actor, step, 1)
            end
        end
    end
end

-- Whom somebody calls most becomes their favourite.
local function note_cards(played)
    for code, times in pairs(played) do
        if cards.is_found(code) then
            model_set("vx_techs", code, "deployed", model_get("vx_techs", code, "deployed") + times)
        end
    end
end

function battle_done(_, cmd)
    local options = cmd.battle_options
    if cmd.lesson_id then
        return lesson_done(cmd)
    elseif options.battle_type == FRIENDLY then
        return
    end
    local is_red = cmd.side == "r"
    local crew = is_red and options.red or options.blue
    local ours, theirs = cmd.blue_stars, cmd.red_stars
    if is_red then
        ours, theirs = theirs, ours
    end
    days.count("by_week", "evenings", 1, cmd.at)
    -- The reward goes by the arena in which the battle was fought.
    if ours > theirs then
        reward_victory(cmd.at)
        player.add("wins", 1)
        days.count("by_day", "wins", 1, cmd.at)
        if ours == 3 then
            player.add("3stars_wins", 1)
        end
        add_fame(math.min(crew.win_fame, global_config.battle_rules.MostShine), cmd.at)
    elseif ours < theirs then
        add_fame(math.max(crew.lose_fame, -global_config.battle_rules.MostShine), cmd.at) -- a loss carries its own minus
    end
    crates.add_stars(ours)
    days.count("by_day", "stars", ours, cmd.at)
    note_feats(cmd.ach_data or {}, cmd.at)
    note_cards(cmd.cards_usage or {})
    model_set("user", "stats", "last_activity", cmd.at)
    -- The first evening that is told of ends the tutorial.
    if model_get("user", "tutor", "completed") == 0 then
        model_set("user", "tutor", "completed", 1)
    end
end

-- What a victory could bring now, for those who have missed something.
function battle_prospects()
    return { no_err_copy_to_cmd = true, minerals_reward = arena_record().BattleRewardMinerals, pack_code = next_crate() }
end

function claim_feat(_, cmd)
    local actor, step = tostring(cmd.actor_code), cmd.goal
    if model_get("battle_achievements", actor, step) ~= 1 then
        return { code = "quest is not available" }
    end
    model_set("battle_achievements", actor, step, 2)
    player.add("redmin", get_actor_data(cmd.actor_code, 1)["Goal" .. string.sub(step, 2) .. "_reward"])
end
