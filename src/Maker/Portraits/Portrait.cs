using System.Numerics;

namespace Vantorel;

/// <summary>
/// A picture for a card, as content/portraits has it: a figure in a good moment of one of its clips, from where it is looked at, and who
/// else stands there.
/// </summary>
sealed class Portrait
{
    readonly ContentElement text;

    public Portrait(ContentElement text)
    {
        this.text = text;
        Name = text.Needed("name");
        (Aside, Height) = text.Numbers("from", 28, 14) is [var aside, var height] ? (aside, height)
            : throw text.Fault("from takes two angles: from how far aside, and from how high");
        Closeness = text.Number("close", 1);
        Shift = text.Numbers("shift", 0, 0) is [var right, var up] ? new Vector2(right, up)
            : throw text.Fault("shift takes two shares of the picture: to the right, and up");
        IsLitFromRight = text.Flag("lamp-right", false);
        if (text.Children.FirstOrDefault(c => c.Kind != "figure") is { } strange)
            throw text.Unexpected(strange, "figure");
        // The first one stands in the element itself.
        ContentElement[] figures = [text, .. text.Children];
        Figures = [.. figures.Select(f => new PortraitFigure(f, Turn.FromEuler(0, 180 - Aside, 0)))];
        HasFloor = text.Flag("floor", !Figures[0].Flies);
        foreach (var figure in figures)
            figure.End();
    }

    public string Name { get; }

    /// <summary>How many degrees the figures look past the viewer.</summary>
    public float Aside { get; }

    /// <summary>How many degrees the viewer looks down.</summary>
    public float Height { get; }

    /// <summary>At 1 the first figure just fits.</summary>
    public float Closeness { get; }

    /// <summary>How far everything is moved from there, in shares of the picture.</summary>
    public Vector2 Shift { get; }

    /// <summary>The lamp stands to the right of the viewer, where it usually stands to his left.</summary>
    public bool IsLitFromRight { get; }

    public IReadOnlyList<PortraitFigure> Figures { get; }

    /// <summary>The figures throw a shadow on the ground.</summary>
    public bool HasFloor { get; }

    public string Recipe(ModelLibrary library) => string.Join('\n', [text.Xml.ToString(), .. Figures.Select(f => f.Recipe(library))]);
}
