namespace Vantorel;

[Given]
public static class ConfigOverride
{
    /// <summary>Switches the arena's shadows off for one platform, in the configuration that is loaded.</summary>
    /// <param name="platform">The platform and its environment, such as "standalone_prod".</param>
    public static void ApplyConfigPatch(Config config, string platform)
    {
        config.SetValue("constants", "shadow_light_rotation", "str_value", "90/0/0");
        config.SetValue("features", "shadows", platform, 0);
        config.SetValue("features", "shadows", "performance_limit", 999);
        config.SetValue("features", "shadow_adjustments", platform, -1);
    }
}
