namespace Vantorel;

/// <summary>A battle that the game server sends to be simulated again and checked.</summary>
public sealed class BattleData
{
    public int battle_id;

    /// <summary>All commands of the battle in the server's order.</summary>
    public List<BattleActionStruct>? action_log;

    public BattleOptions battle_options;
}
