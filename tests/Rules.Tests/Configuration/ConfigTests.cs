/*
 * Checks how Config answers once JSON has been loaded into it: look-ups by path, the index from
 * classes to codes, typed constants with defaults, and the events that tell of a finished load.
 * The helper Config wraps the given sections in a complete document and loads it at once, while
 * tests about loading itself start from an empty Config. Upgrade chains, the shadow patch and the
 * parsing of vectors work on such a config or on plain text.
 */
using System.Numerics;

namespace Vantorel.Tests;

public class ConfigTests
{
    /// <summary>
    /// With two dollar signs only double braces insert a value, so the single braces of the JSON
    /// stay as written. The script stands beside "configs", not inside it, which is why DirectValue
    /// is needed to read it.
    /// </summary>
    static Config Config(string sections)
    {
        var config = new Config();
        config.LoadFromJSON($$"""{"configs": {{sections}}, "lua_code": "x = 1"}""");
        return config;
    }

    [Fact]
    public void A_look_up_gives_exactly_what_stands_there()
    {
        var config = Config("""{"items": {"7": {"level": 2, "classes": [], "names": ["a", "b"], "mixed": ["a", 1]}}, "list": [1]}""");
        Assert.Equal(2, config.Value<int?>("items", "7", "level"));
        // A value of another type gives null and is not converted. The same goes for a missing key
        // on the way, for a key asked of a list, and for an empty path.
        Assert.Null(config.Value<string>("items", "7", "level"));
        Assert.Null(config.Value<JsonMap>("items", "8", "deeper"));
        Assert.Null(config.Value<JsonMap>("list", "8"));
        Assert.Empty(config.Value<List<string>>("items", "7", "classes")!);
        Assert.Equal(["a", "b"], config.Value<List<string>>("items", "7", "names")!);
        // One number among the texts makes the whole list null; the fitting entries are not
        // returned alone.
        Assert.Null(config.Value<List<string>>("items", "7", "mixed"));
        Assert.Null(config.Value<JsonMap>());
        Assert.Equal("x = 1", config.DirectValue<string>("lua_code"));
    }

    [Fact]
    public void Classes_lead_to_the_codes_that_carry_them()
    {
        var config = Config("""{"items": {"1": {"classes": ["a", "b"]}, "2": {"classes": ["a", "a"]}, "3": 5}, "units": {"4": {"classes": ["b"]}}}""");
        // Item 2 names the class twice and is listed twice, and item 3 is a plain number and is
        // passed over. Codes from items and units share one index.
        Assert.Equal(["1", "2", "2"], config.classToCode["a"]);
        Assert.Equal(["1", "4"], config.classToCode["b"]);
    }

    [Fact]
    public void Constants_keep_their_defaults_where_the_configuration_has_none()
    {
        var config = Config("""
            {"constants": {
              "max_rescans": {"value": 3},
              "squad_cost": {"value": 2.5},
              "badge_default_icon_name": {"type_prefix": "str_", "str_value": "owl"},
              "pirate_bage_icon_name": {"str_value": "owl"},
              "supported_languages": {"type_prefix": "list_", "list_value": ["en"]}}}
            """);
        var constants = config.Constants;
        // 3 is taken over, 2.5 is no whole number and leaves the default 1000, and min_fps is
        // absent and stays 15.
        Assert.Equal((3, 1000, 15), (constants.max_rescans, constants.squad_cost, constants.min_fps));
        // The str_value is read where type_prefix names it. The second icon has the value but no
        // prefix, so its default stays.
        Assert.Equal(("owl", "image_13"), (constants.badge_default_icon_name, constants.pirate_bage_icon_name));
        Assert.Equal(["en"], constants.supported_languages!);
        Assert.Null(constants.squad_badge_backs);
        config.LoadFromJSON("""{"configs": {"constants": {"badge_default_icon_name": {"value": 5}}}}""");
        // A new load starts from the defaults again: max_rescans falls back from 3 to 8. A number
        // where a text is expected gives an empty text.
        Assert.Equal((8, ""), (config.Constants.max_rescans, config.Constants.badge_default_icon_name));
        Assert.Null(config.Constants.supported_languages);
    }

