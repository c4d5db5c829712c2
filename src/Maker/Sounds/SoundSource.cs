namespace Vantorel;

/// <summary>One of the sources that a voice is mixed from.</summary>
abstract record SoundSource
{
    public float Level { get; init; } = 1;
    public Envelope Envelope { get; init; }
    public IReadOnlyList<SweepFilter> Filters { get; init; } = [];

    /// <summary>Loudness over seconds, on top of the envelope.</summary>
    public Curve? Swell { get; init; }

    /// <summary>How often a second and how deeply the loudness trembles.</summary>
    public (float Rate, float Depth) Tremolo { get; init; }

    public virtual float Length(in Tone tone) => Envelope.Length(tone.Seconds);

    public void AddTo(Span<float> sound, in Tone tone)
    {
        var own = new float[Math.Min(sound.Length, SoundUnits.Samples(Length(tone)))];
        Fill(own, tone);
        foreach (var filter in Filters)
            filter.Run(own, tone.Frequency);
        if (Swell != null || Tremolo.Depth > 0)
            for (var i = 0; i < own.Length; i++)
                own[i] *= LoudnessAt((float)i / SoundUnits.Rate);
        Envelope.Shape(own, tone.Seconds);
        for (var i = 0; i < own.Length; i++)
            sound[i] += own[i] * Level * tone.Force;
    }

    protected abstract void Fill(Span<float> sound, in Tone tone);

    float LoudnessAt(float time) => (Swell?.At(time) ?? 1) * (1 - Tremolo.Depth * (0.5f - 0.5f * MathF.Cos(time * Tremolo.Rate * MathF.Tau)));
}
