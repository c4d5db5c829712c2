namespace Vantorel.Engine;

/// <summary>One sound on its way through the mix.</summary>
sealed class MixVoice
{
    Sounding sound;
    double frame;
    float left, right;
    bool followed;
    short[] samples = [];

    public int Number => sound.Number;

    public void Begin(in Sounding begun)
    {
        sound = begun;
        frame = begun.Start * SoundUnits.Rate;
        // Clips begin in silence; whoever comes in later has to be let in softly.
        (left, right) = frame == 0 ? (begun.Left, begun.Right) : (0, 0);
    }

    /// <summary>It is still wanted, as it is now.</summary>
    public void Follow(in Sounding now)
    {
        sound = now;
        followed = true;
    }

    /// <summary>Adds a block, left and right by turns; false when the sound can be forgotten.</summary>
    public bool AddTo(Span<float> block)
    {
        var (toLeft, toRight) = followed ? (sound.Left, sound.Right) : (0, 0);
        var keep = followed;
        followed = false;
        var (data, channels) = (sound.Data, sound.Channels);
        if (sound.Loop && data.Frames > 0)
            frame %= data.Frames;
        var (first, count) = ((int)frame, (int)(block.Length / 2 * sound.Pitch) + 3);
        // Over, but remembered until nobody names it any more, or it would begin anew.
        if (first >= data.Frames)
            return keep;
        if (samples.Length < count * channels)
            samples = new short[count * channels];
        if (!data.Copy(first, samples.AsSpan(0, count * channels), sound.Loop))
        {
            (left, right) = (0, 0);
            return keep;
        }
        var each = 2f / block.Length;
        var (stepLeft, stepRight) = ((toLeft - left) * each, (toRight - right) * each);
        for (var i = 0; i < block.Length; i += 2)
        {
            left += stepLeft;
            right += stepRight;
            var index = (int)frame - first;
            var share = (float)(frame - (int)frame);
            var (now, next) = (index * channels, (index + 1) * channels);
            block[i] += Between(samples[now], samples[next], share) * left;
            block[i + 1] += Between(samples[now + channels - 1], samples[next + channels - 1], share) * right;
            frame += sound.Pitch;
        }
        (left, right) = (toLeft, toRight);
        return keep;
    }

    static float Between(short from, short to, float share) => (from + (to - from) * share) * (1f / short.MaxValue);
}
