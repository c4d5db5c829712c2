namespace Vorrak;

/// <summary>Sees the actors of one side as groups.</summary>
public static class ClusterImpl
{
    // What counts as most; more makes no difference.
    const float MaxClusterSize = 20;
    const float MaxHp = 10000;
    const float MaxDmg = 10000;
    const float MaxBulletDmg = 10000;
    const float MaxDensity = 10000;

    /// <summary>The widest gap between two that stand together.</summary>
    const double Epsilon = 1700;

    static readonly DbscanAlgorithm<Actor> grouping = new((a, b) =>
    {
        double x = a.Position.x - b.Position.x, y = a.Position.y - b.Position.y;
        return Math.Sqrt(x * x + y * y) - a.Properties.CollisionRadius - b.Properties.CollisionRadius;
    });

    /// <summary>The groups of those who are awake and on the field.</summary>
    public static List<ActorCluster> GetActorClusters(this AI world, ActorSide side) =>
        GenerateClusters(world.Actors.FindAll(a => a.Side == side && a.IsDeployed && !a.ActorData.Dead && !a.Properties.IsBullet && a.ActorData.Activated));

    public static List<ActorCluster> GenerateClusters(List<Actor> actors) =>
        grouping.ComputeClusterDbscan(actors, Epsilon, minPts: 1).ConvertAll(Describe);

    static ActorCluster Describe(List<Actor> members)
    {
        var cluster = new ActorCluster();
        var positions = new List<Int2>(members.Count);
        foreach (var actor in members)
        {
            var properties = actor.Properties;
            cluster.Actors.Add(actor);
            cluster.SumHp += actor.ActorData.HP;
            cluster.SumDmg += properties.Damage;
            cluster.SumBulletDmg += properties.BulletCode == 0
                ? 0
                : actor.AIOwner.Context.GetActorConfig(properties.BulletCode, properties.ActorLevel)?.Damage ?? 0;
            positions.Add(actor.Position);
        }
        BoundingCircle.FindMinimalBoundingCircle(positions, out cluster.Center, out cluster.Radius);
        cluster.Density = cluster.Radius > 0 ? Part(cluster.SumHp / cluster.Radius, MaxDensity) : 0;
        cluster.Size = Part(members.Count, MaxClusterSize);
        cluster.SumHp = Part(cluster.SumHp, MaxHp);
        cluster.SumDmg = Part(cluster.SumDmg, MaxDmg);
        cluster.SumBulletDmg = Part(cluster.SumBulletDmg, MaxBulletDmg);
        return cluster;
    }

    static float Part(float value, float most) => Math.Clamp(value / most, 0, 1);
}
