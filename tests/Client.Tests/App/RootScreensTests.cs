/*
 * Puts up the screens that lie over the whole game through App.get and reads back what the scene
 * then holds. The calls only take full effect in the frames that follow, so the tests run Settle
 * or Frames before they look. A form is looked up by its type, and null means that it is gone. The
 * default frame lasts a tenth of a second, which the timing tests count on.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>What lies over all screens: the loading screen, the waiting screen, and what the server has to say.</summary>
public sealed class RootScreensTests : FormTest
{
    /// <summary>
    /// Looked up afresh at each use, so it tells what is shown now and not what was there before a
    /// click.
    /// </summary>
    static UIFormPopup? Popup => Shown<UIFormPopup>();

    [Fact]
    public void The_loading_bar_never_runs_backwards_and_stands_while_it_is_paused()
    {
        App.get.ShowFormPreloader();
        App.get.SetPreloaderState(PreloaderState.DownloadingAssets);
        // Setting this state after DownloadingAssets must leave the higher figure standing.
        App.get.SetPreloaderState(PreloaderState.UpdatingConfig);
        Settle();
        var caption = Shown<UIFormPreloader>()!.loadingText;
        Assert.Equal("90%", caption.text);

        App.get.HidePreloader();
        // Reported while the preloader is hidden: the caption keeps its 90%, and showing the
        // preloader again is enough to bring the 100%.
        App.get.SetProgressDone();
        Settle();
        Assert.Equal("90%", caption.text);
        App.get.ShowPreloader();
        Settle();
        Assert.Equal("100%", caption.text);
    }

    [Fact]
    public void Times_count_again_ten_seconds_after_the_last_waiting_screen()
    {
        App.get.ShowFormPreloader();
        App.get.DisableBlurScreen();
        // Eleven seconds pass with the preloader still up, so the ten seconds cannot be counted
        // from its appearance.
        Frames(11, 1);
        Assert.False(App.IsBlurScreenOrPreloaderNotActive);
        App.get.DisablePreloaderAndBlur();
        // 99 frames make 9.9 seconds: the form is gone, yet the flag stays false. Two more frames
        // pass the ten seconds.
        Frames(99);
        Assert.Equal((null, false), (Shown<UIFormPreloader>(), App.IsBlurScreenOrPreloaderNotActive));
        Frames(2);
        Assert.True(App.IsBlurScreenOrPreloaderNotActive);
    }

    [Fact]
    public void No_waiting_screen_comes_while_the_world_is_being_fetched_already()
    {
        // Switched on beforehand, so that the last assertion also catches a refused waiting screen
        // that mutes the sounds.
        GuiSoundController.PlayGuiSounds = true;
        App.get.SetBlurScreen("One moment", disableCurrentView: false, showButton: false);
        Settle();
        Assert.Null(Shown<UIFormBlurScreen>());
        Assert.True(GuiSoundController.PlayGuiSounds);
    }

    [Fact]
    public void Popups_lie_over_each_other_and_go_together()
    {
        App.get.ShowPopups(Json.Parse<PopupParameters[]>("""
            [{"title": "ds_yes", "description": "First"},
             {"title": "ds_yes", "description": "{0} of {1}", "description_params": ["2", "2"], "buttons": [{"text": "ds_no"}, {"text": "unseen"}]}]
            """)!);
        Settle();
        List<UIFormPopup> both = [];
        // The list follows the order in which the popups were given, so both[1] is the later one,
        // and that is the one UpdatePopupMsg changes.
        UIFormManager.Instance.GetTopCanvas().Object.GetAllBelow(both);
        Assert.Equal([("Yes", "First"), ("Yes", "2 of 2")], both.Select(one => (one.TitleTextSprite.UnformattedText, one.MessageTextSprite.text)));
        App.get.UpdatePopupMsg("Changed");
        Assert.Equal("Changed", both[1].MessageTextSprite.text);

        // One click on the later popup closes the earlier one too.
        Click(both[1].ButtonBottom.Object);
        Settle();
        Assert.Null(Popup);
    }

    [Theory]
    [InlineData(null, 3, 0, 3)]
    [InlineData("warning", 0, 25, 5)]
    [InlineData("warning", 2, 25, 2)]
    public void A_popup_presses_its_own_button_when_its_time_is_up(string? type, int pressesIn, int countdown, int lasts)
    {
        // Shown so that its disappearance proves the button was really pressed: the button carries
        // disable_blurscreen, which a popup that merely closed would not carry out.
        App.get.ShowFormPreloader();
        App.get.ShowPopups([new()
        {
            popup_type = type,
            auto_handler_in = pressesIn,
            warning_param = new() { total_time = countdown, current_time = 20 },
            buttons = [new() { disable_blurscreen = true }],
        }]);
        // With lasts = 3 the popup must still stand after 28 frames, or 2.8 seconds, and be gone
        // after 40. A warning without a time of its own takes what is left of its countdown, 25 -
        // 20 = 5; with both given, auto_handler_in wins.
        Frames(lasts * 10 - 2);
        Assert.NotNull(Popup);
        Frames(12);
        Assert.Equal((null, null), (Popup, Shown<UIFormPreloader>()));
    }

    [Fact]
    public void The_back_key_cannot_get_around_a_restart()
    {
        App.get.ShowRestartAppForm("message", "title", "button", noButton: false);
        Settle();
        var heard = false;
        App.get.AndroidBackButtonPressed.Subscribe(() => heard = true);
        Feed(InputEvent.Press(Key.Escape), InputEvent.Release(Key.Escape));
        Assert.False(heard || Popup!.CloseButtonLayout.Active);
    }

    [Fact]
    public void Errors_that_only_inform_are_read_one_after_the_other()
    {
        // The ignored error is skipped, so two are read. The first offers Next because another
        // follows; the unknown code falls back to the general message and, being last, offers Ok.
        App.get.ShowHouston([new() { notify_only = true, message_code = "ds_yes" }, new() { notify_only = true, ignore = true },
            new() { notify_only = true, message_code = "unknown" }]);
        Settle();
        var form = Shown<UIFormHouston>()!;
        foreach (var expected in new[] { ("Yes", GlobalConstants.DialogStrings.Next),
            (GlobalConstants.FormProblemReportRefreshConstants.Message, GlobalConstants.DialogStrings.Ok) })
        {
            Assert.Equal(expected, (form.MessageTextSprite.text, form.RefreshButton.TargetText!.UnformattedText));
            Click(form.RefreshButton.Object);
            Settle();
        }
        Assert.Null(Shown<UIFormHouston>());
    }

    [Fact]
    public void A_notice_waits_for_the_texts()
    {
        RulesContext.Client.Config.LocaleLoaded = false;
        App.get.SmartfoxInGameNoticeHandle(priority: 77, "ds_yes");
        Settle();
        Assert.Null(Scene.First<UITextMessage>());
        // The notice was held back, not dropped: it appears without a second call.
        RulesContext.Client.Config.LocaleLoaded = true;
        Settle();
        Assert.Equal("Yes", Scene.First<UITextMessage>()!.MessageText.text);
    }
}
