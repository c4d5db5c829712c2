/*
 * Converts colours between red-green-blue vectors and hue, saturation and brightness; the implicit
 * operators do it on mere assignment. Both directions pass the hue through Turned, so H may be set
 * to any finite number of degrees, even negative.
 */
using System.Globalization;
using System.Numerics;

namespace Vantorel;

/// <summary>A colour as hue in degrees, saturation, brightness and opacity.</summary>
public struct HSB(float h, float s, float b, float a)
{
    const float Tiny = 0.0001f;

    public float H = h, S = s, B = b, A = a;

    /// <param name="color">Red, green, blue and opacity from 0 to 1.</param>
    public HSB(Vector4 color) : this(0, 0, 0, color.W)
    {
        var (red, green, blue) = (color.X, color.Y, color.Z);
        var max = MathF.Max(red, MathF.Max(green, blue));
        var span = max - MathF.Min(red, MathF.Min(green, blue));
        B = max;
        S = MathF.Abs(max) < Tiny ? 0 : span / max;
        // A grey has no hue: H stays 0, and the divisions by span below are never reached with
        // zero.
        if (span < Tiny)
            return;
        H = red >= green && red >= blue ? 60 * (green - blue) / span
            : green >= blue ? 60 * (blue - red) / span + 120
            : 60 * (red - green) / span + 240;
        // Red 1, green 0, blue 0.5 gives -30 above, which becomes 330 here.
        H = Turned(H);
    }

    public static implicit operator HSB(Vector4 color) => new(color);
    public static implicit operator Vector4(HSB color) => color.ToColor();

    public readonly Vector4 ToColor()
    {
        if (S <= 0)
            return new(B, B, B, A);
        if (B <= 0)
            return new(0, 0, 0, A);
        // Below 6, as Turned stays below 360. Hue 210 at full S and B gives sector 3.5, part 0.5
        // and thus (0, 0.5, 1).
        var sector = Turned(H) / 60;
        var part = sector - MathF.Floor(sector);
        float low = B * (1 - S), falling = B * (1 - S * part), rising = B * (1 - S * (1 - part));
        return (int)sector switch
        {
            0 => new(B, rising, low, A),
            1 => new(falling, B, low, A),
            2 => new(low, B, rising, A),
            3 => new(low, falling, B, A),
            4 => new(rising, low, B, A),
            _ => new(B, low, falling, A),
        };
    }

    public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"HSBA({H}, {S}, {B}, {A})");

    static float Turned(float degrees)
    {
        var rest = degrees % 360;
        // A hair below 0 would round up to 360 itself.
        return rest < 0 && rest + 360 < 360 ? rest + 360 : MathF.Max(0, rest);
    }
}
