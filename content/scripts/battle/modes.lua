-- What makes a battle one of its mode. The program's defaults hold for everything that is not set here.
--
-- main_tool is the battle's screen, with all that is marked as a LuaMember in MainVorrakTool.cs, such as main_tool:ShowAttractorTestButton() for the
-- Captain's buttons. battle_processor.AIInst is the world with its actors; AI.cs and Actor.cs mark in the same way what they offer. Sides are "b" and "r", points { x =, y = }. Ask whether it is there: a server fights the same battle without one.

-- An evening as everybody knows it: Oil drips three times as fast in overtime.
function normal_mode()
    battle_processor.GameSettings.X3EnergyTick = 3600
    if main_tool and global_config.constants.heroes_in_deck.value > 0 then
        main_tool:ShowAttractorTestButton()
    end
end

-- All cards, parts and lights on the step of tournaments.
local FIXED_LEVELS = 1

function even_mode()
    normal_mode()
    battle_processor.GameSettings.TournamentCards = FIXED_LEVELS
end

-- Oil drips twice as fast from the first tick on.
function spilt_oil_mode()
    even_mode()
    battle_processor.GameSettings.X2EnergyTick = 0
end

-- Marigold's evening has no clock.
function tutorial_mode()
end

-- A battle with rules of its own begins as a normal one.
function battle_setup()
    normal_mode()
end
