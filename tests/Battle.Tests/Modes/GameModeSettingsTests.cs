/*
 * Checks what the mode scripts write into GameModeSettings and what scripts can read of the field
 * and the rules. Setup fills in the defaults, lets the named mode's script change them and returns
 * the result, so a value that no script touches shows its default. The last theory goes the other
 * way and reads single expressions back out of Lua.
 */
using Lua;

namespace Vorrak.Tests;

public class GameModeSettingsTests
{
    [Fact]
    public void A_normal_evening_lasts_three_minutes_and_its_energy_comes_in_three_paces()
    {
        var settings = Setup("normal_mode");
        Assert.Equal((3600, 1200), (settings.BattleLength, settings.OvertimeLength));
        // Lengths are in ticks of 0.05 seconds: 3600 make the three minutes, and energy doubles
        // from 2400, after two.
        Assert.Equal((5, 10, 56, 2400, 3600), (settings.StartEnergy, settings.MaxEnergy, settings.EnergySpeed, settings.X2EnergyTick, settings.X3EnergyTick));
    }

    [Theory]
    [InlineData("normal_mode", TournamentLevels.player_levels, 2400)]
    [InlineData("even_mode", TournamentLevels.fixed_levels, 2400)]
    [InlineData("spilt_oil_mode", TournamentLevels.fixed_levels, 0)]
    public void Each_way_of_playing_has_its_levels_and_its_oil(string mode, TournamentLevels levels, int doubleOilFrom)
    {
        var settings = Setup(mode);
        Assert.Equal((levels, doubleOilFrom), (settings.TournamentCards, settings.X2EnergyTick));
    }

    /// <summary>
    /// With no function of that name the -1 from the defaults stays, where normal_mode would have
    /// put 3600.
    /// </summary>
    [Fact]
    public void A_mode_without_a_script_keeps_the_defaults() => Assert.Equal(-1, Setup("no_such_mode").X3EnergyTick);

    [Theory]
    [InlineData("battle_processor_static.MAIN_TOWER_RED_POSITION.x", 29000)]
    [InlineData("battle_processor_static.AIVersion()", BattleContext.NewestRules)]
    [InlineData("battle_processor_static.CURRENT_BATTLE_AI_VERSION", 33)]
    [InlineData("map_data_static.X_SIZE", 32000)]
    [InlineData("map_data_static.GetCenterOfSide(1).y", 8999)]
    [InlineData("map_data_static.map_by_type[31][3]", (int)CellType.river)]
    [InlineData("color_int_static.CreateColorInt(1, 2, 3, 4).B", 3)]
    public void Scripts_know_the_field_and_the_rules_without_a_battle_of_their_own(string asked, int answer)
    {
        // The context gets version 33 and not the newest, so the rows for AIVersion() and
        // CURRENT_BATTLE_AI_VERSION tell the two numbers apart.
        var scripts = new BattleProcessor(new BattleContext(BattleContent.Tables) { RuleVersion = 33 }).Context.Scripts;
        scripts.Load(ScriptHost.Compile($"answer = {asked}", "test"));
        Assert.Equal(answer, scripts["answer"].Read<int>());
    }

    static GameModeSettings Setup(string mode)
    {
        var settings = new GameModeSettings();
        // The defaults have to come first, since they would otherwise overwrite what the mode has
        // set.
        GameModeSettings.SetDefaultGameSettings(settings);
        GameModeSettings.SetupInternal(BattleContent.NewContext().Scripts, new LuaTable { ["GameSettings"] = settings }, LuaValue.Nil, mode);
        return settings;
    }
}
