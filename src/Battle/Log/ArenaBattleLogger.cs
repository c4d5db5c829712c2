namespace Vorrak;

/// <summary>The log of one battle. First form: it only counts the lines that it is given.</summary>
public sealed class ArenaBattleLogger
{
    public int Lines { get; private set; }

    public void AddEnergyLog(int tick, ActorSide side, int energy) => Lines++;
}
