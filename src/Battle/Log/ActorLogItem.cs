using System.Text;

namespace Vorrak;

/// <summary>One line of the battle log: what an actor decided, a card that was played, or a point of energy that a side gained.</summary>
public readonly record struct ActorLogItem
{
    /// <summary>The number of the line, counted from 1.</summary>
    public int NumAdded { get; init; }
    public int Tick { get; init; }
    public ActorSide Side { get; init; }
    public int ActorCode { get; init; }
    public int ActorLevel { get; init; }
    public string? ActorName { get; init; }
    public int ActorId { get; init; }
    public string? FromState { get; init; }
    public string? ToState { get; init; }
    public int X { get; init; }
    public int Y { get; init; }
    public int HP { get; init; }
    public int NextHP { get; init; }
    public int TargetID { get; init; }
    public string? Buffs { get; init; }
    public double M { get; init; }
    public bool EnergyLog { get; init; }
    public int Energy { get; init; }
    public Int2? PathPoint { get; init; }
    public string? Message { get; init; }

    /// <summary>The line, with the line break that comes before it.</summary>
    public override string ToString() => AppendTo(new()).ToString();

    internal StringBuilder AppendTo(StringBuilder text) => EnergyLog
        ? text.Append($"\nt: {Tick} log: {NumAdded} s: {Side} energy: {Energy}")
        : text.Append($"\nt: {Tick} log: {NumAdded} s: {Side} a: {ActorName}({ActorCode}) l: {ActorLevel} idx: \"{ActorId}\" {FromState} => {ToState} "
            + $"x: {X} y: {Y}")
            .Append($" hp: {HP} n_hp: {NextHP} t_idx: \"{TargetID}\" m:{M} pp: {PathPoint} {Buffs} {Message}");
}
