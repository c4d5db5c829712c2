using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// Reads the mark-up of a label: "&lt;color=#RRGGBBAA&gt;", "&lt;/color&gt;" and "&lt;sprite name=X&gt;".
/// Whatever else stands between angle brackets is text.
/// </summary>
static class MarkUp
{
    /// <summary>Inline pictures are a little higher than capital letters.</summary>
    public const float PictureHeight = 1.1f;

    /// <summary>It is never drawn. Between a bracket and the word behind it, it keeps both from being mark-up.</summary>
    public const char Joiner = '\u2060';

    const int DeepestColor = 8;

    public static int Read(string text, FontFace face, ref Sign[] into, bool takesTags, bool capitals)
    {
        Span<Vector4> colors = stackalloc Vector4[DeepestColor];
        var depth = 0;
        var count = 0;
        for (var i = 0; i < text.Length; i++)
        {
            if (takesTags && text[i] == '<' && TagLength(text.AsSpan(i)) is var length and > 0)
            {
                var tag = text.AsSpan(i + 1, length - 2);
                if (tag is "/color" && depth > 0)
                {
                    depth--;
                    i += length - 1;
                    continue;
                }
                if (tag.StartsWith("color=#") && depth < DeepestColor
                    && tag["color=#".Length..] is { Length: 6 or 8 } digits && Colors.TryRead(digits, out var color))
                {
                    colors[depth++] = color;
                    i += length - 1;
                    continue;
                }
                if (tag.StartsWith("sprite name="))
                {
                    if (Sprite.Named(tag["sprite name=".Length..]) is { } picture)
                        Add(new Sign { Kind = SignKind.Picture, Picture = picture, Advance = PictureHeight * picture.Size.X / picture.Size.Y }, ref into);
                    i += length - 1;
                    continue;
                }
            }
            if (text[i] is '\r' or Joiner)
                continue;
            var glyph = face[capitals ? char.ToUpperInvariant(text[i]) : text[i]];
            Add(text[i] switch
            {
                '\n' => new Sign { Kind = SignKind.LineEnd },
                ' ' or '\t' => new Sign { Kind = SignKind.Blank, Advance = glyph.Advance },
                _ => new Sign { Glyph = glyph.Id, Advance = glyph.Advance, Colored = depth > 0, Color = depth > 0 ? colors[depth - 1] : default },
            }, ref into);
        }
        return count;

        void Add(in Sign sign, ref Sign[] into)
        {
            if (count == into.Length)
                Array.Resize(ref into, count * 2);
            into[count++] = sign;
        }
    }

    // With both brackets; 0 when none closes.
    static int TagLength(ReadOnlySpan<char> from) => from.IndexOf('>') + 1;
}
