using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets the marker go through lists of any length: a step beyond the last row that can be seen scrolls first.</summary>
sealed class ListSteps
{
    // Long enough for a row to come into view
    const double Scrolling = 0.2;

    // So many bring a whole shelf of the shop into view, with its heading.
    const int MostTries = 5;

    const double Notch = 0.13;

    static Vector2 MiddleOfScreen => new Vector2(Window.Width, Window.Height) / 2;

    Vector2 wanted;
    double dueAt = double.MaxValue, scrollAt;
    int tries;

    /// <summary>A list has moved for a step that is still to come.</summary>
    public bool IsDue(out Vector2 direction)
    {
        direction = wanted;
        if (Clock.RealNow < dueAt)
            return false;
        dueAt = double.MaxValue;
        return true;
    }

    /// <summary>True when the step has to wait for the list.</summary>
    public bool ScrollsInstead(UINavigation? from, UINavigation? next, Vector2 direction)
    {
        if (direction.Y == 0 || from?.Object.GetAbove<ScrollView>() is not { } list || next?.Object.GetAbove<ScrollView>() == list
            || !CanMove(list, direction.Y) || tries == MostTries)
        {
            tries = 0;
            return false;
        }
        tries++;
        Turn(list, direction.Y);
        (wanted, dueAt) = (direction, Clock.RealNow + Scrolling);
        return true;
    }

    /// <summary>The right stick turns the wheel over whatever lies there, or else in the middle of the screen.</summary>
    public void Scroll(Vector2 at, float lean)
    {
        if (lean == 0 || Clock.RealNow < scrollAt || (WheelAt(at) ?? WheelAt(MiddleOfScreen)) is not { } wheel)
            return;
        scrollAt = Clock.RealNow + Notch / Math.Abs(lean);
        Turn(wheel, MathF.Sign(lean));
    }

    /// <summary>Beyond the last control the map goes on: its islands stand on a wheel, and are no controls.</summary>
    public static void TurnMap(float up)
    {
        if (up != 0 && WheelAt(MiddleOfScreen) is { } wheel and not (ScrollView or TextArea))
            Turn(wheel, up);
    }

    static IWheel? WheelAt(Vector2 at) => Pointer.Under(at)?.GetAbove<IWheel>();

    static bool CanMove(ScrollView list, float up) => list.Seen(1) < 1 && (up > 0 ? list.Reached(1) < 0.999f : list.Reached(1) > 0.001f);

    static void Turn(IWheel wheel, float notches) => wheel.OnWheel(new PointerEvent { Wheel = new(0, notches) });
}
