using System.Numerics;
using SkiaSharp;

namespace Vantorel.Engine;

/// <summary>A picture that can be painted sharply at any size. Lengths are units of the layout, from the upper left corner.</summary>
sealed class Drawing
{
    readonly IReadOnlyList<DrawnShape> shapes;

    public Drawing(Vector2 size, IReadOnlyList<DrawnShape> shapes)
    {
        this.shapes = shapes;
        Size = size;
        var all = new SKRect(0, 0, size.X, size.Y);
        foreach (var shape in shapes)
            all.Union(shape.Reach);
        Beyond = new Padding(-all.Left, -all.Top, all.Right - size.X, all.Bottom - size.Y);
    }

    public Vector2 Size { get; }

    /// <summary>How far shadows and lights reach beyond the edges.</summary>
    public Padding Beyond { get; }

    public void Paint(SKCanvas canvas)
    {
        foreach (var shape in shapes)
            shape.Paint(canvas);
    }
}
