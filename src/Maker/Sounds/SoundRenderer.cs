namespace Vantorel;

/// <summary>Turns a recipe into samples.</summary>
static class SoundRenderer
{
    // Whatever still sounds when its time is over fades out in the last third, and music in its last seconds.
    const float LastPart = 3, LongestFade = 4;

    /// <summary>The samples of one sound, left and right by turns when there are two channels.</summary>
    public static float[] Render(SoundRecipe recipe)
    {
        var frames = SoundUnits.Samples(recipe.Length);
        var (left, right) = (new float[frames], recipe.Stereo ? new float[frames] : []);
        Play(recipe, left, right);
        if (recipe.Room.Share > 0)
            AddRoom(recipe, left, right);
        var sound = recipe.Stereo ? Interleave(left, right) : left;
        RemoveRumble(sound, recipe.Stereo ? 2 : 1, recipe.Loop);
        Scale(sound, recipe);
        return sound;
    }

    /// <summary>Seconds until the last tone and its echo have died away.</summary>
    public static float LengthOf(SoundRecipe recipe)
    {
        var end = 0f;
        foreach (var (at, part, tone, _) in Tones(recipe))
            end = MathF.Max(end, at + part.Voice.Length(tone));
        return end + (recipe.Room.Share > 0 ? recipe.Room.Seconds * 0.7f : 0);
    }

    static void Play(SoundRecipe recipe, float[] left, float[] right)
    {
        // A melody plays the same few tones again and again; each is made once.
        var made = new Dictionary<(Voice, Tone), float[]>();
        foreach (var (at, part, tone, force) in Tones(recipe))
        {
            if (!made.TryGetValue((part.Voice, tone), out var sound))
                made[(part.Voice, tone)] = sound = part.Voice.Play(tone);
            var start = (int)(at * SoundUnits.Rate);
            if (right.Length == 0)
                Mix(sound, left, start, force, recipe.Loop);
            else
            {
                var angle = (part.Pan + 1) * MathF.PI / 4;
                Mix(sound, left, start, force * MathF.Cos(angle), recipe.Loop);
                Mix(sound, right, start, force * MathF.Sin(angle), recipe.Loop);
            }
        }
    }

    static IEnumerable<(float At, SoundPart Part, Tone Tone, float Force)> Tones(SoundRecipe recipe)
    {
        var beat = 60 / recipe.Tempo;
        var chance = new Noise(recipe.Seed + 1);
        var count = 0u;
        foreach (var part in recipe.Parts)
        {
            var start = part.At;
            for (var time = 0; time < part.Times; time++)
            {
                var progress = part.Times == 1 ? 0 : (float)time / (part.Times - 1);
                var up = Synth.Semitones(part.Up + part.Slide.At(progress));
                foreach (var note in part.Notes)
                {
                    var late = part.Loose * (chance.Next() * 0.5f + 0.5f);
                    // Repeated tones share a few shades of chance, so that they can be made once and still live.
                    var tone = new Tone(note.Frequency * up, note.Beats * beat, note.Force, recipe.Seed + count++ % 3);
                    yield return ((start + note.Beat) * beat + late, part, tone, part.Level * part.Swell.At(progress));
                }
                start += part.Every.At(progress);
            }
        }
    }

    /// <summary>What lies beyond the end of a loop is heard at its beginning.</summary>
    static void Mix(float[] sound, float[] into, int start, float force, bool loop)
    {
        if (!loop)
            sound = sound[..Math.Clamp(into.Length - start, 0, sound.Length)];
        for (var done = 0; done < sound.Length;)
        {
            start %= into.Length;
            var count = Math.Min(sound.Length - done, into.Length - start);
            for (var i = 0; i < count; i++)
                into[start + i] += sound[done + i] * force;
            done += count;
            start += count;
        }
    }

    static void AddRoom(SoundRecipe recipe, float[] left, float[] right)
    {
        var room = new Room(recipe.Room.Seconds);
        var stereo = right.Length > 0;
        // A loop begins in a room that still rings with its end.
        for (var i = recipe.Loop ? Math.Max(0, left.Length - SoundUnits.Samples(recipe.Room.Seconds)) : left.Length; i < left.Length; i++)
            room.Hear(left[i], stereo ? right[i] : left[i]);
        for (var i = 0; i < left.Length; i++)
        {
            var (a, b) = room.Hear(left[i], stereo ? right[i] : left[i]);
            left[i] += (stereo ? a : (a + b) / 2) * recipe.Room.Share;
            if (stereo)
                right[i] += b * recipe.Room.Share;
        }
    }

    static float[] Interleave(float[] left, float[] right)
    {
        var both = new float[left.Length * 2];
        for (var i = 0; i < left.Length; i++)
            (both[2 * i], both[2 * i + 1]) = (left[i], right[i]);
        return both;
    }

    /// <summary>Takes out what is too low to be heard and only costs room.</summary>
    static void RemoveRumble(float[] sound, int channels, bool loop)
    {
        const float Keep = 0.9965f;
        for (var channel = 0; channel < channels; channel++)
        {
            var (before, output) = (0f, 0f);
            for (var round = loop ? 0 : 1; round < 2; round++)
                for (var i = channel; i < sound.Length; i += channels)
                {
                    var next = Keep * (output + sound[i] - before);
                    (before, output) = (sound[i], next);
                    if (round == 1)
                        sound[i] = next;
                }
        }
    }

    static void Scale(float[] sound, SoundRecipe recipe)
    {
        if (!recipe.Loop)
            FadeEnd(sound, recipe.Stereo ? 2 : 1);
        if (recipe.Drive > 0)
        {
            var highest = sound.Max(MathF.Abs);
            for (var i = 0; i < sound.Length; i++)
                sound[i] = MathF.Tanh(sound[i] / highest * (1 + recipe.Drive));
        }
        var factor = SoundUnits.Decibels(recipe.Loud - Loudness.Of(sound, recipe.Stereo ? 2 : 1));
        for (var i = 0; i < sound.Length; i++)
            sound[i] = Soften(sound[i] * factor);
    }

    /// <summary>Bends what comes near the limit, so that no peak ever reaches it.</summary>
    static float Soften(float sample)
    {
        const float Straight = 0.7f, Bent = 0.25f;
        var over = MathF.Abs(sample) - Straight;
        return over <= 0 ? sample : MathF.CopySign(Straight + Bent * MathF.Tanh(over / Bent), sample);
    }

    static void FadeEnd(float[] sound, int channels)
    {
        var ramp = Math.Min((int)(sound.Length / LastPart), SoundUnits.Samples(LongestFade) * channels);
        for (var i = 0; i < ramp; i++)
            sound[^(i + 1)] *= (float)i / ramp;
    }
}
