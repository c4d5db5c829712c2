using System.Numerics;
using System.Runtime.CompilerServices;

namespace Vantorel.Engine;

/// <summary>
/// A loose thing: it flies, bounces, and comes to rest on whatever ground there is, or falls past it. Where it touches the ground, all
/// components beside it that have a method OnContact hear the place.
/// </summary>
public sealed class LooseBody : Component
{
    /// <summary>The message that tells of a touch.</summary>
    public const string OnContact = nameof(OnContact);

    /// <summary>Slower than this it stays where it is, in metres a second.</summary>
    const float Rest = 0.8f;

    // The place that is told. Debris touches the ground all the time, and nobody keeps the message.
    static readonly object touched = Vector3.Zero;

    /// <summary>Metres a second.</summary>
    public Vector3 Velocity { get; set; }

    /// <summary>Degrees a second.</summary>
    public Vector3 Spin { get; set; }

    /// <summary>How high its middle lies when it rests, in metres.</summary>
    public float Radius { get; set; } = 0.1f;

    public float Gravity { get; set; } = 18;

    /// <summary>Which part of its speed is left after a touch: upwards, and along the ground.</summary>
    public float Bounce { get; set; } = 0.42f;
    public float Friction { get; set; } = 0.6f;

    /// <summary>The layers whose colliders carry it.</summary>
    public int Ground { get; set; } = 1;

    public bool Rests => Velocity == Vector3.Zero;

    /// <summary>A blast: away from a point, the faster the nearer it is.</summary>
    /// <param name="reach">From there on nothing is felt, in metres.</param>
    public void Push(Vector3 from, float speed, float reach)
    {
        var way = Object.Position - from;
        var strength = 1 - way.Length() / reach;
        if (strength > 0 && way != Vector3.Zero)
            Velocity += Vector3.Normalize(way) * (speed * strength);
    }

    /// <summary>It lies or hangs still no longer, and begins to fall.</summary>
    public void Drop()
    {
        if (Rests)
            Velocity = new Vector3(0, -0.01f, 0);
    }

    protected override void OnFrame()
    {
        if (!Rests)
            Fly(Clock.Delta);
    }

    void Fly(float seconds)
    {
        var velocity = Velocity with { Y = Velocity.Y - Gravity * seconds };
        var (from, way) = (Object.Position, velocity * seconds);
        Object.Rotation = Turn.FromEuler(Spin * seconds) * Object.Rotation;
        var half = Radius * Object.WorldScale.Y;
        if (velocity.Y < 0 && Physics.Cast(new Ray(from + way with { Y = 0 }, -Vector3.UnitY), half - way.Y, Ground, out var ground))
        {
            way.Y = ground.Point.Y + half - from.Y;
            velocity = new Vector3(velocity.X * Friction, -velocity.Y * Bounce, velocity.Z * Friction);
            Spin *= Friction;
            var rests = velocity.Length() < Rest;
            if (rests)
                velocity = Vector3.Zero;
            // Each time it touches the ground it comes to lie flatter.
            Object.Rotation = Quaternion.Slerp(Object.Rotation, Turn.Look(Object.Forward with { Y = 0 }), rests ? 1 : 0.5f);
            Unsafe.Unbox<Vector3>(touched) = ground.Point;
            Object.Send(OnContact, touched);
        }
        Object.Position = from + way;
        Velocity = velocity;
    }
}
