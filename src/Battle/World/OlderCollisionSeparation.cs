/*
 * Visits each pair of living bodies once, in the order of ActorsForPhysics, and adds the pushes to
 * NextState.Destination. Separate drops pairs that don't collide, measures the overlap and picks
 * the push by mass and velocity: straight apart, or across an actor's own direction when it heads
 * into the other. A body whose mass counts as zero is not moved. Since results must match to the
 * unit, the order of pairs, the rounding and even sums that look reducible are part of the
 * behaviour.
 */
namespace Vorrak;

/// <summary>Pushes apart bodies that overlap, as battles of the rule versions before 30 did. Replays of those battles need it to the unit.</summary>
static class OlderCollisionSeparation
{
    public static void Run(AI world)
    {
        var actors = world.ActorsForPhysics;
        for (var i = 0; i < actors.Count - 1; i++)
        {
            var a = actors[i];
            if (a.ActorData.Dead)
                continue;
            var massA = CollisionSeparation.Mass(a) + CollisionSeparation.Excess(a);
            var velocityA = a.ActorData.NextState.Velocity;
            for (var j = i + 1; j < actors.Count; j++)
                if (!actors[j].ActorData.Dead)
                    Separate(a, actors[j], massA, velocityA);
        }
    }

    static void Separate(Actor a, Actor b, int massA, Int2 velocityA)
    {
        var way = a.Position - b.Position;
        var reach = a.Properties.CollisionRadius + b.Properties.CollisionRadius;
        var massB = CollisionSeparation.Mass(b);
        if (Math.Abs(way.x) > reach || Math.Abs(way.y) > reach || a.GetFlyingHeight() != 0 != (b.GetFlyingHeight() != 0)
            || massA == 0 && massB == 0 || a.Parent == b || b.Parent == a)
            return;
        // The test above takes b's mass without its excess, while a's already includes it, so the
        // order of the two matters.
        massB += CollisionSeparation.Excess(b);
        // Equal positions give no direction and would divide by zero below; bodies that just touch
        // are left alone.
        var distanceSqr = way.GetMagnitudeSqr();
        if (distanceSqr == 0 || distanceSqr >= reach * reach)
            return;
        // The root is taken in single precision and only then widened; a double root could shift a
        // result by a unit.
        double distance = MathF.Sqrt(distanceSqr);
        // With reach 1000, distance 800, massA 3 and massB 1 this is 0.25 / 4 = 0.0625. Pushed
        // straight apart, a moves 800 * 0.0625 = 50 and b 150, together the missing 200.
        var overlap = (reach / distance - 1) / (massB + massA);
        a.ActorData.NextState._debugLastM = b.ActorData.NextState._debugLastM = overlap;
        var velocityB = b.ActorData.NextState.Velocity;

        if (massA == 0)
            Slide(b, way * -1, velocityB, overlap, reach, distance);
        else if (massB == 0)
            Slide(a, way, velocityA, overlap, reach, distance);
        else if (velocityA.IsZero() && velocityB.IsZero() || Int2.Dot(velocityA, velocityB) > 0)
        {
            Move(a, way * (massB * overlap));
            Move(b, way * (massA * overlap) * -1);
        }
        else if (velocityB.IsZero())
        {
            // Here b stands, and both shares are also divided by its mass. With massA 1 and massB
            // 3 at the same distance, a moves 50 and b about 17, so part of the overlap remains.
            Move(a, way * (massB * overlap / massB));
            Move(b, way * (massA * overlap / massB) * -1);
        }
        else if (velocityA.IsZero())
        {
            Move(a, way * (massB * overlap / massA));
            Move(b, way * (massA * overlap / massA) * -1);
        }
        else
        {
            // The way leads from b to a, hence the opposite comparisons; moving exactly sideways,
            // a product of 0, counts as into the other for both.
            MoveAcross(a, way, velocityA, massB * overlap, Int2.Dot(velocityA, way) < 1);
            MoveAcross(b, way * -1, velocityB, massA * overlap, Int2.Dot(velocityB, way) >= 0);
        }
    }

    /// <summary>Around something that can't move.</summary>
    /// <param name="way">From what stands to the one that moves.</param>
    static void Slide(Actor actor, Int2 way, Int2 velocity, double overlap, int reach, double distance)
    {
        if (Int2.Dot(way, velocity) >= 1 || velocity.IsZero())
        {
            Move(actor, way * overlap);
            return;
        }
        if (actor.gotOutOfMap)
            return;
        var position = actor.Position;
        var across = Across(way, velocity);
        if (across.IsZero())
        {
            // Heading straight at the obstacle leaves no sideways part, so one axis is chosen,
            // pointing away from the middle of the arena.
            var centre = MapData.GetCenterOfArena();
            across = velocity.y == 0 ? new(0, position.y < centre.y ? -1 : 1) : new(position.x < centre.x ? -1 : 1, 0);
        }
        actor.Memory.GotOutOfMap = true;
        ref var data = ref actor.ActorData;
        if (data.PathPoint is { } point && point.GetDistanceSquared(position) < reach * reach)
        {
            data.pathPointMinDistanceSqr = reach * reach;
            data.PathPoint = null;
        }
        Move(actor, across * ((reach - distance) / across.GetMagnitude()));
        LimitSpeed(actor);
    }

    static void MoveAcross(Actor actor, Int2 way, Int2 velocity, double push, bool intoTheOther)
    {
        if (!intoTheOther)
        {
            Move(actor, way * push);
            return;
        }
        Move(actor, Across(way, velocity) * push);
        LimitSpeed(actor);
    }

    /// <summary>The part of the way that leads across the actor's own direction.</summary>
    static Int2 Across(Int2 way, Int2 velocity) => way - velocity * Int2.Dot(velocity, way) / (float)velocity.GetMagnitudeSqr();

    static void Move(Actor actor, Int2 push) => actor.ActorData.NextState.Destination += push;

    // Slipping along others makes nobody faster.
    static void LimitSpeed(Actor actor)
    {
        ref var next = ref actor.ActorData.NextState;
        var step = next.Destination - next.DestinationPrevious;
        var speed = actor.GetSpeed();
        var length = MathF.Sqrt(step.GetMagnitudeSqr());
        // The step holds everything since DestinationPrevious, not only the last push: 300 long at
        // speed 200, it is cut to two thirds.
        if (length > speed)
            next.Destination = next.DestinationPrevious + step * (speed / length);
    }
}
