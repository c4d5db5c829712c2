namespace Vorrak;

/// <summary>One thing that acts in a battle. First form: what its buffs ask of it.</summary>
public sealed class Actor(AI world, int index)
{
    public AI AIOwner { get; } = world;
    public int ActorIndex { get; } = index;
    public ActorConfig? BuffConfig { get; init; }
}
