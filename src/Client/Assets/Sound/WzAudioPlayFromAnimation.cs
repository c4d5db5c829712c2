using Vantorel.Engine;

namespace Vantorel;

/// <summary>Where a sound of a component is heard.</summary>
public enum PLAY_SOUND_AS_TYPE_ENUM
{
    /// <summary>In the world, at the place where it began.</summary>
    DEFAULT,
    UI,
    LOBBY,
}

/// <summary>Plays the sound that a clip's event names.</summary>
public class WzAudioPlayFromAnimation : Component
{
    /// <summary>Sounds of the world come from there, and not from this object.</summary>
    public SceneObject? OverrideTransform;

    public PLAY_SOUND_AS_TYPE_ENUM SoundType;

    public void PlaySound(string in_soundName)
    {
        var audio = WzAudioManager.get;
        switch (SoundType)
        {
            case PLAY_SOUND_AS_TYPE_ENUM.DEFAULT:
                audio.PlaySoundAtPoint(in_soundName, (OverrideTransform ?? Object).Position);
                break;
            case PLAY_SOUND_AS_TYPE_ENUM.UI:
                audio.PlaySound2D(in_soundName, audio.UIMixerGroup);
                break;
            case PLAY_SOUND_AS_TYPE_ENUM.LOBBY:
                audio.PlaySound2D(in_soundName, audio.CockpitMixerGroup);
                break;
            default:
                throw new InvalidOperationException($"{Object.Path}: {SoundType} is no place for a sound");
        }
    }
}

/// <summary>Plays one sound whenever its object is switched on, and stays on until the next frame.</summary>
public sealed class WzAudioPlayOnEnable : WzAudioPlayFromAnimation
{
    public string SoundName = "";

    bool m_needPlaySound;

    protected override void OnEnabled() => m_needPlaySound = true;

    protected override void OnDisabled() => m_needPlaySound = false;

    protected override void OnFrame()
    {
        if (!m_needPlaySound)
            return;
        m_needPlaySound = false;
        PlaySound(SoundName);
    }
}
