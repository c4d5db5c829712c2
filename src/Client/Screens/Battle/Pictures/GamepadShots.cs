/*
 * Plays gamepad input from routines, so that pictures show what a player with a pad would see. One
 * aims a card in battle, the other walks down a list; both feed events between waits.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A card is aimed with a gamepad; wide windows tell what its buttons do.</summary>
sealed class TrainingPad() : TrainingShot("pad")
{
    protected override double Lead => 1.2;

    protected override void Begin()
    {
        DebugTool.AUTOPLAY = false;
        Routines.Start(Steps());
    }

    static IEnumerator<Wait?> Steps()
    {
        Input.Feed(InputEvent.Press(PadButton.Up));
        Input.Feed(InputEvent.Release(PadButton.Up));
        Input.Feed(InputEvent.Lean(PadStick.Left, new(-0.5f, -0.5f)));
        yield return Wait.Game(0.3f);
        // A lean is fed once and holds, so the stick is put back to the centre after 0.3 seconds
        // of game time.
        Input.Feed(InputEvent.Lean(PadStick.Left, default));
    }
}

/// <summary>The marker on a row of a list.</summary>
sealed class PadOnScreen : ScreenShot
{
    public override string Name => "pad-screen";

    protected override void Show()
    {
        App.get.InitializeNavigation();
        App.get.SetupNavigationHelpForBuilder();
        new ExampleTool(null).SetupTool();
        Routines.Start(Steps());
    }

    static IEnumerator<Wait?> Steps()
    {
        // With three steps of 0.2 seconds after this wait, the routine ends about 2 seconds after
        // its start.
        yield return Wait.Real(1.4f);
        for (var i = 0; i < 3; i++)
        {
            Input.Feed(InputEvent.Press(PadButton.Down));
            Input.Feed(InputEvent.Release(PadButton.Down));
            yield return Wait.Real(0.2f);
        }
    }
}
