using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Rays that turn about the middle of its rectangle and reach to its edges. They add their light, so they never dull what is behind.</summary>
public sealed class Sunburst : MovingGraphic
{
    /// <summary>How much of the way from one ray to the next an edge takes.</summary>
    const float Softness = 0.05f;

    /// <summary>From the middle outwards.</summary>
    public Gradient Colors = new();

    public int Rays = 14;

    /// <summary>How bright it is between the rays; with 1 it is a plain glow.</summary>
    public float Between = 0.4f;

    /// <summary>In degrees a second.</summary>
    public float Speed = 6;

    protected override void Build(Quads quads)
    {
        ReadOnlySpan<(float Along, float Light)> edges = [(0, Between), (Softness, 1), (0.5f, 1), (0.5f + Softness, Between), (1, Between)];
        for (var ray = 0; ray < Rays; ray++)
            for (var i = 1; i < edges.Length; i++)
                AddWedge(quads, Reach(ray + edges[i - 1].Along), edges[i - 1].Light, Reach(ray + edges[i].Along), edges[i].Light);
    }

    Vector2 Reach(float rays)
    {
        var (sine, cosine) = MathF.SinCos(rays / Rays * MathF.Tau + float.DegreesToRadians(Age * Speed));
        return new Vector2(sine, cosine) * Rect.Size / 2;
    }

    void AddWedge(Quads quads, Vector2 from, float fromLight, Vector2 to, float toLight)
    {
        for (var ring = 1; ring < Colors.Keys.Count; ring++)
            quads.Add(Corner(from, fromLight, ring - 1), Corner(from, fromLight, ring), Corner(to, toLight, ring), Corner(to, toLight, ring - 1));
    }

    Vertex Corner(Vector2 reach, float light, int ring)
    {
        var (outwards, color) = Colors.Keys[ring];
        color *= Color;
        color.W *= light;
        return new(new(Rect.Corner + Rect.Size / 2 + reach * outwards, 0), PlainSpot, Rgba.From(color, additive: 1));
    }
}
