using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Finds what of the interface lies under a point of the screen, the topmost first.</summary>
static class HitTest
{
    static readonly List<Canvas> Canvases = [];

    // Whatever is drawn later lies above.
    static readonly Comparison<Canvas> FromTheTop = (a, b) =>
        a.EventCamera!.Depth != b.EventCamera!.Depth ? b.EventCamera.Depth.CompareTo(a.EventCamera.Depth)
        : a.Order != b.Order ? b.Order.CompareTo(a.Order)
        : b.Number.CompareTo(a.Number);

    /// <param name="pane">Taken for a pane that lets nothing through: only what lies in front of it is found, or else the pane itself.</param>
    public static SceneObject? At(Vector2 screen, out Camera? camera, SceneObject? pane = null)
    {
        Canvases.Clear();
        foreach (var canvas in Canvas.All)
            if (canvas.StandsAlone && canvas.TakesPointer && canvas.EventCamera is { Works: true })
                Canvases.Add(canvas);
        Canvases.Sort(FromTheTop);
        foreach (var canvas in Canvases)
        {
            camera = canvas.EventCamera!;
            if (!canvas.Rect.ScreenToWorld(screen, camera, out var point))
                continue;
            var above = canvas.Object.Parent;
            point = above == null ? point : above.ToLocal(point);
            if (Find(canvas.Object, pane, point, CanvasGroup.LetsPointer(above), isTop: true) is { } hit)
                return hit;
        }
        camera = null;
        return null;
    }

    // The point lies in the space above the object. Depth does not count: a widget may be flattened to nothing along z.
    static SceneObject? Find(SceneObject one, SceneObject? pane, Vector3 point, bool taken, bool isTop)
    {
        if (!one.ActiveInTree || one.LocalScale.X == 0 || one.LocalScale.Y == 0)
            return null;
        if (!isTop && one.Get<Canvas>() is { } canvas && (canvas.OwnOrder || !canvas.Enabled || !canvas.TakesPointer))
            return null;
        var local = Vector3.Transform(point - one.LocalPosition, Quaternion.Conjugate(one.LocalRotation));
        local = new Vector3(local.X / one.LocalScale.X, local.Y / one.LocalScale.Y, 0);
        var covers = one.Rect?.Covers(new Vector2(local.X, local.Y)) ?? false;
        if (!covers && one.Get<Mask>() is { Enabled: true })
            return null;
        if (one.Get<CanvasGroup>() is { Enabled: true } group)
            taken = group.BlocksPointer && (taken || group.IgnoreParents);
        if (one == pane && taken)
            return one;
        for (var i = one.Children.Count - 1; i >= 0; i--)
            if (Find(one.Children[i], pane, local, taken, isTop: false) is { } hit)
                return hit;
        return covers && taken && one.Rect!.Graphic is { PointerTarget: true, Works: true } ? one : null;
    }
}
