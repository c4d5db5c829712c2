namespace Vorrak;

/// <summary>The world of one battle. First form: what cards and energy ask of it.</summary>
public sealed class AI(BattleContext context)
{
    public BattleContext Context { get; } = context;
    public int CurrentTick { get; set; }
    public int TicksPerSecond => 1000 / Context.TickLength;
    public ArenaBattleLogger BattleLogger { get; } = new();
}
