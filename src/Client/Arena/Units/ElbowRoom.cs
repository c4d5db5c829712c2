using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Lets somebody who walks be seen a little beside his place when others stand there, too, and smaller where that isn't enough. Bodies are drawn
/// larger than the rules have them, so that a crowd would be one heap.
/// </summary>
/// <param name="figure">What his size belongs to; null for who keeps it.</param>
sealed class ElbowRoom(SceneObject? figure)
{
    /// <summary>How far from his place he can be seen, in metres, and how much smaller at most.</summary>
    static float E(string n, float d) => Environment.GetEnvironmentVariable("T_" + n) is { } v ? float.Parse(v) : d;
    static readonly float Farthest = E("FAR", 0.6f), Shrink = E("SHRINK", 0.15f);

    /// <summary>From the radius of the rules to that of a body, in metres.</summary>
    static readonly float BodyScale = E("BODY", 1.4f), Hat = E("HAT", 0.2f);

    /// <summary>How much more room there is between the two sides.</summary>
    static readonly float Enemies = E("ENEMY", 1.2f);

    /// <summary>The camera sees the field from its end, where a step across the view shows more than one along it.</summary>
    public static readonly float Depth = E("DEPTH", 0.6f);

    /// <summary>How often a frame all of them give way to each other, and what is left of a step aside each time.</summary>
    static readonly int Rounds = (int)E("ROUNDS", 6);
    const float Left = 0.99f;

    /// <summary>How fast they are seen to give way and to shrink, in parts a second, and how fast they step at most, in metres a second.</summary>
    const float Speed = 12, ShrinkSpeed = 4, Fastest = 2.5f;

    // Where they can be seen, in metres from the middle: on the field, but not beside its bridges.
    static readonly float BridgeWidth = E("BRIDGE", 1.3f);
    const float River = 1, BridgeWay = 5.5f,  Edge = 8.5f;
    static readonly Vector2 middle = new Vector2(MapData.X_SIZE, MapData.Y_SIZE) * MovingState.INVERCE_METERS_TO_INTS_COEFF / 2;

    readonly Vector3 made = figure?.LocalScale ?? Vector3.One;
    Vector2 place, wanted, aside;
    float radius, size, missing, neighbours;
    bool isEnemy;

    /// <summary>The others alone give way.</summary>
    public bool Stays;

    public void Begin(Vector3 at, int collisionRadius, bool enemy)
    {
        End();
        (place, wanted, aside, size, isEnemy) = (new Vector2(at.X, at.Z) - middle, Vector2.Zero, Vector2.Zero, 1, enemy);
        radius = Hat + collisionRadius * MovingState.INVERCE_METERS_TO_INTS_COEFF * BodyScale;
        Field.instance.Walkers.Add(this);
    }

    public void End() => Field.instance.Walkers.Remove(this);

    /// <summary>His figure can serve somebody else.</summary>
    public void Release()
    {
        End();
        figure?.LocalScale = made;
    }

    /// <summary>Where he is seen now.</summary>
    public Vector3 Spread(Vector3 at)
    {
        place = new Vector2(at.X, at.Z) - middle;
        Field.instance.MakeRoom();
        aside += Shorten((wanted - aside) * (1 - MathF.Exp(-Speed * Clock.Delta)), Fastest * Clock.Delta);
        size = float.Lerp(neighbours > 1 ? 1 - Math.Min(Shrink, missing) : 1, size, MathF.Exp(-ShrinkSpeed * Clock.Delta));
        figure?.LocalScale = made * size;
        return at + new Vector3(aside.X, 0, aside.Y);
    }

    static Vector2 Shorten(Vector2 way, float longest) => way.Length() > longest ? way * (longest / way.Length()) : way;

    // Unless the rules have him there.
    void StayOnGround()
    {
        wanted = Shorten(wanted * Left, Farthest);
        var to = place + wanted;
        var (bridge, beside) = (MathF.CopySign(BridgeWay, place.Y), BridgeWidth + Math.Max(0, MathF.Abs(to.X) - River) * 2);
        var (low, high) = (Math.Max(-Edge, bridge - beside), Math.Min(Edge, bridge + beside));
        wanted.Y = Math.Clamp(to.Y, Math.Min(low, place.Y), Math.Max(high, place.Y)) - place.Y;
    }

    static void Part(ElbowRoom a, ElbowRoom b)
    {
        var room = (a.radius + b.radius) * (a.isEnemy != b.isEnemy ? Enemies : 1);
        var way = a.place + a.wanted - b.place - b.wanted;
        var isBehind = way.X > 0 == MainRendererHelper.IsBlueMapSide;
        way.X *= Depth;
        var distance = way.Length();
        if (distance >= room)
            return;
        // Of two in the very same place the later one steps to one side.
        if (distance < 0.01f)
            (way, distance) = (new(0, 0.01f), 0.01f);
        way.X *= Depth;
        way *= (room - distance) / distance / 2;
        // The larger one yields less.
        var share = a.Stays ? 0 : b.Stays ? 1 : b.radius * b.radius / (a.radius * a.radius + b.radius * b.radius);
        a.wanted += way * share;
        b.wanted -= way * (1 - share);
        // Who hides others shrinks in a crowd; two alone keep their size.
        (a.neighbours, b.neighbours) = (a.neighbours + 1, b.neighbours + 1);
        (isBehind ? b : a).missing += 1 - distance / room;
    }

    sealed class Field : ClassSingleton<Field>
    {
        public readonly List<ElbowRoom> Walkers = [];
        int frame;

        /// <summary>For all of them, once a frame.</summary>
        public void MakeRoom()
        {
            if (frame == Clock.Frame)
                return;
            frame = Clock.Frame;
            for (var round = 0; round < Rounds; round++)
            {
                foreach (var walker in Walkers)
                    walker.missing = walker.neighbours = 0;
                for (var i = 1; i < Walkers.Count; i++)
                    for (var j = 0; j < i; j++)
                        Part(Walkers[i], Walkers[j]);
                foreach (var walker in Walkers)
                    walker.StayOnGround();
            }
        }
    }
}
