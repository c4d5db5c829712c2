using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A circle of dashes on the ground: how far somebody reaches. Its line is equally wide for all radii.</summary>
public sealed class GroundCircle : QuadRenderer
{
    // In metres: the least length of a dash with its gap, and how finely a dash is bent.
    const float Pitch = 0.9f, DashPart = 0.62f;
    const int PiecesEach = 3;

    /// <summary>In metres.</summary>
    public float Radius = 1;
    public float Width = 0.12f;
    public Vector4 Color = Vector4.One;

    public override Box Bounds => new(Object.Position - new Vector3(Radius, 0, Radius), Object.Position + new Vector3(Radius, 0, Radius));

    protected override void Build(Quads quads, in View view)
    {
        var color = Rgba.From(Color);
        var dashes = Math.Max(8, (int)(MathF.Tau * Radius / Pitch));
        var center = Object.Position;
        for (var dash = 0; dash < dashes; dash++)
            for (var piece = 0; piece < PiecesEach; piece++)
            {
                var (from, to) = (Angle(dash, piece), Angle(dash, piece + 1));
                quads.Add(Corner(from, Radius - Width), Corner(from, Radius), Corner(to, Radius), Corner(to, Radius - Width));
            }

        float Angle(int dash, int piece) => (dash + DashPart * piece / PiecesEach) * MathF.Tau / dashes;

        Vertex Corner(float angle, float radius)
        {
            var (sin, cos) = MathF.SinCos(angle);
            return new Vertex(center + new Vector3(cos * radius, 0, sin * radius), Vector2.Zero, color);
        }
    }
}
