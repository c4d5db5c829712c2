/*
 * Checks sound players, mixer levels and clips by listening to the mix itself. Hear runs one frame
 * of a given length and then takes as many samples from Mixer.Read as that time holds, so no sound
 * device is needed; one test opens one to see that it takes samples too. Samples are floats with
 * left and right in turn. Mixer state outlives a test, so Dispose closes the mixer before it
 * resets the main loop.
 */
using System.Numerics;
using SDL;

namespace Vantorel.Engine.Tests;

/// <summary>Players, levels and what comes out of the mix.</summary>
[Collection("engine")]
public sealed class SoundTests : IDisposable
{
    const int Rate = 44100;
    const float Frame = 1 / 60f;

    public void Dispose()
    {
        Mixer.Close();
        MainLoop.Reset();
    }

    [Fact]
    public void Thirty_players_neither_clip_nor_click()
    {
        // Pitches run from 60 to 205 Hz. Thirty tones of 0.9 could add up to 27, so the mix has to
        // hold them below 1 itself.
        var players = Enumerable.Range(0, 30).Select(i => Player(Sine(60 + 5 * i, 2))).ToArray();
        var (loudest, steepest, before) = (0f, 0f, 0f);
        for (var frame = 0; frame < 180; frame++)
        {
            // 7 shares no divisor with 30, so thirty frames go round the players. As 6 divides 30,
            // a kind of change comes back to the same five: Play meets 0, 12, 24, 6 and 18. The
            // others start to sound at frame 20.
            var player = players[frame * 7 % 30];
            switch (frame % 6)
            {
                case 0: player.Play(); break;
                case 1: player.Volume = frame % 4 / 3f; break;
                case 2: player.Time = 0.777f; break;
                case 3 when frame > 90: player.Stop(); break;
                case 4: Mixer.Set("SoundsVolume", frame % 12 == 4 ? -20 : 0); break;
            }
            if (frame == 20)
                foreach (var one in players)
                    one.Play();
            foreach (var sample in Hear(Frame))
            {
                (loudest, steepest) = (MathF.Max(loudest, MathF.Abs(sample)), MathF.Max(steepest, MathF.Abs(sample - before)));
                // Kept from one frame to the next, so a jump at the seam between two reads counts
                // as well.
                before = sample;
            }
        }
        Assert.InRange(loudest, 0.9f, 1);
        // A pure tone of the highest pitch here moves by 0.03 from one sample to the next.
        Assert.InRange(steepest, 0.001f, 0.09f);
    }

    [Fact]
    public void Players_go_on_in_real_time_without_a_device()
    {
        // Game time stands still, and the sounds must go on all the same.
        Clock.Scale = 0;
        var (once, loop) = (Player(Sine(100, 0.5f)), Player(Sine(100, 0.5f)));
        loop.Loop = true;
        loop.Pitch = 2;
        once.Play();
        loop.Play();
        Hear(0.1f);
        Hear(0.4f);
        // The frame in which they start does not count, so 0.4 s have passed. At double pitch the
        // loop has played 0.8 s, which is 0.3 s into its second round of 0.5 s.
        Assert.Equal((0.4f, 0.3f), (once.Time, MathF.Round(loop.Time, 4)));
        Hear(0.2f);
        Assert.Equal((false, true), (once.IsPlaying, loop.IsPlaying));
    }

    [Fact]
    public void What_is_played_goes_on_when_its_clip_is_unloaded()
    {
        var hum = Player(Sine(100, 0.5f));
        hum.Loop = true;
        hum.Play();
        Hear(0.1f);
        hum.Clip!.Unload();
        // Goes past the end of the 0.5 s clip, so the loop has to begin again with samples that
        // its clip no longer holds.
        Hear(0.6f);
        Assert.Contains(Hear(0.1f), sample => MathF.Abs(sample) > 0.01f);
    }

