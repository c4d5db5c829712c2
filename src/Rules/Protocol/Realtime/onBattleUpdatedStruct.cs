namespace Vantorel;

/// <summary>A batch of relayed battle commands.</summary>
public struct onBattleUpdatedStruct
{
    public List<BattleActionStruct>? actions;

    /// <summary>The tick that the server has reached.</summary>
    public long ts;

    /// <summary>The battle that the batch belongs to; -1 when the server did not say.</summary>
    public int b;
}
