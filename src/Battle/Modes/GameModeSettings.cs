using Lua;

namespace Vorrak;

/// <summary>What makes a battle one of a particular mode. Defaults come first, then the mode's script changes what it likes.</summary>
[LuaObject]
public sealed partial class GameModeSettings
{
    /// <summary>The mode of an evening without anything particular: the name of its script.</summary>
    public const string UsualMode = "normal_mode";

    /// <summary>The same with everybody's cards and lights on one step.</summary>
    public const string EvenMode = "even_mode";

    const int Endless = 0x3FFFFFFF;
    const int Never = -1;

    // Energy. A phase tick below 0 means that the phase never comes.
    [LuaMember] public int StartEnergy, MaxEnergy, EnergySpeed, X2EnergyTick, X3EnergyTick;

    // Time, in ticks.
    [LuaMember] public int BattleLength, OvertimeLength;

    /// <summary>Whoever puts out a light has won, as in overtime, but from the first tick on.</summary>
    [LuaMember] public bool FirstLightDecides;

    // What stands on the field, and which decks are dealt; a seed above 0 replaces the one of the battle's options.
    [LuaMember] public bool CreateTowers, PlayDeployTowersSound;
    [LuaMember] public int BlueDeckSeed, RedDeckSeed;
    public TournamentLevels TournamentCards;
    [LuaMember("TournamentCards")] int TournamentCardsForScripts { get => (int)TournamentCards; set => TournamentCards = (TournamentLevels)value; }

    // From which tick on the hero may be woken (never when negative), and where his attractor may stand.
    [LuaMember] public int HeroCanBeActivatedTick, AttractorMinX, AttractorMaxX, AttractorMinY, AttractorMaxY;

    // What the screens leave out, and whether the result is reported.
    [LuaMember]
    public bool SendBattle, Error, DontShowResults, DontShowFinalCountdownHint, DontShowEnergySpeedChangeHint, DontShowSuddenDeathHint,
        DontShowHeroActivationHint;
    [LuaMember] public BattleResultWindowSettings BattleResultSettings = new();

    // Script functions.
    [LuaMember] public string ActorCreatedLuaFunction = "", ActorDestroyedLuaFunction = "", DefaultInitLuaFunction = "", DefaultAfterInitLuaFunction = "";

    public int GetSeedBySide(ActorSide side) => side == ActorSide.b ? BlueDeckSeed : RedDeckSeed;

    /// <summary>The configuration's entry about the mode that a script function makes, with its name and icon; none for ordinary battles.</summary>
    public static JsonMap? GetGameModeConfigByFunction(Config config, string func) =>
        config.Value<JsonMap>("game_modes")?.Values.OfType<JsonMap>().FirstOrDefault(mode => (mode.GetValueOrDefault("mode")?.ToString() ?? "") == func);

    /// <summary>Gives scripts the fixed members of three classes: they hold whichever mode is played.</summary>
    public static void AddStaticUserData(ScriptHost scripts, BattleProcessor battle)
    {
        scripts["battle_processor_static"] = ScriptStatics.OfBattle(scripts, battle);
        scripts["map_data_static"] = ScriptStatics.OfMap(scripts, MapData.Arena);
        scripts["color_int_static"] = ScriptStatics.OfColours(scripts);
    }

    /// <summary>Lets a mode's script change the battle. Where there is no such function, the defaults stay.</summary>
    /// <param name="battleProcessor">What the script knows as <c>battle_processor</c>.</param>
    /// <param name="mainTool">The battle screen, where there is one.</param>
    public static void SetupInternal(ScriptHost scripts, LuaValue battleProcessor, LuaValue mainTool, string functionName)
    {
        if (!scripts.Has(functionName))
            return;
        scripts["battle_processor"] = battleProcessor;
        scripts["main_tool"] = mainTool;
        scripts.Call(functionName);
        wzLog.Debug(nameof(GameModeSettings), $"The script {functionName} has set up the battle.");
    }

    public static void SetDefaultGameSettings(GameModeSettings settings)
    {
        SetCommonDefaults(settings);
        (settings.X2EnergyTick, settings.BattleLength, settings.OvertimeLength) = (2400, AI.DEFAULT_BATTLE_LENGTH, AI.DEFAULT_BATTLE_OVERTIME);
        settings.PlayDeployTowersSound = true;
        settings.DefaultInitLuaFunction = UsualMode;
    }

    public static void SetDefaultTutorialGameSettings(GameModeSettings settings)
    {
        SetCommonDefaults(settings);
        (settings.X2EnergyTick, settings.BattleLength, settings.OvertimeLength) = (Never, Endless, 0);
        settings.SendBattle = true;
        settings.DefaultInitLuaFunction = "tutorial_mode";
    }

    static void SetCommonDefaults(GameModeSettings settings)
    {
        (settings.StartEnergy, settings.MaxEnergy, settings.EnergySpeed, settings.X3EnergyTick) =
            (EnergyManager.START_ENERGY, EnergyManager.MAX_ENERGY, EnergyManager.ENERGY_TICKS, Never);
        (settings.AttractorMinX, settings.AttractorMaxX) = (3500, 28500);
        (settings.AttractorMinY, settings.AttractorMaxY) = (MapData.MIN_Y, MapData.MAX_Y);
        settings.CreateTowers = true;
    }
}
