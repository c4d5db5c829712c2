/*
 * Works the interface by keys alone and checks which button is marked and which answer is given.
 * Ask puts up a yes-or-no question on a shared tool and records the answers, and Strike sends a
 * key and lets two frames pass so that the marker can follow. Most tests mark something with Tab,
 * change the forms around it and look at where the marker ends up. Text fields are mixed in
 * because they take the same keys for themselves.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The interface in the hands of somebody who leaves the mouse alone.</summary>
public sealed class KeyboardTests : FormTest
{
    readonly List<string> heard = [];
    readonly ToolBase screen = new EmptyTool();

    public KeyboardTests() => Navigation.Create();

    /// <summary>
    /// The target counts only while the marker is active, so null means that nothing is marked for
    /// the player to see.
    /// </summary>
    static UINavigation? Marked => Navigation.get.Active ? Navigation.get.Target : null;

    [Theory]
    [InlineData(Key.Enter, false, "yes")]
    [InlineData(Key.Space, false, "yes")]
    [InlineData(Key.Enter, true, "no")]
    public void Enter_gives_the_answer_that_a_question_is_for(Key key, bool isDangerous, string answer)
    {
        Ask(isDangerous);
        Feed(InputEvent.Press(key), InputEvent.Press(key, repeated: true));
        // The first question may have been answered by the press. Ask replaces it and empties the
        // list, so what follows concerns only the new question, with the key still held.
        Ask(isDangerous);
        // Held down, it answers nothing that comes later.
        Feed(InputEvent.Press(key, repeated: true), InputEvent.Press(key, repeated: true));
        Assert.Empty(heard);
        Feed(InputEvent.Release(key));
        // Only a fresh press after the release counts. For a dangerous question that means no.
        Strike(key);
        Assert.Equal([answer], heard);
    }

    [Fact]
    public void Tab_and_arrows_mark_a_button_that_Enter_presses_until_the_mouse_moves()
    {
        Ask(isDangerous: false);
        var box = Shown<UIFormMessageBox>()!;
        Strike(Key.Tab);
        Settle();
        Assert.Equal(box.ButtonYes.Object, Marked?.Object);
        Strike(Key.Tab);
        Assert.Equal(box.ButtonNo.Object, Marked?.Object);
        Strike(Key.Right);
        Strike(Key.Left);
        // Right and Left cancel out, so the marker is back on No, and Enter presses that instead
        // of the usual yes.
        Assert.Equal(box.ButtonNo.Object, Marked?.Object);
        Strike(Key.Enter);
        Assert.Equal(["no"], heard);

        Feed(InputEvent.Move(new(5, 5)));
        Assert.Null(Marked);
    }

    [Fact]
    public void The_Enter_that_ends_a_text_answers_nothing_else()
    {
        Ask(isDangerous: false);
        var field = new SceneObject("Field", Shown<UIFormMessageBox>()!.Object).Add<TextField>();
        field.Object.Add<InputProxy>().StartInput("");
        // Space would also answer the question, but while the field is being edited it belongs to
        // the text.
        Feed(InputEvent.Press(Key.Space), InputEvent.Type(" "), InputEvent.Release(Key.Space));
        Strike(Key.Enter);
        // The first Enter only ends the edit; it takes a second to reach the question.
        Assert.Equal((0, false), (heard.Count, InputProxy.AnyInputIsActive));
        Strike(Key.Enter);
        Assert.Equal(["yes"], heard);
    }

    [Fact]
    public void Enter_answers_a_question_that_has_come_over_a_text()
    {
        var field = new SceneObject("Field", Open<UIFormResources>().Object).Add<TextField>();
        field.Object.Add<InputProxy>().StartInput("Dear");
        Ask(isDangerous: false);
        // The field still being edited lies in a form beneath the question, so unlike a field
        // inside the question it does not take the Enter.
        Strike(Key.Enter);
        Assert.Equal(["yes"], heard);
    }

    [Fact]
    public void Tab_leads_out_of_a_text_and_back_into_it()
    {
        Ask(isDangerous: false);
        var field = new SceneObject("Field", Shown<UIFormMessageBox>()!.ButtonYes.Object.Parent!);
        field.Add<UIRect>().SizeDelta = new(40, 20);
        field.Add<TextField>();
        field.Add<InputProxy>().StartInput("");
        field.Add<UINavigationInput>();
        Settle();
        Strike(Key.Tab);
        Assert.NotNull(Marked);
        Assert.NotEqual(field, Marked.Object);
        Assert.False(InputProxy.AnyInputIsActive);
        // Shift stays down during the Tab, which turns the direction round. Coming back to the
        // field also starts editing again.
        Feed(InputEvent.Press(Key.LeftShift));
        Strike(Key.Tab);
        Assert.Equal((field, true), (Marked?.Object, InputProxy.AnyInputIsActive));
    }

    [Fact]
    public void A_window_that_closes_takes_the_marker_off_the_bar_above_it()
    {
        Ask(isDangerous: false);
        Strike(Key.Tab);
        Settle();
        var before = Marked!.Object;
        var above = new EmptyTool();
        above.AddMessageBoxTool(static box => box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, "title", "?"), null, null);
        var bar = Open<UIFormResources>().Object.Get<IgnoreAutoSelect>()!;
        Settle();
        // How many steps lead up to the bar depends on the layout, so it presses until the marker
        // is there, nine times at most.
        for (var i = 0; i < 9 && Marked?.Object.IsWithin(bar.Object) != true; i++)
            Strike(Key.Up);
        Assert.True(Marked?.Object.IsWithin(bar.Object));
        above.RemoveChildTool();
        Settle();
        // The marker has to return to the button of the first question, which was marked before
        // the second one covered it.
        Assert.Equal(before, Marked?.Object);
    }

    [Fact]
    public void A_bubble_that_closes_gives_the_marker_back_to_what_opened_it()
    {
        new SettingsTool(null).SetupTool();
        Settle();
        Strike(Key.Tab);
        Settle();
        Strike(Key.Down);
        Strike(Key.Down);
        var opener = Marked!.Object;
        Strike(Key.Enter);
        Settle();
        // Makes sure that the bubble took the marker, or the check after Escape would prove
        // nothing.
        Assert.NotEqual(opener, Marked?.Object);
        Strike(Key.Escape);
        Settle();
        Assert.Equal(opener, Marked?.Object);
    }

    [Fact]
    public void In_a_form_that_was_made_anew_the_marker_finds_the_one_of_two_namesakes_that_it_had_left()
    {
        var crates = new Crates();
        crates.SetupTool();
        Settle();
        Strike(Key.Tab);
        Settle();
        Strike(Key.Right);
        Assert.True(HasStars(Marked));
        screen.AddMessageBoxTool(static box => box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, "title", "?"));
        Settle();
        // The form is destroyed while a question covers it, and another of its class is made. The
        // button left behind no longer exists, so the marker has to find its counterpart among new
        // objects.
        crates.Destroy();
        Settle();
        new Crates().SetupTool();
        screen.RemoveChildTool();
        Settle();
        Assert.True(HasStars(Marked));

        // Tells the two crates apart by content: the right one is whichever holds the stars
        // status.
        static bool HasStars(UINavigation? crate) => crate != null && Shown<UIFormFreeAndStarsPack>()!.StarsPackStatus.Object.IsWithin(crate.Object);
    }

    void Ask(bool isDangerous)
    {
        screen.RemoveChildTool();
        screen.AddMessageBoxTool(box =>
        {
            box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, "title", "?");
            box.BeginsWithNo = isDangerous;
        }, _ => heard.Add("yes"), _ => heard.Add("no"));
        // Emptied only after the old question has been removed, so that nothing it answered is
        // counted for the new one.
        heard.Clear();
        Settle();
    }

    sealed class Crates : ToolBase
    {
        public Crates() : base(null) => HasForm<UIFormFreeAndStarsPack>(canvasName: UIFormManager.MAIN_CANVAS);

        public override bool CheckFormsInModel() => false;
    }
}
