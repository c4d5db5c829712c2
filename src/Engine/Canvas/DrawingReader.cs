/*
 * Turns the XML of a drawing into a Drawing: Read takes the size, then makes one shape for each
 * child element, in their order. Outline chooses the path by the element's name; colours, blur and
 * the rest come from attributes. Attribute values go through Text, which fills in the variables,
 * so the helpers for numbers and pairs work on finished text.
 */
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using SkiaSharp;

namespace Vantorel.Engine;

/// <summary>
/// Reads the shapes of a drawing. A sprite that is made "from" another one has that one's shapes; where they say $name, its own
/// attribute of that name is put in.
/// </summary>
sealed partial class DrawingReader(XElement sprite, XElement shapes)
{
    public Drawing Read()
    {
        var size = Pair(shapes, "size") ?? throw new FormatException("a drawing needs a size");
        return new Drawing(size, [.. shapes.Elements().Select(s => Shape(s, size))]);
    }

    /// <summary>
    /// Matches $name or $name|fallback, where the fallback runs to the next space and may be empty.
    /// With "$glow|0.5 4", a sprite whose glow is 2 gives "2 4", one without it "0.5 4".
    /// </summary>
    [GeneratedRegex(@"\$(\w+)(?:\|([^ ]*))?")]
    private static partial Regex Variable { get; }

    DrawnShape Shape(XElement shape, Vector2 size) => new(Outline(shape, size))
    {
        Fill = Text(shape, "fill") is { } fill ? DrawnColor.Parse(fill) : null,
        Line = Text(shape, "line") is { } line ? DrawnColor.Parse(line) : null,
        LineWidth = Number(shape, "width", 1),
        Blur = Number(shape, "blur", 0),
        Move = Pair(shape, "move") ?? default,
        Picture = shape.Name == "picture" ? SKImage.FromEncodedData(ContentFolder.Bytes(Needed(shape, "file"))) : null,
    };

    SKPath Outline(XElement shape, Vector2 size)
    {
        switch (shape.Name.LocalName)
        {
            // A picture has the outline of a box. Insets of 4 at the left and 6 at the right of a
            // width of 100 leave 4 to 94.
            case "box" or "picture":
                var inset = Text(shape, "inset") is { } text ? Padding.Parse(text) : default;
                var box = new SKRect(inset.Left, inset.Top, size.X - inset.Right, size.Y - inset.Bottom);
                var radius = Number(shape, "round", 0);
                return Build(b => b.AddRoundRect(box, radius, radius));
            case "circle":
                var middle = Pair(shape, "at") ?? size / 2;
                return Build(b => b.AddCircle(middle.X, middle.Y, Number(shape, "r", size.X / 2)));
            case "star":
                return Star(Pair(shape, "at") ?? size / 2, Number(shape, "r", size.X / 2), Number(shape, "waist", 0.4f));
            case "path":
                return SKPath.ParseSvgPathData(Needed(shape, "d")) ?? throw new FormatException("this is no outline");
            case "icon":
                return Icon(Needed(shape, "of"), Pair(shape, "at") ?? size / 2, Number(shape, "size", size.Y));
            case "text":
                return Letters(Needed(shape, "text"), Needed(shape, "font"), Pair(shape, "at") ?? size / 2, Number(shape, "size", size.Y));
            default:
                throw new FormatException($"there is no shape \"{shape.Name}\", only box, picture, circle, star, path, icon and text");
        }
    }

    // The four-pointed light that stands for so much in this game.
    static SKPath Star(Vector2 middle, float radius, float waist)
    {
        const int Corners = 8;
        return Build(b =>
        {
            for (var i = 0; i < Corners; i++)
            {
                // Starts at the top and goes round in steps of 45 degrees; the cosine is
                // subtracted because y grows downwards. With radius 10 and waist 0.4 the corners
                // lie 10 and 4 from the middle in turn.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Corners);
                var reach = i % 2 == 0 ? radius : radius * waist;
                var corner = new SKPoint(middle.X + sin * reach, middle.Y - cos * reach);
                if (i == 0)
                    b.MoveTo(corner);
                else
                    b.LineTo(corner);
            }
            b.Close();
        });
    }

    static SKPath Icon(string name, Vector2 middle, float size)
    {
        var outline = IconOutlines.Find(name) ?? throw new FormatException($"there is no icon \"{name}\"");
        // Size 48 at (50, 50) gives scale 2 and a shift of 26, so the icon's middle, 12, lands on
        // 50.
        var scale = size / IconOutlines.Side;
        var path = SKPath.ParseSvgPathData(outline);
        path.Transform(SKMatrix.CreateScaleTranslation(scale, scale, middle.X - size / 2, middle.Y - size / 2));
        return path;
    }

    static SKPath Letters(string text, string font, Vector2 middle, float size)
    {
        var face = FontFace.Named(font);
        var path = face.Outline(text, size);
        // Centred across by its real bounds, but up and down by the height of capitals, so that a
        // letter reaching below the line does not lift the word.
        path.Offset(middle.X - path.TightBounds.MidX, middle.Y + size * face.CapHeight / 2);
        return path;
    }

    static SKPath Build(Action<SKPathBuilder> build)
    {
        using var builder = new SKPathBuilder();
        build(builder);
        return builder.Detach();
    }

    string Needed(XElement shape, string name) => Text(shape, name) ?? throw new FormatException($"<{shape.Name}> needs {name}=\"…\"");

    /// <summary>
    /// The sprite's own attribute wins over the fallback; with neither it throws. What is put in is
    /// not searched for variables again.
    /// </summary>
    string? Text(XElement shape, string name) => shape.Attribute(name) is not { } attribute ? null
        : Variable.Replace(attribute.Value, v => sprite.Attribute(v.Groups[1].Value)?.Value
            ?? (v.Groups[2].Success ? v.Groups[2].Value : throw new FormatException($"{v.Groups[1].Value}=\"…\" is missing")));

    /// <summary>
    /// The fixed culture makes 0.5 read the same whatever language the system has.
    /// </summary>
    float Number(XElement shape, string name, float otherwise) =>
        Text(shape, name) is { } text ? float.Parse(text, CultureInfo.InvariantCulture) : otherwise;

    /// <summary>
    /// Null only when the attribute is absent, so callers can supply a default. Repeated spaces
    /// count as one; anything but two words throws.
    /// </summary>
    Vector2? Pair(XElement shape, string name)
    {
        if (Text(shape, name) is not { } text)
            return null;
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return words.Length == 2
            ? new Vector2(float.Parse(words[0], CultureInfo.InvariantCulture), float.Parse(words[1], CultureInfo.InvariantCulture))
            : throw new FormatException($"{name} takes two numbers, not \"{text}\"");
    }
}
