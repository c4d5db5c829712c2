using System.Numerics;
using System.Runtime.Intrinsics;

namespace Vorrak;

/// <summary>
/// Pushes apart bodies that overlap at the end of a tick. The heavier one yields less; who walks slips around who stands in the way.
/// Pairs are visited from the last to the first, and each sees the pushes of those before it.
/// </summary>
sealed class CollisionSeparation(AI world)
{
    /// <summary>Who stands where nobody can walk pushes its way out.</summary>
    const int OutOfMapMass = 16;

    /// <summary>Fliers lie this far beside those on the ground, so that the two never touch.</summary>
    const int AboveGround = 1 << 20;

    /// <summary>How many bodies are compared at once. As many places are left free before the first one.</summary>
    const int Lanes = 8;

    // What decides whether two bodies can touch, row by row.
    Actor[] bodies = [];
    int[] xs = [], ys = [], radii = [];

    public void Run()
    {
        var end = Gather();
        for (var i = end - 2; i >= Lanes; i--)
        {
            var a = bodies[i];
            var massA = Mass(a) + Excess(a);
            var velocityA = a.ActorData.NextState.Velocity;
            // Every push moves the body, so the next one that it touches is looked for afresh.
            for (var j = LastNear(i, end - 1); j > i; j = LastNear(i, j - 1))
                Separate(i, j, ref massA, velocityA);
        }
    }

    /// <summary>The last body that may touch this one, counted down from another; one that doesn't come after it when there is none.</summary>
    int LastNear(int body, int from)
    {
        Vector256<int> x = Vector256.Create(xs[body]), y = Vector256.Create(ys[body]), radius = Vector256.Create(radii[body]);
        for (; from > body; from -= Lanes)
        {
            var first = from - Lanes + 1;
            var reach = Vector256.Create(radii, first) + radius;
            var near = Vector256.LessThanOrEqual(Vector256.Abs(Vector256.Create(xs, first) - x), reach)
                & Vector256.LessThanOrEqual(Vector256.Abs(Vector256.Create(ys, first) - y), reach);
            if (near != Vector256<int>.Zero)
                return first + BitOperations.Log2(near.ExtractMostSignificantBits());
        }
        return body;
    }

    /// <summary>Answers where the bodies end.</summary>
    int Gather()
    {
        var actors = world.ActorsForPhysics;
        if (bodies.Length < Lanes + actors.Count)
        {
            var size = Lanes + 2 * actors.Count;
            (bodies, xs, ys, radii) = (new Actor[size], new int[size], new int[size], new int[size]);
        }
        var end = Lanes;
        foreach (var actor in actors)
        {
            if (actor.ActorData.Dead || actor.Dashing())
                continue;
            bodies[end] = actor;
            radii[end] = actor.Properties.CollisionRadius;
            xs[end] = actor.x();
            ys[end++] = actor.y() + (actor.GetFlyingHeight() != 0 ? AboveGround : 0);
        }
        return end;
    }

    void Separate(int i, int j, ref int massA, Int2 velocityA)
    {
        Actor a = bodies[i], b = bodies[j];
        var way = a.Position - b.Position;
        var reach = radii[i] + radii[j];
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
                Push(i, j, movesA, way * pushA, movesB, way * pushB);
            }
        }
        if (Int2.Dot(velocityA, velocityB) < 1)
        {
            if (!fight)
                way /= 2;
            Push(i, j, movesA, way * pushA, movesB, way * pushB);
            var aside = new Int2(way.y, -way.x);
            if (movesA)
                StepAside(i, b, aside, aside * pushA, velocityA, a.ActorIndex % 2 == 0 ? 1 : -1);
            if (movesB)
                StepAside(j, a, aside, aside * pushB, velocityB, b.ActorIndex % 2 == 0 ? -1 : 1);
        }
        else
        {
            // Both go the same way: who walks behind a lighter one only yields by what it weighs more.
            var leadsA = massA <= massB && Int2.Dot(way, velocityA) > 0;
            var leadsB = massB <= massA && Int2.Dot(way, velocityB) < 0;
            Push(i, j,
                movesA, way * (overlap * (leadsB ? Math.Max(massA - massB, 0) : massB)),
                movesB, way * (overlap * (leadsA ? Math.Max(massB - massA, 0) : massA)));
        }
    }

    void Push(int a, int b, bool movesA, Int2 pushA, bool movesB, Int2 pushB)
    {
        if (movesA)
            Move(a, pushA);
        if (movesB)
            Move(b, pushB * -1);
    }

    // To the side on which its target lies; who stands makes half the room, towards where the other one wants to go.
    void StepAside(int body, Actor other, Int2 aside, Int2 step, Int2 velocity, int parity)
    {
        var actor = bodies[body];
        var stands = velocity.IsZero();
        if (stands)
            step /= -2;
        var goal = (stands ? other : actor).ActorData.TargetData.Position + new Int2(parity, parity);
        var away = Int2.Dot(aside, goal - actor.ActorData.NextState.DestinationPrevious) < 0;
        Move(body, away ? step * -1 : step);
    }

    void Move(int body, Int2 push)
    {
        bodies[body].ActorData.NextState.Destination += push;
        xs[body] += push.x;
        ys[body] += push.y;
    }

    bool SpawnsInsideHero(Actor a, Actor b) =>
        (a.ActorData.SpawnPathfind || b.ActorData.SpawnPathfind) && a.Side == b.Side && (a.IsMainTower() || b.IsMainTower())
        && world.Context.Fixes.LURKER_HERO_PHYSICS_FIX;

    internal static int Mass(Actor actor) => actor.ActorData.SpawnPathfind || !actor.ActorData.Activated ? 0 : actor.Properties.Mass;
    internal static int Excess(Actor actor) => actor.gotOutOfMap ? OutOfMapMass : 0;
}
