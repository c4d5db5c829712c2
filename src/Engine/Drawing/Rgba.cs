using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A colour as vertices and textures hold it: four bytes, with red, green and blue already multiplied by alpha.</summary>
public readonly record struct Rgba(byte R, byte G, byte B, byte A)
{
    public static readonly Rgba White = new(255, 255, 255, 255);

    /// <summary>Takes a plain colour. An additive one lights up what lies behind it instead of covering it.</summary>
    public static Rgba From(Vector4 color, float additive = 0)
    {
        var alpha = Math.Clamp(color.W, 0, 1);
        return new Rgba(Byte(color.X * alpha), Byte(color.Y * alpha), Byte(color.Z * alpha), Byte(alpha * (1 - additive)));
    }

    static byte Byte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}
