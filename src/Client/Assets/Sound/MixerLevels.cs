/*
 * Sets mixer volumes in decibels, either at once through the two switches or over time through
 * fades that run as jobs. The switches are kept in the preferences, and cockpit and music fades
 * ask them first, so that a fade cannot make audible what the player has turned off. Each kind of
 * fade has its own job field, through which a newer request ends the older one. The arena fade
 * also remembers the levels it started from, and RestoreArena puts them back.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>How loud the parts of the mixer are, in decibels: what the player has switched off, and what fades for a while.</summary>
sealed class MixerLevels
{
    public const string MUSIC_ON_KEY = "music_on";
    public const string SFX_ON_KEY = "sfx_on";
    public const float MUSIC_TTS_DB = -20;

    const string MUSIC_VOLUME = "MusicVolume";
    const string SOUNDS_VOLUME = "SoundsVolume";
    const string ARENA_SOUNDS_VOLUME = "ArenaSoundsVolume";
    const string HI_PRIORITY_SOUNDS_VOLUME = "HiPrioritySoundsVolume";
    const string COCKPIT_SOUNDS_VOLUME = "CockpitSoundsVolume";
    const float ArenaFadeSeconds = 1;
    const float SpeechFadeSeconds = 0.5f;

    Job? arenaFade, cockpitFade, musicFade;
    bool arenaFaded;
    float arena, hiPriority;

    public float Music { get => Level(MUSIC_VOLUME); set => Mixer.Set(MUSIC_VOLUME, value); }
    public float Sounds { get => Level(SOUNDS_VOLUME); set => Mixer.Set(SOUNDS_VOLUME, value); }

    /// <summary>
    /// A player who has never chosen counts as on, because the missing key reads as 1.
    /// </summary>
    public static bool IsOn(string key) => PlayerPrefsManager.GetInt(key, 1) == 1;

    public void SwitchMusic(bool on)
    {
        // A fade still running would overwrite the switched level on its next frame.
        JobHelper.kill_job(musicFade);
        Music = Switch(MUSIC_ON_KEY, on);
    }

    public void SwitchSounds(bool on) => Sounds = Switch(SFX_ON_KEY, on);

    public void FadeOutArena()
    {
        if (JobHelper.is_running(arenaFade))
            return;
        // What was faded already would be remembered as silence.
        if (!arenaFaded)
            (arena, hiPriority, arenaFaded) = (Level(ARENA_SOUNDS_VOLUME), Level(HI_PRIORITY_SOUNDS_VOLUME), true);
        arenaFade = Job.make(Fade(ArenaFadeSeconds, Mixer.Silence, ARENA_SOUNDS_VOLUME, HI_PRIORITY_SOUNDS_VOLUME));
    }

    public void RestoreArena()
    {
        // The fade has to end first, or it would go on lowering what is restored here. Without an
        // earlier fade-out both remembered levels are 0 dB.
        JobHelper.kill_job(arenaFade);
        Mixer.Set(ARENA_SOUNDS_VOLUME, arena);
        Mixer.Set(HI_PRIORITY_SOUNDS_VOLUME, hiPriority);
        arenaFaded = false;
    }

    public void FadeCockpit(float seconds, float to)
    {
        if (!IsOn(SFX_ON_KEY))
            return;
        JobHelper.kill_job(cockpitFade);
        cockpitFade = Job.make(Fade(seconds, to, COCKPIT_SOUNDS_VOLUME));
    }

    public void FadeMusic(float to)
    {
        if (!IsOn(MUSIC_ON_KEY))
            return;
        JobHelper.kill_job(musicFade);
        musicFade = Job.make(Fade(SpeechFadeSeconds, to, MUSIC_VOLUME));
    }

    /// <summary>
    /// A parameter that the mixer does not know reads as 0 dB.
    /// </summary>
    static float Level(string name) => Mixer.Get(name, out var decibels) ? decibels : 0;

    static float Switch(string key, bool on)
    {
        PlayerPrefsManager.SetInt(key, on ? 1 : 0);
        PlayerPrefsManager.Save();
        return on ? 0 : Mixer.Silence;
    }

    static IEnumerator<Wait?> Fade(float seconds, float to, params string[] names)
    {
        // An iterator's body starts only when the job first advances it, so the starting levels
        // are those of that moment.
        var from = Array.ConvertAll(names, Level);
        for (var time = 0f; time < seconds; time += wzTimer.DeltaTime)
        {
            // From 0 to -20 dB in 0.5 seconds, the level at 0.25 seconds is -10.
            for (var i = 0; i < names.Length; i++)
                Mixer.Set(names[i], float.Lerp(from[i], to, time / seconds));
            yield return null;
        }
        // The loop ends before it reaches the target itself, so the exact value is set here; with
        // zero seconds this is the only step.
        foreach (var name in names)
            Mixer.Set(name, to);
    }
}