    [Fact]
    public void What_depends_on_a_missing_part_is_not_there()
    {
        var config = new Config();
        var heard = false;
        // The handler looks up a feature while the event is being raised, so the sections must be
        // in place before Completed is called.
        config.Completed += () => heard = config.GetFeatureByName("twitter") != null;
        config.LoadFromJSON("""{"configs": {"features": {"twitter": {}}, "vorrak_cards": {"7": {}}}}""");
        Assert.True(heard);
        config.ResetLoadedFlags();
        Assert.Null(config.GetFeatureByName("twitter"));
        // A card without the ladders of the rarities.
        Assert.Null(config.Cards.GetCardItem(7, 1));
    }

    [Fact]
    public void Waiters_hear_once_that_the_configuration_is_there()
    {
        var config = new Config();
        var calls = 0;
        config.waitForConfigOrExecuteImmediately(() => calls++);
        Assert.Equal(0, calls);
        config.LoadFromJSON("{}");
        config.LoadFromJSON("{}");
        config.waitForConfigOrExecuteImmediately(() => calls++);
        // The first waiter is called by the first load and not by the second. The other one comes
        // when the configuration is there and is called at once, which makes two.
        Assert.Equal(2, calls);
    }

    [Theory]
    [InlineData("1", 3)]
    [InlineData("3", 3)]
    [InlineData("4", 4)]
    [InlineData("5", 5)]
    [InlineData("7", 7)]
    public void A_chain_of_upgrades_ends_at_its_last_stage(string from, int last)
    {
        var config = Config("""
            {"items": {"1": {"level": 1, "UpgradeTo": 2}, "2": {"level": 2, "UpgradeTo": 3}, "3": {"level": 3},
              "4": {"level": 4, "UpgradeTo": 99}, "5": {"level": 5, "UpgradeTo": 5}, "7": {"level": 7, "UpgradeTo": 8}, "8": {"level": 8, "UpgradeTo": 7}}}
            """);
        // From 1 the chain runs over 2 to 3. Code 4 points to a missing 99 and stays at 4, 5
        // points to itself, and 7 and 8 point to each other, so the walk has to notice a circle to
        // come to an end.
        Assert.Equal(last, ConfigSearchHelper.GetBuildingConfigChain(config, "UpgradeTo", config.GetConfigItemByCode(from))!.Get("level", 0));
    }

    [Fact]
    public void The_shadow_patch_changes_only_what_is_there()
    {
        var config = Config("""{"constants": {"shadow_light_rotation": {}}, "features": {"shadows": {}}}""");
        ConfigOverride.ApplyConfigPatch(config, "standalone_prod");
        // The second argument becomes a key under shadows with the value 0, next to the limit.
        Assert.Equal("""{"constants":{"shadow_light_rotation":{"str_value":"90/0/0"}},"features":{"shadows":{"standalone_prod":0,"performance_limit":999}}}""",
            Json.Write(config.config["configs"]));
    }

    /// <summary>
    /// An unreadable number leaves itself and what follows at 0, so "1/x/3" keeps only the 1. With
    /// fewer than three numbers nothing is taken over, not even the readable 1 and 2.
    /// </summary>
    [Theory]
    [InlineData("1/2/3", 1, 2, 3)]
    [InlineData("1/x/3", 1, 0, 0)]
    [InlineData("1/2", 0, 0, 0)]
    [InlineData("", 0, 0, 0)]
    public void Vectors_are_written_with_slashes(string text, float x, float y, float z) =>
        Assert.Equal(new Vector3(x, y, z), ConfigConstants.ConvertStringToVector(text));
}
