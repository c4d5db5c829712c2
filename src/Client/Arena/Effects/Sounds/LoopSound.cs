using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// The sound of something that goes on for a while, a motor or a ray. Its owner says whether it is to be heard, updates it each frame, and ends it
/// when the view goes back to the pool.
/// </summary>
public sealed class LoopSound(float fadeTime)
{
    ArenaLoopSoundPlayer? player;

    /// <param name="name">Empty for none.</param>
    /// <param name="follows">Whom it goes with.</param>
    public void Begin(string name, SceneObject follows)
    {
        End();
        player = name == "" ? null : new(name, fadeTime, fadeTime, follows);
    }

    /// <summary>It comes and goes softly.</summary>
    public void Play(bool on)
    {
        if (on)
            player?.SmoothPlayLoopSound();
        else
            player?.SmoothStopLoopSound();
    }

    [Given] public void SetPitch(float pitch) => player?.SetPitch(pitch);

    public void Update() => player?.UpdateLoopSound();

    /// <summary>At once.</summary>
    public void End()
    {
        player?.ReleaseLoopSound();
        player = null;
    }
}
