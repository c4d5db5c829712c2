using System.Globalization;
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A colour of the palette and how it shines: 0 matte, up to half gloss, 1 lit from inside.</summary>
readonly record struct ModelColor(Vector3 Color, float Shine)
{
    /// <summary>Only lit colours may reach white, and no shade falls on them.</summary>
    public bool IsLit => Shine > 0.75f;

    /// <summary>Reads <c>2F8DF5</c>.</summary>
    public static ModelColor Parse(string hex, float shine)
    {
        var bits = int.Parse(hex, NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        return new ModelColor(new Vector3(bits >> 16 & 255, bits >> 8 & 255, bits & 255) / 255, shine);
    }

    public static ModelColor Mix(ModelColor a, ModelColor b, float t) => new(Vector3.Lerp(a.Color, b.Color, t), a.Shine + (b.Shine - a.Shine) * t);
}
