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
    /// <summary>How far from his place he can be seen, in metres, on his feet and in flight, and how much smaller at most.</summary>
    const float Farthest = 1.3f, FarthestInFlight = 1.8f, Shrink = 0.2f;

    // From the radius of the rules to that of a body as it is drawn, in metres: hats and coats grow with it, wings hardly.
    const float Hat = 0.2f, Coat = 1.7f, Wings = 0.55f;

    /// <summary>So much less room a Captain takes: who gives way to him would be pushed into all the others that fight him.</summary>
    const float Captain = 0.2f;

    /// <summary>How much more room there is between the two sides.</summary>
    const float Enemies = 1.2f;

    /// <summary>The camera sees the field from its end, where a step across the view shows more than one along it.</summary>
    const float Depth = 0.6f;

    /// <summary>How high the middle of a body is, in metres.</summary>
    const float Chest = 1.3f;

    /// <summary>What is left of a step aside each time that all of them give way to each other.</summary>
    const float Left = 0.99f;

    /// <summary>How fast he is seen to give way, in parts a second, and how fast he steps at most, in metres a second.</summary>
    const float Speed = 4, Fastest = 1;

    /// <summary>How fast he shrinks and grows back, in parts a second. Neighbours come and go: if both went as fast, a crowd would seem to breathe.</summary>
    const float ShrinkSpeed = 3, GrowSpeed = 0.3f;

    /// <summary>So much faster he finds room while he arrives, which takes so many seconds.</summary>
    const float Haste = 3, Arrival = 1;

    /// <summary>For less than so many metres he does not set out, and that near he has arrived.</summary>
    const float Worth = 0.25f, Arrived = 0.05f;

    // Where they can be seen, in metres from the middle: on the field, but neither over its gap nor beside its bridges.
    const float Brink = 1.25f, BridgeWay = 5.5f, BridgeWidth = 1.3f, Edge = 8.5f, Rear = 16.2f;

    /// <summary>How much faster he is seen to walk around the corner where bank and bridge meet.</summary>
    const float AroundCorner = 1.5f;

    /// <summary>How much nearer he comes to the bridge for each metre that the rules have him on it.</summary>
    const float Crossing = 3;

    static readonly Vector2 middle = new Vector2(MapData.X_SIZE, MapData.Y_SIZE) * MovingState.INVERCE_METERS_TO_INTS_COEFF / 2;

    Vector3 made;
    Vector2 place, wanted, aside, seen;
    float radius, height, age, missing, neighbours;
    bool isOnHisWay;

    /// <summary>The others alone give way.</summary>
    public bool Stays;

    public bool IsEnemy { get; private set; }

    /// <summary>He is in the air, and comes down where the rules have him.</summary>
    public bool Jumps;

    /// <summary>How large he is drawn, as a part of his own size.</summary>
    public float Size { get; private set; } = 1;

    /// <summary>The size that his figure has now is his own.</summary>
    public void Begin(Vector3 at, ActorConfig config, bool enemy)
    {
        End();
        (made, place, IsEnemy) = (figure?.LocalScale ?? Vector3.One, new Vector2(at.X, at.Z) - middle, enemy);
        (wanted, aside, seen, age, Size, Jumps) = (default, default, default, 0, 1, false);
        height = config.FlyingHeight * MovingState.INVERCE_METERS_TO_INTS_COEFF;
        var body = config.CollisionRadius * MovingState.INVERCE_METERS_TO_INTS_COEFF;
        radius = (height > 0 ? Wings + body : Hat + body * Coat) - (figure == null ? Captain : 0);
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
        // In a crowd he would never stand still otherwise.
        isOnHisWay = (wanted - aside).Length() > (isOnHisWay || neighbours == 0 ? Arrived : Worth);
        age += Clock.Delta;
        var passed = Clock.Delta * (age < Arrival ? Haste : 1);
        if (isOnHisWay)
            aside += Shorten((wanted - aside) * (1 - MathF.Exp(-Speed * passed)), Fastest * passed);
        seen = OnGround(aside);
        var fitting = neighbours > 1 ? 1 - Math.Min(Shrink, missing) : 1;
        Size = float.Lerp(fitting, Size, MathF.Exp(-(fitting < Size ? ShrinkSpeed : GrowSpeed) * Clock.Delta));
        figure?.LocalScale = made * Size;
        return at + new Vector3(seen.X, 0, seen.Y);
    }

    /// <summary>Where his feet are seen, or the lowest part of who flies.</summary>
    public Vector3 Place => new(place.X + seen.X + middle.X, height, place.Y + seen.Y + middle.Y);

    /// <summary>The middle of his body, as <see cref="Crowd.Seen"/> has it.</summary>
    internal Vector2 Middle => Crowd.Seen(Place + new Vector3(0, Chest, 0));

    internal void Forget() => missing = neighbours = 0;

    internal void StayOnGround()
    {
        wanted = Jumps ? Vector2.Zero : Shorten(wanted * Left, height > 0 ? FarthestInFlight : Farthest);
        if (height > 0 || Jumps)
            return;
        // The way grows narrow towards a bridge, unless the rules have him beside it.
        var to = place + wanted;
        var (bridge, beside) = (MathF.CopySign(BridgeWay, place.Y), BridgeWidth + Math.Max(0, MathF.Abs(to.X) - Brink) * 2);
        wanted.Y = Math.Clamp(to.Y, Math.Min(bridge - beside, place.Y), Math.Max(bridge + beside, place.Y)) - place.Y;
        wanted = OnGround(wanted);
    }

    /// <summary>The same step aside, or one that ends on the ground. The rules may have him a little beside it: they see to his middle alone.</summary>
    Vector2 OnGround(Vector2 aside)
    {
        if (height > 0 || Jumps)
            return aside;
        var to = Vector2.Clamp(place + aside, new(-Rear, -Edge), new(Rear, Edge));
        var bridge = MathF.CopySign(BridgeWay, to.Y);
        // How far he would be over the gap, from the bank and from the bridge.
        var side = place.X < 0 ? -1 : 1;
        var (bank, rail) = (Brink - to.X * side, MathF.Abs(to.Y - bridge) - BridgeWidth);
        if (bank > 0 && rail > 0)
        {
            // The next ground would change in one moment from the brink to the bridge. So both lead to the corner between them, and he walks around it.
            var crosses = 1 + Math.Max(0, Brink - place.X * side) * Crossing;
            to.X = side * (Brink - Math.Min(bank, Math.Max(0, bank - rail / crosses) * AroundCorner));
            to.Y = bridge + MathF.CopySign(BridgeWidth + Math.Min(rail, Math.Max(0, rail - bank * crosses) * AroundCorner), to.Y - bridge);
        }
        return to - place;
    }

    internal static void Part(ElbowRoom a, ElbowRoom b)
    {
        var room = (a.radius + b.radius) * (a.IsEnemy != b.IsEnemy ? Enemies : 1);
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
