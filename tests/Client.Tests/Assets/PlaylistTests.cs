/*
 * Checks the order, fading and late start of a WzPlaylist, and then the game's own playlists
 * through WzAudioManager. The constructor puts a SoundPlayer and the playlist on one object, and
 * Volume reads that player. Silent clips of known length and frames of about 0.1 s let each test
 * work out which track is heard and where it stands.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class PlaylistTests : EngineTest
{
    readonly WzPlaylist list;

    public PlaylistTests()
    {
        Services.Start();
        var place = new SceneObject("music");
        place.Add<SoundPlayer>();
        list = place.Add<WzPlaylist>();
    }

    [Theory]
    [InlineData(false, "A A B -")]
    [InlineData(true, "A A B A A B")]
    public void Tracks_repeat_and_follow_each_other(bool loop, string order)
    {
        list.loop = loop;
        list.AddTrack(Clip("A", 1), numberOfPlays: 2);
        list.AddTrack(Clip("B", 1));
        list.Play(false, 0);
        // Each name stands for one second and is checked in its middle, away from the change of
        // track. A plays twice, B once, and "-" means that no track is left.
        foreach (var name in order.Split(' '))
        {
            Frames(5);
            Assert.Equal(name, list.CurrentTrack?.clip.Name ?? "-");
            Frames(5);
        }
    }

    [Fact]
    public void Only_the_track_that_plays_takes_room()
    {
        list.AddTrack(Clip("A", 1));
        list.AddTrack(Clip("B", 1));
        list.Play(false, 0);
        // After 1.5 s A is over and B is playing, so A must have been unloaded.
        Frames(15);
        Assert.Equal([false, true], list.Tracks.Select(track => track.clip.IsLoaded));
    }

    [Fact]
    public void A_single_track_goes_round_without_a_seam()
    {
        (list.loop, list.fadeBetweenTracks) = (true, false);
        list.AddTrack(Clip("A", 1));
        list.Play(false, 0);
        // 2.5 s are two full rounds of the clip and half of a third. A gap at each turn would push
        // the position below the range.
        Frames(25);
        Assert.True(list.isPlaying);
        Assert.InRange(list.PlaybackPosition, 0.3f, 0.6f);
    }

    /// <summary>
    /// 75 s are one clip of 40 and 35 over. That leaves 5 s of the clip: enough for a fade of 1,
    /// but not for one of 6, so the second case begins at 0.
    /// </summary>
    [Theory]
    [InlineData(75, 1, 35)]
    [InlineData(75, 6, 0)]
    public void Who_comes_late_hears_the_music_where_it_would_be_by_now(float late, float fade, float position)
    {
        list.AddTrack(Clip("A", 40));
        list.AddTrack(Clip("B", 40));
        list.Play(true, fade, late);
        Frames(1);
        Assert.InRange(list.PlaybackPosition, position, position + 0.2f);
        // Six seconds on, 35 has passed the end of A and B is heard, while a start at 0 is still
        // within A.
        Frames(60);
        Assert.Equal(position > 0 ? "B" : "A", list.CurrentTrack!.clip.Name);
    }

    [Fact]
    public void Music_that_is_called_back_while_it_fades_goes_on()
    {
        list.AddTrack(Clip("A", 40));
        list.Play(false, 0);
        Frames(50);
        list.Stop(true, 3);
        // One of the three seconds of fading is gone, which leaves the volume near 0.67.
        Frames(10);
        var volume = Volume;
        Assert.InRange(volume, 0.5f, 0.8f);
        list.Play(true, 1);
        Frames(1);
        // The new fade begins at the volume reached, and the position near 6.1 s shows that the
        // track was not started again.
        Assert.InRange(Volume, volume - 0.01f, 1);
        Assert.InRange(list.PlaybackPosition, 5.5f, 6.5f);
        Frames(40);
        Assert.Equal((true, 1f), (list.isPlaying, Volume));
        list.Stop(true, 1);
        Frames(12);
        Assert.Equal((false, null), (list.isPlaying, list.CurrentTrack));
    }

    [Fact]
    public void Every_playlist_of_the_game_plays_and_layers_join_the_battle()
    {
        PlayerPrefsManager.DeleteAll();
        var audio = WzAudioManager.get;
        audio.StartPlaylist("builder", true, 0.5f);
        audio.Crossfade("builder", "battle", 0.5f);
        // The layer is switched on before the battle music is heard and must then run in step with
        // it, within a millisecond.
        audio.SetMusicLayer("battle", "battle_double", true);
        var (battle, snare) = (Playlist("battle"), Playlist("battle").Object.Child("battle_double")!.Get<SoundPlayer>()!);
        Await(() => battle.isPlaying);
        Frames(30);
        Assert.Equal((false, true, 1f), (Playlist("builder").isPlaying, battle.isPlaying, snare.Volume));
        Assert.Equal(battle.PlaybackPosition, snare.Time, 0.001f);
        // Fading a playlist into itself leaves it silent, and its layer with it, once the 0.5 s
        // are over.
        audio.Crossfade("battle", "battle", 0.5f);
        Frames(8);
        Assert.Equal((false, false), (battle.isPlaying, snare.IsPlaying));

        WzPlaylist Playlist(string name) => audio.Object.Child(name)!.Get<WzPlaylist>()!;
    }

    float Volume => list.Object.Get<SoundPlayer>()!.Volume;

    /// <summary>
    /// One second is 44100 samples, all zero.
    /// </summary>
    static AudioClip Clip(string name, float seconds) => new(name, new float[(int)(seconds * 44100)]);
}
