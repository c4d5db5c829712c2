/*
 * Works out, for each frame's view, where the four corners of a particle's picture lie. Add brings
 * a particle into the world, applies its emitter's changes over its life, asks Axes for the
 * directions of the picture and lets Write fill its corners. Bounds estimates the room the
 * particles take, without a view.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Turns living particles into quads that stand towards the camera as their emitter says.</summary>
static class ParticleQuads
{
    public static void Add(ParticleSystem system, ReadOnlySpan<Particle> living, Quads quads, in View view)
    {
        var toWorld = system.World ? Matrix4x4.Identity : system.Object.WorldMatrix;
        var turn = system.World ? Quaternion.Identity : system.Object.Rotation;
        var scale = system.World ? 1 : system.Object.WorldScale.Y;
        (Vector3 Up, Vector3 Forward) sight = system.Leans ? (view.LeaningUp, view.LeaningForward) : (view.Up, view.Forward);
        // One quad, four corners, for each particle; the slices below rely on that.
        var corners = quads.Take(living.Length);
        var emitters = system.Emitter;
        for (var i = 0; i < living.Length; i++)
        {
            ref readonly var one = ref living[i];
            var emitter = emitters[one.Emitter];
            // 0 at birth and 1 at the end: with 0.5 of 2 seconds left it is 0.75. The test avoids
            // a division by zero.
            var age = one.StartLife > 0 ? 1 - one.Life / one.StartLife : 0;
            var size = one.StartSize * scale * (emitter.Grow?.At(age) ?? 1);
            var color = emitter.Fade == null ? one.StartColor : one.StartColor * emitter.Fade.At(age);
            var place = Vector3.Transform(one.Position, toWorld);
            // Marks on the ground stay exactly where they are, and Presence does not fade them.
            if (emitter.Stance != Stance.Ground)
            {
                place -= sight.Forward * emitter.Nearer;
                color.W *= system.Presence;
            }
            Write(corners.Slice(i * 4, 4), place, Axes(one, emitter, turn, view.Right, sight, size), emitter, color);
        }
    }

    public static Box Bounds(ParticleSystem system, ReadOnlySpan<Particle> living)
    {
        if (living.Length == 0)
            return Box.Empty;
        var (low, high, size) = (living[0].Position, living[0].Position, 0f);
        foreach (ref readonly var one in living)
        {
            (low, high) = (Vector3.Min(low, one.Position), Vector3.Max(high, one.Position));
            var emitter = system.Emitter[one.Emitter];
            // A whole size and not half, because streaks and columns reach their full length from
            // the particle: size 1 with Stretch 3 needs 3 metres. The object's scale comes in with
            // the transform below.
            size = MathF.Max(size, one.StartSize * MathF.Max(1, emitter.Stretch) * (emitter.Grow?.Highest ?? 1));
        }
        var box = new Box(low - new Vector3(size), high + new Vector3(size));
        return system.World ? box : box.Transform(system.Object.WorldMatrix);
    }

    /// <summary>
    /// Half the width and half the height of a picture, as ways in the world, and how far its middle lies from the particle.
    /// What is drawn out has its tail on the left.
    /// </summary>
    static (Vector3 Right, Vector3 Up, Vector3 Middle) Axes(
        in Particle one, Emitter emitter, Quaternion turn, Vector3 right, (Vector3 Up, Vector3 Forward) sight, float size)
    {
        var half = size / 2;
        var tall = half * emitter.Stretch;
        var (sin, cos) = MathF.SinCos(one.Turn.Z * MathF.PI / 180);
        switch (emitter.Stance)
        {
            case Stance.Ground:
                return (new Vector3(cos, 0, -sin) * half, new Vector3(sin, 0, cos) * tall, default);
            case Stance.Free:
                var own = turn * Turn.FromEuler(one.Turn);
                return (Vector3.Transform(Vector3.UnitX, own) * half, Vector3.Transform(Vector3.UnitY, own) * tall, default);
            case Stance.Column:
                // The picture lies on its side: its left edge, the tail, is the top. Size 1 with
                // Stretch 2 gives a tall of 1, and moving the middle up by that puts the foot on
                // the particle and the top 2 metres above.
                return (Vector3.UnitY * -tall, Aside(Vector3.UnitY, sight.Forward) * half, Vector3.UnitY * tall);
            case Stance.Streak:
                // The head of what flies is where the particle is. Flames that stand still reach forward from there.
                var flies = one.Velocity.LengthSquared() > 1e-6f;
                var way = Vector3.Transform(flies ? Vector3.Normalize(one.Velocity) : Vector3.UnitZ, turn) * tall;
                return flies ? (way, Aside(way, sight.Forward) * half, -way) : (-way, Aside(way, sight.Forward) * half, way);
            default:
                return ((right * cos + sight.Up * sin) * half, (sight.Up * cos - right * sin) * tall, default);
        }
    }

    /// <summary>
    /// A direction across both the way and the line of sight, which turns the flat side to the
    /// camera. If the two are nearly parallel there is none, and x serves instead of NaN.
    /// </summary>
    static Vector3 Aside(Vector3 way, Vector3 forward)
    {
        var aside = Vector3.Cross(way, forward);
        return aside.LengthSquared() > 1e-9f ? Vector3.Normalize(aside) : Vector3.UnitX;
    }

    static void Write(Span<Vertex> corners, Vector3 place, (Vector3 Right, Vector3 Up, Vector3 Middle) axes, Emitter emitter, Vector4 color)
    {
        var (low, high) = ParticleAtlas.Place(emitter.Look);
        var (right, up, tail) = (axes.Right, axes.Up, axes.Up);
        var headColor = Rgba.From(color, emitter.Light);
        var tailColor = headColor;
        // Only these two have a tail. Elsewhere TailOpacity, 0 unless set, would make the left
        // half fade away.
        if (emitter.Stance is Stance.Streak or Stance.Column)
        {
            tail *= emitter.Tail;
            tailColor = Rgba.From(color with { W = color.W * emitter.TailOpacity }, emitter.Light);
        }
        place += axes.Middle;
        // Around the quad from the lower left: the two tail corners, then the two of the head. A
        // Tail of 0 brings the first two together in a point.
        corners[0] = new Vertex(place - right - tail, low, tailColor);
        corners[1] = new Vertex(place - right + tail, new Vector2(low.X, high.Y), tailColor);
        corners[2] = new Vertex(place + right + up, high, headColor);
        corners[3] = new Vertex(place + right - up, new Vector2(high.X, low.Y), headColor);
    }
}