    [Fact]
    public void Music_is_heard_to_its_end_and_again_though_only_parts_of_it_are_in_memory()
    {
        // Every second of the music has a level of its own, from 1000 up to 31000, which still
        // fits into a short. What is heard so tells which second is playing.
        const int Seconds = 31, Step = 1000;
        var stairs = new short[Seconds * Rate * 2];
        for (var i = 0; i < stairs.Length; i++)
            stairs[i] = (short)((i / (Rate * 2) + 1) * Step);
        // The short sound in front makes the wanted one start in the middle of the file; it is
        // read by its index, 1.
        var file = SoundFile.Write(2, [new short[50], stairs]);
        var music = new AudioClip("music", 2, Seconds, () => SoundFile.Read(() => new MemoryStream(file), 1));
        Assert.Equal(stairs, music.AllSamples);
        var player = Player(music);
        player.Loop = true;
        player.Play();
        var steps = new List<int>();
        for (var looks = 0; steps.Count <= Seconds && looks < 10_000; looks++)
        {
            // The last sample times 32767 / 1000 gives the second, so 3000 becomes 3. It counts if
            // the value 1000 samples earlier is the same, which leaves out the edge between two
            // levels, and if it differs from the last step noted.
            var heard = Hear(0.05f);
            // Whoever is quicker than the disk waits for the next part.
            if (heard[^1] == 0)
                Thread.Sleep(1);
            else if (heard[^1] == heard[^1000] && (int)MathF.Round(heard[^1] * short.MaxValue / Step) is var step && (steps.Count == 0 || steps[^1] != step))
                steps.Add(step);
        }
        // The 1 at the end shows that the loop came round to the beginning.
        Assert.Equal([.. Enumerable.Range(1, Seconds), 1], steps);
    }

    [Fact]
    public void The_end_of_a_clip_is_heard_though_its_player_is_free_again()
    {
        var player = Player(Sine(100, 0.1f));
        player.Play();
        MainLoop.Frame(Frame);
        // Time passes here without a read, so the player is done while the mix has yet to hand out
        // its samples.
        MainLoop.Frame(0.2);
        Assert.False(player.IsPlaying);
        // Skips 4410 of 8820 floats, which is 0.05 s in stereo, so the second half of the clip
        // must be there.
        Assert.Contains(Read(0.1f).Skip(Rate / 10), s => MathF.Abs(s) > 0.5f);
    }

