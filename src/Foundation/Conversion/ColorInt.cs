using System.Runtime.InteropServices;

namespace Vantorel;

/// <summary>A colour in four bytes, red first.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct ColorInt
{
    public byte R, G, B, A;

    public static ColorInt CreateColorInt(byte r, byte g, byte b, byte a) => new() { R = r, G = g, B = b, A = a };

    /// <summary>The same four bytes as the number that vertices carry.</summary>
    [Given] public readonly uint ToColor32() => R | (uint)G << 8 | (uint)B << 16 | (uint)A << 24;
}
