/*
 * Looks for the control under or near the marker and, while the player moves it, draws the marker
 * towards controls. Find refreshes the shared list of reachable controls, takes a direct hit
 * first, then whatever Nearest finds, and shifts the marker only when both fail.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Finds what the marker stands on.</summary>
static class NavigationSearch
{
    /// <summary>So near, in pixels, the marker counts as being there.</summary>
    public const float magnet_treashold = 50;

    // What lies ahead draws less: the player goes there anyway.
    const float Ahead = 3;
    const float PullPart = 0.2f, MostAlongPull = 0.35f, MostAlongWay = 0.55f;

    /// <summary>
    /// Shared by all searches: FindOpen empties and refills it, so a result must be used up before
    /// the next search.
    /// </summary>
    static readonly List<UINavigation> open = [];

    public static UINavigation? Find(UIRect marker, Camera camera, Vector2 delta, UIRect screenRect)
    {
        FindOpen();
        var seen = camera.ToScreen(marker.Object.Position);
        var at = new Vector2(seen.X, seen.Y);
        screenRect.ScreenToLocal(at, camera, out var from);
        var reach = screenRect.Size.Y / 3;
        var pull = Vector2.Zero;
        foreach (var target in open)
        {
            screenRect.ScreenToLocal(target.Middle, camera, out var middle);
            var away = from - middle;
            // Tripling the distance cuts the pull to a ninth, as it falls with the square: at a
            // distance of reach the weight is 1, ahead 1/9.
            if (Vector2.Dot(away, delta) < 0)
                away *= Ahead;
            if (away != Vector2.Zero)
                pull -= Vector2.Normalize(away) * (reach * reach / away.LengthSquared());
            if (target.rectTransform.Contains(at, UINavigation.GetCamera(target)))
                return target;
        }
        if (Nearest(at) is { } near)
            return near;
        if (delta != Vector2.Zero)
        {
            pull *= PullPart;
            var along = delta * (Vector2.Dot(pull, delta) / delta.LengthSquared());
            // Both parts are capped by the player's own step, so a step of 10 shifts the marker by
            // at most 3.5 + 5.5 = 9, and none without a step.
            marker.AnchoredPosition += Shorten(pull, delta.Length() * MostAlongPull) + Shorten(along, delta.Length() * MostAlongWay);
        }
        return null;
    }

    /// <summary>All that can be reached now. The list is used again by the next search.</summary>
    public static List<UINavigation> FindOpen()
    {
        open.Clear();
        for (var i = 0; i < UINavigation.All.Count; i++)
            if (!UINavigation.All[i].Cull())
                open.Add(UINavigation.All[i]);
        return open;
    }

    static UINavigation? Nearest(Vector2 at)
    {
        // Starting at the threshold leaves out whatever is 50 pixels away or more; on a tie the
        // earlier control stays.
        var (found, best) = ((UINavigation?)null, magnet_treashold);
        Span<Vector3> places = stackalloc Vector3[5];
        foreach (var target in open)
        {
            target.rectTransform.Corners(places);
            // Two opposite corners give the centre, the fifth place measured.
            places[4] = (places[0] + places[2]) / 2;
            foreach (var place in places)
                if (Vector2.Distance(target.ToScreen(place), at) is var distance && distance < best)
                    (found, best) = (target, distance);
        }
        return found;
    }

    static Vector2 Shorten(Vector2 way, float most) => way.Length() is var length && length > most ? way * (most / length) : way;
}
