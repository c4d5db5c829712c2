/*
 * Checks WzAudioManager and what is built on it: limits on repeated sounds, players returning
 * after use, volumes and fades, the player's switches, interface sounds and haptic knocks. The
 * constructor wipes the saved preferences and registers "ping", a silent clip of one second, so
 * lengths are known. Tests then play, let frames pass and read GetCurrentlyPlayingSounds or a
 * mixer level. Because a sound cannot begin again within a tenth of a second, tests that play the
 * same one twice must let time pass in between.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class AudioManagerTests : EngineTest
{
    readonly WzAudioManager audio;

    public AudioManagerTests()
    {
        Services.Start();
        PlayerPrefsManager.DeleteAll();
        audio = WzAudioManager.get;
        Sound("ping", 1);
    }

    [Fact]
    public void A_sound_begins_once_in_a_tenth_of_a_second_wherever_it_comes_from()
    {
        Assert.NotNull(audio.PlaySoundManually2D("ping"));
        Assert.Null(audio.PlaySoundAtPointManually("ping", Vector3.One));
        Frames(1, 0.08);
        Assert.Null(audio.PlaySoundManually2D("ping"));
        // Now 0.14 seconds have passed since the sound began, but only 0.06 since the refused
        // attempt. So a refusal must not start the tenth of a second afresh.
        Frames(2, 0.03);
        Assert.NotNull(audio.PlaySoundManually2D("ping"));
    }

    [Fact]
    public void A_sound_that_nobody_owns_any_more_ends_with_its_clip()
    {
        var source = audio.PlaySoundManually2D("ping")!;
        // At this pitch the clip of one second is over after about 0.67 seconds, so the end has to
        // follow the real playing time. The pitch must be back at 1 afterwards, or the next user
        // of the player would inherit it.
        source.audioSource.Pitch = 1.5f;
        AutoDisableManualSoundHelper.Registry(source);
        Frames(8);
        Assert.Equal(1, audio.GetCurrentlyPlayingSounds);
        Frames(4);
        Assert.Equal((0, 1f), (audio.GetCurrentlyPlayingSounds, source.audioSource.Pitch));
    }

    [Fact]
    public void What_is_switched_on_is_heard_unless_it_goes_off_within_the_frame()
    {
        var bell = new SceneObject("bell") { Active = false };
        bell.Add<WzAudioPlayOnEnable>().SoundName = "ping";
        (bell.Active, bell.Active) = (true, false);
        // Both switches happened before this frame, so playing must wait for the frame and look
        // again whether the object is still on.
        Frames(1);
        Assert.Equal(0, audio.GetCurrentlyPlayingSounds);
        bell.Active = true;
        Frames(1);
        Assert.Equal(1, audio.GetCurrentlyPlayingSounds);
    }

    [Theory]
    [InlineData(TapticLevel.Full, new[] { 4, 3, 6 })]
    [InlineData(TapticLevel.Minimal, new[] { 4, 4 })]
    [InlineData(TapticLevel.None, new[] { 4, 4 })]
    public void A_card_is_felt_as_strongly_as_the_player_wants(TapticLevel level, int[] knocks)
    {
        var felt = new List<int>();
        var stop = AndroidHapticFeedbackManager.Performed.Subscribe(felt.Add);
        TapticManager.SetTapticLevel(level);
        TapticManager.OnCardDrag();
        TapticManager.OnCardActived();
        TapticManager.OnCardDeployed();
        stop();
        // The level outlives the test, so it is put back to Full for whoever comes next.
        TapticManager.SetTapticLevel(TapticLevel.Full);
        Assert.Equal(knocks, felt);
    }

    [Theory]
    [InlineData("over")]
    [InlineData("stopped")]
    [InlineData("carrier switched off")]
    [InlineData("carrier destroyed")]
    public void A_player_comes_back_however_its_sound_ends(string end)
    {
        var carrier = new SceneObject("unit");
        // With a single player allowed, GetAudioGroup returns null while it is busy. That makes
        // null or not null the sign of whether the player has come back.
        audio.GetAudioGroup("ping")!.instancesMaxCount = 1;
        audio.PlaySound("ping", carrier);
        Frames(2);
        Assert.Equal((1, null), (audio.GetCurrentlyPlayingSounds, audio.GetAudioGroup("ping")));
        switch (end)
        {
            // Ten frames outlast the clip of one second. The other cases end it early, while it
            // would still be sounding.
            case "over": Frames(10); break;
            case "stopped": audio.StopSound("ping", carrier); break;
            case "carrier switched off": carrier.Active = false; break;
            case "carrier destroyed": carrier.Destroy(); break;
        }
        Frames(2);
        Assert.Equal(0, audio.GetCurrentlyPlayingSounds);
        Assert.NotNull(audio.GetAudioGroup("ping"));
    }

    [Fact]
    public void A_manual_player_stays_with_its_owner()
    {
        var source = audio.PlaySoundManually2D("ping")!;
        Frames(15);
        // The clip is over, yet the player still counts as taken, because only its owner may give
        // it back.
        Assert.Equal((false, 1), (source.IsPlaying, audio.GetCurrentlyPlayingSounds));
        source.Release();
        // A second release must change nothing. If it counted again, the number would fall below
        // zero.
        source.Release();
        Assert.Equal(0, audio.GetCurrentlyPlayingSounds);
    }

    [Fact]
    public void One_switch_silences_everything_and_brings_it_back_as_loud_as_it_was()
    {
        // A volume other than the usual 0 shows that the switch remembers the old level and does
        // not just reset it.
        audio.musicVolume = -12;
        Assert.True(WebSoundController.SoundOn);
        WebSoundController.SoundOn = false;
        Assert.Equal((false, Mixer.Silence), (WebSoundController.SoundOn, audio.soundsVolume));
        WebSoundController.SoundOn = true;
        Assert.Equal((true, -12), (WebSoundController.SoundOn, audio.musicVolume));
    }

    [Fact]
    public void Variations_come_in_turn_and_new_ones_after_the_next_look()
    {
        // So the content says of what counts.
        Assert.False(audio.GetAudioGroup("gui_coins_score")!.random);
        var group = Sound("turn", 0.1f, 0.2f, 0.3f);
        group.random = false;
        // The clips are named by their length, so the names show the order, and the fourth call
        // starts again with the first clip.
        Assert.Equal(["0.1", "0.2", "0.3", "0.1"], Enumerable.Range(0, 4).Select(_ => group.Clip()!.Name));
        group.CreateVariation(Clip(0.4f));
        // An index past the end gives the last clip; going round would give 0.1, as 9 leaves no
        // remainder by 3. The clip just added is not counted until Prewarm has looked again.
        Assert.Equal("0.3", group.Clip(9)!.Name);
        group.Prewarm();
        Assert.Equal("0.4", group.Clip(9)!.Name);
        Assert.True(group.FindClip("0.2", out _, out var index) && index == 1);
    }

    [Fact]
    public void A_sound_is_loaded_when_it_is_first_played_whoever_asked_for_it_before()
    {
        Assert.False(audio.SoundLoaded("Porter_attack"));
        // A player is handed out although the clip is not there yet, so it stays silent. This
        // first call is what sets the loading going.
        Assert.False(audio.PlaySoundManually2D("Porter_attack")!.IsPlaying);
        Await(() => audio.SoundLoaded("Porter_attack"));
        // Keeps the second call clear of the tenth of a second in which the same sound is refused.
        Frames(2);
        Assert.True(audio.PlaySoundManually2D("Porter_attack")!.IsPlaying);
    }

    [Fact]
    public void The_players_switches_hold_and_end_what_is_heard()
    {
        audio.PlaySound2D("ping");
        audio.SetSoundsOnOff(false);
        Assert.Equal((0, -80f, false), (audio.GetCurrentlyPlayingSounds, audio.soundsVolume, audio.IsSoundOn()));
        // Long enough for the limit on repeats to pass, so the null that follows can only come
        // from the switch.
        Frames(3);
        Assert.Null(audio.PlaySoundManually2D("ping"));
        audio.SetMusicOnOff(false);
        // Applying the saved settings must not bring back sounds that were switched off.
        audio.ApplayPlayerSettings();
        Assert.Equal((-80f, -80f), (audio.soundsVolume, audio.musicVolume));
        audio.SetSoundsOnOff(true);
        Assert.Equal(0, audio.soundsVolume);
    }

    [Fact]
    public void Battle_sounds_return_however_often_they_were_faded_out()
    {
        Mixer.Set("ArenaSoundsVolume", -3);
        for (var i = 0; i < 2; i++)
        {
            audio.FadeOutArenaSounds();
            // The second fade starts while the first is under way or done. It must not take the
            // lowered level for the one to restore, or the -3 would be lost.
            audio.FadeOutArenaSounds();
            Frames(15);
            Assert.Equal((-80, -80), (Level("ArenaSoundsVolume"), Level("HiPrioritySoundsVolume")));
        }
        audio.RestoreArenaSoundsVolume();
        Assert.Equal((-3, 0), (Level("ArenaSoundsVolume"), Level("HiPrioritySoundsVolume")));
    }

    [Fact]
    public void A_fade_goes_on_from_where_the_last_one_was()
    {
        audio.TTSFadeOutMusic();
        Frames(2);
        Assert.InRange(audio.musicVolume, -12, -4);
        audio.TTSFadeInMusic();
        Frames(1);
        // The fade in begins at the level just reached. A jump to the full volume of 0 would fall
        // outside this range.
        Assert.InRange(audio.musicVolume, -12, -2);
        Frames(6);
        Assert.Equal(0, audio.musicVolume);
        // A fade that takes no time must set its level at once, without a frame.
        audio.CockpitSoundsFadeOut(0, -20);
        Assert.Equal(-20, Level("CockpitSoundsVolume"));
    }

    [Fact]
    public void The_interface_is_heard_unless_it_is_silenced()
    {
        var form = new SceneObject("form").Add<Form>();
        GuiSoundController.PlayGuiSounds = false;
        Assert.Equal(0, Playing(form.FormOpened));
        Assert.Equal(0, Playing(() => GuiSoundController.PlaySound(SoundTags.Icon)));
        // PlaySoundByTag does not heed PlayGuiSounds, whereas PlaySound and the forms do.
        Assert.Equal(1, Playing(() => GuiSoundController.PlaySoundByTag(SoundTags.Icon)));
        GuiSoundController.PlayGuiSounds = true;
        // The sounds are on again, but this form has not been given a sound yet, so opening it
        // stays silent.
        Assert.Equal(0, Playing(form.FormOpened));
        form.Sound = SoundTags.Form;
        Assert.Equal(1, Playing(form.FormOpened));
        Assert.Equal(1, Playing(form.FormClosed));
        Assert.Equal(1, Playing(() => GuiSoundController.PlaySound(SoundTags.Switcher)));
        Assert.Equal(0, Playing(() => GuiSoundController.PlaySound(SoundTags.Form)));
    }

    sealed class Form : UIForm;

    /// <summary>
    /// Returns how many sounds an action starts. It first stops the rest, lets the limit on repeats
    /// pass and waits until the clips are loaded, since an unloaded one would not play at its first
    /// call. The count is read at once, before any of them can end.
    /// </summary>
    int Playing(Action act)
    {
        audio.StopAllSounds();
        Frames(2);
        foreach (var name in new[] { "button_click", "switcher", "open_window", "close_window" })
            Await(() => audio.SoundLoaded(name));
        act();
        return audio.GetCurrentlyPlayingSounds;
    }

    /// <summary>
    /// An unknown name gives NaN, which equals no expected level, so a misspelt name fails the
    /// test.
    /// </summary>
    static float Level(string name) => Mixer.Get(name, out var level) ? level : float.NaN;

    /// <summary>
    /// The invariant format keeps the name "0.1" on machines that write a decimal comma. At 44100
    /// samples a second, 0.1 seconds make 4410 samples, all of them zero and so silent.
    /// </summary>
    static AudioClip Clip(float seconds) => new(FormattableString.Invariant($"{seconds}"), new float[(int)(seconds * 44100)]);

    WzAudioGroup Sound(string name, params float[] seconds)
    {
        var group = audio.GetAudioGroup(name, createIfNotExists: true)!;
        foreach (var one in seconds)
            group.CreateVariation(Clip(one));
        return group;
    }
}