    [Theory]
    [InlineData("dummy")]
    [InlineData("not there yet")]
    public void The_system_takes_the_samples_from_the_mix(string atTheStart)
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, atTheStart);
        Mixer.Open();
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "dummy");
        // With no driver of the first name, Open finds no device. These three seconds give the
        // mixer the chance to try again with the hint changed above.
        MainLoop.Frame(3);
        var player = Player(new AudioClip("late", [.. new float[Rate / 4], .. Enumerable.Repeat(0.9f, Rate / 4)]));
        player.Loop = true;
        player.Play();
        MainLoop.Frame(Frame);
        // Each look takes a single sample: only the device can bring the silent beginning to its end.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Thread.Sleep(10);
            // 1.5 is cut to one sample for each side; 1 / Rate could be rounded down to none.
            return Loudest(Read(1.5f / Rate)) > 0.5f;
        }, 10_000));
    }

    [Fact]
    public void A_sound_that_cannot_be_read_is_told_of_and_all_others_are_heard()
    {
        var told = "";
        void Listen(LogKind kind, string text) => told += text;
        var torn = new AudioClip("torn", 1, 2, static () => throw new InvalidDataException("half a file"));
        Player(torn).Play();
        Player(Sine(100, 2)).Play();
        // A clip counts as loaded even when reading it has failed. Listening starts after that, so
        // the message has to come out in the frames below.
        Assert.True(SpinWait.SpinUntil(() => torn.IsLoaded, 10_000));
        Device.Log += Listen;
        for (var i = 0; i < 5; i++)
            Hear(Frame);
        Device.Log -= Listen;
        Assert.StartsWith("the sound \"torn\": System.IO.InvalidDataException: half a file", told);
        Assert.InRange(Loudest(Hear(0.1f)), 0.85f, 0.95f);
    }

    [Fact]
    public void Levels_turn_down_everything_below_them()
    {
        var player = Player(Sine(100, 2));
        player.Group = Mixer.Group("ArenaSounds");
        player.Play();
        Assert.InRange(Loudest(Hear(0.1f)), 0.85f, 0.95f);
        Mixer.Set("SoundsVolume", -6);
        Mixer.Set("ArenaSoundsVolume", -14);
        Hear(Frame);
        // Levels add up along the groups: -6 and -14 make -20 dB, a tenth, and 0.9 becomes 0.09.
        // The frame before is thrown away, because the change may still be gliding in it.
        Assert.InRange(Loudest(Hear(0.1f)), 0.08f, 0.1f);
        Mixer.Set("SoundsVolume", -80);
        Hear(Frame);
        Assert.Equal(0, Loudest(Hear(0.1f)));
        // Gives the group's own level, without what the groups above take away.
        Assert.True(Mixer.Get("ArenaSoundsVolume", out var level) && level == -14);
        Assert.False(Mixer.Get("ArenaVolume", out _));
    }

    [Fact]
    public void A_sound_in_the_world_is_heard_from_its_side_and_fades_with_distance()
    {
        Mixer.Listener = new SceneObject("ears");
        var player = Player(Sine(100, 2));
        player.SpatialBlend = 1;
        player.Object.Position = new Vector3(20, 0, 0);
        player.Play();
        var heard = Hear(0.1f);
        // Even places are the left ear and odd ones the right. The sound stands at +x, so the
        // right must be at least twice as loud.
        var (left, right) = (Loudest(heard.Where((_, i) => i % 2 == 0)), Loudest(heard.Where((_, i) => i % 2 == 1)));
        Assert.InRange(right, 0.3f, 0.8f);
        Assert.InRange(left, 0.05f, right / 2);
        player.Object.Position = new Vector3(200, 0, 0);
        Hear(Frame);
        Assert.Equal(0, Loudest(Hear(0.1f)));
    }

    [Fact]
    public void Every_sound_of_the_game_can_be_heard_and_begins_and_ends_without_a_click()
    {
        // Clips are checked in parallel, and sorting keeps the list of faults in the same order
        // from run to run.
        var faults = SoundBook.Entries.SelectMany(e => e.Takes).AsParallel().SelectMany(Faults).Order().ToArray();
        Assert.True(faults.Length == 0, string.Join("\n", faults));

        static IEnumerable<string> Faults(AudioClip clip)
        {
            var sound = clip.AllSamples.Select(s => s / (float)short.MaxValue).ToArray();
            var channels = clip.Channels;
            var steepest = 0f;
            // Compares samples of the same channel, which lie that many places apart.
            for (var i = channels; i < sound.Length; i++)
                steepest = MathF.Max(steepest, MathF.Abs(sound[i] - sound[i - channels]));
            if (Loudest(sound) is < 0.02f or >= 1)
                yield return $"{clip.Name}: its loudest moment is {Loudest(sound)}";
            // A loop may jump from its last sample to its first by no more than its own steepest
            // step. Other sounds have to start and end close to zero, where a cut cannot be heard.
            if (SoundBook.Find(clip.Name)?.Loop == true
                ? MathF.Abs(sound[0] - sound[^channels]) > steepest
                : MathF.Abs(sound[0]) > 0.02f || MathF.Abs(sound[^1]) > 0.001f)
                yield return $"{clip.Name}: it begins with {sound[0]} and ends with {sound[^1]}";
        }
    }

    static AudioClip Sine(float frequency, float seconds) =>
        new("sine", [.. Enumerable.Range(0, (int)(seconds * Rate)).Select(i => 0.9f * MathF.Sin(i * frequency * MathF.Tau / Rate))]);

    static SoundPlayer Player(AudioClip clip)
    {
        var player = new SceneObject("player").Add<SoundPlayer>();
        player.Clip = clip;
        player.Group = Mixer.Group("Sounds");
        return player;
    }

    /// <summary>One frame, and what is heard in it.</summary>
    static float[] Hear(float seconds)
    {
        MainLoop.Frame(seconds);
        return Read(seconds);
    }

    static float[] Read(float seconds)
    {
        // Two floats for each moment: 0.1 s gives 4410 * 2 = 8820.
        var samples = new float[(int)(seconds * Rate) * 2];
        Mixer.Read(samples);
        return samples;
    }

    static float Loudest(IEnumerable<float> samples) => samples.Max(MathF.Abs);
}
