using SkiaSharp;

namespace Vantorel.Engine;

/// <summary>One cut of a typeface, read from its file. The typeface has no kerning pairs, so each sign stands for itself.</summary>
sealed class FontFace
{
    // Latin, Greek and Cyrillic are looked up without hashing.
    const int Common = 0x500;
    const float MeasuredAt = 1000;

    static readonly Dictionary<string, FontFace> Faces = [];

    readonly SKFont font;
    readonly Glyph?[] common = new Glyph?[Common];
    readonly Dictionary<char, Glyph> others = [];

    FontFace(string file)
    {
        var typeface = SKTypeface.FromFile(file) ?? throw new ContentException(Path.GetFileName(file), 0, "this font is missing or damaged");
        font = new SKFont(typeface, MeasuredAt) { Edging = SKFontEdging.Antialias, Subpixel = true, Hinting = SKFontHinting.None };
        CapHeight = font.Metrics.CapHeight / MeasuredAt;
    }

    /// <summary>The height of capital letters, in parts of the font size.</summary>
    public float CapHeight { get; }

    /// <summary>The first font takes long, since the library looks around the system first. Any thread can get that over with.</summary>
    public static void StartLibrary() => new SKFont().Dispose();

    /// <summary>The cut with that file name, such as "OpenSans_Condensed-ExtraBold".</summary>
    public static FontFace Named(string name)
    {
        if (!Faces.TryGetValue(name, out var face))
            Faces[name] = face = new FontFace(Path.Combine(AppContext.BaseDirectory, "fonts", name + ".ttf"));
        return face;
    }

    public Glyph this[char sign]
    {
        get
        {
            if (sign < Common)
                return common[sign] ??= Measure(sign);
            if (!others.TryGetValue(sign, out var glyph))
                others[sign] = glyph = Measure(sign);
            return glyph;
        }
    }

    /// <summary>The outline of a glyph, from its place on the base line, y downwards.</summary>
    public SKPath Outline(ushort glyph, float size)
    {
        font.Size = size;
        return font.GetGlyphPath(glyph) ?? new SKPath();
    }

    /// <summary>A glyph to be drawn as texts are, which makes bright ones fatter.</summary>
    public SKTextBlob? Letter(ushort glyph, float size)
    {
        font.Size = size;
        using var builder = new SKTextBlobBuilder();
        builder.AddRun([glyph], font);
        return builder.Build();
    }

    /// <summary>The outline of a whole line of text.</summary>
    public SKPath Outline(string text, float size)
    {
        font.Size = size;
        return font.GetTextPath(text);
    }

    Glyph Measure(char sign)
    {
        font.Size = MeasuredAt;
        var id = font.GetGlyph(sign);
        Span<ushort> glyphs = [id];
        return new Glyph(id, font.GetGlyphWidths(glyphs)[0] / MeasuredAt);
    }
}
