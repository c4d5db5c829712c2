namespace Vantorel;

/// <summary>One player's place in a battle. It stays theirs while their connection is down.</summary>
sealed class Seat(ActorSide side, Account account)
{
    public ActorSide Side { get; } = side;
    public Account Account { get; } = account;

    /// <summary>The player's machine has the battle and asked for its commands.</summary>
    public bool IsReady { get; set; }

    /// <summary>The player went away. They may still come back while the battle lasts.</summary>
    public bool HasLeft { get; set; }

    /// <summary>The player's reward has been seen to after the end.</summary>
    public bool IsSettled { get; set; }
}
