namespace Vorrak;

/// <summary>One duel that is over, with all that it takes to fight it again.</summary>
public sealed record DuelResult
{
    public required int Seed { get; init; }
    public required onBattleChangedStruct Start { get; init; }
    public required IReadOnlyList<BattleActionStruct> Commands { get; init; }
    public required BattleResult Result { get; init; }
    public required int BlueStars { get; init; }
    public required int RedStars { get; init; }
    public required int Ticks { get; init; }
    public required ulong Hash { get; init; }
    public required TimeSpan Duration { get; init; }

    /// <summary>The state after each tick, where it was asked for.</summary>
    public required IReadOnlyList<ulong> Hashes { get; init; }
}
