/*
 * Builds the quads of one image from its rectangle, sprite, type and fill. A setter that brings a
 * new value marks it changed, and its canvas then has it built in one of three ways: a plain box
 * without a sprite, slices for a sprite with borders, or one whole box. A partial fill shrinks the
 * rectangle in the first two and cuts the picture along with it in the third.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Shows a sprite, or without one its plain colour.</summary>
public class Image : Graphic
{
    // Larger ones are stretched: nobody sees it, and the atlas has better use for its room.
    const float MostPixels = 1024;

    Sprite? sprite;
    ImageType type;
    float fillAmount = 1;
    FillSide fillFrom;

    public Sprite? Sprite { get => sprite; set => Set(ref sprite, value); }
    public ImageType Type { get => type; set => Set(ref type, value); }

    /// <summary>From 0 to 1, for <see cref="ImageType.Filled"/>.</summary>
    public float FillAmount { get => fillAmount; set => Set(ref fillAmount, Math.Clamp(value, 0, 1)); }
    public FillSide FillFrom { get => fillFrom; set => Set(ref fillFrom, value); }

    /// <summary>Gives its rectangle the size at which the sprite was made.</summary>
    public void SetNativeSize()
    {
        if (sprite == null)
            return;
        Rect.SetSize(0, sprite.Size.X);
        Rect.SetSize(1, sprite.Size.Y);
    }

    protected internal override Texture Picture => sprite?.Texture ?? Atlas.Texture;

    protected internal override float PreferredSize(int axis) => sprite?.Size[axis] ?? base.PreferredSize(axis);

    protected override void Build(Quads quads)
    {
        var (low, size) = (Rect.Corner, Rect.Size);
        // A fill of 0 must stop here, since FillRoom would still leave room for the borders.
        if (size.X <= 0 || size.Y <= 0 || type == ImageType.Filled && fillAmount == 0)
            return;
        if (sprite == null)
        {
            // Both corners are the same white spot, so the box shows just the vertex colour.
            var spot = new AtlasPart(Atlas.White, Atlas.White, 0, 0, 0, 0);
            if (type == ImageType.Filled)
                FillRoom(ref low, ref size);
            Add(quads, low, low + size, spot.Low, spot.High);
        }
        else if (sprite.Border != default && (type != ImageType.Simple || sprite.Drawing != null))
        {
            if (type == ImageType.Filled)
                FillRoom(ref low, ref size);
            ImageSlices.Build(quads, sprite, low, size, repeated: type == ImageType.Tiled, Density, VertexColor);
        }
        else
        {
            BuildWhole(quads, low, size);
        }
    }

    void BuildWhole(Quads quads, Vector2 low, Vector2 size)
    {
        var (from, to) = (Vector2.Zero, Vector2.One);
        var high = low + size;
        if (sprite!.Drawing is { } drawing)
        {
            // At 400 by 100 units and density 4 the long side would take 1600 pixels, so shrunk is
            // 0.64 and a unit gets 2.56 pixels. The part's pixel measures are turned back into
            // units by the same factor, so the box keeps its size in the layout.
            var shrunk = Math.Min(1, MostPixels / (Math.Max(size.X, size.Y) * Density));
            var part = Atlas.Drawing(drawing, size, Density * shrunk);
            (from, to) = (part.Low, part.High);
            var unit = 1 / (Density * shrunk);
            low += new Vector2(part.Left, part.Bottom) * unit;
            high = low + new Vector2(part.Width, part.Height) * unit;
        }
        if (type == ImageType.Filled)
            (low, high, from, to) = FillPart(low, high, from, to);
        Add(quads, low, high, from, to);
    }

    // The rectangle itself becomes smaller.
    void FillRoom(ref Vector2 low, ref Vector2 size)
    {
        var axis = fillFrom is FillSide.Left or FillSide.Right ? 0 : 1;
        var smallest = sprite?.Border.Along(axis) ?? 0;
        // Not shorter than the borders, unless the rectangle itself is. Length 200 with borders of
        // 20 and a fill of 0.05 gives 20, not 10.
        var length = Math.Max(Math.Min(smallest, size[axis]), size[axis] * fillAmount);
        if (fillFrom is FillSide.Right or FillSide.Top)
            low[axis] += size[axis] - length;
        size[axis] = length;
    }

    // The rectangle is cut, and the picture with it.
    (Vector2, Vector2, Vector2, Vector2) FillPart(Vector2 low, Vector2 high, Vector2 from, Vector2 to)
    {
        var axis = fillFrom is FillSide.Left or FillSide.Right ? 0 : 1;
        if (fillFrom is FillSide.Left or FillSide.Bottom)
        {
            // With 0 to 100, texture 0.2 to 0.6 and a fill of 0.25, this leaves 0 to 25 and 0.2 to
            // 0.3; the other branch leaves 75 to 100 and 0.5 to 0.6.
            high[axis] = low[axis] + (high[axis] - low[axis]) * fillAmount;
            to[axis] = from[axis] + (to[axis] - from[axis]) * fillAmount;
        }
        else
        {
            low[axis] = high[axis] - (high[axis] - low[axis]) * fillAmount;
            from[axis] = to[axis] - (to[axis] - from[axis]) * fillAmount;
        }
        return (low, high, from, to);
    }

    void Add(Quads quads, Vector2 low, Vector2 high, Vector2 from, Vector2 to) => quads.AddBox(low, high, from, to, VertexColor);
}
