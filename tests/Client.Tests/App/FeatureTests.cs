/*
 * Checks which features are on for a given platform, version, speed and server address. The tests
 * set static state such as the pretended platform or the launch options, start the services, and
 * then read Feature, whose answers depend on the key for the current platform.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class FeatureTests : EngineTest
{
    public override void Dispose()
    {
        // The pretended platform is static and would otherwise outlast the test and change the
        // keys of the next one.
        PlatformHelper.debugPlatform = Platforms.unknown;
        base.Dispose();
    }

    /// <summary>
    /// The number under the platform's key is a lowest version: 50000 is met, 60000 is not. A
    /// negative number, a text, null or another platform's key leaves the feature off. With a
    /// performance_limit of 1, status 1 passes and 2 does not.
    /// </summary>
    [Theory]
    [InlineData("""{"standalone_prod": 50000}""", 2, true)]
    [InlineData("""{"standalone_prod": 60000}""", 0, false)]
    [InlineData("""{"standalone_prod": -1}""", 0, false)]
    [InlineData("""{"standalone_stage": 0}""", 0, false)]
    [InlineData("""{"standalone_prod": 0, "performance_limit": 1}""", 1, true)]
    [InlineData("""{"standalone_prod": 0, "performance_limit": 1}""", 2, false)]
    [InlineData("""{"standalone_prod": "yes"}""", 0, false)]
    [InlineData("""{"standalone_prod": null}""", 0, false)]
    public void The_server_decides_by_platform_version_and_speed(string feature, int performance, bool available)
    {
        Services.Start();
        PerformanceMonitor.get.CurrentStatus = performance;
        RulesContext.Client.Config.LoadFromJSON("""{"configs": {"features": {"rate_me": """ + feature + "}}}");
        Assert.Equal(available, Feature.RateMe);
    }

    [Fact]
    public void Without_a_configuration_only_one_thing_is_on()
    {
        Services.Start();
        Assert.Equal((true, false), (Feature.GoogleFeaturing, Feature.SmoothCountersAnimations));
        ContentParts.Read().Fill(RulesContext.Client.Config);
        Assert.True(Feature.SmoothCountersAnimations);
    }

    [Theory]
    [InlineData(null, false)]
    [InlineData("sf://192.168.1.7:443", true)]
    [InlineData("http://localhost", true)]
    public void A_server_at_home_is_no_rehearsal(string? address, bool local)
    {
        Services.Start();
        App.customServerUrlFromURLSCHEME = address;
        Assert.Equal(("standalone_prod", local), (Feature.GetKey(), Feature.IsItLocal()));
    }

    [Fact]
    public void A_tester_rehearses_with_data_and_a_player_of_their_own()
    {
        var (folder, secret) = (Device.DataFolder, Device.Secret);
        // The options have to be set before the services start. Folder and secret were read
        // earlier, to compare with the tester's.
        LaunchOptions.get.Test(world: "practised", TimeSpan.FromHours(26));
        Services.Start();
        Assert.Equal(("standalone_stage", "!!!!"), (Feature.GetKey(), L10N.Empty));
        Assert.NotEqual((folder, secret), (Device.DataFolder, Device.Secret));
        // Server time is read before the local clock, so the difference can't exceed 26 hours,
        // 93,600,000 ms. The lower bound leaves six minutes for a slow start.
        Assert.InRange(RulesContext.Client.ServerTime() - DateTimeOffset.UtcNow.ToUnixTimeMilliseconds(), 25.9 * 3600_000, 26 * 3600_000);
        var player = UserInfo.Instance.uniqueIdentifier;
        Services.Start();
        UserInfo.Instance.restorePreferedIdentifier(() => { });
        Assert.Equal(player, UserInfo.Instance.uniqueIdentifier);
    }

    [Fact]
    public void A_pretended_platform_changes_the_keys_but_not_the_machine()
    {
        PlatformHelper.debugPlatform = Platforms.iphone;
        Assert.Equal((true, "iphone_prod", false), (PlatformHelper.IPhonePlayer, Feature.GetKey(), PlatformHelper.IsMobilePlatform));
    }
}
