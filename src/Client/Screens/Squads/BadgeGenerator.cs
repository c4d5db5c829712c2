using System.Numerics;

namespace Vantorel;

/// <summary>Reads the ways in which badges write their colours.</summary>
public static class BadgeGenerator
{
    public static Vector4 GetColorFromBytes(byte r, byte g, byte b) => new(r / 255f, g / 255f, b / 255f, 1);

    /// <summary>From "red.green.blue"; black for anything else.</summary>
    public static Vector4 GetColorFromString(string rgb) =>
        rgb.Split('.') is [var r, var g, var b] && byte.TryParse(r, out var red) && byte.TryParse(g, out var green) && byte.TryParse(b, out var blue)
            ? GetColorFromBytes(red, green, blue)
            : Vector4.UnitW;

    /// <summary>From nine digits, three each for red, green and blue; white for anything else.</summary>
    public static Vector4 GetColorFromInt(int intColor) =>
        (intColor / 1_000_000, intColor / 1000 % 1000, intColor % 1000) is ( >= 0 and <= 255 and var r, >= 0 and <= 255 and var g, >= 0 and <= 255 and var b)
            ? GetColorFromBytes((byte)r, (byte)g, (byte)b)
            : Vector4.One;
}
