using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Takes the marker where a player would look for it: into a screen that opens, back to where he came from when it closes, and to the next best
/// control when the one under it is gone.
/// </summary>
sealed class FocusKeeper
{
    // In seconds. Screens fly in, and their lists fill a little later.
    const double Pause = 0.15, Longest = 3;

    const int MostKept = 16;

    /// <summary>What the player has left for another screen, and what lay in front then.</summary>
    readonly List<(UINavigation Control, Canvas Front)> left = [];

    UIForm? form;
    Canvas? front;
    int depth, seen;
    bool isLost, goesElsewhere;
    double due, latest;

    /// <summary>The player decides himself.</summary>
    public void Forget() => isLost = false;

    /// <summary>What the marker stands on now, if the player does nothing.</summary>
    public UINavigation? Keep(UINavigation? control, Vector2 at)
    {
        var (now, covered) = (UIFormManager.Instance.GetActiveCanvas(), UIFormManager.Instance.DisabledCanvasesCount());
        var opened = covered > depth;
        if (!isLost && !opened && control.Alive() && !control.IsAway())
            (form, front, depth) = (control.Object.GetAbove<UIForm>(), now, covered);
        else
        {
            if (!isLost || opened)
                Lose(control, opened);
            (front, depth) = (now, covered);
            return Seek(at) ?? control.OrNull();
        }
        return control;
    }

    void Lose(UINavigation? control, bool opened)
    {
        if (!isLost && control.Alive() && front.Alive())
            left.Add((control, front));
        if (left.Count > MostKept)
            left.RemoveAt(0);
        (isLost, goesElsewhere, seen, latest) = (true, opened || isLost && goesElsewhere, -1, Clock.RealNow + Longest);
    }

    // While things still come and go, nothing is chosen.
    UINavigation? Seek(Vector2 at)
    {
        var open = NavigationSearch.FindOpen();
        if (open.Count != seen)
            (seen, due) = (open.Count, Clock.RealNow + Pause);
        var mayWait = Clock.RealNow < latest;
        if (open.Count == 0 || mayWait && Clock.RealNow < due)
            return null;
        var beside = goesElsewhere || !form.Alive() ? [] : open.Where(one => one.Object.GetAbove<UIForm>() == form);
        var found = beside.MinBy(one => Vector2.DistanceSquared(one.Middle, at)) ?? Return(open)
            ?? open.Where(one => one.Object.GetAbove<IgnoreAutoSelect>() == null && !(mayWait && LeadsOut(one))).MinBy(Rank);
        isLost = found == null;
        return found;
    }

    UINavigation? Return(List<UINavigation> open)
    {
        var last = left.FindLastIndex(one => one.Front == front && open.Contains(one.Control));
        if (last < 0)
            return null;
        var control = left[last].Control;
        left.RemoveRange(last, left.Count - last);
        return control;
    }

    static bool LeadsOut(UINavigation control) => control.Object.Get<CloseButton>() != null;

    /// <summary>A screen is begun with what it is for, or else as it is read.</summary>
    static float Rank(UINavigation control)
    {
        const float Last = 1e6f;
        var style = (control.Object.Get<UISelectableItem>()?.EnabledTargetTextStyle ?? control.Object.Get<WZ_Btn>()?.WzFontStyleCommonState)?.Name;
        var group = style == "button-primary" ? 0 : LeadsOut(control) ? 3 : style == "tab" ? 2 : 1;
        return group * Last + control.Middle.X / 4 - control.Middle.Y;
    }
}
