using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Lets somebody be seen a little beside his place when others are in the way, and smaller where that isn't enough. Bodies are drawn larger than the rules
/// have them, and flyers may even share one point, so that a crowd would be one heap.
/// </summary>
/// <param name="figure">What his size belongs to; null for who keeps it.</param>
sealed class ElbowRoom(SceneObject? figure)
{
    static float E(string n, float d) => Environment.GetEnvironmentVariable("T_" + n) is { } v ? float.Parse(v) : d;

    /// <summary>How far from his place he can be seen, in metres, and how much smaller at most.</summary>
    static readonly float Farthest = E("FAR", 1f), FarthestInFlight = E("FLYFAR", 1.5f), Shrink = E("SHRINK", 0.2f);

    /// <summary>From the radius of the rules to that of a body, in metres.</summary>
    static readonly float BodyScale = E("BODY", 1.7f), Hat = E("HAT", 0.2f), Wings = E("WINGS", 0.55f), WingScale = E("WINGSCALE", 1f);

    /// <summary>How much more room there is between the two sides.</summary>
    static readonly float Enemies = E("ENEMY", 1.2f);

    /// <summary>The camera sees the field from its end, where a step across the view shows more than one along it.</summary>
    static readonly float Depth = E("DEPTH", 0.6f);

    const float Chest = 1.3f;

    /// <summary>What is left of a step aside each time that all of them give way to each other.</summary>
    const float Left = 0.99f;

    /// <summary>How fast they are seen to give way and to shrink, in parts a second, and how fast they step at most, in metres a second.</summary>
    static readonly float Speed = E("SPEED", 4), Fastest = E("FASTEST", 1f);
    static readonly float Worth = E("WORTH", 0.25f), Arrived = E("ARRIVED", 0.05f);
    const float ShrinkSpeed = 4;

    // Where they can be seen, in metres from the middle: on the field, but not beside its bridges.
    const float River = 1, BridgeWay = 5.5f, BridgeWidth = 1.3f, Edge = 8.5f;
    static readonly Vector2 middle = new Vector2(MapData.X_SIZE, MapData.Y_SIZE) * MovingState.INVERCE_METERS_TO_INTS_COEFF / 2;

    readonly Vector3 made = figure?.LocalScale ?? Vector3.One;
    Vector2 place, wanted, aside;
    float radius, height, size, missing, neighbours;
    bool isEnemy, steps;

    /// <summary>The others alone give way.</summary>
    public bool Stays;

    public void Begin(Vector3 at, ActorConfig config, bool enemy)
    {
        End();
        (place, wanted, aside, size, isEnemy) = (new Vector2(at.X, at.Z) - middle, Vector2.Zero, Vector2.Zero, 1, enemy);
        height = config.FlyingHeight * MovingState.INVERCE_METERS_TO_INTS_COEFF;
        var body = config.CollisionRadius * MovingState.INVERCE_METERS_TO_INTS_COEFF;
        radius = height > 0 ? Wings + body * WingScale : Hat + body * BodyScale;
        Crowd.instance.Add(this);
    }

    public void End() => Crowd.instance.Remove(this);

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
        Crowd.instance.MakeRoom();
        // Nobody shifts from one foot to the other for a hand's breadth.
        var missed = (wanted - aside).Length();
        steps = missed > (steps ? Arrived : Worth);
        if (steps)
            aside += Shorten((wanted - aside) * (1 - MathF.Exp(-Speed * Clock.Delta)), Fastest * Clock.Delta);
        size = float.Lerp(neighbours > 1 ? 1 - Math.Min(Shrink, missing) : 1, size, MathF.Exp(-ShrinkSpeed * Clock.Delta));
        figure?.LocalScale = made * size;
        return at + new Vector3(aside.X, 0, aside.Y);
    }

    /// <summary>The middle of his body, as <see cref="Crowd.Seen"/> has it.</summary>
    internal Vector2 Middle => Crowd.Seen(new(place.X + aside.X + middle.X, height + Chest, place.Y + aside.Y + middle.Y));

    internal void Forget() => missing = neighbours = 0;

    // Unless the rules have him there.
    internal void StayOnGround()
    {
        wanted = Shorten(wanted * Left, height > 0 ? FarthestInFlight : Farthest);
        if (height > 0)
            return;
        var to = place + wanted;
        var (bridge, beside) = (MathF.CopySign(BridgeWay, place.Y), BridgeWidth + Math.Max(0, MathF.Abs(to.X) - River) * 2);
        var (low, high) = (Math.Max(-Edge, bridge - beside), Math.Min(Edge, bridge + beside));
        wanted.Y = Math.Clamp(to.Y, Math.Min(low, place.Y), Math.Max(high, place.Y)) - place.Y;
    }

    internal static void Part(ElbowRoom a, ElbowRoom b)
    {
        var room = (a.radius + b.radius) * (a.isEnemy != b.isEnemy ? Enemies : 1);
        var way = a.place + a.wanted - b.place - b.wanted + Crowd.Ahead * (a.height - b.height);
        var isBehind = way.X * Crowd.Ahead.X > 0;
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

    static Vector2 Shorten(Vector2 way, float longest) => way.Length() > longest ? way * (longest / way.Length()) : way;
}
