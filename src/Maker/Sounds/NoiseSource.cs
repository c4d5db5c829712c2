namespace Vantorel;

/// <summary>Hiss, breath, cloth and sparks.</summary>
sealed record NoiseSource : SoundSource
{
    /// <summary>Single clicks, so many a second, instead of an even hiss.</summary>
    public float Crackle { get; init; }

    protected override void Fill(Span<float> sound, in Tone tone)
    {
        var noise = new Noise(tone.Seed);
        if (Crackle == 0)
            foreach (ref var sample in sound)
                sample = noise.Next();
        else
            foreach (ref var sample in sound)
                sample = noise.Next() * 0.5f + 0.5f < Crackle / SoundUnits.Rate ? noise.Next() * 8 : 0;
    }
}
