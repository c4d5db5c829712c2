namespace Vantorel;

/// <summary>What all tones are made from.</summary>
static class Synth
{
    const int TableSize = 4096;
    static readonly float[] Sines = [.. Enumerable.Range(0, TableSize + 1).Select(i => MathF.Sin(i * MathF.Tau / TableSize))];

    /// <summary>The sine of a phase from 0 to 1.</summary>
    public static float Sine(float phase)
    {
        var place = phase * TableSize;
        var index = (int)place;
        return Sines[index] + (Sines[index + 1] - Sines[index]) * (place - index);
    }

    /// <summary>The factor between two frequencies so many semitones apart.</summary>
    public static float Semitones(float count) => count == 0 ? 1 : MathF.Exp(count * (0.69314718f / 12));
}
