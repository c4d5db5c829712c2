/*
 * Follows the ways out of the program: the window asks MayQuit before it closes, and the back key,
 * sent here as Escape, dismisses whatever is in front. MayQuit puts up a question and refuses
 * until yes has been pressed and a few frames have passed. The back key test runs one long
 * sequence on a single view, so each step depends on what the one before left open.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>The way out: the back key, the window's cross, the question, and the end.</summary>
public sealed class LeavingTests : FormTest
{
    static UIFormMessageBox? Question => Shown<UIFormMessageBox>();

    [Fact]
    public void The_window_closes_after_a_yes_and_not_before()
    {
        Assert.False(Window.MayQuit!());
        // Asking again while the question is up must not count as consent.
        Assert.False(Window.MayQuit!());
        Settle();
        Click(Question!.ButtonNo.Object);
        Settle();
        Assert.Null(Question);

        // The earlier no is not remembered as an answer; the question comes up anew.
        Assert.False(Window.MayQuit());
        Settle();
        Click(Question!.ButtonYes.Object);
        Frames(3);
        Assert.True(Window.MayQuit());
    }

    [Fact]
    public void The_window_closes_even_if_something_fails_in_the_end()
    {
        var model = LibModel.Instance;
        model.our_world = model.world = [];
        model.Set("user", "stats", "level", 2);
        model.Commit(clear: true, saveChangesToApply: true);
        // The listener throws whenever the model reports a change. Quitting must get past that, or
        // the window could never be closed.
        model.ModelChangedCallback += static _ => throw new NotSupportedException();
        App.get.QuitNow();
        Frames(3);
        Assert.True(Window.MayQuit!());
    }

    [Fact]
    public void The_back_key_closes_what_is_in_front()
    {
        LibModel.Instance.our_world = LibModel.Instance.world = new JsonMap { ["user"] = new JsonMap { ["tutor"] = new JsonMap { ["completed"] = 1 } } };
        var view = new SceneObject("View").Add<View>();
        App.get.AndroidBackButtonPressed.Subscribe(view.AndroidBackButtonPressedHandler);
        view.ActiveTool = new EmptyTool();
        view.ActiveTool.AddMessageBoxTool(box => box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, "title", "?"));
        Settle();

        // A screen that must be answered does not go.
        view.ActiveTool.ChildTool!.IgnoreAndroidBackButton = true;
        Back();
        Assert.NotNull(Question);
        view.ActiveTool.ChildTool.IgnoreAndroidBackButton = false;
        // Whoever writes only stops writing.
        new SceneObject("Field", Question!.Object).Add<TextField>().Activate();
        Feed(InputEvent.Type("Dear"));
        // The first press only ends the edit of the field, so the question is still there; the
        // second closes it.
        Back();
        Assert.NotNull(Question);
        Back();
        Assert.Null(Question);
        // With nothing in front it asks whether to leave, and the next press answers no.
        Back();
        Assert.Equal(GlobalConstants.DialogStrings.AreYouSure, Question!.TitleText.UnformattedText);
        Back();
        Assert.Null(Question);
        // Whatever has come last is answered first.
        App.get.AppState = AppState.VorrakBuilder;
        PopupParameters[] news = [new() { title = "t" }];
        App.get.ShowExitWindow();
        App.get.ShowPopups(news);
        Settle();
        Back();
        // The pair reads popup, then question. The popup came after the question, so it goes first
        // and the question stays.
        Assert.Equal((false, true), (Scene.First<UIFormPopup>() != null, Question != null));
        App.get.ShowPopups(news);
        // The question is taken down and put up again so that it is now the later of the two. The
        // same key then closes it and leaves the popup.
        App.get.HideExitWindow();
        App.get.ShowExitWindow();
        Settle();
        Back();
        Assert.Equal((true, false), (Scene.First<UIFormPopup>() != null, Question != null));

        static void Back()
        {
            Feed(InputEvent.Press(Key.Escape), InputEvent.Release(Key.Escape));
            Settle();
        }
    }

    sealed class View : MapView;
}
