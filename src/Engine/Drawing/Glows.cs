/*
 * Lays out each glow as one quad for the view that is being drawn. Without To it is a card spanned
 * by the view's right and up; with To it is a strip between two points, turned about its length
 * towards the camera. Positions go through the object's transform, while Build takes sizes as
 * world lengths.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Light and haze that stand still in the air of a scene: shafts of sun, mist between banks, a warm horizon.</summary>
public sealed class Glows : QuadRenderer
{
    public List<Glow> Glow { get; set; } = [];

    public override Box Bounds
    {
        get
        {
            var box = Box.Empty;
            foreach (var glow in Glow)
            {
                // No view is known here, so the box must hold the card whichever way it faces: a
                // corner lies at most 0.71 of the larger side from the middle.
                var reach = new Vector3(MathF.Max(glow.Size.X, glow.Size.Y));
                box = box.With(glow.At - reach).With(glow.At + reach);
                if (glow.To is { } to)
                    box = box.With(to - reach).With(to + reach);
            }
            return box.Transform(Object.WorldMatrix);
        }
    }

    protected override void Build(Quads quads, in View view)
    {
        foreach (var glow in Glow)
        {
            var from = Object.ToWorld(glow.At);
            var color = Rgba.From(glow.Color, glow.Light);
            if (glow.To is not { } to)
            {
                var (right, up) = (view.Right * glow.Size.X / 2, view.Up * glow.Size.Y / 2);
                Add(quads, glow.Look, (from - right - up, from - right + up, from + right + up, from + right - up), color, color);
                continue;
            }
            var end = Object.ToWorld(to);
            // At right angles to both shaft and view, so that the broad side is seen; halved
            // because each edge lies half a width from the middle line.
            var aside = Vector3.Normalize(Vector3.Cross(end - from, view.Forward)) / 2;
            var (wide, wideEnd) = (aside * glow.Size.X, aside * glow.Size.Y);
            Add(quads, glow.Look, (from + wide, from - wide, end - wideEnd, end + wideEnd), color, Rgba.From(glow.EndColor ?? glow.Color, glow.Light));
        }
    }

    // The first two corners have the first colour.
    static void Add(Quads quads, ParticleLook look, (Vector3 A, Vector3 B, Vector3 C, Vector3 D) corners, Rgba color, Rgba end)
    {
        // Along a shaft the picture's x runs from start to end.
        var (low, high) = ParticleAtlas.Place(look);
        quads.Add(new Vertex(corners.A, low, color), new Vertex(corners.B, new Vector2(low.X, high.Y), color), new Vertex(corners.C, high, end),
            new Vertex(corners.D, new Vector2(high.X, low.Y), end));
    }
}
