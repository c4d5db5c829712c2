namespace Vorrak;

/// <summary>Who sits at this machine. It decides from which side a battle is seen.</summary>
/// <param name="Squad">The name of the player's squad; null without one.</param>
public readonly record struct LocalPlayer(string? Name, string? Squad)
{
    /// <summary>The side that this player plays; none for a spectator.</summary>
    public ActorSide? SideIn(string? blueName, string? redName) =>
        Name == blueName ? ActorSide.b : Name == redName ? ActorSide.r : null;

    /// <summary>The side from which a spectator watches: red when only red belongs to the squad.</summary>
    public ActorSide SideOfSquad(in BattleOptions options) =>
        Squad != null && options.blue.squad?.name != Squad && options.red.squad?.name == Squad ? ActorSide.r : ActorSide.b;

    /// <summary>The side that a kept battle is shown from.</summary>
    public ActorSide SideInReplay(in BattleOptions options) => SideIn(options.blue.name, options.red.name) ?? SideOfSquad(options);
}
