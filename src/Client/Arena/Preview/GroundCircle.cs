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

    /// <summary>In metres: how much the bed is wider than the line on each side, and how far the glow reaches inwards.</summary>
    const float BedMargin = 0.06f, GlowWidth = 1.3f;

    /// <summary>In metres.</summary>
    public float Radius = 1;
    public float Width = 0.12f;
    public Vector4 Color = Vector4.One;

    /// <summary>An unbroken line under the dashes. A dark one lets light dashes be seen on snow as well as on moss.</summary>
    public Vector4 Bed;

    /// <summary>Fades from the line towards the middle, and so tells inside from outside.</summary>
    public Vector4 Glow;

    /// <summary>Metres by which its front half is moved forward: the track of something that rolls.</summary>
    public float Length;

    /// <summary>How many dashes it has, and how many of them are still seen, counted against the clock; with 0 there are as many as fit.</summary>
    public int Dashes, Left;

    /// <summary>How much of its place a dash fills.</summary>
    public float DashPart = 0.62f;

    public override Box Bounds
    {
        get
        {
            var reach = new Vector3(1, 0, 1) * (Radius + Length + BedMargin);
            return new(Object.Position - reach, Object.Position + reach);
        }
    }

    /// <summary>The middle of one of its dashes on the ground; the first one begins in front of its object.</summary>
    public Vector3 MiddleOf(int dash)
    {
        var (sin, cos) = MathF.SinCos(Start + (dash + DashPart / 2) * MathF.Tau / Dashes);
        return Object.Position + new Vector3(cos, 0, sin) * Radius;
    }

    protected override void Build(Quads quads, in View view)
    {
        var inner = Radius - Width;
        if (Glow.W > 0)
            AddBand(quads, 0, 1, Pieces, (Math.Max(0, inner - GlowWidth), Glow with { W = 0 }), (inner, Glow));
        if (Bed.W > 0)
            AddBand(quads, 0, 1, Pieces, (inner - BedMargin, Bed), (Radius + BedMargin, Bed));
        if (DashPart >= 1)
        {
            AddBand(quads, 0, 1, Pieces, (inner, Color), (Radius, Color));
            return;
        }
        var dashes = Dashes > 0 ? Dashes : Math.Max(8, (int)(MathF.Tau * Radius / Pitch));
        for (var dash = 0; dash < (Dashes > 0 ? Left : dashes); dash++)
            AddBand(quads, (float)dash / dashes, (dash + DashPart) / dashes, Math.Max(3, Pieces / dashes), (inner, Color), (Radius, Color));
    }

    float Start => MathF.Atan2(Object.Forward.Z, Object.Forward.X);

    // From and to are parts of the whole turn.
    void AddBand(Quads quads, float from, float to, int pieces, (float Radius, Vector4 Color) inner, (float Radius, Vector4 Color) outer)
    {
        var (center, forward, start) = (Object.Position, Object.Forward, Start);
        Rgba innerColor = Rgba.From(inner.Color), outerColor = Rgba.From(outer.Color);
        var last = Edge(from);
        for (var piece = 1; piece <= pieces; piece++)
        {
            var next = Edge(float.Lerp(from, to, (float)piece / pieces));
            quads.Add(last.Inner, last.Outer, next.Outer, next.Inner);
            last = next;
        }

        (Vertex Inner, Vertex Outer) Edge(float part)
        {
            var (sin, cos) = MathF.SinCos(start + part * MathF.Tau);
            var way = new Vector3(cos, 0, sin);
            var middle = Vector3.Dot(way, forward) > 0.01f ? center + forward * Length : center;
            return (new(middle + way * inner.Radius, Vector2.Zero, innerColor), new(middle + way * outer.Radius, Vector2.Zero, outerColor));
        }
    }
}
