using System.Numerics;
using System.Text.RegularExpressions;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Everything that the game lets be heard, by name: sounds in the world, sounds of the interface, music. The template of the same
/// name holds the playlists; the sounds are those of content/sounds.
/// </summary>
public sealed class WzAudioManager : MonoSingleton<WzAudioManager>
{
    /// <summary>Seconds in which a sound does not begin twice: a crowd that hits at once would only be louder.</summary>
    const float JustStartedInterval = 0.1f;

    [Authored] readonly List<SoundManners> Manners = [];

    readonly Dictionary<string, WzAudioGroup> sounds = [];
    readonly Dictionary<string, double> justStarted = [];
    readonly SoundPreparation preparation = new();
    readonly SoundLoadTest loadTest = new();
    readonly MixerLevels levels = new();
    readonly Playlists playlists = new();
    WzAudioSources sources = null!;

    [Given] public MixerGroup HiPriorityArenaSoundsMixerGroup { get; } = Mixer.Group("HiPriorityArenaSounds")!;
    public MixerGroup UIMixerGroup { get; } = Mixer.Group("UI")!;
    public MixerGroup CockpitMixerGroup { get; } = Mixer.Group("Cockpit")!;

    /// <summary>The ears. Whoever owns the scene's camera moves them.</summary>
    public SceneObject ListinerTransform { get; private set; } = null!;

    /// <summary>How many sounds are on their way, music aside.</summary>
    public int GetCurrentlyPlayingSounds => sources.Out.Count;

    // Playing. Nothing plays, and the answer is null, while sounds are switched off, for an unknown name, for one that began just now,
    // and for one that already sounds as often as it may. Without a mixer group it plays in its own; with -1 it chooses a variation itself.

    /// <summary>Plays where the object is, and goes with it.</summary>
    public void PlaySound(string soundName, SceneObject at, bool s2D = false, MixerGroup? group = null, int index = -1) =>
        Play(soundName, at, null, s2D, group, index, manually: false);

    /// <summary>The same, but the caller stops and releases it.</summary>
    public WzAudioSource? PlaySoundManually(string soundName, SceneObject at, bool s2D = false, MixerGroup? group = null, int index = -1) =>
        Play(soundName, at, null, s2D, group, index, manually: true);

    /// <summary>Plays without a place.</summary>
    public void PlaySound2D(string soundName, MixerGroup? group = null, int index = -1) =>
        Play(soundName, ListinerTransform, null, s2D: true, group, index, manually: false);

    public WzAudioSource? PlaySoundManually2D(string soundName, MixerGroup? group = null, int index = -1) =>
        Play(soundName, ListinerTransform, null, s2D: true, group, index, manually: true);

    public void PlaySoundAtPoint(string soundName, Vector3 position, MixerGroup? group = null, int index = -1) =>
        Play(soundName, Object, position, s2D: false, group, index, manually: false);

    public WzAudioSource? PlaySoundAtPointManually(string soundName, Vector3 position, MixerGroup? group = null, int index = -1) =>
        Play(soundName, Object, position, s2D: false, group, index, manually: true);

    /// <summary>Plays a clip that came just now, such as a spoken text, and keeps it under that name.</summary>
    public WzAudioSource? PlayNewSound2D(string soundName, AudioClip clip) =>
        Play(soundName, ListinerTransform, null, s2D: false, null, -1, manually: false, clip);

    // Stopping

    /// <summary>Stops every sound of that name that the object carries.</summary>
    public void StopSound(string soundName, SceneObject at) => sources.Stop(s => s.Carrier == at && s.currentAudioGroup?.Name == soundName);

    public void StopSound2D(string soundName) => StopSound(soundName, ListinerTransform);

    public void StopAllSounds(SceneObject at) => sources.Stop(s => s.Carrier == at);

    public void StopAllSounds() => sources.Stop(_ => true);

    // The sounds there are

