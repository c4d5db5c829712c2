using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// One sound on its way. It returns to the audio manager by itself when it is over, unless its owner plays it "manually": then he stops
/// and releases it.
/// </summary>
public sealed class WzAudioSource : Component
{
    bool manually;
    double end;

    /// <summary>Its volume, pitch and loop can be changed while it plays.</summary>
    public SoundPlayer audioSource => field ??= Object.Get<SoundPlayer>()!;

    /// <summary>What it plays.</summary>
    public WzAudioGroup? currentAudioGroup { get; private set; }

    public bool IsPlaying => audioSource.IsPlaying;

    /// <summary>Stops it, and releases it unless it is its owner's.</summary>
    public void Stop()
    {
        audioSource.Stop();
        if (!manually)
            Release();
    }

    /// <summary>Gives it back to the audio manager.</summary>
    public void Release()
    {
        audioSource.Stop();
        currentAudioGroup = null;
        if (WzAudioManager.isInstantinated)
            WzAudioManager.get.TakeBack(this);
    }

    /// <summary>The object that it goes with.</summary>
    internal SceneObject? Carrier { get; set; }

    internal void Play(WzAudioGroup group, bool s2D, MixerGroup? mixerGroup, int index, bool isManual)
    {
        manually = isManual;
        currentAudioGroup = group;
        if ((index < 0 ? group.Clip() : group.Clip(index)) is not { clip: { } clip } variation)
        {
            Stop();
            return;
        }
        audioSource.Clip = clip;
        audioSource.Volume = variation.volume;
        audioSource.Pitch = 1;
        audioSource.Loop = group.loop;
        audioSource.SpatialBlend = s2D ? 0 : 1;
        audioSource.Group = mixerGroup ?? group.defaultMixerGroup;
        audioSource.Play();
        end = Clock.RealNow + clip.Length;
    }

    /// <summary>Ends with its clip, or when it is switched off with its carrier. What is still being read when it should be over comes too late.</summary>
    internal void Go()
    {
        if (!manually && (!audioSource.IsPlaying || Clock.RealNow > end && audioSource.Clip is { IsLoaded: false }))
            Stop();
    }
}
