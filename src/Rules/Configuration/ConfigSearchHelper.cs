namespace Vantorel;

/// <summary>Follows items and units that name the code of their next stage, up to the last one.</summary>
[Given]
public static class ConfigSearchHelper
{
    const string NextStage = "UpgradeTo";

    public static JsonMap? GetBuildingConfigChain(Config config, string property, JsonMap? record) =>
        Last(record, property, code => config.GetConfigItemByCode(code));

    public static JsonMap? GetUnitConfigChain(Config config, string property, JsonMap? record) =>
        Last(record, property, code => config.GetConfigAllUnitsByCode($"{code}"));

    /// <summary>The level that the player's command centre can reach.</summary>
    public static int GetCommandCenterMaxLevel(RulesContext rules)
    {
        var level = rules.Model.GetCommandCenterLevel();
        return GetBuildingConfigChain(rules.Config, NextStage, rules.Model.GetCommandCenter())?.Get("level", level) ?? level;
    }

    static JsonMap? Last(JsonMap? record, string property, Func<int, JsonMap?> find)
    {
        // A chain that comes back to an earlier stage ends there.
        var seen = new HashSet<JsonMap?>();
        while (seen.Add(record) && record?.GetValueOrDefault(property) is int code && find(code) is { } next)
            record = next;
        return record;
    }
}
