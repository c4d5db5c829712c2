-- What the leagues of squads are to a single player: Tickets, Points and prizes (config/rules/leagues.json). The server seats the squads.

leagues = {}

-- Everybody has them; they are good for something while the squad sails in a league.
function leagues.give_tickets()
    model_set("user", "resources", "squad_tokens", global_config.league_rules.Tickets)
end

local function has_card(crew, card)
    for place = 1, 8 do
        if crew["c" .. place] == card then
            return true
        end
    end
    return false
end

local function points(league, crew, ours, theirs)
    local rules = global_config.league_rules
    if ours > theirs then
        return rules.Victory + (has_card(crew, league.card_code) and rules.CardOfTheDay or 0)
    end
    return ours == theirs and rules.Draw or 0
end

-- The end of an evening. The server has noted who sails with a Ticket.
function sail_for_league(_, cmd)
    local options, earned = cmd.battle_options, 0
    local league = options.league
    if league and string.find(league.tickets, cmd.side, 1, true) then
        model_set("user", "resources", "squad_tokens", math.max(0, model_get("user", "resources", "squad_tokens") - 1))
        if cmd.at < league.season_end then
            local is_red = cmd.side == "r"
            earned = points(league, is_red and options.red or options.blue,
                is_red and cmd.red_stars or cmd.blue_stars, is_red and cmd.blue_stars or cmd.red_stars)
        end
    end
    return { no_err_copy_to_cmd = true, points = earned }
end

-- What a season has brought. The server knows what that was, and that it is paid once.
function take_league_prize(_, cmd)
    player.add("redmin", cmd.redmin or 0)
    player.add("minerals", cmd.minerals or 0)
    local crate = cmd.container or 0
    if crate > 0 then
        crates.open(global_config.vorrak_packs[tostring(crate)].OfNoArena and crate or crates.for_arena(crate, player.get("current_arena")), cmd.at)
    end
end
