using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Writes the quads of a laid out text, once for each thing that its letters are made of: shadow, outline, face.</summary>
readonly ref struct TextWriter(TextLabel label, TextLayout layout, FontFace face, float density, Quads quads)
{
    // Letters this large look the same at every quarter of a pixel.
    const float LargeLetters = 40;

    readonly Vector2 corner = label.Rect.Corner;
    readonly float size = label.ShownSize;

    /// <param name="color">One colour for all; null for the colours of the text, and its pictures with them.</param>
    public void Write(Rgba? color, Vector2 shift, float outline)
    {
        var lines = layout.Lines;
        for (var i = 0; i < lines.Length; i++)
            WriteLine(lines[i], label.StartOf(i) - corner + shift, color, outline);
    }

    void WriteLine(in TextLine line, Vector2 at, Rgba? color, float outline)
    {
        WriteSigns(line, line.First, line.End, pen: 0, at, color, outline);
        if (!line.HasEllipsis)
            return;
        var ellipsis = face['…'];
        var x = label.RightToLeft ? line.TailWidth : line.Width - line.TailWidth - ellipsis.Advance;
        WriteGlyph(ellipsis.Id, new Vector2(at.X + x * size, BaseLine(at)), color ?? label.VertexColor, outline);
        WriteSigns(line, line.Tail, line.TailEnd, pen: line.Width - line.TailWidth, at, color, outline);
    }

    void WriteSigns(in TextLine line, int first, int end, float pen, Vector2 at, Rgba? color, float outline)
    {
        var baseLine = BaseLine(at);
        foreach (ref readonly var sign in layout.Signs[first..end])
        {
            var x = at.X + (label.RightToLeft ? line.Width - pen - sign.Advance : pen) * size;
            if (sign.Kind == SignKind.Letter)
                WriteGlyph(sign.Glyph, new Vector2(x, baseLine), color ?? ColorOf(sign), outline);
            else if (sign.Picture?.Drawing is { } drawing && color == null)
                WritePicture(drawing, new Vector2(x, at.Y));
            pen += layout.AdvanceAfter(sign);
        }
    }

    float BaseLine(Vector2 at) => at.Y - face.CapHeight / 2 * size;

    void WriteGlyph(ushort glyph, Vector2 at, Rgba color, float outline)
    {
        var quarters = (int)MathF.Floor(at.X * density * Atlas.Quarters + 0.5f);
        if (size * density > LargeLetters)
            quarters = (quarters + Atlas.Quarters / 2) / Atlas.Quarters * Atlas.Quarters;
        var quarter = (quarters % Atlas.Quarters + Atlas.Quarters) % Atlas.Quarters;
        var part = Atlas.Glyph(face, glyph, size * density, quarter, outline * density, color.R + color.G + color.B > color.A * 3 / 2);
        if (part.Width > 0)
            Write(part, new Vector2((quarters - quarter) / Atlas.Quarters, MathF.Round(at.Y * density)), color);
    }

    // It keeps its own colours, whatever the text is written in.
    void WritePicture(Drawing drawing, Vector2 middle)
    {
        var alpha = label.VertexColor.A;
        var height = MarkUp.PictureHeight * size;
        var part = Atlas.Drawing(drawing, new Vector2(height * drawing.Size.X / drawing.Size.Y, height), density);
        Write(part, new Vector2(MathF.Round(middle.X * density), MathF.Round((middle.Y - height / 2) * density)), new(alpha, alpha, alpha, alpha));
    }

    // Whole pixels from the corner of the label, so that every letter stays as sharp as it was painted.
    void Write(in AtlasPart part, Vector2 pixel, Rgba color)
    {
        var low = pixel + new Vector2(part.Left, part.Bottom);
        quads.AddBox(corner + low / density, corner + (low + new Vector2(part.Width, part.Height)) / density, part.Low, part.High, color);
    }

    Rgba ColorOf(in Sign sign) => sign.Colored ? Rgba.From(sign.Color with { W = sign.Color.W * label.Opacity }) : label.VertexColor;
}
