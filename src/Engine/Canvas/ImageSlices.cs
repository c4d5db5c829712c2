using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Builds an image whose corners keep their size while its edges and its middle are stretched or repeated.</summary>
static class ImageSlices
{
    const int MostPieces = 64;

    public static void Build(Quads quads, Sprite sprite, Vector2 low, Vector2 size, bool repeated, float density, Rgba color)
    {
        Span<Piece> columns = stackalloc Piece[MostPieces];
        Span<Piece> rows = stackalloc Piece[MostPieces];
        var (part, pixels) = Painted(sprite, density);
        var border = sprite.Border * density;
        var across = new Side(part.Left, pixels.X, part.Width, MathF.Ceiling(border.X), MathF.Ceiling(border.Z), part.Low.X, part.High.X);
        var up = new Side(part.Bottom, pixels.Y, part.Height, MathF.Ceiling(border.W), MathF.Ceiling(border.Y), part.Low.Y, part.High.Y);
        columns = columns[..Cut(across, low.X, size.X, density, repeated, columns)];
        rows = rows[..Cut(up, low.Y, size.Y, density, repeated, rows)];
        foreach (var row in rows)
            foreach (var column in columns)
                quads.AddBox(new Vector2(column.Low, row.Low), new Vector2(column.High, row.High),
                    new Vector2(column.From, row.From), new Vector2(column.To, row.To), color);
    }

    static (AtlasPart Part, Vector2 Pixels) Painted(Sprite sprite, float density)
    {
        if (sprite.Drawing is not { } drawing)
            return (new AtlasPart(Vector2.Zero, Vector2.One, 0, 0, (int)sprite.Size.X, (int)sprite.Size.Y), sprite.Size);
        var pixels = new Vector2(MathF.Round(sprite.Size.X * density), MathF.Round(sprite.Size.Y * density));
        return (Atlas.Drawing(drawing, (int)pixels.X, (int)pixels.Y), pixels);
    }

    static int Cut(in Side side, float low, float length, float density, bool repeated, Span<Piece> into)
    {
        var high = low + length;
        var shrunk = Math.Min(1, length * density / Math.Max(1, side.LowBorder + side.HighBorder));
        var lowInner = low + side.LowBorder * shrunk / density;
        var highInner = high - side.HighBorder * shrunk / density;
        var beyond = side.Painted - side.Length + side.Start;

        var from = side.From;
        var perPixel = (side.To - side.From) / side.Painted;
        var fromInner = from + (side.LowBorder - side.Start) * perPixel;
        var toInner = from + (side.Length - side.HighBorder - side.Start) * perPixel;

        var count = 0;
        Add(low + side.Start / density, lowInner, from, fromInner, into);
        var inner = highInner - lowInner;
        var tile = (side.Length - side.LowBorder - side.HighBorder) / density;
        var tiles = repeated && tile > 0 ? Math.Clamp((int)MathF.Round(inner / tile), 1, MostPieces - 2) : 1;
        for (var i = 0; i < tiles; i++)
            Add(lowInner + inner * i / tiles, lowInner + inner * (i + 1) / tiles, fromInner, toInner, into);
        Add(highInner, high + beyond / density, toInner, side.To, into);
        return count;

        void Add(float pieceLow, float pieceHigh, float pieceFrom, float pieceTo, Span<Piece> into)
        {
            if (pieceHigh > pieceLow)
                into[count++] = new Piece(pieceLow, pieceHigh, pieceFrom, pieceTo);
        }
    }

    /// <summary>One side of the painted picture, in pixels: where it starts, seen from the edge of the sprite, how long the sprite and how long the picture is.</summary>
    readonly record struct Side(float Start, float Length, float Painted, float LowBorder, float HighBorder, float From, float To);

    /// <summary>A column or a row: where it lies, and what part of the texture it shows.</summary>
    readonly record struct Piece(float Low, float High, float From, float To);
}
