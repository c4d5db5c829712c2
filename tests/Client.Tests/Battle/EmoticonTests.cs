/*
 * Drives the emoticon form of a training battle through a whole life in one test, so each block
 * starts from what the last one left: the count of ended emoticons, the mute switch and the popup.
 * A tool of its own that asks for this form is set up once the battle has started. Calls and
 * clicks then go to the form, and the children of its holders, the callbacks and the button tell
 * the outcome.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>What players show each other over their towers.</summary>
public sealed class EmoticonTests : EngineTest
{
    [Fact]
    public void One_emoticon_is_seen_at_a_time_and_the_next_can_be_sent_when_the_last_has_gone()
    {
        Window.Resize(320, 480);
        TrainingGround.Begin(seed: 1);
        Until(() => App.get.VorrakMapView is { BattleStarted: true });
        new Talk().SetupTool();
        Frames(2);
        var form = Scene.First<UIFormEmoticons>()!;
        var (sent, gone) = (new List<object?>(), 0);
        form.EmoticonClickedEvent.Subscribe(args => sent.Add(UIEventArgsWithObj.GetParameter(args)));

        form.ShowEmoticon(Emotions.Lol, "Odalys", 0, () => gone++, our: false);
        Assert.Equal((1, 0), (form.ReceivedEmoticonHolder.Object.Children.Count, gone));
        // No frame runs between the two shows, so the first emoticon must end, and its callback
        // run, inside this call.
        form.ShowEmoticon(Emotions.Grrr, "Odalys", 0, () => gone++, our: false);
        Assert.Equal((1, 1), (form.ReceivedEmoticonHolder.Object.Children.Count, gone));

        form.EmoticonsPopupClicked();
        form.EmoticonClicked(form.EmoticonItems[1].Button);
        form.EmoticonsPopupClicked();
        Assert.Equal((false, false), (form.PopupButton.interactable, form.EmoticonsIsShown));
        // The other player's second emoticon ends during this wait too, which takes gone from 1 to
        // 2.
        Until(() => form.PopupButton.interactable);
        Assert.Equal([Emotions.Hmm], sent);
        Assert.Equal((2, 0), (gone, form.SelectedEmoticonHolder.Object.Children.Count));

        form.MuteClicked();
        // A muted form still runs the callback, and at once, so whoever waits for the end is not
        // left waiting.
        form.ShowEmoticon(Emotions.Lol, "Odalys", 0, () => gone++, our: false);
        Assert.Equal((3, 0), (gone, form.ReceivedEmoticonHolder.Object.Children.Count));
        form.MuteClicked();

        form.EmoticonsPopupClicked();
        Frames(2);
        Click(new System.Numerics.Vector2(300, 400));
        Assert.False(form.EmoticonsIsShown);

        // The button tells a speed half a second late, and only the last one.
        form.ControlPopupByReplaySpeed(1);
        Frames(1);
        form.ControlPopupByReplaySpeed(2);
        form.ControlPopupByReplaySpeed(4);
        // After .1 seconds nothing has changed yet; the five frames below bring it to .6, past the
        // half second.
        Frames(1, .1);
        Assert.True(form.PopupButton.interactable);
        Frames(5, .1);
        Assert.Equal(("x4", false), (form.PopupButton.Text, form.PopupButton.interactable));
    }

    sealed class Talk : ToolBase
    {
        public Talk() : base(null) => HasForm<UIFormEmoticons>();

        public override bool CheckFormsInModel() => false;
    }
}
