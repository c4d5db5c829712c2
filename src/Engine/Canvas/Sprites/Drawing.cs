using System.Numerics;
using SkiaSharp;

namespace Vantorel.Engine;

/// <summary>
/// A picture that can be painted sharply at any size. Lengths are units of the layout, from the upper left corner. One with a
/// border is a frame: it is never scaled, its shapes keep their distances to the edges. All others are scaled as a whole.
/// </summary>
sealed class Drawing(ContentElement source)
{
    readonly DrawingReader reader = new(source);
    List<DrawnShape>? shapes;

    public Vector2 Size => reader.Size;

    /// <summary>What is not stretched: left, top, right, bottom. Along an axis without a border a frame is painted as long as it is shown.</summary>
    public Padding Border => reader.Border;

    /// <summary>The point about which it turns and grows, from 0 at the left and the bottom to 1.</summary>
    public Vector2 Pivot => reader.Pivot;

    public bool IsFrame => Border != default;

    /// <summary>How far shadows and lights reach beyond the edges.</summary>
    public Padding Beyond => field != default ? field : field = FindReach();

    /// <summary>Paints it on any thread, with a number of pixels a unit; a frame is given its own size.</summary>
    public Action<SKCanvas> Painting(Vector2 size, Vector2 density)
    {
        var all = Shapes(size);
        return canvas =>
        {
            canvas.Scale(density.X, density.Y);
            all.ForEach(shape => shape.Paint(canvas));
        };
    }

    // A frame's shapes follow its size; all others are read once and painted at several scales.
    List<DrawnShape> Shapes(Vector2 size) => IsFrame ? [.. reader.Shapes(size)] : shapes ??= [.. reader.Shapes(size)];

    Padding FindReach()
    {
        var all = new SKRect(0, 0, Size.X, Size.Y);
        foreach (var shape in Shapes(Size))
            all.Union(shape.Reach);
        return new Padding(-all.Left, -all.Top, all.Right - Size.X, all.Bottom - Size.Y);
    }
}
