namespace Vantorel.Tests;

public sealed class FeatureTests : EngineTest
{
    public override void Dispose()
    {
        PlatformHelper.debugPlatform = Platforms.unknown;
        base.Dispose();
    }

    [Theory]
    [InlineData("""{"standalone_prod": 50000}""", 2, true)]
    [InlineData("""{"standalone_prod": 60000}""", 0, false)]
    [InlineData("""{"standalone_prod": -1}""", 0, false)]
    [InlineData("""{"standalone_stage": 0}""", 0, false)]
    [InlineData("""{"standalone_prod": 0, "performance_limit": 1}""", 1, true)]
    [InlineData("""{"standalone_prod": 0, "performance_limit": 1}""", 2, false)]
    [InlineData("""{"standalone_prod": "yes"}""", 0, false)]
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
    [InlineData(null, "standalone_prod", false)]
    [InlineData("sf://192.168.1.7:443", "standalone_stage", true)]
    [InlineData("http://localhost", "standalone_prod", true)]
    public void The_servers_address_tells_the_environment(string? address, string key, bool local)
    {
        Services.Start();
        App.customServerUrlFromURLSCHEME = address;
        Assert.Equal((key, local), (Feature.GetKey(), Feature.IsItLocal()));
    }

    [Fact]
    public void A_pretended_platform_changes_the_keys_but_not_the_machine()
    {
        PlatformHelper.debugPlatform = Platforms.iphone;
        Assert.Equal((true, "iphone_prod", false), (PlatformHelper.IPhonePlayer, Feature.GetKey(), PlatformHelper.IsMobilePlatform));
    }
}
