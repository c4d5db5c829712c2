using Vantorel.Engine;

namespace Vantorel;

/// <summary>One switch for music and sounds together. It remembers how loud both were, also for later runs.</summary>
[Given]
public static class WebSoundController
{
    const string MusicKey = MusicManager.MUSIC_VOLUME_KEY, SoundsKey = MusicManager.SFX_VOLUME_KEY;

    // In decibels; 0 is as loud as it was made.
    static (float Music, float Sounds) beforeSwitchOff;

    /// <summary>Asking also makes the mixer what was kept.</summary>
    public static bool SoundOn
    {
        get
        {
            Levels = (PlayerPrefsManager.GetFloat(MusicKey, Levels.Music), PlayerPrefsManager.GetFloat(SoundsKey, Levels.Sounds));
            Keep();
            return IsHeard;
        }
        set
        {
            if (!value)
                beforeSwitchOff = IsHeard ? Levels : default;
            Levels = value ? beforeSwitchOff : (Mixer.Silence, Mixer.Silence);
            Keep();
        }
    }

    static bool IsHeard => Levels.Music > Mixer.Silence || Levels.Sounds > Mixer.Silence;

    static (float Music, float Sounds) Levels
    {
        get => (WzAudioManager.get.musicVolume, WzAudioManager.get.soundsVolume);
        set => (WzAudioManager.get.musicVolume, WzAudioManager.get.soundsVolume) = value;
    }

    static void Keep()
    {
        PlayerPrefsManager.SetFloat(MusicKey, Levels.Music);
        PlayerPrefsManager.SetFloat(SoundsKey, Levels.Sounds);
    }
}
