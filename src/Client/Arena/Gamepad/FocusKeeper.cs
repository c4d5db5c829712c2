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

    // So long the rows of a list may be gone while it is made anew.
    const double Renewal = 1.5;

    // On a slow machine that is over before the screen has been laid out.
    const int LeastLooks = 5;

    const int MostKept = 16;

    /// <summary>What the player has left for another screen, and what lay in front then.</summary>
    readonly List<Leaving> left = [];

    UIForm? form;
    Canvas? front;
    (string Control, string? Form) names;
    int depth;
    UINavigation? lost, likely;
    Vector2 likelyAt;
    bool isLost, goesElsewhere, wasAside, ledElsewhere;
    double due, latest;
    int looks;

    /// <summary>The player decides himself.</summary>
    public void Forget() => (isLost, depth) = (false, UIFormManager.Instance.DisabledCanvasesCount());

    /// <summary>What the marker stands on now, if the player does nothing.</summary>
    public UINavigation? Keep(UINavigation? control, Vector2 at)
    {
        var (now, covered) = (UIFormManager.Instance.GetActiveCanvas(), UIFormManager.Instance.DisabledCanvasesCount());
        var opened = covered > depth;
        // The bar above all screens is no place to come back to.
        var isAside = covered < depth && control.Alive() && MainControl.LiesAside(control);
        if (!isLost && !opened && !isAside && control.Alive() && !control.IsAway())
        {
            (form, front, depth, names) = (control.Object.GetAbove<UIForm>(), now, covered, NamesOf(control));
            (wasAside, ledElsewhere) = (MainControl.LiesAside(control), MainControl.LeadsElsewhere(control));
            return control;
        }
        if (!isLost || opened)
            Lose(control, at, opened || isAside);
        (front, depth) = (now, covered);
        return Seek(at) ?? control.OrNull();
    }

    void Lose(UINavigation? control, Vector2 at, bool opened)
    {
        lost = isLost ? lost : control;
        if (!isLost && control.Alive() && front.Alive())
            left.Add(new(control, front, form, names, at));
        if (left.Count > MostKept)
            left.RemoveAt(0);
        (isLost, goesElsewhere, likely, latest) = (true, opened || isLost && goesElsewhere, null, Clock.RealNow + Longest);
    }

    // While the screen still comes, what will be chosen moves or changes.
    UINavigation? Seek(Vector2 at)
    {
        var (mayWait, staysHere) = (Clock.RealNow < latest, !goesElsewhere && form.Alive());
        var open = NavigationSearch.FindOpen();
        var isNew = Clock.RealNow < latest - Longest + Renewal;
        if (staysHere && !ledElsewhere && isNew)
            open.RemoveAll(MainControl.LeadsElsewhere);
        var beside = !staysHere ? [] : open.Where(one => one.Object.GetAbove<UIForm>() == form && (wasAside || !MainControl.LiesAside(one)));
        var last = Last(open);
        var found = beside.MinBy(one => Vector2.DistanceSquared(one.Middle, at)) ?? Find(last, open);
        // After a battle the Bridge is there before all its levers can be seen.
        if (found == null && !(isNew && last != default && !last.Form.Alive()))
            found = open.Where(one => !MainControl.LiesAside(one) && !(mayWait && MainControl.LeadsOut(one))).MinBy(MainControl.Rank);
        if (found == null)
            return null;
        if (found != likely || Vector2.Distance(found.Middle, likelyAt) > 1)
            (likely, likelyAt, due, looks) = (found, found.Middle, Clock.RealNow + Pause, 0);
        if (mayWait && (Clock.RealNow < due || ++looks < LeastLooks))
            return null;
        isLost = false;
        if (left.FindLastIndex(one => one.Control == found || one.Front == front && one.Names == NamesOf(found)) is >= 0 and var first)
            left.RemoveRange(first, left.Count - first);
        return found;
    }

    /// <summary>What the player has left for a screen that is closed now. If that is gone, where he was long before is of no use.</summary>
    Leaving Last(List<UINavigation> open) =>
        // A bubble lies on the canvas of what opened it: what he stood on in there goes with it, and is not meant.
        left.FindLast(one => one.Front == front && open.Exists(now => NamesOf(now).Form == one.Names.Form)
            && (one.Control != lost || !one.Form.Alive() || open.Contains(one.Control)));

    // The Hangar and the map end the Bridge's forms, which are made anew when he comes back.
    static UINavigation? Find(Leaving last, List<UINavigation> open) => open.Find(one => one == last.Control) ?? (last.Form.Alive() ? null
        : open.Where(one => NamesOf(one) == last.Names).MinBy(one => Vector2.DistanceSquared(one.Middle, last.At)));

    static (string Control, string? Form) NamesOf(UINavigation control) => (control.Object.Name, control.Object.GetAbove<UIForm>()?.Object.Name);

    /// <param name="At">In pixels: several controls of a form may bear one name.</param>
    readonly record struct Leaving(UINavigation Control, Canvas Front, UIForm? Form, (string Control, string? Form) Names, Vector2 At);
}
