namespace Vorrak;

/// <summary>A group of actors that stand close together, as bots see it. Sums and counts are parts of what counts as most, from 0 to 1.</summary>
public sealed class ActorCluster
{
    public List<Actor> Actors { get; init; } = [];
    public float Size, SumHp, SumDmg, SumBulletDmg;

    /// <summary>Hit points for each unit of the radius.</summary>
    public float Density;

    /// <summary>The smallest circle around the members, in battle units.</summary>
    public Int2 Center;
    public float Radius;

    public override string ToString() =>
        $"Size: {Size}, SumHp: {SumHp}, SumDmg: {SumDmg}, SumBulletDmg: {SumBulletDmg}, Radius: {Radius}, Center: {Center}, Density: {Density}";
}
