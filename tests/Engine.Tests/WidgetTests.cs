using System.Numerics;

namespace Vantorel.Engine.Tests;

/// <summary>Buttons, scroll views and text fields under the player's hand.</summary>
[Collection("engine")]
public sealed class WidgetTests : IDisposable
{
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
        void Do(params ReadOnlySpan<InputEvent> events)
        {
            Feed(events);
            states.Add(button.Showing);
        }
        Do(InputEvent.Move(Inside));
        Do(InputEvent.Press(Inside));
        Do(InputEvent.Move(Outside));
        Do(InputEvent.Move(Inside));
        Do(InputEvent.Release(Inside));
        button.Interactable = false;
        Do(InputEvent.Press(Inside), InputEvent.Release(Inside));
        Assert.Equal([ButtonState.Highlighted, ButtonState.Pressed, ButtonState.Highlighted, ButtonState.Pressed, ButtonState.Highlighted, ButtonState.Disabled], states);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_button_in_a_group_that_forbids_its_use_is_not_clicked()
    {
        var button = Widget<Button>(100);
        button.Clicked.Add(_ => Assert.Fail("clicked"));
        screen.Root.Add<CanvasGroup>().Interactable = false;
        Feed(InputEvent.Press(Inside), InputEvent.Release(Inside));
        button.OnPointerClick(null);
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
        Feed(InputEvent.Release(Inside + new Vector2(0, 100)));
        Wait(5);
        Assert.True(content.AnchoredPosition.Y > dragged + 10);
        Wait(300);
        Assert.InRange(content.AnchoredPosition.Y, dragged, 300.1);
        Assert.Equal(Vector2.Zero, view.Velocity);

        view.Position = new Vector2(0, 1);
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
        Assert.Equal(held + 105, content.AnchoredPosition.Y, 0.01);
    }

    [Fact]
    public void The_wheel_scrolls_one_step_and_not_past_the_end()
    {
        var (view, content) = List();
        Feed(InputEvent.Scroll(Inside, -Vector2.UnitY));
        Wait(60);
        Assert.Equal(view.WheelStep, content.AnchoredPosition.Y, 1.0);
        for (var i = 0; i < 9; i++)
            Feed(InputEvent.Scroll(Inside, -Vector2.UnitY));
        Wait(60);
        Assert.Equal((300, 0), (MathF.Round(content.AnchoredPosition.Y), MathF.Round(view.Position.Y, 2)));
    }

    [Fact]
    public void A_text_field_takes_what_is_typed_until_it_is_confirmed()
    {
        var (field, heard) = Field("lamp");
        Feed(InputEvent.Press(Inside), InputEvent.Release(Inside));
        field.Caret = 4;
        Feed(InputEvent.Type("s!"), InputEvent.Press(Key.Backspace), InputEvent.Release(Key.Backspace));
        Feed(InputEvent.Press(Key.Home), InputEvent.Type("2 "), InputEvent.Press(Key.Enter));
        Assert.True(Input.Pressed(Key.Enter));
        Feed(InputEvent.Type("lost"));
        Assert.Equal("selected lamp, changed lamps!, changed lamps, changed 2 lamps, submitted 2 lamps, ended 2 lamps", string.Join(", ", heard));
    }

    [Fact]
    public void A_text_field_asks_for_each_sign_and_escape_brings_the_old_text_back()
    {
        var (field, heard) = Field("1");
        field.Check = (text, at, sign) => char.IsDigit(sign) && text.Length < 3 ? sign : '\0';
        field.Activate();
        Feed(InputEvent.Type("a2b3c4"));
        Assert.Equal("123", field.Text);
        Feed(InputEvent.Press(Key.Escape));
        Assert.Equal(("1", true, "ended 1"), (field.Text, field.Cancelled, heard[^1]));
    }

    T Widget<T>(float size) where T : Component, new()
    {
        var one = screen.Box("Widget", 0, 0, size, size).Object;
        one.Add<Image>();
        return one.Add<T>();
    }

    (ScrollView View, UIRect Content) List()
    {
        var view = Widget<ScrollView>(200);
        view.Content = screen.Box("Content", 0, 0, 200, 500, view.Object);
        Wait(1);
        return (view, view.Content);
    }

    (TextField Field, List<string> Heard) Field(string text)
    {
        var one = screen.Box("Field", 0, 0, 100, 100).Object;
        one.Active = false;
        one.Add<Image>();
        var field = one.Add<TextField>();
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
