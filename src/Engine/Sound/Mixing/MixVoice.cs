namespace Vantorel.Engine;

/// <summary>One sound on its way through the mix.</summary>
sealed class MixVoice
{
    Sounding sound;
    double frame;
    float left, right;
    bool followed;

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
        var each = 2f / block.Length;
        var (stepLeft, stepRight) = ((toLeft - left) * each, (toRight - right) * each);
        var (samples, channels, frames) = (sound.Samples, sound.Channels, sound.Samples.Length / sound.Channels);
        for (var i = 0; i < block.Length; i += 2)
        {
            left += stepLeft;
            right += stepRight;
            if (frame >= frames)
            {
                // Over, but remembered until nobody names it any more, or it would begin anew.
                if (!sound.Loop || frames == 0)
                    break;
                frame %= frames;
            }
            var index = (int)frame;
            var share = (float)(frame - index);
            var next = index + 1 < frames ? index + 1 : sound.Loop ? 0 : index;
            block[i] += Between(samples[index * channels], samples[next * channels], share) * left;
            block[i + 1] += Between(samples[index * channels + channels - 1], samples[next * channels + channels - 1], share) * right;
            frame += sound.Pitch;
        }
        (left, right) = (toLeft, toRight);
        var keep = followed;
        followed = false;
        return keep;
    }

    static float Between(short from, short to, float share) => (from + (to - from) * share) * (1f / short.MaxValue);
}
