namespace Vantorel.Engine;

/// <summary>A piece of sound. What ships with the game is read in the background when it is first wanted.</summary>
public sealed class AudioClip : Thing
{
    /// <summary>Samples a second, of every clip.</summary>
    public const int Rate = SoundUnits.Rate;

    readonly Func<Task<short[]>> read;
    Task<short[]>? samples;

    /// <summary>A clip of ready samples from -1 to 1, left and right by turns when there are two channels.</summary>
    public AudioClip(string name, ReadOnlySpan<float> samples, int channels = 1)
    {
        (Name, Channels) = (name, channels);
        Length = (float)samples.Length / channels / SoundUnits.Rate;
        var ready = Task.FromResult(Store(samples));
        read = () => ready;
        Load();
    }

    internal AudioClip(string name, int channels, float length, Func<short[]> read)
    {
        (Name, Channels, Length) = (name, channels, length);
        this.read = () => Task.Run(() => ReadOrBeSilent(read));
    }

    /// <summary>Seconds.</summary>
    public float Length { get; }

    /// <summary>It can be heard at once.</summary>
    public bool IsLoaded => samples is { IsCompleted: true };

    /// <summary>Begins to read the samples, if that has not been done.</summary>
    public void Load() => samples ??= read();

    /// <summary>Forgets the samples until it is wanted again.</summary>
    public void Unload() => samples = null;

    internal int Channels { get; }

    /// <summary>Null until they are read.</summary>
    internal short[]? Samples => IsLoaded ? SamplesNow : null;

    /// <summary>Waits until the samples are read.</summary>
    internal short[] SamplesNow => (samples ??= read()).GetAwaiter().GetResult();

    // A file that is missing or damaged costs one sound, and not the whole mix.
    short[] ReadOrBeSilent(Func<short[]> read)
    {
        try
        {
            return read();
        }
        catch (Exception e)
        {
            Routines.Post(() => Device.Report(e, $"the sound \"{Name}\""));
            return [];
        }
    }

    internal static short[] Store(ReadOnlySpan<float> sound)
    {
        var stored = new short[sound.Length];
        for (var i = 0; i < stored.Length; i++)
            stored[i] = (short)MathF.Round(Math.Clamp(sound[i], -1, 1) * short.MaxValue);
        return stored;
    }
}
