-- Where cards that stand in a figure of their own put their crew. Blue looks along x, red against it.

local BLUE = 1

-- Steps forward and to the left, as the side sees them, in thousandths of a metre.
local function place(code, level, position, side, steps)
    local ahead = side == BLUE and 1 or -1
    local crew = {}
    for i, step in ipairs(steps) do
        crew[i] = {
            code = code,
            level = level,
            x = math.max(500, math.min(31500, position.x + ahead * step[1])),
            y = math.max(500, math.min(17500, position.y + ahead * step[2])),
            tick_offset = 2 * (i - 1),
        }
    end
    return crew
end

local function level_of(code, level)
    return level + global_config.vorrak_cards[code].SpawnCharacterLevelIndex
end

-- A wedge behind the drummer.
function deploy_puffin_parade(level, position, side)
    return place(50006, level_of("150023", level), position, side, { { 800, 0 }, { 0, 750 }, { 0, -750 }, { -800, 1500 }, { -800, -1500 }, { -800, 0 } })
end

-- Three abreast, the tuba in the middle.
function deploy_brass_band(level, position, side)
    return place(50015, level_of("150028", level), position, side, { { 0, 0 }, { 0, 800 }, { 0, -800 } })
end

-- The Pennant to which the Captain walks.
function deploy_attractor(code, side, position)
    return { { code = code, level = 1, x = position.x, y = position.y } }
end
