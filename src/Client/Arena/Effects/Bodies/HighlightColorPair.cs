using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>What a highlight looks like: the colour that covers a body, and that of its edge.</summary>
public readonly record struct HighlightColorPair(Vector4 fill, Vector4 rim)
{
    public static HighlightColorPair clear => default;

    /// <summary>A colour from numbers up to 255.</summary>
    public static Vector4 Rgba(byte r, byte g, byte b, byte a) => new Vector4(r, g, b, a) / 255;

    public static HighlightColorPair LerpUnclamped(HighlightColorPair a, HighlightColorPair b, float value) =>
        new(a.fill + (b.fill - a.fill) * value, a.rim + (b.rim - a.rim) * value);

    /// <summary>The first over the second, each weighing as much as it is opaque.</summary>
    public static HighlightColorPair MixByAlpha(HighlightColorPair a, HighlightColorPair b) => new(MixByAlpha(a.fill, b.fill), MixByAlpha(a.rim, b.rim));

    public static Vector4 MixByAlpha(Vector4 a, Vector4 b) => a.W + b.W > 0 ? Vector4.Lerp(b, a, a.W / (a.W + b.W)) : b;

    public void ApplayToMPB(PropertyBlock block, bool useRim)
    {
        block.Set(ShaderPropertyIDHolder.HighlightColor, fill);
        block.Set(ShaderPropertyIDHolder.RimColor, useRim ? rim : Vector4.Zero);
    }
}