    /// <summary>Null for an unknown name, for one that sounds as often as it may, and while bots play by themselves.</summary>
    public WzAudioGroup? GetAudioGroup(string soundName, bool createIfNotExists = false, bool in_withoutInstanceCountCheck = false)
    {
        if (DebugTool.AUTOPLAY)
            return null;
        PrewarmDataHelper.instance.AddSoundRequest(soundName);
        if (!sounds.TryGetValue(soundName, out var group))
            return createIfNotExists ? sounds[soundName] = new WzAudioGroup(soundName) : null;
        return in_withoutInstanceCountCheck || group.instancesMaxCount < 1 || sources.Playing(group) < group.instancesMaxCount ? group : null;
    }

    public bool SoundExists(string soundName) => sounds.ContainsKey(soundName);

    public bool AudioGroupExist(string soundName) => SoundExists(soundName);

    /// <summary>Every variation can be heard at once.</summary>
    public bool SoundLoaded(string soundName) => sounds.TryGetValue(soundName, out var group) && group.AllVariationsLoaded();

    public void RemoveAudioGroup(string soundName) => sounds.Remove(soundName);

    /// <param name="pattern">A regular expression for their names.</param>
    [Given]
    public void RemoveAudioGroups(string pattern)
    {
        foreach (var name in sounds.Keys.Where(name => Regex.IsMatch(name, pattern)).ToArray())
            RemoveAudioGroup(name);
    }

    // Loading. A sound's first play is silent until it is loaded, so whoever knows what will sound soon prepares it.

    public void PrewarmSound(string soundName)
    {
        if (IsSoundOn() && sounds.TryGetValue(soundName, out var group))
            preparation.Add(group);
    }

    public void ForceLoadSounds()
    {
        foreach (var group in sounds.Values)
            group.Prewarm();
    }

    /// <summary>Lets go of what was not heard for a while.</summary>
    public void ReleaseSounds()
    {
        foreach (var group in sounds.Values)
            group.Release();
    }

    // Levels in decibels, the player's two switches, and fades

    public float musicVolume { get => levels.Music; set => levels.Music = value; }
    public float soundsVolume { get => levels.Sounds; set => levels.Sounds = value; }

    public bool IsMusicOn() => MixerLevels.IsOn(MixerLevels.MUSIC_ON_KEY);
    public bool IsSoundOn() => MixerLevels.IsOn(MixerLevels.SFX_ON_KEY);

    public void SetMusicOnOff(bool music_on)
    {
        levels.SwitchMusic(music_on);
        if (!music_on)
            playlists.StopAll(fadeOut: false, 0);
    }

    public void SetSoundsOnOff(bool sound_on)
    {
        if (!sound_on)
            StopAllSounds();
        levels.SwitchSounds(sound_on);
    }

    /// <summary>Makes the mixer what the player chose in an earlier run.</summary>
    public void ApplayPlayerSettings()
    {
        SetMusicOnOff(IsMusicOn());
        SetSoundsOnOff(IsSoundOn());
    }

    /// <summary>A battle has ended: its sounds fade away, until <see cref="RestoreArenaSoundsVolume"/>.</summary>
    public void FadeOutArenaSounds() => levels.FadeOutArena();

    public void RestoreArenaSoundsVolume() => levels.RestoreArena();

    public void CockpitSoundsFadeOut(float duration, int fadeOutDB) => levels.FadeCockpit(duration, fadeOutDB);

    public void CockpitSoundsFadeIn(float duration) => levels.FadeCockpit(duration, 0);

    /// <summary>Somebody speaks: the music steps back.</summary>
    public void TTSFadeOutMusic() => levels.FadeMusic(MixerLevels.MUSIC_TTS_DB);

    public void TTSFadeInMusic() => levels.FadeMusic(0);

    // Music: "builder" in the lobby, "battle", "victory" and "defeat". It begins only while music is switched on.

    public void StartPlaylist(string playlistName, bool fadeIn, float fadeInDuration, float startTime = 0)
    {
        if (IsMusicOn())
            playlists.Find(playlistName)?.Play(fadeIn, fadeInDuration, startTime);
    }

