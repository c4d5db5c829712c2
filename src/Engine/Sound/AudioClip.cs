namespace Vantorel.Engine;

/// <summary>A piece of sound. Its samples are made in the background when it is first wanted.</summary>
public sealed class AudioClip : Thing
{
    readonly SoundRecipe recipe;
    readonly Lazy<Task<short[]>> samples;

    internal AudioClip(SoundRecipe recipe)
    {
        this.recipe = recipe;
        Name = recipe.Name;
        samples = new(() => Task.Run(() => Array.ConvertAll(SoundRenderer.Render(recipe), s => (short)MathF.Round(s * short.MaxValue))));
    }

    /// <summary>Seconds.</summary>
    public float Length => field > 0 ? field : field = recipe.Length;

    /// <summary>It can be heard at once.</summary>
    public bool IsLoaded => samples is { IsValueCreated: true, Value.IsCompletedSuccessfully: true };

    /// <summary>Begins to make the samples, if that has not been done.</summary>
    public void Load() => _ = samples.Value;

    internal int Channels => recipe.Stereo ? 2 : 1;

    /// <summary>Left and right by turns when there are two channels; null until they are made.</summary>
    internal short[]? Samples => IsLoaded ? samples.Value.Result : null;

    /// <summary>Waits until the samples are made.</summary>
    internal short[] SamplesNow => samples.Value.GetAwaiter().GetResult();
}
