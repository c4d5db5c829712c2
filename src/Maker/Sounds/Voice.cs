namespace Vantorel;

/// <summary>An instrument: sources that sound together for every note. All instruments play equally loud.</summary>
sealed class Voice(IReadOnlyList<SoundSource> sources)
{
    const float LoudnessOfAll = -20;

    // How loud a mixture is shows only when it is played.
    readonly Lazy<float> gain = new(() => SoundUnits.Decibels(LoudnessOfAll - Loudness.Of(Mix(sources, new Tone(440, 0.5f, 1, 0)), 1)));

    public float Length(Tone tone) => sources.Max(s => s.Length(tone));

    public float[] Play(Tone tone)
    {
        var sound = Mix(sources, tone);
        foreach (ref var sample in sound.AsSpan())
            sample *= gain.Value;
        return sound;
    }

    static float[] Mix(IReadOnlyList<SoundSource> sources, Tone tone)
    {
        var sound = new float[SoundUnits.Samples(sources.Max(s => s.Length(tone)))];
        for (var i = 0; i < sources.Count; i++)
            sources[i].AddTo(sound, tone with { Seed = tone.Seed + (uint)i * 977 });
        return sound;
    }
}
