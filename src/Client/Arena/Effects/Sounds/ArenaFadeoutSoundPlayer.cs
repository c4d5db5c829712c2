using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A single sound that can be let fade away before it is over. Its owner calls <see cref="UpdateLoopSound"/> each frame.</summary>
public sealed class ArenaFadeoutSoundPlayer
{
    readonly float fadeSpeed, startVolume;
    WzAudioSource? source;
    float faded;
    bool fading;

    /// <summary>Begins at once and goes with the object.</summary>
    public ArenaFadeoutSoundPlayer(string in_soundName, float in_fadeTime, SceneObject in_transform)
        : this(in_fadeTime, WzAudioManager.isInstantinated ? WzAudioManager.get.PlaySoundManually(in_soundName, in_transform) : null) { }

    /// <summary>Begins at once, at a place.</summary>
    public ArenaFadeoutSoundPlayer(string in_soundName, float in_fadeTime, Vector3 in_position)
        : this(in_fadeTime, WzAudioManager.isInstantinated ? WzAudioManager.get.PlaySoundAtPointManually(in_soundName, in_position) : null) { }

    ArenaFadeoutSoundPlayer(float fadeTime, WzAudioSource? source) =>
        (fadeSpeed, this.source, startVolume) = (1 / fadeTime, source, source?.audioSource.Volume ?? 1);

    public bool IsAlive => source != null;

    public void StopSound(bool in_instantly)
    {
        fading = true;
        if (!in_instantly)
            return;
        source?.Release();
        source = null;
    }

    public void UpdateLoopSound()
    {
        if (source == null)
            return;
        if (fading)
            faded += Clock.Delta * fadeSpeed;
        if (!source.IsPlaying || faded >= 1)
            StopSound(in_instantly: true);
        else if (fading)
            source.audioSource.Volume = (1 - faded) * startVolume;
    }
}
