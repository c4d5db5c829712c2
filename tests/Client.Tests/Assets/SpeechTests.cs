/*
 * Checks spoken lines: TTSManager signs a request, fetches the sound, lowers the music while it
 * plays and tells the caller when to go on. SpeechTests plays the service with a LoopbackWeb and
 * notes in heard, in order, the callbacks of LoadClip and the end of each sound. SpokenGameTests
 * then runs the whole game to its first spoken line and through a reconnect.
 */
namespace Vantorel.Tests;

public sealed class SpeechTests : EngineTest
{
    /// <summary>
    /// Known to both sides: the constructor gives it to the client's configuration, and the service
    /// in the test signs with it as well.
    /// </summary>
    const string Secret = "a1b2c3d4";

    readonly List<string> heard = [];
    readonly TTSManager speech;

    public SpeechTests()
    {
        Services.Start();
        PlayerPrefsManager.DeleteAll();
        (RulesContext.Client.Config.CurrentLocale, RulesContext.Client.Config.Constants.tts_secret) = ("en", Secret);
        speech = TTSManager.get;
        speech.SoundPlayed.Subscribe(() => heard.Add("end"));
    }

    // Forty frames of an MP3 file without a sound in them: a second.
    static byte[] Second()
    {
        const int FrameSize = 417;
        var file = new byte[40 * FrameSize];
        // A decoder looks for the next header where the frame before it ends, so the four bytes
        // come again every 417.
        for (var i = 0; i < file.Length; i += FrameSize)
            (file[i], file[i + 1], file[i + 2], file[i + 3]) = (0xFF, 0xFB, 0x90, 0x64);
        return file;
    }

    [Fact]
    public void A_line_is_spoken_once_for_those_who_sign_it_while_the_music_steps_back()
    {
        using var service = new LoopbackWeb((path, form) =>
        {
            // Forms write a space as a plus, and a real plus is escaped, so the exchange is made
            // before parsing. An ampersand sent unescaped would cut the text short and spoil the
            // signature.
            var fields = WebUtils.parse_query(form.Replace('+', ' '));
            var signature = CryptoUtils.GetMd5FromString(fields["text"] + fields["code"] + fields["profile"] + fields["lang"] + fields["format"] + Secret);
            return fields["sig"] == signature && path == $"/{signature}.mp3" ? Second() : null;
        });
        RulesContext.Client.Config.Constants.tts_route = service.Url;
        var audio = WzAudioManager.get;
        speech.LoadClip("Mind the gap & the oil", "line_1", () => heard.Add("begin"));
        Await(() => heard.Count == 1);
        Frames(7);
        Assert.Equal(-20, audio.musicVolume);
        Assert.Equal(1, audio.GetCurrentlyPlayingSounds);
        Assert.True(TTSManager.SameAsLast("line_1"));
        // With the seven frames before, 1.9 s have passed. The one second of sound is over and the
        // music is back at 0.
        Frames(12);
        Assert.Equal((0f, 0), (audio.musicVolume, audio.GetCurrentlyPlayingSounds));
        Assert.Equal(["begin", "end"], heard);

        // The same line again gives the caller an answer, so the third entry comes, but nothing is
        // played.
        speech.LoadClip("Mind the gap & the oil", "line_1", () => heard.Add("again"));
        Await(() => heard.Count == 3);
        Frames(2);
        Assert.Equal(0, audio.GetCurrentlyPlayingSounds);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_waits_for_a_line_that_does_not_come_goes_on(bool answers)
    {
        // Either an error or bytes that are no sound. Both must call back, leave the music alone
        // and not count as the last line spoken.
        using var service = new LoopbackWeb((_, _) => answers ? "no sound"u8.ToArray() : null);
        RulesContext.Client.Config.Constants.tts_route = service.Url;
        speech.LoadClip("Hello", "line_2", () => heard.Add("begin"));
        Await(() => heard.Count == 1);
        Frames(2);
        Assert.Equal(0, WzAudioManager.get.musicVolume);
        Assert.False(TTSManager.SameAsLast("line_2"));
    }
}

/// <summary>The whole game, on a server for testers.</summary>
public sealed class SpokenGameTests : StartedGameTest
{
    protected override ServerSettings Settle(ServerSettings usual) => usual with { ForTesters = true };

    /// <summary>
    /// Waits for the first line of the Pupil in place of the usual first screen.
    /// </summary>
    protected override void AwaitFirstScreen() => Await(static () => Pupil.Line > 0, 0.02);

    [Fact]
    public void Marigolds_first_words_are_spoken()
    {
        StartGame();
        Await(static () => TTSManager.SameAsLast("tutorial_msg_1") && WzAudioManager.get.musicVolume < 0, 0.02);

        // Nobody misses what was still on its way when the game starts anew.
        var (errors, isOver) = (new LoggedErrors(), false);
        TTSManager.get.LoadClip("Mind the gap", "line_3", () => isOver = true);
        // Follows at once, so line_3 is still on its way. Its callback must come all the same, and
        // no error may be logged.
        Network.Connection.Reconnect();
        Await(() => isOver, 0.02);
        Frames(2);
        errors.AssertNone();
    }
}
