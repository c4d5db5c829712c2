namespace Vantorel;

/// <summary>One player's place in a battle. It stays theirs while their connection is down.</summary>
sealed class Seat(BattleRoom room, ActorSide side, int account, string name)
{
    public BattleRoom Room { get; } = room;
    public ActorSide Side { get; } = side;
    public int Account { get; } = account;
    public string Name { get; } = name;

    /// <summary>Null while the player is not connected.</summary>
    public Session? Session { get; set; }

    /// <summary>The player's machine has the battle and asked for its commands.</summary>
    public bool IsReady { get; set; }

    /// <summary>The same for the present connection. A machine that hears of ticks before it has the battle starts anew.</summary>
    public bool IsListening { get; set; }

    /// <summary>The player went away and won't be back.</summary>
    public bool HasLeft { get; set; }
}
