using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Keeps a double press from paying: a price that comes up where the player has just pressed is not agreed to by pressing there once more at once.
/// </summary>
struct PriceGuard
{
    /// <summary>How soon is at once, and how soon the next of many presses comes, in seconds.</summary>
    const float Soon = 0.6f, Again = 0.4f;

    /// <summary>How far a hand strays between two presses, as a part of the window's height.</summary>
    const float Stray = 0.05f;

    Vector2 pressedAt;
    double till;

    /// <summary>Asked by each press on a price. Whoever goes on pressing has not read it yet.</summary>
    public bool Stops()
    {
        if (Clock.RealNow >= till || Vector2.Distance(pressedAt, Input.LastPress) >= Stray * Window.Height)
            return false;
        till = Math.Max(till, Clock.RealNow + Again);
        return true;
    }

    /// <summary>A price comes up.</summary>
    public void Close() => (pressedAt, till) = (Input.LastPress, Clock.RealNow + Soon);
}
