/*
 * Plays through what people do to open forms: presses that slip off, touches that break off,
 * resized windows, fades that cut each other short and clicks on what is covered. Ask and AskBox
 * open a yes/no box, and ShowBackButton opens the back button. Their callbacks write to answers,
 * and the tests compare that list to see which presses counted and in what order.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>What players do to forms: they change their mind, resize the window, click where nothing should be.</summary>
public sealed class PlayedFormTests : FormTest
{
    /// <summary>
    /// A point near the corner of the window, away from the buttons.
    /// </summary>
    static readonly Vector2 Aside = new(3, 3);

    readonly List<string> answers = [];

    [Fact]
    public void A_press_that_leaves_the_button_answers_nothing()
    {
        var yes = PlaceOf(Ask().ButtonYes.Object);
        // A click needs both ends on the button. The first row leaves it before the release, the
        // second comes to it after the press, and the third is a touch that is canceled.
        Feed(InputEvent.Press(yes), InputEvent.Move(Aside), InputEvent.Release(Aside));
        Feed(InputEvent.Press(Aside), InputEvent.Move(yes), InputEvent.Release(yes));
        Feed(InputEvent.TouchBegan(1, yes), InputEvent.TouchCanceled(1, yes));
        Assert.Empty(answers);
        // A whole touch at the same place does answer, so the silence before was not due to a
        // wrong position.
        Feed(InputEvent.TouchBegan(1, yes), InputEvent.TouchEnded(1, yes));
        Assert.Equal(["yes"], answers);
    }

    [Theory]
    [InlineData(640, 960)]
    [InlineData(1600, 900)]
    public void A_box_can_be_answered_after_the_window_was_resized(int width, int height)
    {
        Window.Resize(800, 800);
        var box = Ask();
        var heard = 0;
        // Subscribed after the resize to 800 by 800, so only the next one is counted.
        UICamera.get.OnScreenDimensionChangeCallback.Subscribe(() => heard++);
        Window.Resize(width, height);
        Settle();
        Assert.Equal(1, heard);
        var no = PlaceOf(box.ButtonNo.Object);
        Assert.InRange(no.X, 0, width);
        Assert.InRange(no.Y, 0, height);
        Click(box.ButtonNo.Object);
        Assert.Equal(["no"], answers);
    }

    [Fact]
    public void The_back_button_moves_into_the_corner_of_a_wide_window()
    {
        Window.Resize(640, 960);
        Frames(1);
        var button = ShowBackButton();
        // Measured from the top edge, because the windows differ in height and a plain Y would
        // change with that alone.
        var tall = Window.Height - PlaceOf(button).Y;
        Window.Resize(1600, 900);
        Settle();
        Assert.NotEqual(tall, Window.Height - PlaceOf(button).Y);
        Click(button);
        Assert.Equal(["back"], answers);
    }

    [Fact]
    public void A_new_fade_ends_the_one_before_and_the_curtain_stays_shut()
    {
        var curtain = UIFormManager.Instance.GetFormProxy(typeof(UIFormFadeInFadeOut));
        curtain.ShowOrHide(true);
        var form = (UIFormFadeInFadeOut)curtain.FormInstance!;
        form.FadeOut(() => answers.Add("open"));
        Frames(2);
        // The new fade ends the old one within the call: "open" is heard before another frame
        // runs.
        form.FadeIn(() => answers.Add("shut"));
        Assert.Equal(["open"], answers);
        Settle();
        Assert.Equal(["open", "shut"], answers);
        // The late end of the first fade must not open the curtain again: it stays opaque, blocks
        // the pointer and shows its loading text.
        Assert.Equal((1, true, true), (form.canvasGroup.Alpha, form.canvasGroup.BlocksPointer, form.LoadingText.Object.Active));
    }

    [Fact]
    public void The_lobby_is_neither_drawn_nor_clicked_behind_a_box()
    {
        var cockpit = ArenaObjectsPool.get.request_object("FormCanvas")!.Get<Canvas>()!;
        (cockpit.Object.Tag, cockpit.Camera) = ("CockpitCanvas", UICamera.get.Camera);
        var lobby = VorrakCamera.get.PerspectiveCamera;
        var layers = lobby.LayerMask;
        // A mask that was 0 from the start would make the checks for 0 below worthless.
        Assert.NotEqual(0, layers);
        var button = ShowBackButton("CockpitCanvas");

        // Two boxes in one frame, and one that is gone before its picture was taken
        var first = AskBox();
        var second = AskBox();
        AskBox().Destroy();
        Settle();
        Assert.Equal(0, lobby.LayerMask);
        Click(button);
        Assert.DoesNotContain("back", answers);

        second.Destroy();
        Settle();
        // One box is still open, so the lobby stays undrawn. Its mask comes back with the last
        // box.
        Assert.Equal(0, lobby.LayerMask);
        first.Destroy();
        Settle();
        Assert.Equal(layers, lobby.LayerMask);
        Click(button);
        // A box that is destroyed unanswered answers no. The three entries come from the third
        // box, then the second, then the first, and only after them does the back button hear its
        // click.
        Assert.Equal(["no", "no", "no", "back"], answers);
    }

    SceneObject ShowBackButton(string canvas = "")
    {
        var form = UIFormManager.Instance.GetFormProxy(typeof(UIFormBackButton));
        form.ShowOrHide(true, canvas);
        Settle();
        var button = ((UIFormBackButton)form.FormInstance!).BackButton;
        button.OnClickEvent.Add(_ => answers.Add("back"));
        return button.Object;
    }

    /// <summary>
    /// Lets the box finish opening, so that its buttons can be clicked. AskBox returns at once,
    /// which allows several boxes in one frame.
    /// </summary>
    UIFormMessageBox Ask()
    {
        var box = AskBox();
        Settle();
        return box.GetForm<UIFormMessageBox>()!;
    }

    // Each asker has one box at a time.
    MessageBoxTool AskBox() => new EmptyTool().AddMessageBoxTool(
        box => box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, "title", "?"), yes: _ => answers.Add("yes"), no: _ => answers.Add("no"));
}
