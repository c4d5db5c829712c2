-- What makes a battle one of its mode. The program's defaults hold for everything that is not set here.
--
-- main_tool is the battle's screen, with all that is marked as a LuaMember in MainVorrakTool.cs, such as main_tool:ShowAttractorTestButton() for the
-- Captain's buttons. For it sides are "b" and "r", points { x =, y = }. Ask whether it is there: a server fights the same battle without one.
--
-- battle_processor is the battle, and battle_processor.AIInst its world with the actors. BattleProcessor.cs, AI.cs and Actor.cs mark in the same way what
-- they offer. For them sides are 1 for blue and 2 for red.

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

-- Marigold's evening has no clock, and its rival is Pip Sprocket with the deck that everybody begins with.
local FIRST_DECK = { 150001, 150003, 150005, 150009, 150016, 150020, 151001, 152002 }
local FIRST_CAPTAIN = { t = 155001, la = 155002, ra = 155003 }

function tutorial_mode()
    local rival = battle_processor:GetOpponentSide()
    battle_processor:SetPlayerName(rival, global_config.vorrak_arenas["0"].Rival)
    for place, card in ipairs(FIRST_DECK) do
        battle_processor:ChangeCardInBattleOptions(rival, place, card, 1)
    end
    for place, part in pairs(FIRST_CAPTAIN) do
        battle_processor:ChangeCardInBattleOptions(rival, place, part, 1)
    end
    if main_tool and global_config.constants.heroes_in_deck.value > 0 then
        main_tool:ShowAttractorTestButton()
    end
end

-- A battle with rules of its own begins as a normal one.
function battle_setup()
    normal_mode()
end

-- The speed test of the settings: a short evening without overtime, with the camera going round. The crews come by themselves (BenchmarkCrowd.cs).
local SPEED_TEST = 25 * 20 -- ticks

function benchmark()
    local settings = battle_processor.GameSettings
    settings.BattleLength = SPEED_TEST
    settings.OvertimeLength = 0
    settings.DontShowFinalCountdownHint = true
    settings.DontShowEnergySpeedChangeHint = true
    settings.DontShowSuddenDeathHint = true
    settings.DontShowHeroActivationHint = true
    if main_tool then
        main_tool:StartFlyBy("flyby_around")
    end
end
