using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Finds what the marker stands on, or what it should go to next.</summary>
static class NavigationSearch
{
    /// <summary>So near, in pixels, the marker counts as being there.</summary>
    public const float magnet_treashold = 50;

    // What lies ahead draws less: the player goes there anyway.
    const float Ahead = 3;
    const float PullPart = 0.2f, MostAlongPull = 0.35f, MostAlongWay = 0.55f;

    // In a step, what lies beside the way counts as further off, and what ends beside the marker as further still.
    const float Beside = 2.5f, OffMiddle = 0.3f, NotAhead = 300;

    // Whoever steps to the left does not mean the other end of the screen.
    const float MostBeside = 4;

    // What the screen itself offers comes before the bar above all screens.
    const float Aside = 300;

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
            marker.AnchoredPosition += Shorten(pull, delta.Length() * MostAlongPull) + Shorten(along, delta.Length() * MostAlongWay);
        }
        return null;
    }

    /// <summary>What a step leads to; null when nothing lies that way.</summary>
    /// <param name="at">Where the marker is, in pixels.</param>
    public static UINavigation? Next(UINavigation? from, Vector2 at, Vector2 direction)
    {
        if (from?.navigation.Towards(direction) is { } chosen && !chosen.Cull())
            return chosen;
        if (from?.navigation.Searches(direction) == false)
            return null;
        FindOpen();
        var (found, best, aside) = ((UINavigation?)null, float.MaxValue, from?.Object.GetAbove<IgnoreAutoSelect>());
        foreach (var target in open)
        {
            var way = target.Middle - at;
            if (target == from || Vector2.Dot(way, direction) < 1)
                continue;
            var distance = Distance(target, at, way, direction);
            if (target.Object.GetAbove<IgnoreAutoSelect>() is { } other && other != aside)
                distance += Aside;
            if (distance < best)
                (found, best) = (target, distance);
        }
        return found;
    }

    // A wide control is reached from above any part of it, and small ones beside its middle are not passed by.
    static float Distance(UINavigation target, Vector2 at, Vector2 way, Vector2 direction)
    {
        var (low, high) = target.OnScreen;
        var gap = Vector2.Clamp(at, low, high) - at;
        var (along, ahead) = (Vector2.Dot(way, direction), Vector2.Dot(gap, direction));
        var beside = (gap - direction * ahead).Length();
        return beside > along * MostBeside ? float.MaxValue
            : along + beside * Beside + (way - direction * along).Length() * OffMiddle + (ahead != 0 || gap == Vector2.Zero ? 0 : NotAhead);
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
        var (found, best) = ((UINavigation?)null, magnet_treashold);
        Span<Vector3> places = stackalloc Vector3[5];
        foreach (var target in open)
        {
            target.rectTransform.Corners(places);
            places[4] = (places[0] + places[2]) / 2;
            foreach (var place in places)
                if (Vector2.Distance(target.ToScreen(place), at) is var distance && distance < best)
                    (found, best) = (target, distance);
        }
        return found;
    }

    static Vector2 Shorten(Vector2 way, float most) => way.Length() is var length && length > most ? way * (most / length) : way;
}
