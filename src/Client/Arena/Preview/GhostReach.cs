namespace Vorrak;

/// <summary>
/// Finds out whom a previewed actor could hit, and who would turn to him. It asks with an actor made for that alone, who never joins the battle.
/// </summary>
sealed class GhostReach
{
    /// <summary>Nobody sees or reaches further than this.</summary>
    const int FurthestLook = 15000;

    readonly Actor probe;
    readonly ActorConfig properties;

    /// <param name="config">Of the actor, or of what he leaves there.</param>
    public GhostReach(AI ai, ActorSide side, ActorConfig config)
    {
        properties = config.GetCopy();
        properties.FixRangesForBattle();
        probe = new Actor(ai, side, default, ai.Deploy, null, properties);
        probe.ActorData.HP = probe.ActorData.NextHP = properties.Hitpoints < 1 ? properties.LifeDuration : properties.Hitpoints;
    }

    public Int2 Position { set => probe.ActorData.NextState.Destination = value; }

    /// <summary>Marks all whom it concerns. Who would turn to him is a warning and counts for more than who could be hit.</summary>
    public void Look(Dictionary<Actor, ArenaViewControllerBase.DEPLOY_HIGHLIGHT_BUFF_TYPE_ENUM> marks)
    {
        // What helps one side and hurts the other says nothing about anybody.
        if (properties is { IsAreaEffect: true, OnlyEnemies: false, OnlyOwnTroops: false })
            return;
        foreach (var other in probe.AIOwner.ActorsForPhysics)
        {
            var way = other.Position - probe.Position;
            if (other.ActorData.Dead || Math.Abs(way.x) > FurthestLook || Math.Abs(way.y) > FurthestLook)
                continue;
            var distanceSqr = way.GetMagnitudeSqr();
            if (Draws(other, distanceSqr))
                marks[other] = ArenaViewControllerBase.DEPLOY_HIGHLIGHT_BUFF_TYPE_ENUM.AGRO;
            else if (probe.IsValidTarget(other, true) && Reaches(other, distanceSqr))
                marks.TryAdd(other, ArenaViewControllerBase.DEPLOY_HIGHLIGHT_BUFF_TYPE_ENUM.RANGE);
        }
    }

    bool Reaches(Actor other, int distanceSqr) =>
        !properties.BulletOrAreaEffect() ? probe.NearAndValidForTarget(other)
        : properties.ProjectileRange > 0 && probe.TargetIsWithinPrjectileRange(other)
            || probe.IsTargetOkForAOEDamage(other, probe.GetAOERadius(), distanceSqr, probe.Position);

    // Whoever is free to choose takes the nearest one that he sees.
    bool Draws(Actor other, int distanceSqr) =>
        other.Side != probe.Side && other.ActorData.Activated && other.TargetWithinScanRange(probe) && !other.NearTargetAndValid(false)
        && (other.ActorData.TargetData.Actor is not { } target || other.Position.GetDistanceSquared(target.Position) >= distanceSqr)
        && other.IsValidTarget(probe, false);
}
