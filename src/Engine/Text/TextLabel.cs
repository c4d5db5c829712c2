using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// A text. It can hold colours and pictures, see <see cref="MarkUp"/>. Other digits in the place of digits change nothing but the
/// label itself: all digits are equally wide.
/// </summary>
public sealed class TextLabel : Graphic
{
    // What a font asset stands for when a label names none.
    static readonly FontAsset Plain = new() { Name = "plain", Regular = "OpenSans_SemiCondensed-SemiBold", Bold = "OpenSans_SemiCondensed-Bold" };

    // From one size of the type to the next.
    const float SmallerStep = 0.8f;

    readonly TextLayout layout = new();
    string text = "";
    FontAsset? font;
    FontFlags flags;
    TextAnchor anchor = TextAnchor.MiddleLeft;
    TextOverflow overflow;
    bool wrap, autoSize, rightToLeft;
    bool takesMarkUp = true;
    float fontSize = 15;
    float minSize = 8;
    float maxSize = 40;
    TextSpacing spacing;

    // What the lines were set for, so that they are set again only when it is another.
    bool read;
    Vector2 room = new(-1);
    Vector2 taken;

    public string Text
    {
        get => text;
        set
        {
            if (text == value)
                return;
            text = value;
            Reread();
        }
    }

    public FontAsset? Font { get => font; set => SetText(ref font, value); }
    public FontFlags Flags { get => flags; set => SetText(ref flags, value); }

    /// <summary>With an automatic size, the one that was chosen when the text was last laid out.</summary>
    public float FontSize { get => fontSize; set => SetText(ref fontSize, value); }

    /// <summary>The size in which it is drawn.</summary>
    internal float ShownSize { get; private set; } = 15;

    /// <summary>Takes the largest whole size between the limits at which all of the text can be seen.</summary>
    public bool AutoSize { get => autoSize; set => SetText(ref autoSize, value); }
    public float MinSize { get => minSize; set => SetText(ref minSize, value); }
    public float MaxSize { get => maxSize; set => SetText(ref maxSize, value); }

    /// <summary>Whether lines end where the rectangle does.</summary>
    public bool Wrap { get => wrap; set => SetText(ref wrap, value); }
    public TextOverflow Overflow { get => overflow; set => SetText(ref overflow, value); }
    public TextAnchor Anchor { get => anchor; set => Set(ref anchor, value); }

    /// <summary>Off for what players write.</summary>
    public bool TakesMarkUp { get => takesMarkUp; set => SetText(ref takesMarkUp, value); }

    /// <summary>Shows each line from right to left, for a text whose letters have already been joined.</summary>
    public bool RightToLeft { get => rightToLeft; set => Set(ref rightToLeft, value); }

    // Room added after letters, words, lines and paragraphs, in hundredths of the font size.
    public float CharSpacing { get => spacing.Sign; set => SetText(ref spacing, spacing with { Sign = value }); }
    public float WordSpacing { get => spacing.Word; set => SetText(ref spacing, spacing with { Word = value }); }
    public float LineSpacing { get => spacing.Line; set => SetText(ref spacing, spacing with { Line = value }); }
    public float ParSpacing { get => spacing.Paragraph; set => SetText(ref spacing, spacing with { Paragraph = value }); }

    /// <summary>The width of the text when nothing ends its lines, and its height in the width that there is.</summary>
    public Vector2 Preferred
    {
        get
        {
            LayoutNow();
            return taken;
        }
    }

    /// <summary>Sets the lines and chooses an automatic size, so that both can be read.</summary>
    public void LayoutNow()
    {
        var size = Rect.Size;
        if (read && (room == size || !wrap && !autoSize && overflow == TextOverflow.Overflow))
            return;
        if (!read)
            layout.Read(text, (font ?? Plain).Face(flags), spacing, takesMarkUp, (flags & FontFlags.Capitals) != 0);
        (read, room) = (true, size);
        if (autoSize)
            fontSize = layout.BestSize(size, minSize, maxSize, wrap);
        taken = layout.Break(fontSize, float.PositiveInfinity);
        if (wrap)
            taken = taken with { Y = layout.Break(fontSize, size.X).Y };
        ShownSize = fontSize;
        if (overflow == TextOverflow.Shrink && (wrap ? TextLayout.Exceeds(taken.Y, size.Y) : TextLayout.Exceeds(taken.X, size.X)))
            layout.Break(ShownSize *= SmallerStep, wrap ? size.X : float.PositiveInfinity);
        if (overflow != TextOverflow.Overflow)
            layout.Truncate(ShownSize, size);
    }

    /// <summary>Where a sign begins, in the middle of its line, seen from the pivot.</summary>
    internal Vector2 PlaceOf(int sign)
    {
        LayoutNow();
        return StartOf(layout.LineOf(sign)) + new Vector2(layout.Advance(sign) * ShownSize, 0);
    }

    /// <summary>The sign whose beginning is nearest to such a place.</summary>
    internal int SignAt(Vector2 place)
    {
        LayoutNow();
        var line = 0;
        while (line < layout.Lines.Length - 1 && place.Y < StartOf(line).Y - LineHeight / 2)
            line++;
        return layout.SignAt(line, (place.X - StartOf(line).X) / ShownSize);
    }

    /// <summary>The height of a line as it is drawn.</summary>
    internal float LineHeight => TextLayout.LineHeight * ShownSize;

    /// <summary>Where a line begins, in its middle, seen from the pivot.</summary>
    internal Vector2 StartOf(int line)
    {
        var room = Rect.Size - new Vector2(layout.Lines[line].Width, layout.Height(layout.Lines.Length)) * ShownSize;
        var high = Rect.Size.Y - room.Y * ((int)anchor / 3) * 0.5f;
        return Rect.Corner + new Vector2(room.X * ((int)anchor % 3) * 0.5f, high - (layout.Top(line) + TextLayout.LineHeight / 2) * ShownSize);
    }

    internal override Material? DrawnWith => null;

    protected internal override float PreferredSize(int axis) => Preferred[axis];

    protected override void Build(Quads quads)
    {
        LayoutNow();
        var look = TextLook.Of(Material);
        var writer = new TextWriter(this, layout, (font ?? Plain).Face(flags), Density, quads);
        if (look.ShadowColor.W > 0)
            writer.Write(Faded(look.ShadowColor), look.Shadow, look.Outline);
        if (look.Outline > 0)
            writer.Write(Faded(look.OutlineColor), Vector2.Zero, look.Outline);
        writer.Write(null, Vector2.Zero, 0);

        Rgba Faded(Vector4 color) => Rgba.From(color with { W = color.W * Opacity });
    }

    void SetText<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Reread();
    }

    void Reread()
    {
        var before = taken;
        read = false;
        MarkChanged();
        // Nobody else is laid out anew for a text that takes as much room as before.
        if (Rect.Fit != Fit.None && Preferred != before)
            Layout.MarkDirty(Rect);
    }
}
