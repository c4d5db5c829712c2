namespace Vorrak;

/// <summary>
/// Everything that one battle remembers beside its actors. Each battle has its own and passes it down,
/// so that two battles in one process never feel each other.
/// </summary>
public sealed class BattleContext(ScriptHost scripts)
{
    public const int NewestRules = 34;

    /// <summary>The version of the battle rules in force: the smaller one of both players'.</summary>
    public int RuleVersion { get; init; } = NewestRules;

    /// <summary>Milliseconds of one tick.</summary>
    public int TickLength { get; init; } = 50;

    /// <summary>The configuration's scripts, with a state of this battle's own.</summary>
    public ScriptHost Scripts { get; } = scripts;
}
