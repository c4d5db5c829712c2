using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// A picture for the interface. Those with a name are drawings of the content files, which the atlas paints at the size they are
/// shown in; others show a texture of their own.
/// </summary>
public sealed class Sprite : Thing
{
    readonly Func<Drawing>? read;
    readonly Texture? own;
    readonly Vector2 ownSize;

    /// <summary>Shows a whole texture.</summary>
    public Sprite(Texture texture, Vector4 border = default) =>
        (own, ownSize, Border) = (texture, new Vector2(texture.Width, texture.Height), border);

    internal Sprite(string name, Func<Drawing> read, Vector4 border) => (Name, this.read, Border) = (name, read, border);

    /// <summary>The size at which it was made, in units of the layout.</summary>
    public Vector2 Size => Drawing?.Size ?? ownSize;

    /// <summary>What stays as it is when the rest is stretched: left, top, right, bottom.</summary>
    public Vector4 Border { get; }

    public Texture Texture => own ?? Atlas.Texture;

    /// <summary>Texture coordinates of its corners: lower left, upper left, upper right, lower right.</summary>
    public Vector2 Corner(int index)
    {
        var (low, high) = (Vector2.Zero, Vector2.One);
        if (Drawing is { } drawing)
        {
            var part = Atlas.Drawing(drawing, (int)MathF.Round(Size.X), (int)MathF.Round(Size.Y));
            (low, high) = (part.Low, part.High);
        }
        return new Vector2(index < 2 ? low.X : high.X, index is 0 or 3 ? low.Y : high.Y);
    }

    /// <summary>Null for a sprite with a texture of its own.</summary>
    internal Drawing? Drawing => field ??= read?.Invoke();

    /// <summary>A drawing of the content files by its name, or any icon by its own; null when there is neither.</summary>
    public static Sprite? Named(ReadOnlySpan<char> name) => Sprites.Find(name);
}
