using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Music that plays one track after the other, each with a fade, or a single one round and round without a seam. Sound players on
/// objects below it are layers: more instruments for the same piece, which can join and leave.
/// </summary>
public sealed class WzPlaylist : Component
{
    const float LayerSeconds = 1.5f;

    public List<WzMusicClip> Tracks = [];

    /// <summary>The next track comes by chance.</summary>
    public bool random;

    public bool loop;
    public bool fadeBetweenTracks = true;

    /// <summary>Seconds of the fades between tracks.</summary>
    public float fadeDuration = 0.5f;

    readonly List<Layer> layers = [];
    SoundPlayer source = null!;
    Job? playing, stopping;

    [Given] public int TracksCount => Tracks.Count;

    public WzMusicClip? CurrentTrack { get; private set; }

    /// <summary>Seconds into the current track.</summary>
    public float PlaybackPosition => source.Time;

    public bool isPlaying => source.IsPlaying;

    public void AddTrack(AudioClip clip, float volume = 1, int numberOfPlays = 1) =>
        Tracks.Add(new WzMusicClip { clip = clip, volume = volume, numberOfPlays = numberOfPlays });

    /// <summary>Begins, unless it plays. What is just fading out comes back instead.</summary>
    /// <param name="startTime">How long the music would have played by now; for somebody who comes late.</param>
    public void Play(bool fadeIn, float fadeInDuration, float startTime = 0)
    {
        if (Tracks.Count == 0 || JobHelper.is_running(playing))
            return;
        var returns = JobHelper.is_running(stopping);
        JobHelper.kill_job(stopping);
        playing = Job.make(PlayTracks(fadeIn ? fadeInDuration : 0, startTime, returns));
    }

    public void Stop(bool fadeOut, float fadeOutDuration = 0.5f)
    {
        if (!JobHelper.is_running(playing))
            return;
        JobHelper.kill_job(playing);
        if (fadeOut)
            stopping = Job.make(FadeOut(fadeOutDuration));
        else
            StopPlaylist();
    }

    /// <summary>Silence at once.</summary>
    public void StopPlaylist()
    {
        JobHelper.kill_job(stopping);
        source.Stop();
        foreach (var layer in layers)
            layer.Stop();
        CurrentTrack?.currentPlay = 1;
        // Minutes of music need more room than all sounds of a battle.
        CurrentTrack?.clip.Unload();
        CurrentTrack = null;
    }

    /// <summary>Lets a layer join or leave.</summary>
    public void SetLayer(string name, bool on) => layers.Find(layer => layer.Name == name)?.Wanted = on;

    protected override void OnCreated()
    {
        source = Object.Get<SoundPlayer>()!;
        foreach (var child in Object.Children)
            if (child.Get<SoundPlayer>() is { } player)
                layers.Add(new Layer(player));
    }

    protected override void OnDestroyed()
    {
        JobHelper.kill_job(playing);
        JobHelper.kill_job(stopping);
    }

    IEnumerator<Wait?> PlayTracks(float fadeIn, float startTime, bool returns)
    {
        var from = returns ? source.Volume : 0;
        var position = returns ? source.Time : -1;
        while ((returns ? CurrentTrack : CurrentTrack = Next()) is { } track)
        {
            track.clip.Load();
            foreach (var layer in layers)
                layer.Load();
            while (!track.clip.IsLoaded || layers.Exists(layer => !layer.IsLoaded))
                yield return null;

            var length = track.clip.Length;
            if (position < 0)
                position = startTime % length;
            if (length - position < fadeIn)
                position = 0;
            // A short jingle is heard as it is.
            var fades = length > 2 * fadeIn;
            if (!fades || fadeIn == 0)
                from = track.volume;
            Begin(track, position, from);
            // The clock itself: what long frames leave out would be heard as a silence before the next track.
            var begin = Clock.RealNow;
            for (float played = 0; position + played < length || Repeats; played = (float)(Clock.RealNow - begin))
            {
                var volume = played < fadeIn && fades ? float.Lerp(from, track.volume, played / fadeIn) : track.volume;
                var left = length - position - played;
                if (fades && fadeBetweenTracks && left < fadeDuration)
                    volume *= left / fadeDuration;
                SetVolume(volume);
                yield return null;
            }
            (returns, position, startTime, from) = (false, 0, 0, 0);
            fadeIn = fadeBetweenTracks ? fadeDuration : 0;
        }
        StopPlaylist();
    }

    void Begin(WzMusicClip track, float position, float volume)
    {
        if (source.Clip is { } last && last != track.clip)
            last.Unload();
        source.Clip = track.clip;
        source.Loop = Repeats;
        source.Play();
        source.Time = position;
        // Layers play from the start, unheard: only so they stay together to the sample.
        foreach (var layer in layers)
            layer.Begin(position);
        SetVolume(volume);
    }

    void SetVolume(float volume)
    {
        source.Volume = volume;
        foreach (var layer in layers)
            layer.Follow(volume, wzTimer.DeltaTime / LayerSeconds);
    }

    /// <summary>There is a single track, which goes round and round until somebody stops it.</summary>
    bool Repeats => loop && !fadeBetweenTracks && Tracks.Count == 1;

    WzMusicClip? Next()
    {
        if (random)
            return Tracks[Chance.Range(0, Tracks.Count)];
        if (CurrentTrack is { } current)
        {
            if (current.currentPlay++ < current.numberOfPlays)
                return current;
            current.currentPlay = 1;
        }
        var next = CurrentTrack == null ? 0 : Tracks.IndexOf(CurrentTrack) + 1;
        return next < Tracks.Count ? Tracks[next] : loop ? Tracks[0] : null;
    }

    IEnumerator<Wait?> FadeOut(float seconds)
    {
        var from = source.Volume;
        for (var time = 0f; time < seconds; time += wzTimer.DeltaTime)
        {
            SetVolume(float.Lerp(from, 0, time / seconds));
            yield return null;
        }
        StopPlaylist();
    }

    sealed class Layer(SoundPlayer player)
    {
        float presence;

        public string Name => player.Name;

        public bool Wanted { get; set; }

        public bool IsLoaded => player.Clip!.IsLoaded;

        public void Load() => player.Clip!.Load();

        public void Begin(float position)
        {
            player.Loop = true;
            player.Play();
            player.Time = position % player.Clip!.Length;
        }

        public void Follow(float volume, float step)
        {
            presence = Math.Clamp(presence + (Wanted ? step : -step), 0, 1);
            player.Volume = volume * presence;
        }

        public void Stop()
        {
            player.Stop();
            player.Clip!.Unload();
            (Wanted, presence) = (false, 0);
        }
    }
}
