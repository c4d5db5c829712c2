namespace Vantorel;

/// <summary>The server's word that a battle may run on up to a tick.</summary>
public struct onBattleOkStruct
{
    /// <summary>The tick that the server has reached.</summary>
    public long ts;

    /// <summary>The number of the last command that the server has ordered; who holds fewer has missed some.</summary>
    public int n;
}
