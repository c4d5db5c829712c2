namespace Vantorel.Engine;

/// <summary>A piece of sound. One that is made from a recipe is made in the background when it is first wanted.</summary>
public sealed class AudioClip : Thing
{
    readonly Lazy<float> length;
    readonly Func<Task<short[]>> make;
    Task<short[]>? samples;

    /// <summary>A clip of ready samples from -1 to 1, left and right by turns when there are two channels.</summary>
    public AudioClip(string name, ReadOnlySpan<float> samples, int channels = 1)
    {
        Name = name;
        Channels = channels;
        var ready = Task.FromResult(Store(samples));
        make = () => ready;
        length = new((float)samples.Length / channels / Synth.Rate);
        Load();
    }

    internal AudioClip(SoundRecipe recipe)
    {
        Name = recipe.Name;
        Channels = recipe.Stereo ? 2 : 1;
        length = new(() => recipe.Length);
        make = () => Task.Run(() => Store(SoundRenderer.Render(recipe)));
    }

    /// <summary>Seconds.</summary>
    public float Length => length.Value;

    /// <summary>It can be heard at once.</summary>
    public bool IsLoaded => samples is { IsCompletedSuccessfully: true };

    /// <summary>Begins to make the samples, if that has not been done.</summary>
    public void Load() => samples ??= make();

    /// <summary>Forgets the samples, until it is wanted again.</summary>
    public void Unload() => samples = null;

    internal int Channels { get; }

    /// <summary>Null until they are made.</summary>
    internal short[]? Samples => IsLoaded ? samples!.Result : null;

    /// <summary>Waits until the samples are made.</summary>
    internal short[] SamplesNow => (samples ??= make()).GetAwaiter().GetResult();

    static short[] Store(ReadOnlySpan<float> sound)
    {
        var stored = new short[sound.Length];
        for (var i = 0; i < stored.Length; i++)
            stored[i] = (short)MathF.Round(Math.Clamp(sound[i], -1, 1) * short.MaxValue);
        return stored;
    }
}
