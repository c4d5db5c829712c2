namespace Vorrak;

/// <summary>
/// Pushes apart bodies that overlap at the end of a tick. The heavier one yields less; who walks slips around who stands in the way.
/// Pairs are visited from the last to the first, and each sees the pushes of those before it.
/// </summary>
sealed class CollisionSeparation(AI world)
{
    /// <summary>Who stands where nobody can walk pushes its way out.</summary>
    const int OutOfMapMass = 16;

    Body[] bodies = new Body[64];

    /// <summary>What decides whether two bodies can touch, side by side in memory: most pairs are dismissed here.</summary>
    struct Body
    {
        public Actor Actor;
        public Int2 Position;
        public int Radius;
        public bool Flies;
    }

    public void Run()
    {
        var count = Gather();
        for (var i = count - 2; i >= 0; i--)
        {
            ref var a = ref bodies[i];
            var massA = Mass(a.Actor) + Excess(a.Actor);
            var velocityA = a.Actor.ActorData.NextState.Velocity;
            for (var j = count - 1; j > i; j--)
            {
                ref var b = ref bodies[j];
                var way = a.Position - b.Position;
                var reach = a.Radius + b.Radius;
                if (way.x < -reach || way.x > reach || way.y < -reach || way.y > reach || a.Flies != b.Flies)
                    continue;
                Separate(ref a, ref b, way, reach, ref massA, velocityA);
            }
        }
    }

    int Gather()
    {
        var actors = world.ActorsForPhysics;
        if (bodies.Length < actors.Count)
            Array.Resize(ref bodies, Math.Max(actors.Count, 2 * bodies.Length));
        var count = 0;
        foreach (var actor in actors)
            if (!actor.ActorData.Dead && !actor.Dashing())
                bodies[count++] = new() { Actor = actor, Position = actor.Position, Radius = actor.Properties.CollisionRadius, Flies = actor.GetFlyingHeight() != 0 };
        return count;
    }

    void Separate(ref Body bodyA, ref Body bodyB, Int2 way, int reach, ref int massA, Int2 velocityA)
    {
        Actor a = bodyA.Actor, b = bodyB.Actor;
        var massB = Mass(b);
        if (massA == 0 && massB == 0 || SpawnsInsideHero(a, b) || a.Parent == b || b.Parent == a)
            return;
        massB += Excess(b);
        var distanceSqr = way.GetMagnitudeSqr();
        if (way.IsZero())
            (way, distanceSqr) = (new(10, 10), 100);
        if (distanceSqr >= reach * reach)
            return;
        var overlap = (reach / (double)MathF.Sqrt(distanceSqr) - 1) / (massB + massA);
        a.ActorData.NextState._debugLastM = b.ActorData.NextState._debugLastM = overlap;

        // Of two that fight each other, the heavier one holds its ground, against all that touch it after this one too.
        var fight = a.ActorData.TargetData.Actor == b || b.ActorData.TargetData.Actor == a;
        if (fight && massA > 0 && massB > 0)
        {
            if (massB < massA)
                massA = 0;
            else if (massA < massB)
                massB = 0;
        }
        double pushA = overlap * (massB != 0 ? massB : massA), pushB = overlap * (massA != 0 ? massA : massB);
        bool movesA = massA > 0, movesB = massB > 0;
        var velocityB = b.ActorData.NextState.Velocity;

        if (!fight)
        {
            // Who walks away from something that can't move needs no help.
            if (massB == 0 && Int2.Dot(velocityA, way) >= reach || massA == 0 && Int2.Dot(velocityB, way) <= -reach)
                return;
            if (massA != 0 && massB != 0 && (velocityA.IsZero() || velocityB.IsZero()))
            {
                way /= 2;
                Push(ref bodyA, ref bodyB, movesA, way * pushA, movesB, way * pushB);
            }
        }
        if (Int2.Dot(velocityA, velocityB) < 1)
        {
            if (!fight)
                way /= 2;
            Push(ref bodyA, ref bodyB, movesA, way * pushA, movesB, way * pushB);
            var aside = new Int2(way.y, -way.x);
            if (movesA)
                StepAside(ref bodyA, b, aside, aside * pushA, velocityA, a.ActorIndex % 2 == 0 ? 1 : -1);
            if (movesB)
                StepAside(ref bodyB, a, aside, aside * pushB, velocityB, b.ActorIndex % 2 == 0 ? -1 : 1);
        }
        else
        {
            // Both go the same way: who walks behind a lighter one only yields by what it weighs more.
            var leadsA = massA <= massB && Int2.Dot(way, velocityA) > 0;
            var leadsB = massB <= massA && Int2.Dot(way, velocityB) < 0;
            Push(ref bodyA, ref bodyB,
                movesA, way * (overlap * (leadsB ? Math.Max(massA - massB, 0) : massB)),
                movesB, way * (overlap * (leadsA ? Math.Max(massB - massA, 0) : massA)));
        }
    }

    static void Push(ref Body a, ref Body b, bool movesA, Int2 pushA, bool movesB, Int2 pushB)
    {
        if (movesA)
            Move(ref a, pushA);
        if (movesB)
            Move(ref b, pushB * -1);
    }

    // To the side on which its target lies; who stands makes half the room, towards where the other one wants to go.
    static void StepAside(ref Body body, Actor other, Int2 aside, Int2 step, Int2 velocity, int parity)
    {
        var stands = velocity.IsZero();
        if (stands)
            step /= -2;
        var goal = (stands ? other : body.Actor).ActorData.TargetData.Position + new Int2(parity, parity);
        var away = Int2.Dot(aside, goal - body.Actor.ActorData.NextState.DestinationPrevious) < 0;
        Move(ref body, away ? step * -1 : step);
    }

    static void Move(ref Body body, Int2 push) => body.Actor.ActorData.NextState.Destination = body.Position += push;

    bool SpawnsInsideHero(Actor a, Actor b) =>
        (a.ActorData.SpawnPathfind || b.ActorData.SpawnPathfind) && a.Side == b.Side && (a.IsMainTower() || b.IsMainTower())
        && world.Context.Fixes.LURKER_HERO_PHYSICS_FIX;

    internal static int Mass(Actor actor) => actor.ActorData.SpawnPathfind || !actor.ActorData.Activated ? 0 : actor.Properties.Mass;
    internal static int Excess(Actor actor) => actor.gotOutOfMap ? OutOfMapMass : 0;
}
