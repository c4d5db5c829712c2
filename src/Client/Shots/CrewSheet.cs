/*
 * Supplies ModelSheet with two fixed lists of names: sixteen different models, and two towers that
 * are listed four times each and differ by tier.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The first sixteen crews and buildings.</summary>
public sealed class CrewSheet : ModelSheet
{
    public override string Name => "crews";

    protected override IReadOnlyList<string> Models { get; } =
    [
        "deckhand", "flarist", "whirl", "cask",
        "bellmender", "stilter", "kiteray", "crabbow",
        "keelguard", "captain", "mortar", "windwell",
        "stormmast", "slipway", "watchlight", "beacon",
    ];
}

/// <summary>How a side tower grows from tier to tier.</summary>
public sealed class TowerSheet : ModelSheet
{
    public override string Name => "towers";

    protected override IReadOnlyList<string> Models { get; } = ["watchlight", "watchlight", "watchlight", "watchlight", "beacon", "beacon", "beacon", "beacon"];

    /// <summary>
    /// Numbers 0 to 3 give the watchlight tiers 1 to 4, and 4 to 7 begin again at 1 for the beacon.
    /// This holds only while each name stands four times in a row.
    /// </summary>
    protected override int TierOf(int number) => number % 4 + 1;
}
