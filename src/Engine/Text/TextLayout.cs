using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// Breaks a text into lines and finds the size at which it fits its room. It measures in parts of the font size, so one
/// reading serves every size. It keeps its arrays, and setting a text anew allocates nothing.
/// </summary>
sealed class TextLayout
{
    /// <summary>From one base line to the next. Capital letters stand in the middle of it.</summary>
    public const float LineHeight = 1.3f;

    const float Hundredth = 0.01f;

    // Rounding must not shrink or cut a text that was measured to fit exactly.
    const float Tolerance = 0.01f;

    Sign[] signs = new Sign[16];
    int signCount;
    TextLine[] lines = new TextLine[2];
    int lineCount;
    FontFace face = null!;
    TextSpacing spacing;

    public ReadOnlySpan<Sign> Signs => signs.AsSpan(0, signCount);
    public ReadOnlySpan<TextLine> Lines => lines.AsSpan(0, lineCount);

    public void Read(string text, FontFace newFace, TextSpacing newSpacing, bool takesMarkUp, bool capitals)
    {
        (face, spacing) = (newFace, newSpacing);
        signCount = MarkUp.Read(text, face, ref signs, takesMarkUp, capitals);
    }

    /// <summary>Sets the lines for a font size; a text that does not wrap is given endless width. Returns the room it takes.</summary>
    public Vector2 Break(float size, float width)
    {
        lineCount = 0;
        var longest = width / size;
        var first = 0;
        while (first < signCount || lineCount == 0)
        {
            var line = TakeLine(first, longest);
            if (lineCount == lines.Length)
                Array.Resize(ref lines, lineCount * 2);
            lines[lineCount++] = line;
            first = line.Next;
        }
        return new Vector2(Widest(), Height(lineCount)) * size;
    }

    /// <summary>The largest whole size between the limits at which the text fits the room, or else the lower limit.</summary>
    public float BestSize(Vector2 room, float smallest, float largest, bool wrap)
    {
        // Between two whole sizes lies no third, so the search ends; the smallest is taken unseen.
        var (fits, tooLarge) = (MathF.Ceiling(smallest), MathF.Floor(largest) + 1);
        while (tooLarge - fits > 1)
        {
            var middle = MathF.Floor((fits + tooLarge) / 2);
            if (Fits(middle, room, wrap))
                fits = middle;
            else
                tooLarge = middle;
        }
        return fits;
    }

    /// <summary>Whether what was last measured is more than there is room for.</summary>
    public static bool Exceeds(float taken, float room) => taken > room + Tolerance;

    /// <summary>Ends the text with an ellipsis where the room ends.</summary>
    public void Truncate(float size, Vector2 room)
    {
        var shown = lineCount;
        while (shown > 1 && Exceeds(Height(shown) * size, room.Y))
            shown--;
        var cut = shown < lineCount;
        lineCount = shown;
        for (var i = 0; i < shown; i++)
            if (Exceeds(lines[i].Width * size, room.X) || cut && i == shown - 1)
                Shorten(ref lines[i], room.X / size);
    }

    /// <summary>The height of the first lines together, in parts of the font size.</summary>
    public float Height(int count) => count == 0 ? 0 : Top(count - 1) + LineHeight;

    /// <summary>How far below the first line's top a line begins, in parts of the font size.</summary>
    public float Top(int line)
    {
        var top = line * (LineHeight + spacing.Line * Hundredth);
        for (var i = 0; i < line; i++)
            if (lines[i].EndsParagraph)
                top += spacing.Paragraph * Hundredth;
        return top;
    }

    /// <summary>The line in which a sign begins.</summary>
    public int LineOf(int sign)
    {
        var line = lineCount - 1;
        while (line > 0 && lines[line].First > sign)
            line--;
        return line;
    }

    /// <summary>How far the pen has come in its line before a sign.</summary>
    public float Advance(int sign)
    {
        var pen = 0f;
        for (var i = lines[LineOf(sign)].First; i < Math.Min(sign, signCount); i++)
            pen += AdvanceAfter(signs[i]);
        return pen;
    }

