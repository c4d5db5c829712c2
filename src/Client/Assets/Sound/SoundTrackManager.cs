namespace Vantorel;

/// <summary>Remembers which playlist was started last.</summary>
[Given]
public sealed class SoundTrackManager : MonoSingleton<SoundTrackManager>
{
    const float FadeIn = 0.5f;

    public string currentPlaylistName { get; private set; } = "";

    public void StartPlayPlaylist(string pl)
    {
        wzLog.Debug(this, $"Current playlist {pl}");
        currentPlaylistName = pl;
        WzAudioManager.get.StartPlaylist(pl, fadeIn: true, FadeIn);
    }
}

/// <summary>Tracks that can be fetched one after the other.</summary>
[Given]
public sealed class SoundTrackCollection
{
    public SoundTrack[] tracks = [];

    public IEnumerable<SoundTrack> Tracks() => tracks;

    /// <summary>The smallest number comes first.</summary>
    public IEnumerable<SoundTrack> TracksByPriority() => tracks.OrderBy(static track => track.priority);

    public sealed class SoundTrack
    {
        public string playlist = "";
        public string name = "";
        public string url = "";
        public int priority;
        public int version;
    }
}