    public void StopPlaylist(string playlistName, bool fadeOut, float fadeOutDuration) => playlists.Find(playlistName)?.Stop(fadeOut, fadeOutDuration);

    /// <param name="fadeDuration">Seconds.</param>
    public void StopAllPlaylists(bool fadeOut, float fadeDuration) => playlists.StopAll(fadeOut, fadeDuration);

    public void Crossfade(string fadeOutPlaylist, string fadeInPlaylist, float crossfadeDuration, float startTime = 0) =>
        Crossfade([fadeOutPlaylist], [fadeInPlaylist], crossfadeDuration, startTime);

    public void Crossfade(IReadOnlyCollection<string> fadeOutPlaylists, IReadOnlyCollection<string> fadeInPlaylists, float crossfadeDuration,
        float startTime = 0)
    {
        if (IsMusicOn())
            playlists.Crossfade(fadeOutPlaylists, fadeInPlaylists, crossfadeDuration, startTime);
    }

    [Given]
    public void PlayOnlyOnePlaylist(string playlistName, bool crossFade, float fadeDuration)
    {
        if (IsMusicOn())
            playlists.PlayOnly(playlistName, crossFade, fadeDuration);
    }

    [Given]
    public void AddTrackToPlaylist(string playlistName, AudioClip clip, float volume = 1, int numberOfPlays = 1) =>
        playlists.Find(playlistName)?.AddTrack(clip, volume, numberOfPlays);

    /// <summary>
    /// Lets more instruments join a playlist, or leave it: "battle_double" and "battle_overtime" go with "battle". When it ends they are out again.
    /// </summary>
    public void SetMusicLayer(string playlistName, string layer, bool on) => playlists.Find(playlistName)?.SetLayer(layer, on);

    // For testers

    /// <summary>Plays one sound after another, to find out what sound costs.</summary>
    public void StartSoundPerfomance()
    {
        ForceLoadSounds();
        loadTest.Start(this, sounds);
    }

    public void StopSoundPerfomance()
    {
        StopAllSounds();
        loadTest.Stop();
    }

    protected override void OnCreated()
    {
        // Behind the middle of blue's edge, looking over the arena.
        ListinerTransform = new SceneObject("Listener", Object) { LocalPosition = new Vector3(-6, 0, 9), LocalRotation = Turn.FromEuler(0, 90, 0) };
        Mixer.Listener = ListinerTransform;
        sources = new WzAudioSources(Object);
        foreach (var entry in SoundBook.Entries)
            sounds[entry.Name] = new WzAudioGroup(entry);
        foreach (var manners in Manners)
            sounds[manners.name].Learn(manners);
        playlists.Register(Object);
        // A button has to click from the first time on, and a battle begins with a fanfare.
        foreach (var group in sounds.Values.Where(group => group.defaultMixerGroup == UIMixerGroup
            || PrewarmDataHelper.instance.StandartBattleSoundNameListForPrewarm.Contains(group.Name)))
        {
            group.do_not_release = true;
            preparation.Add(group);
        }
    }

    protected override void OnFrame()
    {
        foreach (var (name, until) in justStarted)
            if (until < Clock.RealNow)
                justStarted.Remove(name);
        sources.Go();
    }

    internal void TakeBack(WzAudioSource source) => sources.TakeBack(source);

    WzAudioSource? Play(string name, SceneObject carrier, Vector3? point, bool s2D, MixerGroup? mixerGroup, int index, bool manually, AudioClip? newClip = null)
    {
        if (!IsSoundOn() || justStarted.ContainsKey(name)
            || GetAudioGroup(name, createIfNotExists: newClip != null, in_withoutInstanceCountCheck: newClip != null) is not { } group)
            return null;
        if (newClip != null)
            group.CreateVariation(newClip);
        var source = sources.Take(carrier, point);
        source.Play(group, s2D, mixerGroup, index, manually);
        justStarted[name] = Clock.RealNow + JustStartedInterval;
        return source;
    }
}
