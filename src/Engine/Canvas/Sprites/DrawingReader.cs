using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Vantorel.Engine;

/// <summary>
/// Reads a drawing: shapes above each other, each with a <c>fill</c>, a <c>line</c> of some <c>width</c>, or both, and if need be
/// a <c>blur</c> and a <c>move</c> aside. For the colours see <see cref="DrawnColor"/>.
/// <code>
/// box      inset="2 2 2 40%" round="12"     a rectangle at these distances from the edges
/// circle   at="10 10" r="8"                 in the middle unless told
/// star     at="10 10" r="8" waist=".4"      with four points
/// path     d="M0 0 L10 0 …"                 an outline as SVG writes it
/// icon     of="Cog" at="10 10" size="24"    any ready icon
/// text     text="12" font="…" size="20"     letters
/// picture  file="pictures/x.png"            fills a box as above, or the outline that its d="…" tells
/// </code>
/// </summary>
sealed class DrawingReader
{
    static readonly Dictionary<string, SKImage> Pictures = [];

    readonly ContentElement source;

    public DrawingReader(ContentElement source)
    {
        this.source = source;
        Size = source.Read("size", Pair, Vector2.Zero);
        if (Size.X <= 0 || Size.Y <= 0)
            throw source.Fault("a drawing needs a size=\"width height\"");
        Border = source.Read("border", t => Padding.Parse(t), default);
        Pivot = source.Read("pivot", Pair, new Vector2(0.5f));
    }

    public Vector2 Size { get; }
    public Padding Border { get; }
    public Vector2 Pivot { get; }

    /// <summary>The shapes of a frame that is shown at another size than its own.</summary>
    public IEnumerable<DrawnShape> Shapes(Vector2 size) => source.Children.Select(shape => Shape(shape, size));

    DrawnShape Shape(ContentElement shape, Vector2 size)
    {
        var read = new DrawnShape(Outline(shape, size))
        {
            Fill = shape.Read("fill", DrawnColor.Parse, null),
            Line = shape.Read("line", DrawnColor.Parse, null),
            LineWidth = shape.Number("width", 1),
            Blur = shape.Number("blur", 0),
            Move = shape.Read("move", Pair, Vector2.Zero),
            Picture = shape.Kind == "picture" ? Picture(shape.Needed("file")) : null,
        };
        shape.End();
        return read;
    }

    /// <summary>Read once: the same one is painted at several sizes.</summary>
    public static SKImage Picture(string file)
    {
        if (!Pictures.TryGetValue(file, out var picture))
            Pictures[file] = picture = SKImage.FromEncodedData(ContentFolder.Bytes(file));
        return picture;
    }

    SKPath Outline(ContentElement shape, Vector2 size)
    {
        switch (shape.Kind)
        {
            case "path":
            case "picture" when shape.Text("d") != null:
                var path = Svg(shape, shape.Needed("d"));
                if (size != Size)
                    path.Transform(SKMatrix.CreateScale(size.X / Size.X, size.Y / Size.Y));
                return path;
            case "box" or "picture":
                var inset = shape.Read("inset", t => Inset(t, size), default);
                var box = new SKRect(inset.Left, inset.Top, size.X - inset.Right, size.Y - inset.Bottom);
                var round = Math.Min(shape.Number("round", 0), Math.Min(box.Width, box.Height) / 2);
                return Build(b => b.AddRoundRect(new SKRoundRect(box, round)));
            case "circle":
                var middle = shape.Read("at", Pair, size / 2);
                return Build(b => b.AddCircle(middle.X, middle.Y, shape.Number("r", size.X / 2)));
            case "star":
                return Star(shape.Read("at", Pair, size / 2), shape.Number("r", size.X / 2), shape.Number("waist", 0.4f));
            case "icon":
                return Icon(shape, shape.Read("at", Pair, size / 2), shape.Number("size", size.Y));
            case "text":
                return Letters(shape, shape.Read("at", Pair, size / 2), shape.Number("size", size.Y));
            default:
                throw source.Unexpected(shape, "box, picture, circle, star, path, icon and text");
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

    static SKPath Icon(ContentElement shape, Vector2 middle, float size)
    {
        var name = shape.Needed("of");
        var path = Svg(shape, IconOutlines.Find(name) ?? throw shape.Fault($"there is no icon \"{name}\""));
        var scale = size / IconOutlines.Side;
        path.Transform(SKMatrix.CreateScaleTranslation(scale, scale, middle.X - size / 2, middle.Y - size / 2));
        return path;
    }

    static SKPath Letters(ContentElement shape, Vector2 middle, float size)
    {
        var face = FontFace.Named(shape.Needed("font"));
        var path = face.Outline(shape.Needed("text"), size);
        path.Offset(middle.X - path.TightBounds.MidX, middle.Y + size * face.CapHeight / 2);
        return path;
    }

    static SKPath Svg(ContentElement shape, string outline) => SKPath.ParseSvgPathData(outline) ?? throw shape.Fault("this is no outline");

    static SKPath Build(Action<SKPathBuilder> build)
    {
        using var builder = new SKPathBuilder();
        build(builder);
        return builder.Detach();
    }

    // Parts of the size can be given in place of lengths.
    static Padding Inset(string text, Vector2 size)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i < words.Length; i++)
            if (words[i].EndsWith('%'))
                words[i] = (Number(words[i][..^1]) / 100 * size[i % 2]).ToString(CultureInfo.InvariantCulture);
        return Padding.Parse(string.Join(' ', words));
    }

    static Vector2 Pair(string text) => new(PlainValue.Numbers(text, 2));

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
