namespace Vantorel;

/// <summary>One battle command as the server ordered and relayed it.</summary>
public struct BattleActionStruct
{
    /// <summary>The tick at which it applies.</summary>
    public long t;

    /// <summary>Its number in the battle: 1, 2, 3 and so on in the server's order.</summary>
    public int n;

    /// <summary>The side that sent it: "b" for blue, "r" for red.</summary>
    public string? s;

    /// <summary>The command itself: eight bytes in Base64.</summary>
    public string? a;
}
