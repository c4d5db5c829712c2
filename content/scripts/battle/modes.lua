-- What makes a battle one of its mode. The program's defaults hold for everything that is not set here.

-- An evening as everybody knows it: Oil drips three times as fast in overtime.
function normal_mode()
    battle_processor.GameSettings.X3EnergyTick = 3600
end

-- Marigold's evening has no clock.
function tutorial_mode()
end

-- A battle with rules of its own begins as a normal one.
function battle_setup()
    normal_mode()
end
