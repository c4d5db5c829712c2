/*
 * Checks the gamepad hints: a pad press brings them, a mouse move takes them away, and they step
 * aside for a button that would lie beneath them. Each test widens the window and initializes
 * navigation, then sets up the hints for one scene. After that it feeds input and lets frames run
 * before it reads the form.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>What the buttons of a gamepad do is told to whoever uses one.</summary>
public sealed class NavigationHelpTests : FormTest
{
    [Fact]
    public void The_hints_come_whenever_the_gamepad_is_taken_up_until_the_scene_ends()
    {
        Window.Resize(1600, 900);
        App.get.InitializeNavigation();
        App.get.SetupNavigationHelpForBuilder();
        var (pad, mouse) = (InputEvent.Press(PadButton.Down), InputEvent.Move(new(5, 5)));
        // A tuple is evaluated from left to right, so the four calls are one sequence of inputs
        // and not four separate cases.
        Assert.Equal((0f, 1f, 0f, 1f), (After(mouse), After(pad), After(mouse), After(pad)));
        App.get.HideNavigationHelp();
        Assert.Equal((0f, 0f, 0f), (After(pad), After(mouse), After(pad)));

        static float After(InputEvent e)
        {
            Feed(e);
            Settle();
            var hints = Shown<UIFormNavigationHelp>()!.ItemsLayout;
            // Hints that are switched off count as 0, whatever alpha they were left with.
            return hints.Active ? hints.Get<CanvasGroup>()!.Alpha : 0;
        }
    }

    [Fact]
    public void The_hints_cover_nothing_that_can_be_pressed_and_speak_of_a_Captain_only_where_there_is_one()
    {
        Window.Resize(1600, 900);
        App.get.InitializeNavigation();
        App.get.SetupNavigationHelpForBattle();
        Feed(InputEvent.Press(PadButton.Down));
        Settle();
        var form = Shown<UIFormNavigationHelp>()!;
        var hints = form.ItemsLayout.Get<UIRect>()!;
        var left = hints.MiddleOnScreen();
        Assert.False(form.Captain.Active);
        App.get.NavigationHelpTool!.ShowCaptain(true);
        Assert.True(form.Captain.Active);

        // A small rect near the lower left corner, where the hints are, stands in for the place of
        // a button.
        var corner = new SceneObject("Corner", Scene.Tagged(UIFormManager.MAIN_CANVAS)).Add<UIRect>();
        (corner.AnchorMin, corner.AnchorMax, corner.SizeDelta, corner.AnchoredPosition) = (default, default, new(80, 80), new(60, 60));
        var box = Open<UIFormMessageBox>();
        UINavigation.InjectNavigation(box.Object);
        var button = UINavigation.All.First(static one => !one.Cull());
        button.OverridedRect = corner;
        Settle();
        // The hints must now be about as far from the right edge as they were from the left, give
        // or take a pixel. With a middle at 200 in a window 1600 wide, it has to lie beyond 1399.
        Assert.True(hints.MiddleOnScreen().X > Window.Width - left.X - 1);
        button.OverridedRect = null;
        Settle();
        Assert.Equal(left.X, hints.MiddleOnScreen().X, 1);
    }
}
