namespace Vorrak;

/// <summary>A crate that an arena gives.</summary>
/// <param name="harvester_code">The crate whose model is shown for it.</param>
/// <param name="tech_count">How many cards it holds.</param>
public sealed record RewardHarvesterData(string Name, int code, int harvester_code, int tech_count, int arena_code) : IScrollItemData;
