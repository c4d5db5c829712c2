-- The Captain: a side that has his three parts sends him out in place of its Beacon.

local function part_of(card_code)
    return global_config.vorrak_cards[tostring(card_code)].ActorCode
end

-- He carries the Light and walks; his hands fight. Their own levels count.
function init_captain(beacon)
    local parts = beacon.ActorHeroData
    if parts == nil or parts.Empty then
        return {}
    end
    local body = get_actor_data(part_of(parts.TorsoCode), parts.TorsoLevel)
    local captain = beacon.Properties
    captain.Speed, captain.Mass, captain.Hitpoints = body.Speed, body.Mass, body.Hitpoints
    captain.BulletCode, captain.AttackRange, captain.CollisionRadius = 0, 0, body.CollisionRadius
    captain.prefab_base = body.prefab_base
    captain.ShieldHitpoints = get_actor_data(part_of(parts.RightArmCode), parts.RightArmLevel).ShieldHitpoints or 0
    beacon:SetHP(body.Hitpoints)
    return { children = {
        { code = part_of(parts.LeftArmCode), level = parts.LeftArmLevel },
        { code = part_of(parts.RightArmCode), level = parts.RightArmLevel },
    } }
end

-- The dome takes what comes next. Whoever is under it stays as hurt as he was.
function trick_lantern_dome(arm)
    arm.Parent:OpenShield()
end

function trick_sky_letter(arm)
    arm:FireBullet(52308)
end

function trick_supper_bell(arm)
    arm:Spawn(53015, 1, 0, false, false)
end
