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
        var border = sprite.Border;
        // Along an axis without a border a frame is painted as long as it is shown.
        var painted = sprite.Drawing == null ? sprite.Size
            : new Vector2(border.Along(0) > 0 ? sprite.Size.X : size.X, border.Along(1) > 0 ? sprite.Size.Y : size.Y);
        var part = sprite.Drawing == null ? new AtlasPart(Vector2.Zero, Vector2.One, 0, 0, (int)painted.X, (int)painted.Y)
            : Atlas.Drawing(sprite.Drawing, painted, density);
        var pixels = sprite.Drawing == null ? 1 : density;
        var across = new Side(part.Left, MathF.Round(painted.X * pixels), part.Width,
            MathF.Ceiling(border.Left * pixels), MathF.Ceiling(border.Right * pixels), part.Low.X, part.High.X);
        var up = new Side(part.Bottom, MathF.Round(painted.Y * pixels), part.Height,
            MathF.Ceiling(border.Bottom * pixels), MathF.Ceiling(border.Top * pixels), part.Low.Y, part.High.Y);
        columns = columns[..Cut(across, low.X, size.X, pixels, repeated, columns)];
        rows = rows[..Cut(up, low.Y, size.Y, pixels, repeated, rows)];
        foreach (var row in rows)
            foreach (var column in columns)
                quads.AddBox(new Vector2(column.Low, row.Low), new Vector2(column.High, row.High),
                    new Vector2(column.From, row.From), new Vector2(column.To, row.To), color);
    }

    static int Cut(in Side side, float low, float length, float density, bool repeated, Span<Piece> into)
    {
        var high = low + length;
        var beyond = side.Painted - side.Length + side.Start;
        if (side.LowBorder + side.HighBorder == 0)
        {
            into[0] = new Piece(low + side.Start / density, high + beyond / density, side.From, side.To);
            return 1;
        }
        var shrunk = Math.Min(1, length * density / Math.Max(1, side.LowBorder + side.HighBorder));
        var lowInner = low + side.LowBorder * shrunk / density;
        var highInner = high - side.HighBorder * shrunk / density;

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

    /// <summary>One side of the painted picture, in pixels: where it starts, seen from the sprite's edge, and how long sprite and picture are.</summary>
    readonly record struct Side(float Start, float Length, float Painted, float LowBorder, float HighBorder, float From, float To);

    /// <summary>A column or a row: where it lies, and what part of the texture it shows.</summary>
    readonly record struct Piece(float Low, float High, float From, float To);
}
