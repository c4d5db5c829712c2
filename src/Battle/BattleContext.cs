namespace Vorrak;

/// <summary>
/// Everything that one battle remembers beside its actors. Each battle has its own and passes it down,
/// so that two battles in one process never feel each other.
/// </summary>
public sealed class BattleContext(ScriptHost scripts, CardTable cards)
{
    public const int NewestRules = 34;

    /// <summary>The version of the battle rules in force: the smaller one of both players'.</summary>
    public int RuleVersion { get; init; } = NewestRules;

    /// <summary>Milliseconds of one tick.</summary>
    public int TickLength { get; init; } = 50;

    /// <summary>The configuration's scripts, with a state of this battle's own.</summary>
    public ScriptHost Scripts { get; } = scripts;

    /// <summary>A battle that only finds out what its actors will need: decks and energy stand still.</summary>
    public bool PrewarmMode { get; init; }

    public AIFixes Fixes => field ??= new(RuleVersion);
    public Pathfinder PF => field ??= new(MapData.Arena, Fixes);

    readonly ActorConfigs actors = new(scripts, cards);
    public ActorConfig? GetActorConfig(int code, int level) => actors.GetActorConfig(code, level);
    public CardConfig? GetCardItem(int code, int level) => cards.GetCardItem(code, level);
}
