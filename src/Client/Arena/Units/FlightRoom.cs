using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Lets a flyer be seen a little beside its place when others hover there, too. The rules let them all stand in one point, where nobody could
/// count them.
/// </summary>
sealed class FlightRoom
{
    /// <summary>How far from its place it can be seen, and how much room its wings take beside its radius, in metres.</summary>
    const float Farthest = 1.5f, Wings = 0.55f;

    /// <summary>How fast they give way, and how fast they come back when there is room again, in parts a second.</summary>
    const float Push = 5, Return = 1.2f;

    static readonly float golden = MathF.PI * (3 - MathF.Sqrt(5));

    Vector3 place, aside;
    float radius;

    public void Begin(Vector3 at, int collisionRadius)
    {
        End();
        (place, aside, radius) = (at, Vector3.Zero, collisionRadius * MovingState.INVERCE_METERS_TO_INTS_COEFF + Wings);
        Sky.instance.Flyers.Add(this);
    }

    public void End() => Sky.instance.Flyers.Remove(this);

    /// <summary>Where it is seen now.</summary>
    public Vector3 Spread(Vector3 at)
    {
        place = at;
        var push = Vector3.Zero;
        var flyers = Sky.instance.Flyers;
        for (var i = 0; i < flyers.Count; i++)
        {
            var other = flyers[i];
            if (other == this)
                continue;
            var way = place + aside - other.place - other.aside;
            way.X *= ElbowRoom.Depth;
            var (distance, room) = (way.Length(), radius + other.radius);
            if (distance >= room)
                continue;
            // Those who are in the very same place leave it to different sides.
            var (sin, cos) = MathF.SinCos(flyers.IndexOf(this) * golden);
            push += (distance > 0.01f ? way with { X = way.X * ElbowRoom.Depth } / distance : new Vector3(cos, 0, sin)) * (room - distance);
        }
        var passed = Math.Min(Clock.Delta, 0.05f);
        aside += push * (Push * passed);
        aside *= 1 - Return * passed;
        if (aside.Length() > Farthest)
            aside *= Farthest / aside.Length();
        return place + aside;
    }

    sealed class Sky : ClassSingleton<Sky>
    {
        public readonly List<FlightRoom> Flyers = [];
    }
}
