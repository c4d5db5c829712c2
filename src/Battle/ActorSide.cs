namespace Vorrak;

/// <summary>Whose an actor is. Blue starts at low x, red at high x.</summary>
public enum ActorSide
{
    n = 0,
    b = 1,
    r = 2,
    v = 3,
}

public static class ActorSides
{
    /// <summary>The side that a player fights against.</summary>
    public static ActorSide Opponent(this ActorSide side) => side == ActorSide.b ? ActorSide.r : ActorSide.b;

    /// <summary>The player of that side.</summary>
    public static PlayerBattleData Of(this in BattleOptions options, ActorSide side) => side == ActorSide.r ? options.red : options.blue;
}
