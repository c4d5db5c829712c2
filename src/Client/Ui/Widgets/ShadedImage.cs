using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A sprite without a border, tinted from top to bottom in three colours.</summary>
public sealed class ShadedImage : Image
{
    (Vector4 Top, Vector4 Middle, Vector4 Bottom, float Center) shade = (Vector4.One, Vector4.One, Vector4.One, 0.5f);

    /// <param name="center">The height of the middle colour, from 0 at the bottom to 1.</param>
    public void Shade(Vector4 top, Vector4 middle, Vector4 bottom, float center) => Set(ref shade, (top, middle, bottom, Math.Clamp(center, 0, 1)));

    protected override void Build(Quads quads)
    {
        var first = quads.Count;
        base.Build(quads);
        if (quads.Count != first + 1)
            return;
        // The one quad becomes two, which meet at the middle colour.
        quads.Take(1);
        var corners = quads.Vertices[(first * 4)..];
        var (lowLeft, highLeft, highRight, lowRight) = (corners[0], corners[1], corners[2], corners[3]);
        var (left, right) = (Between(lowLeft, highLeft), Between(lowRight, highRight));
        (corners[0], corners[1], corners[2], corners[3]) = (Tinted(lowLeft, shade.Bottom), left, right, Tinted(lowRight, shade.Bottom));
        (corners[4], corners[5], corners[6], corners[7]) = (left, Tinted(highLeft, shade.Top), Tinted(highRight, shade.Top), right);
    }

    Vertex Between(in Vertex low, in Vertex high) =>
        new(Vector3.Lerp(low.Position, high.Position, shade.Center), Vector2.Lerp(low.UV, high.UV, shade.Center), Rgba.From(shade.Middle * Color));

    Vertex Tinted(in Vertex corner, Vector4 tint) => new(corner.Position, corner.UV, Rgba.From(tint * Color));
}
