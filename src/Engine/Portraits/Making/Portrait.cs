using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// A picture for a card, as content/portraits has it: figures in a good moment of their clips, and from where they are looked at.
/// Whoever is alone stands in the element itself.
/// </summary>
sealed class Portrait
{
    readonly ContentElement text;

    public Portrait(ContentElement text)
    {
        this.text = text;
        Name = text.Needed("name");
        (Aside, Height) = text.Numbers("from", 28, 14) is [var aside, var height] ? (aside, height) : throw text.Fault("from takes two angles: from how far aside, and from how high");
        Closeness = text.Number("close", 1);
        Shift = text.Numbers("shift", 0, 0) is [var right, var up] ? new Vector2(right, up) : throw text.Fault("shift takes two shares of the picture: to the right, and up");
        if (text.Children.FirstOrDefault(c => c.Kind != "figure") is { } strange)
            throw text.Unexpected(strange, "figure");
        Figures = [.. (text.Text("model") == null ? [] : new[] { text }).Concat(text.Children).Select(t => new PortraitFigure(t))];
        text.End();
    }

    public string Name { get; }

    /// <summary>How many degrees the figures look past the viewer.</summary>
    public float Aside { get; }

    /// <summary>How many degrees the viewer looks down.</summary>
    public float Height { get; }

    /// <summary>At 1 all that stands there just fits.</summary>
    public float Closeness { get; }

    /// <summary>Where the middle of the figures is moved, in shares of the picture.</summary>
    public Vector2 Shift { get; }

    public IReadOnlyList<PortraitFigure> Figures { get; }

    /// <summary>There is a floor, on which its figures throw a shadow.</summary>
    public bool HasFloor => !Figures.Any(f => f.Flies);

    public string Recipe(ModelLibrary library) => string.Join('\n', [text.Xml.ToString(), .. Figures.Select(f => f.Recipe(library))]);
}
