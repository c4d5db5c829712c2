namespace Vantorel;

/// <summary>Lets through what lies below, above or around a pitch that may move while the sound lasts.</summary>
/// <param name="Frequency">Hertz over seconds.</param>
/// <param name="Narrowness">0.7 is neutral; more lifts the pitch itself, or narrows the band.</param>
/// <param name="Follow">How far the pitch moves with the note: 0 not at all, 1 in step with it, counted from A4.</param>
sealed record SweepFilter(FilterKind Kind, Curve Frequency, float Narrowness, float Follow)
{
    // Pitches move slowly enough for this many samples to share one setting.
    const int Stretch = 16;

    public void Run(Span<float> sound, float note)
    {
        var shift = Follow == 0 ? 1 : MathF.Pow(note / 440, Follow);
        var damping = 1 / Narrowness;
        float first = 0, second = 0;
        for (var start = 0; start < sound.Length; start += Stretch)
        {
            var frequency = Math.Clamp(Frequency.At((float)start / SoundUnits.Rate) * shift, 10, SoundUnits.Rate * 0.45f);
            var g = MathF.Tan(MathF.PI * frequency / SoundUnits.Rate);
            var scale = 1 / (1 + g * (g + damping));
            foreach (ref var sample in sound.Slice(start, Math.Min(Stretch, sound.Length - start)))
            {
                var high = (sample - (g + damping) * first - second) * scale;
                var band = g * high + first;
                var low = g * band + second;
                first = g * high + band;
                second = g * band + low;
                sample = Kind switch { FilterKind.Low => low, FilterKind.High => high, _ => band * damping };
            }
        }
    }
}

enum FilterKind { Low, High, Band }
