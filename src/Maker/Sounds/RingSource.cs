namespace Vantorel;

/// <summary>A struck thing that rings on in tones of its own: wood, glass, bells, springs, drum skins.</summary>
/// <param name="Partials">Times the frequency of the note.</param>
/// <param name="Levels">How loud each of them begins.</param>
/// <param name="Fades">Seconds in which each of them dies away.</param>
sealed record RingSource(float[] Partials, float[] Levels, float[] Fades) : SoundSource
{
    // Nobody hears the last quarter of a fade, and players are freed sooner without it.
    const float Heard = 0.75f;

    /// <summary>Hertz, for what has a pitch of its own; 0 follows the note.</summary>
    public float Pitch { get; init; }

    /// <summary>The pitch when it is struck, in semitones above the one it rings on with, and the seconds of falling.</summary>
    public (float Height, float Seconds) Drop { get; init; }

    public override float Length(in Tone tone) => Fades.Max() * Heard;

    protected override void Fill(Span<float> sound, in Tone tone)
    {
        for (var i = 0; i < Partials.Length; i++)
        {
            var frequency = (Pitch > 0 ? Pitch : tone.Frequency) * Partials[i];
            if (frequency < SoundUnits.Rate * 0.45f)
                AddPartial(sound, frequency, Levels[Math.Min(i, Levels.Length - 1)], Fades[Math.Min(i, Fades.Length - 1)]);
        }
    }

    void AddPartial(Span<float> sound, float frequency, float level, float fade)
    {
        var each = MathF.Exp(Envelope.Thousandth / (fade * SoundUnits.Rate));
        var phase = 0f;
        var height = Drop.Height;
        var fall = Drop.Seconds > 0 ? MathF.Exp(Envelope.Thousandth / (Drop.Seconds * SoundUnits.Rate)) : 0;
        for (var i = 0; i < sound.Length; i++)
        {
            sound[i] += Synth.Sine(phase) * level;
            phase += frequency / SoundUnits.Rate * (height > 0.01f ? Synth.Semitones(height) : 1);
            if (phase >= 1)
                phase -= 1;
            level *= each;
            height *= fall;
        }
    }
}
