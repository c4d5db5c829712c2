/*
 * Turns the actors of one side into numbers that a bot can compare. GetActorClusters filters the
 * world's actors, GenerateClusters joins neighbours through DbscanAlgorithm, and Describe sums up
 * each group and scales the sums to 0..1. The three buffers belong to the calling thread and are
 * overwritten by its next call, while the returned groups hold lists of their own.
 */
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

    // Bots look around all the time; each thread keeps what it needs for that.
    [ThreadStatic] static DbscanAlgorithm<Actor>? grouping;
    [ThreadStatic] static List<Actor>? awake;
    [ThreadStatic] static List<Int2>? positions;

    /// <summary>The groups of those who are awake and on the field.</summary>
    public static List<ActorCluster> GetActorClusters(this AI world, ActorSide side)
    {
        var found = awake ??= [];
        found.Clear();
        foreach (var actor in world.Actors)
            if (actor.Side == side && actor.IsDeployed && !actor.ActorData.Dead && !actor.Properties.IsBullet && actor.ActorData.Activated)
                found.Add(actor);
        return GenerateClusters(found);
    }

    /// <summary>
    /// With minPts 1 an actor's own presence is enough, so nobody is left out as noise and a loner
    /// forms a group of one.
    /// </summary>
    public static List<ActorCluster> GenerateClusters(List<Actor> actors) =>
        (grouping ??= new(Distance)).ComputeClusterDbscan(actors, Epsilon, minPts: 1).ConvertAll(Describe);

    /// <summary>
    /// The gap between edges, negative when two overlap. Centres 3000 apart with radii 700 and 600
    /// leave 1700, which still counts as together.
    /// </summary>
    static double Distance(Actor a, Actor b)
    {
        double x = a.Position.x - b.Position.x, y = a.Position.y - b.Position.y;
        return Math.Sqrt(x * x + y * y) - a.Properties.CollisionRadius - b.Properties.CollisionRadius;
    }

    static ActorCluster Describe(List<Actor> members)
    {
        var cluster = new ActorCluster { Actors = members };
        var places = positions ??= [];
        places.Clear();
        foreach (var actor in members)
        {
            var properties = actor.Properties;
            cluster.SumHp += actor.ActorData.HP;
            cluster.SumDmg += properties.Damage;
            cluster.SumBulletDmg += properties.BulletCode == 0
                ? 0
                : actor.AIOwner.Context.GetActorConfig(properties.BulletCode, properties.ActorLevel)?.Damage ?? 0;
            places.Add(actor.Position);
        }
        BoundingCircle.FindMinimalBoundingCircle(places, out cluster.Center, out cluster.Radius);
        // Density needs the raw sum of HP, so it must come before SumHp is scaled below. A radius
        // of 0 gives 0 instead of a division by zero.
        cluster.Density = cluster.Radius > 0 ? Part(cluster.SumHp / cluster.Radius, MaxDensity) : 0;
        cluster.Size = Part(members.Count, MaxClusterSize);
        cluster.SumHp = Part(cluster.SumHp, MaxHp);
        cluster.SumDmg = Part(cluster.SumDmg, MaxDmg);
        cluster.SumBulletDmg = Part(cluster.SumBulletDmg, MaxBulletDmg);
        return cluster;
    }

    /// <summary>
    /// 5 members of at most 20 give 0.25; 30 give 1.
    /// </summary>
    static float Part(float value, float most) => Math.Clamp(value / most, 0, 1);
}
