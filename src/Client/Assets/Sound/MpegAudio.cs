/*
 * Decodes an MP3 held in memory into interleaved samples, converts them to the mixer's rate and
 * hands them out as an AudioClip. Read does all the decoding and is the only way to get an
 * instance; ToClip then only wraps the result.
 */
using NLayer;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A sound that came as an MP3 file, unpacked.</summary>
public sealed class MpegAudio
{
    const int LongestSeconds = 300;

    readonly float[] samples;
    readonly int channels;

    MpegAudio(float[] samples, int channels) => (this.samples, this.channels) = (samples, channels);

    public AudioClip ToClip(string name) => new(name, samples, channels);

    /// <summary>The whole sound; what is none is refused with an <see cref="InvalidDataException"/>. Any thread may ask.</summary>
    public static MpegAudio Read(byte[] file)
    {
        try
        {
            using var sound = new MpegFile(new MemoryStream(file));
            var samples = new List<float>();
            var piece = new float[8192];
            // The limit counts samples of all channels: 300 seconds at 44100 Hz in stereo are
            // 26,460,000. It is checked before each piece, so the result can exceed it by less
            // than one piece.
            for (int count; samples.Count < LongestSeconds * sound.SampleRate * sound.Channels && (count = sound.ReadSamples(piece, 0, piece.Length)) > 0;)
                samples.AddRange(piece.AsSpan(0, count));
            if (samples.Count == 0)
                throw new InvalidDataException("there is no sound in it");
            return new MpegAudio(Resample([.. samples], sound.Channels, sound.SampleRate), sound.Channels);
        }
        catch (Exception e) when (e is not InvalidDataException)
        {
            // Whatever the decoder throws leaves as one exception type, with the cause kept
            // inside; the refusal of an empty sound passes the filter unchanged.
            throw new InvalidDataException("this is no MP3 file that can be read", e);
        }
    }

    // The mixer knows one rate.
    static float[] Resample(float[] samples, int channels, int rate)
    {
        if (rate == AudioClip.Rate)
            return samples;
        // Lengths are counted in frames, one sample per channel. The product is taken as long
        // because 300 seconds at 44100 Hz, 13,230,000 frames, times the rate would overflow an
        // int.
        var (from, to) = (samples.Length / channels, (int)((long)samples.Length / channels * AudioClip.Rate / rate));
        var result = new float[to * channels];
        for (var i = 0; i < to; i++)
        {
            // When the source has half the mixer's rate, output frame 3 lies at 1.5, midway
            // between source frames 1 and 2. Past the last source frame both neighbours are
            // clamped to it, so its value is repeated.
            var at = (double)i * rate / AudioClip.Rate;
            var first = Math.Min((int)at, from - 1);
            var next = Math.Min(first + 1, from - 1);
            for (var channel = 0; channel < channels; channel++)
                result[i * channels + channel] = float.Lerp(samples[first * channels + channel], samples[next * channels + channel], (float)(at - first));
        }
        return result;
    }
}
