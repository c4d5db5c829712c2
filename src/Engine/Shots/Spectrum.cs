using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Takes sound apart into its tones.</summary>
static class Spectrum
{
    /// <summary>How loud each pitch is around a moment, in decibels; the pitches lie <see cref="SoundUnits.Rate"/> / window apart.</summary>
    /// <param name="window">How many samples are looked at: a power of two.</param>
    public static float[] At(ReadOnlySpan<short> sound, int channels, int frame, int window)
    {
        var tones = new Complex[window];
        for (var i = 0; i < window; i++)
        {
            var at = (frame - window / 2 + i) * channels;
            // Cut off hard, the ends would be heard as tones of their own.
            var soft = 0.5 - 0.5 * Math.Cos(Math.Tau * i / window);
            tones[i] = at >= 0 && at < sound.Length ? sound[at] / (double)short.MaxValue * soft : 0;
        }
        Transform(tones);
        var loudness = new float[window / 2];
        for (var i = 0; i < loudness.Length; i++)
            loudness[i] = 20 * MathF.Log10((float)(tones[i].Magnitude * 4 / window) + 1e-6f);
        return loudness;
    }

    // First every tone is sorted to where its reversed number says, then ever longer groups are joined in place.
    static void Transform(Span<Complex> values)
    {
        for (int i = 1, j = 0; i < values.Length; i++)
        {
            var bit = values.Length / 2;
            for (; (j & bit) != 0; bit /= 2)
                j ^= bit;
            j ^= bit;
            if (i < j)
                (values[i], values[j]) = (values[j], values[i]);
        }
        for (var length = 2; length <= values.Length; length *= 2)
            for (var i = 0; i < length / 2; i++)
            {
                var turn = Complex.FromPolarCoordinates(1, -Math.Tau * i / length);
                for (var at = i; at < values.Length; at += length)
                {
                    var (even, odd) = (values[at], turn * values[at + length / 2]);
                    (values[at], values[at + length / 2]) = (even + odd, even - odd);
                }
            }
    }
}
