-- Asking the squad for a card, and sending one to who has asked. The server makes sure that somebody has.

-- What may be asked for: a card or a part that the player has found and can still use.
function ask_squad(_, cmd)
    local code = tostring(cmd.unit_code)
    local card = global_config.vorrak_cards[code]
    if cmd.at <= model_get("user", "squad", "request_at") then
        return { code = "you have active request" }
    elseif not card or not cards.is_found(code) or card.Rarity == "Legendary" then
        return { code = "Wrong action parameters" }
    elseif cards.usable(code) < 1 then
        return { code = "tech is already maxed" }
    elseif card.Rarity == "Epic" and days.weekday(cmd.at) ~= "Sunday" then
        return { code = "epic card can be requested only on sunday" }
    end
    model_set("user", "squad", "request_at", cmd.at + global_config.constants.donate_request_interval.value)
end

-- Nobody parts with the only copy of a card on its first level.
function send_card(_, cmd)
    local code = tostring(cmd.unit_code)
    local count = model_get("vx_techs", code, "count")
    local needed = model_get("vx_techs", code, "level") > 1 and 1 or 2
    if count < needed then
        return { code = "not enough techs", expected = needed, have = count }
    end
    model_set("vx_techs", code, "count", count - 1)
    player.reward(global_config.sending_pays[global_config.vorrak_cards[code].Rarity])
end
