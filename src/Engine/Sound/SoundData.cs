namespace Vantorel.Engine;

/// <summary>
/// The samples of a clip. Sounds are held whole. Of music, which is long, only the parts around the places where it plays are in memory: each is
/// read while the one before it is heard.
/// </summary>
sealed class SoundData
{
    // Samples per channel: whatever is shorter than 12 seconds is no music, and music comes in parts of 3 seconds.
    const int LongestWhole = 12 * SoundUnits.Rate, PartFrames = 3 * SoundUnits.Rate;

    // Milliseconds. Whoever fades out is still heard for a moment, elsewhere than whoever fades in.
    const int Kept = 8000;

    readonly int channels, partFrames;
    readonly Func<int, short[]> read;
    readonly short[]?[] parts;
    readonly long[] heard;
    readonly bool[] coming;

    /// <summary>Reads the first part.</summary>
    /// <param name="read">Gives the samples of a part.</param>
    public SoundData(int frames, int channels, Func<int, short[]> read)
    {
        (Frames, this.channels, this.read, partFrames) = (frames, channels, read, FramesInPart(frames));
        var count = CountParts(frames);
        (parts, heard, coming) = (new short[]?[count], new long[count], new bool[count]);
        if (count > 0)
            parts[0] = read(0);
    }

    public SoundData(short[] samples, int channels)
    {
        (Frames, this.channels, partFrames) = (samples.Length / channels, channels, Math.Max(1, samples.Length / channels));
        (read, parts, heard, coming) = (_ => samples, [samples], [0], [false]);
    }

    /// <summary>Samples per channel.</summary>
    public int Frames { get; }

    public static int CountParts(int frames) => frames == 0 ? 0 : (frames - 1) / FramesInPart(frames) + 1;

    /// <summary>Where a part lies in the samples of all channels.</summary>
    public static Range PartOf(int part, int frames, int channels) =>
        (part * FramesInPart(frames) * channels)..(Math.Min(frames, (part + 1) * FramesInPart(frames)) * channels);

    /// <summary>Copies what is heard from there on; after the end there is silence, or the beginning again. False while it is on its way.</summary>
    public bool Copy(int frame, Span<short> into, bool loops)
    {
        while (into.Length > 0 && Frames > 0)
        {
            if (frame == Frames)
            {
                if (!loops)
                    break;
                frame = 0;
            }
            var part = frame / partFrames;
            if (Part(part) is not { } samples)
                return false;
            var from = samples.AsSpan((frame - part * partFrames) * channels);
            var count = Math.Min(from.Length, into.Length);
            from[..count].CopyTo(into);
            into = into[count..];
            frame += count / channels;
            if (part + 1 < parts.Length)
                Fetch(part + 1);
        }
        into.Clear();
        return true;
    }

    /// <summary>All samples at once, for whoever wants to look at them.</summary>
    public short[] ReadAll() => [.. Enumerable.Range(0, parts.Length).SelectMany(read)];

    short[]? Part(int part)
    {
        heard[part] = Environment.TickCount64;
        if (parts[part] is { } samples)
            return samples;
        Fetch(part);
        return null;
    }

    void Fetch(int part)
    {
        if (parts[part] != null || Interlocked.Exchange(ref coming[part], true))
            return;
        heard[part] = Environment.TickCount64;
        Task.Run(() =>
        {
            parts[part] = ReadOrBeSilent(part);
            coming[part] = false;
            // The first one stays: whoever begins anew is heard at once.
            for (var i = 1; i < parts.Length; i++)
                if (heard[i] < Environment.TickCount64 - Kept)
                    parts[i] = null;
        });
    }

    // The piece goes on behind a part that is damaged.
    short[] ReadOrBeSilent(int part)
    {
        try
        {
            return read(part);
        }
        catch (Exception e)
        {
            Routines.Post(() => Device.Report(e, "a piece of music"));
            return new short[partFrames * channels];
        }
    }

    static int FramesInPart(int frames) => frames > LongestWhole ? PartFrames : Math.Max(1, frames);
}
