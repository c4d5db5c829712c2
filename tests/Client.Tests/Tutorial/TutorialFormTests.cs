/*
 * Checks the tutorial form: the order and timing of its dialogs, what it does to the pace of the
 * game, and where its arrows and the hand point. The constructor opens the form, Says makes a
 * dialog and Play hands over the steps. The told list receives a dialog's message when that dialog
 * starts and "over" when the last step has ended, so comparing it shows what has been seen so far.
 * Tests let time pass with Frames, Settle or Until before they look.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;
using Setup = Vantorel.TutorialTool.Setup;
using ShadowType = Vantorel.TutorialTool.TutorialStep.ShadowType;
using TutorialStep = Vantorel.TutorialTool.TutorialStep;

namespace Vantorel.Tests;

/// <summary>How Marigold's dialogs follow each other, and whether arrows and her hand find their targets.</summary>
public sealed class TutorialFormTests : FormTest
{
    readonly List<string> told = [];
    readonly UIFormTutorial form;

    public TutorialFormTests() => form = Open<UIFormTutorial>();

    [Fact]
    public void Steps_follow_each_other_although_they_stop_the_game()
    {
        Play(new() { StopTime = true, Delay = 1.5f, BackShadowType = ShadowType.Solid, Dialogs = [Says("one"), Says("two")] },
            new() { Dialogs = [Says("three")] });
        // The game stands still as soon as the step is handed over, so the delay has to run on
        // time that the pace does not touch. Fourteen frames still lie within the 1.5 seconds,
        // twenty-two are past them.
        Assert.Equal(0, Clock.Scale);
        Frames(14);
        Assert.Empty(told);
        Frames(8);
        Assert.Equal(["one"], told);
        Assert.True(form.ShadowIsVisible);

        // A click anywhere will do.
        Click(new Vector2(60, 900));
        Settle();
        Assert.Equal(["one", "two"], told);
        Click(form.DialogsWidget.ContinueButton.Object);
        Settle();
        Assert.Equal(["one", "two", "three"], told);
        // The second step does not stop the time and has no shadow, so both must be gone although
        // the tutorial goes on.
        Assert.Equal((1f, 0f), (Clock.Scale, form.BackShadow.Alpha));

        form.FinishCurrentDialog();
        Settle();
        Assert.Equal("over", told[^1]);
        Assert.Equal(0, form.DialogsWidget.AlphaGroup.Alpha);
    }

    [Fact]
    public void A_dialog_with_a_time_ends_by_itself_and_one_may_hold_back_the_next()
    {
        // One second of delay and two of showing make three: after 28 frames the dialog still
        // stands, after 38 it has ended. The next one then waits until ShowNextDialogAutoExecute
        // is called.
        Play(new TutorialStep { Dialogs = [Says("brief") with { StartDelay = 1, ShowTime = 2, DontAutoExecuteShowNextDialog = true }, Says("next")] });
        Frames(28);
        Assert.True(form.DialogsWidget.Current.Started);
        Frames(10);
        Assert.False(form.DialogsWidget.Current.Initialized);
        Assert.Equal(["brief"], told);
        form.ShowNextDialogAutoExecute();
        Frames(3);
        Assert.Equal(["brief", "next"], told);
    }

    [Fact]
    public void What_is_given_up_before_it_was_seen_never_comes()
    {
        Play(new TutorialStep { StopTime = true, Delay = 1, Dialogs = [Says("never")] });
        // Given up within its delay, the step must also let the game run again, and "over" is not
        // reported.
        form.ResetDialogs();
        Frames(20);
        Assert.Empty(told);
        Assert.Equal((null, 1f), (form.LastTutorialStep, Clock.Scale));

        // Without steps the end is reported within the call itself, before any frame.
        form.StartTutorial([], () => told.Add("nothing to tell"));
        Assert.Equal(["nothing to tell"], told);
    }

    [Fact]
    public void While_a_question_lies_over_it_nothing_goes_on()
    {
        // The second step has no dialogs and adds nothing to told; it is there to be passed on the
        // way to "over".
        Play(new() { Dialogs = [Says("brief") with { ShowTime = 1 }] }, new() { StopTime = true });
        Frames(5);
        var asker = new EmptyTool();
        asker.SetupTool();
        asker.AddMessageBoxTool(static box => box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, "Leave?", "Now?"));
        // Far longer than the one second the dialog is shown, so only the open question can be
        // holding back the end.
        Frames(40);
        Assert.Equal(["brief"], told);
        asker.RemoveChildTool();
        Frames(20);
        Assert.Equal(["brief", "over"], told);
    }

    [Fact]
    public void Her_hands_rest_once_a_line_has_been_read_that_no_voice_speaks()
    {
        // Answers each request with null, so no voice ever comes and the gesture has to end by
        // itself.
        using var service = new LoopbackWeb(static (_, _) => null);
        RulesContext.Client.Config.Constants.tts_route = service.Url;
        TTSManager.Create();
        // Long enough for the service to refuse it meanwhile.
        var line = string.Join(' ', Enumerable.Repeat("lamp", 200));
        Play(new TutorialStep { Dialogs = [Says(line) with { AvatarId = TutorialTool.DefaultAvatarId }] });
        // Very short steps, so that the talking is not skipped over.
        Until(() => Gesture() == "Talk", 0.002);
        Frames(700);
        Assert.NotEqual("Talk", Gesture());

        // Null as long as the renderer has no figure to show.
        string? Gesture() => form.DialogsWidget.Npc3DRenderer.ObjectToRender?.Get<AnimatorViewController>()!.GetCurrentAnimationName();
    }

    /// <summary>Her sheet drops apostrophes, and "tonights" is no word.</summary>
    [Fact]
    public void She_speaks_without_apostrophes() => Assert.DoesNotContain(RulesContext.Client.Config.Locale<JsonMap>("l10n")!,
        static entry => entry.Key.StartsWith("tutorial_msg_") && L10N.GetLocalizedL10NInfo(entry.Key).Contains('\''));

    [Fact]
    public void What_she_says_fits_what_the_player_has_in_his_hands()
    {
        Navigation.Create();
        var step = new TutorialStep { Dialogs = [Says("drag") with { MessageForPad = "stick", MessageForKeys = "arrows" }] };
        // The same step three times, since the wording is chosen anew when a dialog starts: "drag"
        // at first, "arrows" after a key, "stick" after a pad button.
        Play(step, step, step);
        Settle();
        foreach (var taken in (InputEvent[])[InputEvent.Press(Key.Tab), InputEvent.Press(PadButton.Down)])
        {
            // The input has to come before the dialog is finished, or the next one would still be
            // worded for the former device.
            Feed(taken);
            form.FinishCurrentDialog();
            Settle();
        }
        Assert.Equal(["drag", "arrows", "stick"], told);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Her_hand_drags_a_card_only_for_somebody_who_has_a_mouse(bool hasKeys)
    {
        GamepadFocus.get.Active = hasKeys;
        var (hand, card) = (form.HandPointerMarkerWidget, Open<UIFormDeployVorrak>().Card1);
        hand.SetTargets([card]);
        hand.Play(card, form.Object.Position, loop: false, inputParamsRemainsOnLoop: false);
        // The hand is caught as soon as it can be seen. With a mouse it is then still far from the
        // target, because it starts at the card; with keys it stands at the target from the
        // beginning.
        Until(() => hand.AlphaGroup.Alpha > 0);
        Assert.Equal(hasKeys, Vector3.Distance(hand.Object.Position, form.Object.Position) < 10);
    }

    [Fact]
    public void Over_a_battle_her_words_leave_the_place_that_her_hand_shows()
    {
        var middle = new Vector2(Window.Width, Window.Height) / 2;
        var (hand, card) = (form.HandPointerMarkerWidget, Open<UIFormDeployVorrak>().Card1);
        hand.SetTargets([card]);
        hand.Play(card, form.Object.Position, loop: true, inputParamsRemainsOnLoop: true);
        // The trigger behind the words is turned off, as it would catch the pointer in the middle
        // as well and hide whether the panel has moved away.
        var there = Says("there") with { DialogAlignment = UIDialogsWidget.Alignment.Center, DisableBackTrigger = true };
        Play(new TutorialStep { Dialogs = [there, there with { OverField = true }] });
        Settle();
        Assert.True(Pointer.IsOver(middle));
        form.FinishCurrentDialog();
        Settle();
        Assert.False(Pointer.IsOver(middle));
    }

    /// <summary>Hints that only point have no words, and let every click through.</summary>
    [Fact]
    public void Without_words_there_is_no_panel()
    {
        // Says leaves the button without a text too when there are no words, so nothing is left to
        // show on a panel.
        Play(new TutorialStep { Dialogs = [Says("") with { DisableBackTrigger = true }] });
        Frames(5);
        Assert.Equal((false, false), (form.DialogsWidget.Panel.Active, form.DialogsWidget.Trigger.Object.Active));
        Assert.False(Pointer.IsOver(new Vector2(320, 480)));
    }

    [Fact]
    public void An_arrow_stays_on_its_target_in_a_window_of_any_size()
    {
        form.ShowHideSkipTutorialButton(true);
        var target = form.SkipTutorialButton.Object;
        form.MarkersController.ShowMarker(target, CursorMarkerDirection.North, new(0, -20));
        foreach (var (width, height) in ((int, int)[])[(640, 960), (1600, 900), (360, 780)])
        {
            Window.Resize(width, height);
            Frames(3);
            // The way from the middle of the target to the arrow. It has to stay the offset given
            // to ShowMarker, 20 up or down and nothing sideways, whatever the size of the window.
            var way = Arrows.Single().Object.Position - target.ToWorld(new(target.Get<UIRect>()!.Corner + target.Get<UIRect>()!.Size / 2, 0));
            Assert.Equal((0f, -20f), (MathF.Round(way.X, 1), MathF.Round(way.Y, 1)));
        }
        // Not removed instantly, so the arrow is still there right after the call and gone only
        // when things have settled.
        form.RemoveHighlights(instantly: false);
        Assert.Single(Arrows);
        Settle();
        Assert.Empty(Arrows);
    }

    /// <summary>
    /// Searched anew on each read, so the result shows the arrows of that moment.
    /// </summary>
    List<UICursorMarkerWidget> Arrows
    {
        get
        {
            var found = new List<UICursorMarkerWidget>();
            form.Object.GetAllBelow(found);
            return found;
        }
    }

    /// <summary>
    /// The span is copied into a queue of its own, so a test may pass the same step several times.
    /// </summary>
    void Play(params ReadOnlySpan<TutorialStep> steps) =>
        form.StartTutorial(new Queue<TutorialStep>(steps.ToArray()), () => told.Add("over"), dialogStarted: dialog => told.Add(dialog.Message!));

    static Setup Says(string words) => new() { Message = words, ContinueButtonText = words == "" ? "" : "Go on", DialogAnchoredPosition = new(0, 30) };
}
