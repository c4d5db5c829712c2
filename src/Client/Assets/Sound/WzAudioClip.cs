using Vantorel.Engine;

namespace Vantorel;

/// <summary>One variation of a sound.</summary>
public sealed class WzAudioClip
{
    public string Name = "";

    /// <summary>Null until it is loaded.</summary>
    public AudioClip? clip;

    /// <summary>The name that it is loaded by.</summary>
    public string clip_name = "";

    public float volume = 1;

    bool loading;

    /// <summary>Loads the clip, unless it is there or on its way. Whether it came or not, the callback is called then.</summary>
    public void LoadAsync(Action callback)
    {
        if (clip != null || loading)
            return;
        loading = true;
        Count(1);
        ArenaResourcesManager.get.LoadAsync<AudioClip>(clip_name, loaded =>
        {
            (clip, loading) = (loaded, false);
            Count(-1);
            callback();
        });
    }

    public void Release()
    {
        clip?.Unload();
        clip = null;
    }

    static void Count(int change) => PoolCounters.get.ObjectsToPrewarm += change;
}
