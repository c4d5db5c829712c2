using System.Numerics;

namespace Vantorel;

/// <summary>A part of a texture, somewhere else than its rectangle lies.</summary>
public sealed class OverlayImage : CustomRectRawImage
{
    /// <summary>What is shown of the texture: left, bottom, width and height, from 0 to 1.</summary>
    public Vector4 UVRect { get; set => Set(ref field, value); } = new(0, 0, 1, 1);

    /// <summary>Where: left, bottom, right and top, seen from the pivot.</summary>
    public Vector4 ForcedPositionAndSize { get; set; }

    protected override void SetupRects(Action<(Vector2 Low, Vector2 High), (Vector2 Low, Vector2 High)> add)
    {
        var (place, low) = (ForcedPositionAndSize, new Vector2(UVRect.X, UVRect.Y));
        add((new(place.X, place.Y), new(place.Z, place.W)), (low, low + new Vector2(UVRect.Z, UVRect.W)));
    }
}
