using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Finds where a step of a gamepad's cross leads.</summary>
static class NavigationSteps
{
    // What lies beside the way counts as further off: seen from the middle of the control, from its edge, and from middle to middle.
    const float BesideMiddle = 1.7f, BesideEdge = 1, OffMiddle = 0.3f;

    // Whoever steps to the left does not mean the other end of the screen.
    const float MostBeside = 4;

    // In heights of the screen: what lies rather beside than ahead, and the bar above all screens, come when there is nothing else.
    // Sideways the bar is a neighbour like any other in its own row, and is not meant from below.
    const float NotAhead = 0.3f, Aside = 0.5f;

    /// <summary>Null when nothing lies that way.</summary>
    /// <param name="at">Where the marker is, in pixels.</param>
    public static UINavigation? Next(UINavigation? from, Vector2 at, Vector2 direction)
    {
        if (from?.navigation.Towards(direction) is { } chosen && !chosen.Cull())
            return chosen;
        if (from?.navigation.Searches(direction) == false)
            return null;
        var extent = from?.OnScreen ?? (at, at);
        var (found, best, aside) = ((UINavigation?)null, float.MaxValue, BarOf(from));
        foreach (var target in NavigationSearch.FindOpen())
        {
            if (target == from || Vector2.Dot(target.Middle - at, direction) < 1)
                continue;
            var distance = Distance(at, extent, target, direction);
            if (BarOf(target) is { } other && other != aside)
            {
                if (direction.X == 0)
                    distance += Aside * Window.Height;
                else if (!SharesRow(extent, target.OnScreen))
                    continue;
            }
            if (distance < best)
                (found, best) = (target, distance);
        }
        return found;
    }

    static bool SharesRow((Vector2 Low, Vector2 High) one, (Vector2 Low, Vector2 High) other) => one.Low.Y < other.High.Y && other.Low.Y < one.High.Y;

    // Single controls to which the marker doesn't come by itself lie on the way like all others.
    static UIForm? BarOf(UINavigation? control) => control?.Object.GetAbove<UIForm>() is { } form && form.Object.Get<IgnoreAutoSelect>() != null ? form : null;

    static float Distance(Vector2 at, (Vector2 Low, Vector2 High) from, UINavigation target, Vector2 direction)
    {
        var (way, (low, high)) = (target.Middle - at, target.OnScreen);
        var (ahead, across) = direction.X != 0 ? (0, 1) : (1, 0);
        var along = Math.Abs(way[ahead]);
        var besideMiddle = Gap(at[across], at[across], low[across], high[across]);
        var besideEdge = Gap(from.Low[across], from.High[across], low[across], high[across]);
        if (besideEdge > along * MostBeside)
            return float.MaxValue;
        var isAhead = besideMiddle == 0 || besideEdge <= along && Gap(at[ahead], at[ahead], low[ahead], high[ahead]) > 0;
        return along + besideMiddle * BesideMiddle + besideEdge * BesideEdge + Math.Abs(way[across]) * OffMiddle + (isAhead ? 0 : NotAhead * Window.Height);
    }

    static float Gap(float low, float high, float otherLow, float otherHigh) => Math.Max(0, Math.Max(otherLow - high, low - otherHigh));
}
