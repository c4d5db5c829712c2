using Vantorel.Engine;

namespace Vantorel;

/// <summary>Tells what a screen is for: the marker of a gamepad begins there, and Enter presses it where nothing is marked.</summary>
static class MainControl
{
    /// <summary>A screen is begun with what it waits for, with what it is for, or else as it is read. The lowest comes first.</summary>
    public static float Rank(UINavigation control)
    {
        const float Last = 1e6f;
        var group = IsExpected(control) ? -1
            : IsPrimary(control) || control.Object.Get<BeginsHere>() is { Enabled: true } ? 0
            : LeadsOut(control) ? 3
            : IsTab(control) ? 2
            : 1;
        return group * Last + Place(control);
    }

    /// <summary>It leads elsewhere, and does nothing with what the screen shows.</summary>
    public static bool LeadsElsewhere(UINavigation control) => LeadsOut(control) || IsTab(control);

    public static bool LeadsOut(UINavigation control) => control.Object.Get<CloseButton>() is { Enabled: true } && !IsPrimary(control) && !IsExpected(control);

    /// <summary>The bar above all screens, and whatever else nobody comes to by himself.</summary>
    public static bool LiesAside(UINavigation control) => control.Object.GetAbove<IgnoreAutoSelect>() != null;

    /// <summary>What Enter means. Null where the screen is for many things, or for none that may happen in passing.</summary>
    public static UINavigation? Find() =>
        NavigationSearch.FindOpen().Where(static one => !LiesAside(one) && (IsExpected(one) || IsPrimary(one))).MinBy(Rank);

    /// <summary>There is nothing to choose: a film, or words that wait for a touch.</summary>
    public static bool IsMissing => NavigationSearch.FindOpen().TrueForAll(LiesAside);

    /// <summary>The text that the player writes.</summary>
    public static UINavigation? Written => UINavigation.All.FirstOrDefault(IsWritten);

    /// <summary>The next one as a page is read, or the one before. After the last comes the first.</summary>
    public static UINavigation? Beside(UINavigation? control, int step)
    {
        var open = NavigationSearch.FindOpen().Where(static one => !LiesAside(one));
        if (!control.Alive())
            return open.MinBy(Place);
        // A chosen tab can't be pressed again, but what follows it comes next all the same.
        var all = open.Append(control).Distinct().OrderBy(Place).ToList();
        return all[(all.IndexOf(control) + step + all.Count) % all.Count];
    }

    // Rows are read from the left, and lie a little askew.
    static float Place(UINavigation control) => control.Middle.X / 4 - control.Middle.Y;

    // A text is being written, or a question advises to say no.
    static bool IsExpected(UINavigation control) =>
        IsWritten(control)
        || control.Object.GetAbove<UIFormMessageBox>() is { BeginsWithNo: true } question && question.ButtonNo.Object == control.Object;

    static bool IsWritten(UINavigation control) =>
        control.Object.Get<UINavigationInput>()?.input_proxy is { State: InputProxy.InputState.work };

    static bool IsTab(UINavigation control) => Style(control) == "tab";

    static bool IsPrimary(UINavigation control) => Style(control) == "button-primary";

    static string? Style(UINavigation control) =>
        (control.Object.Get<UISelectableItem>()?.EnabledTargetTextStyle ?? control.Object.Get<WZ_Btn>()?.WzFontStyleCommonState)?.Name;
}
