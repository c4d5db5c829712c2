using System.Numerics;
using SkiaSharp;

namespace Vantorel;

/// <summary>
/// A part of the ground that has layers of its own: the ways, or beds and rounds beside them. <c>at</c> lists the middles of those,
/// <c>size</c> and <c>r</c> give their shape, <c>clear</c> how far they keep from the ways. Without <c>at</c> it is the ways, wider by <c>grow</c>.
/// </summary>
static class GroundArea
{
    public static SKPath Outline(ContentElement e, GroundWays ways)
    {
        var middles = e.Numbers("at");
        if (middles.Length == 0)
            return Of(ways, e.Number("grow", 0));
        var radius = e.Number("r", 1);
        var size = e.Numbers("size", radius * 2, radius * 2);
        using var builder = new SKPathBuilder();
        for (var i = 0; i + 1 < middles.Length; i += 2)
            builder.AddRoundRect(SKRect.Create(middles[i] - size[0] / 2, middles[i + 1] - size[1] / 2, size[0], size[1]), radius, radius);
        if (e.Numbers("clear") is not [var clear])
            return builder.Detach();
        using var whole = builder.Detach();
        using var paved = Of(ways, clear);
        return whole.Op(paved, SKPathOp.Difference);
    }

    static SKPath Of(GroundWays ways, float grow)
    {
        var all = new SKPath();
        foreach (var (from, to, radius) in ways.Parts)
        {
            using var part = Strip(from, to, radius + grow);
            using var before = all;
            all = before.Op(part, SKPathOp.Union);
        }
        return all;
    }

    static SKPath Strip(Vector2 from, Vector2 to, float radius)
    {
        var way = to - from;
        using var builder = new SKPathBuilder();
        builder.AddRoundRect(new SKRect(-radius, -radius, way.Length() + radius, radius), radius, radius);
        var strip = builder.Detach();
        strip.Transform(SKMatrix.CreateRotation(MathF.Atan2(way.Y, way.X)).PostConcat(SKMatrix.CreateTranslation(from.X, from.Y)));
        return strip;
    }
}
