/*
 * Checks what the game keeps and reports about itself and its device: stored preferences, the
 * support log, the watch on memory and the settings sent by the server. The constructor gives the
 * services a fresh folder before it starts them, and Dispose deletes it. MainLoop.Reset followed
 * by Services.Start plays the part of a new start of the program, so only what was saved to the
 * folder can come back.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class ServicesTests : EngineTest
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so no two cases share a folder.
    /// </summary>
    readonly string folder = Directory.CreateTempSubdirectory("vantorel").FullName;

    public ServicesTests()
    {
        Device.DataFolder = folder;
        Services.Start();
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Preferences_and_keys_are_there_at_the_next_start()
    {
        PlayerPrefsManager.SetStringEncrypted("id", "player");
        PlayerPrefsManager.SetFloat("volume", 1);
        PlayerPrefsManager.Save();
        MainLoop.Reset();
        Services.Start();
        // "volume" was stored as a float, so reading it as an int gives 0 and not a converted 1.
        Assert.Equal(("player", 1f, 0), (PlayerPrefsManager.GetStringEncrypted("id"), PlayerPrefsManager.GetFloat("volume"),
            PlayerPrefsManager.GetInt("volume")));
    }

    [Fact]
    public void A_crash_in_the_middle_of_a_write_leaves_the_old_preferences()
    {
        PlayerPrefsManager.SetInt("step", 7);
        PlayerPrefsManager.Save();
        var file = Directory.GetFiles(folder, "preferences*").Single();
        // Half a JSON text beside the real file, as a broken write would leave it. The next start
        // must still read 7, and the next Save must get past the leftover and put 8 into the real
        // file.
        File.WriteAllText(file + ".new", "{\"fix_st");
        MainLoop.Reset();
        Services.Start();
        Assert.Equal(7, PlayerPrefsManager.GetInt("step"));
        PlayerPrefsManager.SetInt("step", 8);
        PlayerPrefsManager.Save();
        Assert.Contains("8", File.ReadAllText(file));
    }

    [Fact]
    public void What_fails_in_the_engine_is_in_the_support_log()
    {
        Device.Write(LogKind.Error, "the lamp is out");
        Device.Write(LogKind.Warning, "the lamp flickers");
        var log = wzLog.Holder.Logs().ToString();
        Assert.Contains("[Global] the lamp is out", log);
        Assert.DoesNotContain("flickers", log);
        Assert.Contains("processorCount", log);
    }

    [Fact]
    public void Whoever_looks_for_a_fault_reads_what_the_connection_does_and_no_secret()
    {
        // Debugging is on only during the login; the lines it produced must still be in the log
        // after the switch is cleared.
        DeviceFeatures.SetFeatures(Json.ParseMap("""{"sf_debug": true}"""));
        new Player().LogIn();
        DeviceFeatures.SetFeatures([]);
        var log = wzLog.Holder.Logs().ToString();
        Assert.Contains("[SFS DEBUG] sends Login", log);
        Assert.Contains("[SFS DEBUG] receives FastWay", log);
        Assert.DoesNotContain("secret identifier", log);
    }

    [Fact]
    public void Each_shortage_of_memory_is_told_once()
    {
        var told = new List<string>();
        var watch = new MemoryWatch(told.Add);
        // Shifting by 20 turns megabytes into bytes. 96 is told; 99, 94 and 96 belong to the same
        // shortage; 85 falls below the mark of 90 and ends it; 94 does not yet begin a new one,
        // and 97 does.
        foreach (var used in (ReadOnlySpan<long>)[80, 96, 99, 94, 96, 85, 94, 97])
            watch.Look(used << 20, high: 90 << 20);
        Assert.Equal(["96 MB are in use", "97 MB are in use"], told);
    }

    [Fact]
    public void The_servers_settings_hold_until_the_next_ones_come()
    {
        DeviceFeatures.resetDeviceStatReceived();
        Assert.Equal("Desktop", DeviceFeatures.GetSystemInfo()!["deviceType"]);
        DeviceFeatures.SetFeatures(Json.ParseMap("""{"type": "known", "shadows": 2, "assets_quality": "HIGH","""
            + """ "should_not_send_stat": true, "ad_types_priority": ["t", "v"], "targetFPS": 30}"""));
        Assert.Null(DeviceFeatures.GetSystemInfo());
        Assert.Equal((DeviceFeatures.DeviceType.known, SHADOW_QUALITY_ENUM.GOOD, EAssetDownloaderSettingsQuality.HIGH, 30),
            (DeviceFeatures.type, DeviceFeatures.Shadows, DeviceFeatures.AssetsQuality, DeviceFeatures.AutoFps));
        // With the manual choice stored, Shadows follows the player's 1 (SIMPLE), while
        // AutoShadows still reports the server's 3 (EXCELLENT).
        PlayerPrefsManager.SetInt("graphics_shadow_type", 0);
        PlayerPrefsManager.SetInt("manual_shadow_current_value", 1);
        // "Known" with a capital matches no device type and gives unknown, and the missing
        // targetFPS goes back to -1. The statistics switch and the ad types are missing as well,
        // but keep their earlier values.
        DeviceFeatures.SetFeatures(Json.ParseMap("""{"type": "Known", "shadows": 3}"""));
        Assert.Equal((DeviceFeatures.DeviceType.unknown, SHADOW_QUALITY_ENUM.SIMPLE, SHADOW_QUALITY_ENUM.EXCELLENT, -1),
            (DeviceFeatures.type, DeviceFeatures.Shadows, DeviceFeatures.AutoShadows, DeviceFeatures.AutoFps));
        Assert.True(DeviceFeatures.ShouldNotSendCollectStats);
        Assert.Equal(["t", "v"], DeviceFeatures.AdTypesPriority);
    }
}
