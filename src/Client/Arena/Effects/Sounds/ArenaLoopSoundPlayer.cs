/*
 * Plays a looping sound whose volume follows a small state machine. SmoothPlayLoopSound and
 * SmoothStopLoopSound only choose the direction of the fade; UpdateLoopSound moves the level and
 * sets the volume, so without it a started sound stays at volume 0. The source is held from a
 * successful start until ReleaseLoopSound, which the end of a fade-out also calls.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A sound that goes round and round, and comes and goes softly. Its owner calls <see cref="UpdateLoopSound"/> each frame.</summary>
public sealed class ArenaLoopSoundPlayer
{
    enum State { Stop, FadeIn, Play, FadeOut }

    readonly Func<string, WzAudioSource?> start;
    readonly Action? onFadeoutComplete;
    string name = "";
    /// <summary>
    /// Level runs from 0 to 1 and the speeds are its change per second: a fade-in of 0.5 s gives 2,
    /// so a frame of 0.25 s adds 0.5. Updates read the speeds directly, so new ones also act on a
    /// running fade, while a new name waits for the next start.
    /// </summary>
    float fadeInSpeed, fadeOutSpeed, level;
    float startVolume = 1;
    WzAudioSource? source;
    State state;

    /// <summary>At a place. Times are in seconds.</summary>
    public ArenaLoopSoundPlayer(string in_soundName, float in_fadeinTime, float in_fadeoutTime, Vector3 in_position)
        : this(in_soundName, in_fadeinTime, in_fadeoutTime, name => WzAudioManager.get.PlaySoundAtPointManually(name, in_position)) { }

    /// <summary>Goes with an object.</summary>
    public ArenaLoopSoundPlayer(string in_soundName, float in_fadeinTime, float in_fadeoutTime, SceneObject in_transform)
        : this(in_soundName, in_fadeinTime, in_fadeoutTime, name => WzAudioManager.get.PlaySoundManually(name, in_transform)) { }

    /// <summary>A sound of the interface.</summary>
    public ArenaLoopSoundPlayer(string in_soundName, float in_fadeinTime, float in_fadeoutTime, Action? in_onFadeoutCompleteAction = null)
        : this(in_soundName, in_fadeinTime, in_fadeoutTime, name => WzAudioManager.get.PlaySoundManually2D(name, WzAudioManager.get.UIMixerGroup)) =>
        onFadeoutComplete = in_onFadeoutCompleteAction;

    ArenaLoopSoundPlayer(string soundName, float fadeInTime, float fadeOutTime, Func<string, WzAudioSource?> start)
    {
        this.start = start;
        SetNameAndCalculateFadeSpeed(soundName, fadeInTime, fadeOutTime);
    }

    /// <summary>Counts from the next start on.</summary>
    public void SetNameAndCalculateFadeSpeed(string in_soundName, float in_fadeinTime, float in_fadeoutTime) =>
        (name, fadeInSpeed, fadeOutSpeed) = (in_soundName, 1 / in_fadeinTime, 1 / in_fadeoutTime);

    public void SmoothPlayLoopSound()
    {
        if (state == State.Stop)
        {
            source = WzAudioManager.isInstantinated ? start(name) : null;
            // The state is still Stop here, so a later call tries again.
            if (source == null)
                return;
            startVolume = source.audioSource.Volume;
            source.audioSource.Volume = level = 0;
            source.audioSource.Loop = true;
        }
        // Called during a fade-out, this turns it round from the level it has reached, with no
        // jump in volume and no second source.
        if (state != State.Play)
            state = State.FadeIn;
    }

    public void SmoothStopLoopSound()
    {
        if (state is State.FadeIn or State.Play)
            state = State.FadeOut;
    }

    public void UpdateLoopSound()
    {
        if (state is State.Stop or State.Play)
            return;
        level += Clock.Delta * (state == State.FadeIn ? fadeInSpeed : -fadeOutSpeed);
        // The state is checked too because a fade-in also begins at level 0 and must not be
        // released there.
        if (level <= 0 && state == State.FadeOut)
        {
            onFadeoutComplete?.Invoke();
            ReleaseLoopSound();
            return;
        }
        if (level >= 1)
            (level, state) = (1, State.Play);
        // Stop is left only with a source in hand, so there is one here.
        source!.audioSource.Volume = level * startVolume;
    }

    public void SetPitch(float in_pitch) => source?.audioSource.Pitch = in_pitch;

    /// <summary>
    /// Cuts the sound off without a fade; called directly, it does not invoke onFadeoutComplete.
    /// </summary>
    public void ReleaseLoopSound()
    {
        source?.Release();
        (source, level, state) = (null, 0, State.Stop);
    }
}
