using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A circle of dashes on the ground: how far somebody reaches. Its line is equally wide for all radii.</summary>
public sealed class GroundCircle : QuadRenderer
{
    /// <summary>In metres: the least length of a dash with its gap.</summary>
    const float Pitch = 0.9f;

    /// <summary>Into how many pieces a full circle is bent at least.</summary>
    const int Pieces = 48;

    /// <summary>In metres.</summary>
    public float Radius = 1;
    public float Width = 0.12f;
    public Vector4 Color = Vector4.One;

    /// <summary>How many dashes it has, and how many of them are still seen, counted against the clock; with 0 there are as many as fit.</summary>
    public int Dashes, Left;

    /// <summary>How much of its place a dash fills.</summary>
    public float DashPart = 0.62f;

    public override Box Bounds => new(Object.Position - new Vector3(Radius, 0, Radius), Object.Position + new Vector3(Radius, 0, Radius));

    /// <summary>The middle of one of its dashes on the ground; the first one begins in front of its object.</summary>
    public Vector3 MiddleOf(int dash)
    {
        var (sin, cos) = MathF.SinCos(Start + (dash + DashPart / 2) * MathF.Tau / Dashes);
        return Object.Position + new Vector3(cos, 0, sin) * Radius;
    }

    protected override void Build(Quads quads, in View view)
    {
        var color = Rgba.From(Color);
        var dashes = Dashes > 0 ? Dashes : Math.Max(8, (int)(MathF.Tau * Radius / Pitch));
        var pieces = Math.Max(3, Pieces / dashes);
        var (center, start) = (Object.Position, Start);
        for (var dash = 0; dash < (Dashes > 0 ? Left : dashes); dash++)
            for (var piece = 0; piece < pieces; piece++)
            {
                var (from, to) = (Angle(dash, piece), Angle(dash, piece + 1));
                quads.Add(Corner(from, Radius - Width), Corner(from, Radius), Corner(to, Radius), Corner(to, Radius - Width));
            }

        float Angle(int dash, int piece) => start + (dash + DashPart * piece / pieces) * MathF.Tau / dashes;

        Vertex Corner(float angle, float radius)
        {
            var (sin, cos) = MathF.SinCos(angle);
            return new Vertex(center + new Vector3(cos * radius, 0, sin * radius), Vector2.Zero, color);
        }
    }

    float Start => MathF.Atan2(Object.Forward.Z, Object.Forward.X);
}
