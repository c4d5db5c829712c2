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
        Assert.Equal((0f, 1f, 0f, 1f), (After(mouse), After(pad), After(mouse), After(pad)));
        App.get.HideNavigationHelp();
        Assert.Equal((0f, 0f, 0f), (After(pad), After(mouse), After(pad)));

        static float After(InputEvent e)
        {
            Feed(e);
            Settle();
            var hints = Shown<UIFormNavigationHelp>()!.ItemsLayout;
            return hints.Active ? hints.Get<CanvasGroup>()!.Alpha : 0;
        }
    }
}
