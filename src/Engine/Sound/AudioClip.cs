namespace Vantorel.Engine;

/// <summary>A piece of sound. What ships with the game is read in the background when it is first wanted.</summary>
public sealed class AudioClip : Thing
{
    /// <summary>Samples a second, of every clip.</summary>
    public const int Rate = SoundUnits.Rate;

    readonly Func<Task<SoundData>> read;
    Task<SoundData>? data;

    /// <summary>A clip of ready samples from -1 to 1, left and right by turns when there are two channels.</summary>
    public AudioClip(string name, ReadOnlySpan<float> samples, int channels = 1)
    {
        (Name, Channels) = (name, channels);
        Length = (float)samples.Length / channels / SoundUnits.Rate;
        var ready = Task.FromResult(new SoundData(Store(samples), channels));
        read = () => ready;
        Load();
    }

    internal AudioClip(string name, int channels, float length, Func<SoundData> read)
    {
        (Name, Channels, Length) = (name, channels, length);
        this.read = () => Task.Run(() => ReadOrBeSilent(read));
    }

    /// <summary>Seconds.</summary>
    public float Length { get; }

    /// <summary>It can be heard at once.</summary>
    public bool IsLoaded => data is { IsCompleted: true };

    /// <summary>Begins to read the samples, if that has not been done.</summary>
    public void Load() => data ??= read();

    /// <summary>Forgets the samples until it is wanted again.</summary>
    public void Unload() => data = null;

    internal int Channels { get; }

    /// <summary>Null until it can be heard.</summary>
    internal SoundData? Data => IsLoaded ? data!.Result : null;

    /// <summary>Waits until all of them are read.</summary>
    internal short[] AllSamples => (data ?? read()).GetAwaiter().GetResult().ReadAll();

    // A file that is missing or damaged costs one sound, and not the whole mix.
    SoundData ReadOrBeSilent(Func<SoundData> read)
    {
        try
        {
            return read();
        }
        catch (Exception e)
        {
            Routines.Post(() => Device.Report(e, $"the sound \"{Name}\""));
            return new SoundData([], Channels);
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
