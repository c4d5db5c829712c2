namespace Vantorel.Engine;

/// <summary>How loud people find a sound: high tones count more than low ones, and a click less than a tone that stays.</summary>
static class Loudness
{
    // About as long as the ear takes to make up its mind.
    const float Moment = 0.2f;

    /// <summary>The loudest moment, in decibels below the loudest sound that fits.</summary>
    public static float Of(ReadOnlySpan<float> sound, int channels)
    {
        var window = SoundUnits.Samples(Moment);
        var energies = new float[sound.Length / channels];
        for (var channel = 0; channel < channels; channel++)
        {
            // Lifts what lies above some 1500 hertz by 4 decibels, and drops what lies below 60.
            var (treble, bass) = (0f, 0f);
            for (var i = 0; i < energies.Length; i++)
            {
                var sample = sound[i * channels + channel];
                treble += (sample - treble) * 0.19f;
                bass += (sample - bass) * 0.0085f;
                var heard = treble + (sample - treble) * 1.58f - bass;
                energies[i] += heard * heard / channels;
            }
        }
        double sum = 0, most = 1e-12;
        for (var i = 0; i < energies.Length; i++)
        {
            sum += energies[i];
            if (i >= window)
                sum -= energies[i - window];
            most = Math.Max(most, sum);
        }
        return 10 * MathF.Log10((float)(most / window));
    }
}
