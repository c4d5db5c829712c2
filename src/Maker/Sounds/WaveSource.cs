namespace Vantorel;

/// <summary>A steady wave: strings, reeds, pipes, horns and whistles.</summary>
sealed record WaveSource(WaveShape Shape) : SoundSource
{
    // Pitch moves slowly enough for this many samples to share one setting.
    const int Stretch = 16;

    /// <summary>Times the frequency of the note.</summary>
    public float Ratio { get; init; } = 1;

    /// <summary>Hertz, for what has a pitch of its own; 0 follows the note.</summary>
    public float Pitch { get; init; }

    /// <summary>So many waves at once, up to <see cref="Spread"/> semitones apart.</summary>
    public int Choir { get; init; } = 1;

    public float Spread { get; init; }

    /// <summary>The part of a pulse that is up.</summary>
    public float Width { get; init; } = 0.5f;

    /// <summary>Semitones over seconds.</summary>
    public Curve? Bend { get; init; }

    /// <summary>How often a second, by how many semitones and after how many seconds the pitch sways.</summary>
    public (float Rate, float Depth, float Delay) Vibrato { get; init; }

    protected override void Fill(Span<float> sound, in Tone tone)
    {
        var chance = new Noise(tone.Seed);
        var frequency = Pitch > 0 ? Pitch : tone.Frequency * Ratio;
        for (var i = 0; i < Choir; i++)
        {
            var apart = Choir == 1 ? 0 : Spread * ((float)i / (Choir - 1) - 0.5f);
            // A single wave begins at rest; many that began together would beat like one.
            AddWave(sound, frequency * Synth.Semitones(apart), Choir == 1 ? 0 : chance.Next() * 0.5f + 0.5f);
        }
    }

    void AddWave(Span<float> sound, float frequency, float phase)
    {
        for (var start = 0; start < sound.Length; start += Stretch)
        {
            var step = Math.Min(0.45f, frequency * Synth.Semitones(BendAt((float)start / SoundUnits.Rate)) / SoundUnits.Rate);
            foreach (ref var sample in sound.Slice(start, Math.Min(Stretch, sound.Length - start)))
            {
                sample += Wave(phase, step);
                phase += step;
                if (phase >= 1)
                    phase -= 1;
            }
        }
    }

    float BendAt(float time)
    {
        var bend = Bend?.At(time) ?? 0;
        if (Vibrato.Depth > 0 && time > Vibrato.Delay)
            bend += Vibrato.Depth * MathF.Min(1, (time - Vibrato.Delay) * 4) * MathF.Sin((time - Vibrato.Delay) * Vibrato.Rate * MathF.Tau);
        return bend;
    }

    float Wave(float phase, float step) => Shape switch
    {
        WaveShape.Saw => 2 * phase - 1 - Corner(phase, step),
        WaveShape.Pulse => (phase < Width ? 1 : -1) + Corner(phase, step) - Corner(phase < Width ? phase - Width + 1 : phase - Width, step) + 1 - 2 * Width,
        WaveShape.Triangle => 1 - 4 * MathF.Abs((phase + 0.25f) % 1 - 0.5f),
        _ => Synth.Sine(phase),
    };

    // Rounds a jump over the two samples around it, or high notes would ring with tones that nobody plays.
    static float Corner(float phase, float step)
    {
        if (phase < step)
        {
            var t = phase / step;
            return t + t - t * t - 1;
        }
        if (phase > 1 - step)
        {
            var t = (phase - 1) / step;
            return t * t + t + t + 1;
        }
        return 0;
    }
}

enum WaveShape { Sine, Triangle, Saw, Pulse }
