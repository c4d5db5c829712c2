using Vantorel.Engine;

namespace Vantorel;

/// <summary>A sound by its name: some variations of it, one of which is heard each time. They are loaded when they are first wanted.</summary>
public sealed class WzAudioGroup(string name)
{
    const float TIME_TO_RELEASE = 300;

    /// <summary>How many of it may sound at once; without a limit below 1.</summary>
    public int instancesMaxCount = -1;

    public bool loop;

    /// <summary>Variations come by chance, not in turn.</summary>
    public bool random = true;

    /// <summary>Its clips stay loaded.</summary>
    public bool do_not_release;

    /// <summary>Where it is heard when the caller names no other group.</summary>
    public MixerGroup? defaultMixerGroup;

    readonly List<WzAudioClip> variations = [];
    readonly List<WzAudioClip> ready = [];
    readonly List<WzAudioClip> empty = [];
    bool mustLook = true;
    int turn;
    double lastPlayed;

    internal WzAudioGroup(SoundEntry entry) : this(entry.Name)
    {
        (instancesMaxCount, loop, defaultMixerGroup) = (entry.Limit, entry.Loop, Mixer.Group(entry.Group));
        foreach (var take in entry.Takes)
            CreateVariation(take.Name);
    }

    public string Name => name;

    public IReadOnlyList<WzAudioClip> GetClipVariations() => variations;

    /// <summary>Adds a variation that is loaded later. What is added can be heard from the next look at the variations on.</summary>
    public WzAudioClip CreateVariation(string soundName, string variationName = "") =>
        Add(new WzAudioClip { Name = variationName == "" ? soundName : variationName, clip_name = soundName });

    /// <summary>Adds a clip that is there already.</summary>
    public WzAudioClip CreateVariation(AudioClip clip, string variationName = "") =>
        Add(new WzAudioClip { Name = variationName == "" ? clip.Name : variationName, clip_name = clip.Name, clip = clip });

    [Given] public void RemoveVariations(string variationName) => variations.RemoveAll(v => v.Name == variationName);

    [Given] public void RemoveAllVariations() => variations.Clear();

    /// <summary>The variation to play now; null as long as none is loaded.</summary>
    public WzAudioClip? Clip()
    {
        CheckVariations(load_empty_variations: true);
        if (ready.Count == 0)
            return null;
        lastPlayed = Clock.RealNow;
        return ready[random ? Chance.Range(0, ready.Count) : turn++ % ready.Count];
    }

    /// <summary>The loaded variation at that place, or the nearest one.</summary>
    public WzAudioClip? Clip(int index)
    {
        CheckVariations(load_empty_variations: true);
        return ready.Count == 0 ? null : ready[Math.Clamp(index, 0, ready.Count - 1)];
    }

    /// <summary>Sorts the variations, if something has changed since the last time.</summary>
    public void CheckVariations(bool load_empty_variations)
    {
        if (mustLook)
        {
            mustLook = false;
            ready.Clear();
            ready.EnsureCapacity(variations.Count);
            empty.Clear();
            foreach (var variation in variations)
                (variation.clip != null ? ready : empty).Add(variation);
        }
        if (load_empty_variations)
            foreach (var variation in empty)
                variation.LoadAsync(() => mustLook = true);
    }

    /// <summary>Looks at the variations again and loads what is missing.</summary>
    public void Prewarm()
    {
        mustLook = true;
        CheckVariations(load_empty_variations: true);
    }

    public bool AllVariationsLoaded()
    {
        CheckVariations(load_empty_variations: false);
        return empty.Count == 0;
    }

    /// <summary>Lets the clips go when they were not heard for five minutes.</summary>
    public void Release()
    {
        if (do_not_release || Clock.RealNow - lastPlayed < TIME_TO_RELEASE)
            return;
        foreach (var variation in variations)
            variation.Release();
        mustLook = true;
    }

    /// <summary>Looks for a clip among the loaded variations.</summary>
    public bool FindClip(string clipName, out WzAudioClip? clip, out int index)
    {
        index = ready.FindIndex(v => v.clip?.Name == clipName);
        clip = index < 0 ? null : ready[index];
        return index >= 0;
    }

    internal void Learn(SoundManners manners)
    {
        (random, do_not_release) = (manners.random, manners.do_not_release);
        foreach (var (variation, volume) in variations.Zip(manners.volumes))
            variation.volume = volume;
    }

    WzAudioClip Add(WzAudioClip variation)
    {
        variations.Add(variation);
        return variation;
    }
}
