using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Tells what the marker can't stand on now: whatever is hidden, covered, switched off, or scrolled out of its list.</summary>
static class NavigationCulls
{
    // Larger triggers catch clicks beside a form, and are nothing that a player would aim at.
    static readonly Vector2 FullScreenTrigger = new(600, 900);

    // Rows end exactly where their list does; neither is that exact.
    const float Tolerance = 2;

    public static bool Skips(UINavigation target) => !IsUsable(target.Object) || IsAway(target);

    /// <summary>It can't even be seen. What is only switched off keeps the marker, as a tab does that has just been chosen.</summary>
    public static bool IsAway(UINavigation target) =>
        !target.Works || target.Locked() || !target.IgnoreCullByCanvas && ByCanvas(target.Object) || ByGroups(target.Object) || IsFullScreenTrigger(target.Object)
        || ByParent(target.Object) || ByScrolling(target) || target.IsCovered;

    /// <summary>Something lies over it that takes all presses: a bubble, a lock, another form. Or it lies outside of the screen.</summary>
    public static bool IsCovered(UINavigation target)
    {
        var at = target.Middle;
        if (at.X < 0 || at.Y < 0 || at.X > Window.Width || at.Y > Window.Height)
            return true;
        return Pointer.Under(at) is { } top && !target.Object.IsWithin(top)
            && (IsFullScreenTrigger(top) || top.GetAbove<UIForm>() is { } form && form != target.Object.GetAbove<UIForm>());
    }

    // A question or another screen lies in front of its form.
    static bool ByCanvas(SceneObject one)
    {
        if (one.GetAbove<UIForm>()?.Object.Parent is not { } above)
            return true;
        var holder = above.Get<UIScreenshoter>() == null ? above : above.Parent;
        return holder?.Get<Canvas>() is not { Works: true, TakesPointer: true, Camera.Works: true };
    }

    static bool ByGroups(SceneObject? one)
    {
        for (; one != null; one = one.Parent)
            if (one.Get<CanvasGroup>() is { Enabled: true } group && (group.Alpha == 0 || !group.Interactable))
                return true;
        return false;
    }

    static bool IsFullScreenTrigger(SceneObject one) =>
        one.Get<UITrigger>() != null && one.Get<UIRect>()!.Size is var size && size.X > FullScreenTrigger.X && size.Y > FullScreenTrigger.Y;

    static bool ByParent(SceneObject one) => UINavigation.IsHeld && !one.IsWithin(UINavigation.CullParent!.Object);

    static bool IsUsable(SceneObject one) =>
        one.Get<UISelectableItem>()?.interactable ?? one.Get<Button>()?.Interactable ?? one.Get<UINavigationInput>()?.input_proxy?.Field.Interactable ?? true;

    static bool ByScrolling(UINavigation target)
    {
        if (target.Object.GetAbove<ScrollView>() is not { } scrolled)
            return false;
        var view = scrolled.View ?? scrolled.Object.Get<UIRect>()!;
        Span<Vector3> corners = stackalloc Vector3[4];
        target.rectTransform.Corners(corners);
        foreach (var corner in corners)
        {
            var local = view.Object.ToLocal(corner);
            var (low, high) = (view.Corner - new Vector2(Tolerance), view.Corner + view.Size + new Vector2(Tolerance));
            if (local.X < low.X || local.Y < low.Y || local.X > high.X || local.Y > high.Y)
                return true;
        }
        return false;
    }
}
