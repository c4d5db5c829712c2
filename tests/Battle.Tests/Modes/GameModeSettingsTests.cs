using Lua;

namespace Vorrak.Tests;

public class GameModeSettingsTests
{
    [Fact]
    public void A_normal_evening_lasts_three_minutes_and_its_energy_comes_in_three_paces()
    {
        var settings = Setup("normal_mode");
        Assert.Equal((3600, 1200), (settings.BattleLength, settings.OvertimeLength));
        Assert.Equal((5, 10, 56, 2400, 3600), (settings.StartEnergy, settings.MaxEnergy, settings.EnergySpeed, settings.X2EnergyTick, settings.X3EnergyTick));
    }

    [Fact]
    public void A_mode_without_a_script_keeps_the_defaults() => Assert.Equal(-1, Setup("no_such_mode").X3EnergyTick);

    static GameModeSettings Setup(string mode)
    {
        var settings = new GameModeSettings();
        GameModeSettings.SetDefaultGameSettings(settings);
        GameModeSettings.SetupInternal(BattleContent.NewContext().Scripts, new LuaTable { ["GameSettings"] = settings }, LuaValue.Nil, mode);
        return settings;
    }
}