    /// <summary>The sign of a line before which the pen has come nearest to a place.</summary>
    public int SignAt(int line, float place)
    {
        var pen = 0f;
        for (var i = lines[line].First; i < lines[line].End; i++)
        {
            var next = pen + AdvanceAfter(signs[i]);
            if (place < (pen + next) / 2)
                return i;
            pen = next;
        }
        return lines[line].End;
    }

    public float AdvanceAfter(in Sign sign) =>
        sign.Advance + (spacing.Sign + (sign.Kind == SignKind.Blank ? spacing.Word : 0)) * Hundredth;

    float Widest()
    {
        var widest = 0f;
        foreach (var line in Lines)
            widest = Math.Max(widest, line.Width);
        return widest;
    }

    bool Fits(float size, Vector2 room, bool wrap)
    {
        var taken = Break(size, wrap ? room.X : float.PositiveInfinity);
        return !Exceeds(taken.X, room.X) && !Exceeds(taken.Y, room.Y) && !BreaksWord();
    }

    bool BreaksWord()
    {
        foreach (var line in Lines)
            if (line.BreaksWord)
                return true;
        return false;
    }

    TextLine TakeLine(int first, float longest)
    {
        var slash = face['/'].Id;
        var pen = 0f;
        var inked = 0f;
        TextLine? atBlank = null, afterSlash = null;
        for (var i = first; i < signCount; i++)
        {
            ref var sign = ref signs[i];
            if (sign.Kind == SignKind.LineEnd)
                return new TextLine(first, i, i + 1, inked) { EndsParagraph = true };
            if (sign.Kind == SignKind.Blank)
            {
                atBlank = new TextLine(first, i, i + 1, inked);
                pen += AdvanceAfter(sign);
                continue;
            }
            if (pen + sign.Advance > longest && i > first)
                return atBlank ?? afterSlash ?? new TextLine(first, i, i, inked) { BreaksWord = true };
            inked = pen + sign.Advance;
            pen += AdvanceAfter(sign);
            // A path or an address is too long for a line more often than not.
            if (sign.Glyph == slash)
                afterSlash = new TextLine(first, i + 1, i + 1, inked) { BreaksWord = true };
        }
        return new TextLine(first, signCount, signCount, inked);
    }

    // What stands in brackets at the end is spared: it tells what somebody is, whatever is left of the name.
    void Shorten(ref TextLine line, float longest)
    {
        var ellipsis = face['…'].Advance;
        var tail = TailOf(line);
        var tailWidth = WidthBetween(tail, line.End);
        if (tailWidth > longest / 2)
            (tail, tailWidth) = (line.End, 0);
        var pen = 0f;
        var (end, inked) = (line.First, 0f);
        for (var i = line.First; i < tail; i++)
        {
            ref var sign = ref signs[i];
            if (pen + sign.Advance + ellipsis + tailWidth > longest)
                break;
            if (sign.Kind != SignKind.Blank)
                (end, inked) = (i + 1, pen + sign.Advance);
            pen += AdvanceAfter(sign);
        }
        line = line with { End = end, Width = inked + ellipsis + tailWidth, HasEllipsis = true, Tail = tail, TailEnd = line.End, TailWidth = tailWidth };
    }

    // With the blank before it
    int TailOf(in TextLine line)
    {
        if (line.End == signCount && line.End > line.First && signs[line.End - 1].Glyph == face[')'].Id)
            for (var i = line.End - 1; i > line.First; i--)
                if (signs[i].Glyph == face['('].Id)
                    return signs[i - 1].Kind == SignKind.Blank ? i - 1 : i;
        return line.End;
    }

    float WidthBetween(int first, int end)
    {
        var width = 0f;
        for (var i = first; i < end; i++)
            width += AdvanceAfter(signs[i]);
        return width;
    }
}

/// <summary>A line of a text: its signs from <paramref name="First"/> up to <paramref name="End"/>, and its width without blanks at the end.</summary>
readonly record struct TextLine(int First, int End, int Next, float Width)
{
    public bool EndsParagraph { get; init; }
    public bool BreaksWord { get; init; }

    // Where it was too long: after the signs comes an ellipsis, then the end that was spared
    public bool HasEllipsis { get; init; }
    public int Tail { get; init; }
    public int TailEnd { get; init; }
    public float TailWidth { get; init; }
}
