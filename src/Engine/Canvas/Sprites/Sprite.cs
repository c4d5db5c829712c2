using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// A picture for the interface. Those with a name are drawings of the content files, which the atlas paints at the size they are
/// shown in; others show a texture of their own.
/// </summary>
public sealed class Sprite : Thing
{
    readonly Texture? own;

    /// <summary>Shows a whole texture.</summary>
    public Sprite(Texture texture)
    {
        own = texture;
        Size = new Vector2(texture.Width, texture.Height);
    }

    internal Sprite(string name, Drawing drawing)
    {
        Name = name;
        Drawing = drawing;
        Size = drawing.Size;
        Border = drawing.Border;
    }

    /// <summary>The size at which it was made, in units of the layout.</summary>
    public Vector2 Size { get; }

    /// <summary>What stays as it is when the rest is stretched.</summary>
    public Padding Border { get; }

    /// <summary>The point about which it turns and grows, from 0 at the left and the bottom to 1.</summary>
    public Vector2 Pivot => Drawing?.Pivot ?? new Vector2(0.5f);

    public Texture Texture => own ?? Atlas.Texture;

    /// <summary>Null for a sprite with a texture of its own.</summary>
    internal Drawing? Drawing { get; }

    /// <summary>A drawing of the content files by its name, or any icon by its own; null when there is neither.</summary>
    public static Sprite? Named(ReadOnlySpan<char> name) => Sprites.Find(name);

    /// <summary>Reads what it shows, so that the first frame with it does not have to.</summary>
    public void Prepare() => _ = Drawing?.Beyond;

    /// <summary>Texture coordinates of its corners: lower left, upper left, upper right, lower right.</summary>
    public Vector2 Corner(int index)
    {
        var part = Drawing == null ? new AtlasPart(Vector2.Zero, Vector2.One, 0, 0, 0, 0) : Atlas.Drawing(Drawing, Size, 1);
        return new Vector2(index < 2 ? part.Low.X : part.High.X, index is 0 or 3 ? part.Low.Y : part.High.Y);
    }
}
