using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A sky: colours that run into each other from the top of its rectangle to the bottom, and can pass over into others.</summary>
public sealed class ColorWash : Graphic
{
    const int Bands = 20;

    Gradient colors = new();
    Gradient? next;
    float change;

    public Gradient Colors { get => colors; set => Set(ref colors, value); }

    /// <summary>The colours that it has when <see cref="Change"/> is 1.</summary>
    public Gradient? Next { get => next; set => Set(ref next, value); }

    public float Change { get => change; set => Set(ref change, value); }

    protected override void Build(Quads quads)
    {
        var (left, right) = (Rect.Corner.X, Rect.Corner.X + Rect.Size.X);
        for (var band = 0; band < Bands; band++)
            quads.Add(Corner(left, band + 1), Corner(left, band), Corner(right, band), Corner(right, band + 1));
    }

    Vertex Corner(float x, int edge)
    {
        var down = (float)edge / Bands;
        var color = Vector4.Lerp(colors.At(down), (next ?? colors).At(down), change);
        return new(new(x, Rect.Corner.Y + Rect.Size.Y * (1 - down), 0), PlainSpot, Rgba.From(color * Color));
    }
}
