using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The cross of a gamepad, or the arrows of a keyboard: held down, they step again and again.</summary>
sealed class HeldDirection
{
    const double First = 0.35, Further = 0.11;

    static readonly (PadButton Button, Key Key, Vector2 Way)[] all =
    [
        (PadButton.Up, Key.Up, Vector2.UnitY), (PadButton.Down, Key.Down, -Vector2.UnitY),
        (PadButton.Left, Key.Left, -Vector2.UnitX), (PadButton.Right, Key.Right, Vector2.UnitX),
    ];

    double again;

    public static bool IsKeyPressed => Array.Exists(all, static one => Input.Pressed(one.Key));

    /// <summary>All arrows that are held down, taken together.</summary>
    public static Vector2 OfKeys => all.Where(static one => Input.Held(one.Key)).Aggregate(Vector2.Zero, static (sum, one) => sum + one.Way);

    /// <summary>What is held down now aims, and steps nowhere when it is read again.</summary>
    public void Forget() => again = double.MaxValue;

    /// <summary>Where to step in this frame, if anywhere.</summary>
    public Vector2? Read()
    {
        // The arrows belong to the text as long as one is written.
        var hasKeys = !InputProxy.AnyInputIsActive;
        foreach (var (button, key, way) in all)
        {
            var begins = Input.Pressed(button) || hasKeys && Input.Pressed(key);
            if (!begins && (!Input.Held(button) && !(hasKeys && Input.Held(key)) || Clock.RealNow < again))
                continue;
            again = Clock.RealNow + (begins ? First : Further);
            return way;
        }
        return null;
    }
}
