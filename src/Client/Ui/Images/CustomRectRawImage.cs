using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A picture that shows parts of its texture in places of its own choice.</summary>
public abstract class CustomRectRawImage : RawImage
{
    /// <summary>Where to draw, seen from the pivot, and what of the texture, from 0 to 1: low and high corners of each.</summary>
    protected abstract void SetupRects(Action<(Vector2 Low, Vector2 High), (Vector2 Low, Vector2 High)> add);

    protected sealed override void Build(Quads quads)
    {
        if (Texture != null)
            SetupRects((place, part) => quads.AddBox(place.Low, place.High, part.Low, part.High, VertexColor));
    }
}

/// <summary>The whole texture, in just the size of the rectangle: it is not moved to whole pixels.</summary>
public sealed class UIRawImageWithoutRound : CustomRectRawImage
{
    protected override void SetupRects(Action<(Vector2 Low, Vector2 High), (Vector2 Low, Vector2 High)> add) =>
        add((Rect.Corner, Rect.Corner + Rect.Size), (Vector2.Zero, Vector2.One));
}
