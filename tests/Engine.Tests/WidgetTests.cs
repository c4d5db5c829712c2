/*
 * Plays pointer and key events into buttons, scroll views, text fields, toggles and sliders and
 * checks what they show, hold and report. Widget, List and Field build the control in the upper
 * left corner of the screen; Feed then hands over events one at a time and runs a frame of 0.02
 * seconds after each, and Wait runs frames without input. Timing therefore matters: glides,
 * springs and double clicks depend on how many frames pass. Input and the main loop are static, so
 * each test ends with a reset and the class shares a collection with other engine tests.
 */
using System.Numerics;

namespace Vantorel.Engine.Tests;

/// <summary>Buttons, scroll views and text fields under the player's hand.</summary>
[Collection("engine")]
public sealed class WidgetTests : IDisposable
{
    /// <summary>
    /// Pointer places count from the lower left corner. On a screen 960 high this is 60 below the
    /// top, which lies in every control built here, as the smallest is 100 by 100.
    /// </summary>
    static readonly Vector2 Inside = new(50, 900);
    static readonly Vector2 Outside = new(600, 100);

    readonly TestScreen screen = new();

    public void Dispose() => MainLoop.Reset();

    [Fact]
    public void A_button_shows_how_it_is_used_and_counts_its_clicks()
    {
        var button = Widget<Button>(100);
        var clicks = 0;
        button.Clicked.Add(_ => clicks++);
        var states = new List<ButtonState>();
        // Records one state for each call, after the last of its events, so the six calls below
        // match the six words expected.
        void Do(params ReadOnlySpan<InputEvent> events)
        {
            Feed(events);
            states.Add(button.Showing);
        }
        Do(InputEvent.Move(Inside));
        Do(InputEvent.Press(Inside));
        // Leaving with the button held down shows Highlighted, not Pressed, and coming back before
        // the release still makes it a click.
        Do(InputEvent.Move(Outside));
        Do(InputEvent.Move(Inside));
        Do(InputEvent.Release(Inside));
        button.Interactable = false;
        Do(InputEvent.Press(Inside), InputEvent.Release(Inside));
        Assert.Equal("Highlighted Pressed Highlighted Pressed Highlighted Disabled", string.Join(' ', states));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_button_in_a_group_that_forbids_its_use_is_not_clicked()
    {
        var button = Widget<Button>(100);
        var clicks = 0;
        button.Clicked.Add(_ => clicks++);
        screen.Root.Add<CanvasGroup>().Interactable = false;
        Feed(InputEvent.Press(Inside), InputEvent.Release(Inside));
        // Calls the handler directly as well, so the button itself has to refuse and not only the
        // way that pointer events take to it.
        button.OnPointerClick(null);
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void A_scrolled_content_follows_the_pointer_glides_on_and_comes_to_rest_inside_its_ends()
    {
        var (view, content) = List();
        Assert.Equal(1, view.Position.Y);
        Feed(InputEvent.Press(Inside));
        for (var i = 1; i <= 5; i++)
            Feed(InputEvent.Move(Inside + new Vector2(0, 20 * i)));
        var dragged = content.AnchoredPosition.Y;
        // The way up to the threshold is not lost.
        Assert.Equal(80, dragged, 0.01);
        // The release is at the place of the last move, so what the content gains afterwards is
        // glide alone.
        Feed(InputEvent.Release(Inside + new Vector2(0, 100)));
        Wait(5);
        Assert.True(content.AnchoredPosition.Y > dragged + 10);
        Wait(300);
        // The upper end is the content's 500 less the view's 200, with a little room for rounding.
        Assert.InRange(content.AnchoredPosition.Y, dragged, 300.1);
        Assert.Equal(Vector2.Zero, view.Velocity);

        view.Position = new Vector2(0, 1);
        // Pulls down from the top, where nothing is left to scroll. The content gives way by less
        // than the 60 between the two moves and returns to 0 after the release.
        Feed(InputEvent.Press(Inside), InputEvent.Move(Inside - new Vector2(0, 20)), InputEvent.Move(Inside - new Vector2(0, 80)));
        Assert.InRange(content.AnchoredPosition.Y, -59, -10);
        Feed(InputEvent.Release(Inside - new Vector2(0, 80)));
        Wait(100);
        Assert.Equal(0, content.AnchoredPosition.Y, 0.5);
    }

    [Fact]
    public void A_content_that_is_shifted_during_a_drag_stays_in_the_players_hand()
    {
        var (view, content) = List();
        Feed(InputEvent.Press(Inside), InputEvent.Move(Inside + new Vector2(0, 20)), InputEvent.Move(Inside + new Vector2(0, 40)));
        var held = content.AnchoredPosition.Y;
        view.ShiftContent(new Vector2(0, 100));
        Feed(InputEvent.Move(Inside + new Vector2(0, 45)));
        // The shift of 100 and the pointer's last 5 both count. A drag reckoned only from where
        // the content was at its start would lose the shift.
        Assert.Equal(held + 105, content.AnchoredPosition.Y, 0.01);
    }

    [Fact]
    public void The_wheel_scrolls_one_step_and_not_past_the_end()
    {
        var (view, content) = List();
        Feed(InputEvent.Scroll(Inside, -Vector2.UnitY));
        Wait(60);
        Assert.Equal(view.WheelStep, content.AnchoredPosition.Y, 1.0);
        // Together with the first step these ask for more than the 300 there is, so the content
        // must stop at its end, where Position.Y is 0.
        for (var i = 0; i < 9; i++)
            Feed(InputEvent.Scroll(Inside, -Vector2.UnitY));
        Wait(60);
        Assert.Equal((300, 0), (MathF.Round(content.AnchoredPosition.Y), MathF.Round(view.Position.Y, 2)));
    }

    [Fact]
    public void A_list_that_runs_sideways_on_a_page_leaves_it_what_goes_up_and_down()
    {
        var (_, page) = List();
        var (shelf, things) = List(page.Object);
        (shelf.Horizontal, shelf.Vertical, things.SizeDelta) = (true, false, new Vector2(500, 200));
        // The first move decides who gets the drag: 20 across and 2 down gives it to the shelf,
        // and the 50 down that follow do not reach the page.
        Feed(InputEvent.Press(Inside), InputEvent.Move(Inside - new Vector2(20, 2)), InputEvent.Move(Inside - new Vector2(60, 50)),
            InputEvent.Release(Inside - new Vector2(60, 50)));
        Assert.True(things.AnchoredPosition.X < -30 && page.AnchoredPosition.Y == 0);
        // Lets the glide end, or the shelf could still be moving on its own when it is compared at
        // the end.
        Wait(200);
        var reached = things.AnchoredPosition.X;
        Feed(InputEvent.Press(Inside), InputEvent.Move(Inside + new Vector2(2, 20)), InputEvent.Move(Inside + new Vector2(50, 60)),
            InputEvent.Release(Inside + new Vector2(50, 60)));
        Wait(200);
        var dragged = page.AnchoredPosition.Y;
        Feed(InputEvent.Scroll(Inside, -Vector2.UnitY));
        Wait(60);
        Assert.True(dragged > 40 && page.AnchoredPosition.Y > dragged + 40);
        Assert.Equal(reached, things.AnchoredPosition.X, 0.01);
    }

    [Fact]
    public void A_text_field_takes_what_is_typed_until_Enter_which_presses_nothing_else()
    {
        var (field, heard) = Field("lamp");
        Feed(InputEvent.Press(Inside), InputEvent.Release(Inside));
        // Sets the caret behind the last letter, whatever the click has done to it.
        field.Caret = 4;
        Feed(InputEvent.Type("s!"), InputEvent.Press(Key.Backspace), InputEvent.Release(Key.Backspace));
        Feed(InputEvent.Press(Key.Home), InputEvent.Type("2 "), InputEvent.Press(Key.Enter));
        // Asked right after the frame of the key press: the field has used up Enter, so the rest
        // of the program does not see it.
        Assert.False(Input.Pressed(Key.Enter));
        Feed(InputEvent.Type("lost"));
        Assert.Equal("selected lamp, changed lamps!, changed lamps, changed 2 lamps, submitted 2 lamps, ended 2 lamps", string.Join(", ", heard));
    }

    [Fact]
    public void A_text_field_asks_for_each_sign_and_escape_brings_the_old_text_back()
    {
        var (field, heard) = Field("1");
        field.Check = (text, at, character) => char.IsDigit(character[0]) && text.Length < 3;
        field.Activate();
        // Check is asked sign by sign with the text as it has grown. The letters fail, 2 and 3
        // pass, and 4 fails because three signs are there already.
        Feed(InputEvent.Type("a2b3c4"));
        Assert.Equal("123", field.Text);
        Feed(InputEvent.Press(Key.Escape));
        Assert.Equal(("1", true, "ended 1"), (field.Text, field.Cancelled, heard[^1]));
    }

    [Fact]
    public void A_text_field_edits_whole_characters_and_asks_for_what_the_text_will_be()
    {
        // Five UTF-16 units but three characters: a letter, a surrogate pair, and a letter with a
        // combining accent. Each Backspace has to take a whole one.
        var (field, _) = Field("a\U0001F980e\u0301");
        field.Activate();
        Press(Key.Backspace);
        Assert.Equal("a\U0001F980", field.Text);
        Press(Key.Backspace);
        Assert.Equal("a", field.Text);
        Press(Key.Backspace);
        Press(Key.Left);
        Assert.Equal(("", 0), (field.Text, field.Caret));

        field.Text = "full";
        field.Caret = 4;
        field.Check = (text, at, character) => text.Length < 4 && character != "\U0001F980";
        Feed(InputEvent.Type("x"));
        Assert.Equal("full", field.Text);
        // Shift and Home select all four letters. A refused sign must leave them as they are,
        // while for "new" Check sees the text without the selection, so its length is below 4.
        Feed(InputEvent.Press(Key.LeftShift));
        Press(Key.Home);
        Feed(InputEvent.Release(Key.LeftShift), InputEvent.Type("\U0001F980"));
        Assert.Equal("full", field.Text);
        Feed(InputEvent.Type("new"));
        Assert.Equal("new", field.Text);
    }

    [Fact]
    public void A_letter_that_takes_AltGr_is_no_command()
    {
        var (field, _) = Field("lamp");
        field.Activate();
        // On Windows AltGr arrives as left Control with right Alt. Taken for Control and A, it
        // would select everything and the typed letter would replace "lamp".
        Feed(InputEvent.Press(Key.LeftControl), InputEvent.Press(Key.RightAlt), InputEvent.Press(Key.A), InputEvent.Type("\u0105"));
        Assert.Equal("lamp\u0105", field.Text);
    }

    [Fact]
    public void Two_clicks_take_a_word()
    {
        var (field, _) = Field("lamp");
        Feed(InputEvent.Press(Inside), InputEvent.Release(Inside), InputEvent.Press(Inside), InputEvent.Release(Inside), InputEvent.Type("x"));
        Assert.Equal("x", field.Text);
        // After 0.6 seconds the next click counts as a single one, so "y" joins "x" instead of
        // replacing it.
        Wait(30);
        Feed(InputEvent.Press(Inside), InputEvent.Release(Inside), InputEvent.Type("y"));
        Assert.Equal(2, field.Text.Length);
    }

    [Theory]
    [InlineData("2", false, false)]
    [InlineData("", false, true)]
    [InlineData("2", true, true)]
    public void Escape_in_a_text_field_leaves_the_screen_too_unless_something_was_written(string typed, bool shares, bool leaves)
    {
        var (field, _) = Field("1");
        field.SharesEscape = shares;
        field.Activate();
        Feed(InputEvent.Type(typed), InputEvent.Press(Key.Escape));
        Assert.Equal((false, leaves), (field.IsActive, Input.Pressed(Key.Escape)));
        // The field is no longer active, so a second Escape gets through in all three cases. The
        // key must be released first to count as pressed anew.
        Feed(InputEvent.Release(Key.Escape), InputEvent.Press(Key.Escape));
        Assert.True(Input.Pressed(Key.Escape));
    }

    [Fact]
    public void A_text_area_takes_lines_and_keeps_the_one_in_sight_that_is_written()
    {
        var (area, heard) = Field<TextArea>("one\ntwo");
        (area.Label!.Wrap, area.Label.Anchor) = (true, TextAnchor.UpperLeft);
        area.Activate();
        Press(Key.Up);
        Feed(InputEvent.Type("!"));
        Press(Key.Down);
        Press(Key.Enter);
        Assert.Equal("one!\ntwo\n", area.Text);
        var top = area.Label.Rect.AnchoredPosition.Y;
        for (var i = 0; i < 8; i++)
            Press(Key.Enter);
        // Ten lines and more do not fit into a field 100 high, so the label has to move up to keep
        // the caret's line in sight.
        Assert.True(area.Label.Rect.AnchoredPosition.Y > top + 60);
        Assert.DoesNotContain(heard, one => one.StartsWith("submitted"));
    }

    [Fact]
    public void Toggles_and_sliders_tell_of_every_change()
    {
        var toggle = Widget<Toggle>(200);
        var heard = new List<object>();
        toggle.Changed.Add(on => heard.Add(on));
        Feed(InputEvent.Press(Inside), InputEvent.Release(Inside));
        // It is on already through the click, so this tells nobody; only real changes are heard.
        toggle.IsOn = true;
        toggle.IsOn = false;
        toggle.Interactable = false;
        Feed(InputEvent.Press(Inside), InputEvent.Release(Inside));
        Assert.Equal([true, false], heard);
        // The slider comes to lie in the same place, where the toggle would still be under the
        // pointer.
        toggle.Object.Destroy();

        var slider = Widget<Slider>(200);
        (slider.Track, slider.Max, slider.Whole) = (slider.Object.Rect, 4, true);
        heard.Clear();
        slider.Changed.Add(value => heard.Add(value));
        // Cut down to Max, so 4 is heard first. The drag far to the left then gives 0, and raising
        // Min to 2 lifts the value and tells of it.
        slider.Value = 9;
        Feed(InputEvent.Press(Inside), InputEvent.Move(Inside - new Vector2(300, 0)), InputEvent.Release(Inside - new Vector2(300, 0)));
        slider.Min = 2;
        Assert.Equal(4f, heard[0]);
        Assert.Equal([0f, 2f], heard[^2..]);
    }

    T Widget<T>(float size, SceneObject? on = null) where T : Component, new()
    {
        var one = screen.Box("Widget", 0, 0, size, size, on).Object;
        one.Add<Image>();
        return one.Add<T>();
    }

    (ScrollView View, UIRect Content) List(SceneObject? on = null)
    {
        var view = Widget<ScrollView>(200, on);
        view.Content = screen.Box("Content", 0, 0, 200, 500, view.Object);
        Wait(1);
        return (view, view.Content);
    }

    (TextField Field, List<string> Heard) Field(string text) => Field<TextField>(text);

    (T Field, List<string> Heard) Field<T>(string text) where T : TextField, new()
    {
        var one = screen.Box("Field", 0, 0, 100, 100).Object;
        // Switched off while it is put together, so the field comes to life only when its label,
        // text and listeners are in place. Its first text is the one in the label.
        one.Active = false;
        one.Add<Image>();
        var field = one.Add<T>();
        field.Label = screen.Box("Text", 0, 0, 100, 100, field.Object).Object.Add<TextLabel>();
        field.Label.Text = text;
        var heard = new List<string>();
        field.Selected.Add(t => heard.Add($"selected {t}"));
        field.Changed.Add(t => heard.Add($"changed {t}"));
        field.Submitted.Add(t => heard.Add($"submitted {t}"));
        field.Ended.Add(t => heard.Add($"ended {t}"));
        field.Object.Active = true;
        return (field, heard);
    }

    static void Press(Key key) => Feed(InputEvent.Press(key), InputEvent.Release(key));

    static void Feed(params ReadOnlySpan<InputEvent> events)
    {
        foreach (var e in events)
        {
            Input.Feed(e);
            MainLoop.Frame(0.02);
        }
    }

    static void Wait(int frames)
    {
        for (var i = 0; i < frames; i++)
            MainLoop.Frame(0.02);
    }
}
