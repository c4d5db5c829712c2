namespace Vantorel;

/// <summary>How loud a sound is from its beginning to its end.</summary>
/// <param name="Attack">Seconds until it is loudest.</param>
/// <param name="Fade">Seconds in which it then dies away, or sinks to <paramref name="Hold"/>.</param>
/// <param name="Hold">What remains as long as the note lasts; with 0 the note's length has no effect.</param>
/// <param name="Release">Seconds in which the held rest dies away after the note.</param>
readonly record struct Envelope(float Attack, float Fade, float Hold, float Release)
{
    /// <summary>Dying away means to fall to a thousandth.</summary>
    public const float Thousandth = -6.9078f;

    // A sound that ends above silence, however little, ticks. So the last part of every one is led down to it.
    const int LastPart = 8;

    public float Length(float note) => Hold > 0 ? MathF.Max(note, Attack) + Release : Attack + Fade;

    public void Shape(Span<float> sound, float note)
    {
        var attack = (int)(Attack * SoundUnits.Rate);
        for (var i = 0; i < attack && i < sound.Length; i++)
            sound[i] *= (float)i / attack;
        if (Fade > 0)
            Sink(sound[Math.Min(attack, sound.Length)..], Fade, Hold);
        if (Hold > 0)
            Sink(sound[Math.Min((int)(MathF.Max(note, Attack) * SoundUnits.Rate), sound.Length)..], Release, 0);
        var ramp = sound.Length / LastPart;
        for (var i = 0; i < ramp; i++)
            sound[^(i + 1)] *= (float)i / ramp;
    }

    static void Sink(Span<float> sound, float seconds, float rest)
    {
        var left = 1f;
        var each = MathF.Exp(Thousandth / MathF.Max(1, seconds * SoundUnits.Rate));
        foreach (ref var sample in sound)
        {
            sample *= rest + (1 - rest) * left;
            left *= each;
        }
    }
}
