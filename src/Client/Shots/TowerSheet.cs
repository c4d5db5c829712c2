using Vantorel.Engine;

namespace Vantorel;

/// <summary>How the lights grow from tier to tier.</summary>
public sealed class TowerSheet : ModelSheet
{
    public override string Name => "towers";

    protected override IReadOnlyList<string> Models { get; } = ["watchlight", "watchlight", "watchlight", "watchlight", "beacon", "beacon", "beacon", "beacon"];

    protected override int TierOf(int number) => number % 4 + 1;
}
