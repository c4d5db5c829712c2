/*
 * Turns the attributes of a template entry into the anchors, pivot and sizes of a rectangle. Read
 * collects them in a PlannedRect, with Pin translating the words of the pin; Apply later writes
 * them to a UIRect. The axes are handled apart: where both anchors agree, size and at count, and
 * where they differ, the inset takes the place of the size. Vertical places run upwards, so bottom
 * is 0 and top is 1.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// Where a template puts a rectangle of the interface. <c>pin</c> names a place of the rectangle above, "top-left", "center" or "stretch";
/// "top-stretch" spans its whole width, "stretch-y" only its height. <c>at</c> counts from there. A stretched side has no <c>size</c>, but an
/// <c>inset</c> from the edges.
/// </summary>
sealed class PlannedRect
{
    public static readonly string[] Attributes = ["pin", "size", "inset", "fit", "grow", "smallest", "largest", "free"];

    static readonly string[] Pins = ["center", "left", "right", "top", "bottom", "stretch"];

    /// <summary>
    /// Without a pin these values stay, and the rectangle is centred.
    /// </summary>
    Vector2 anchorMin = new(0.5f);
    Vector2 anchorMax = new(0.5f);
    Vector2 pivot = new(0.5f);
    Vector2 at;
    Vector2 size;
    Padding inset;
    Fit fit;
    float grow;
    /// <summary>
    /// Null differs from zero: unset, the layout works out a minimum from content or wanted size,
    /// while a given zero lets a row squeeze the rectangle to nothing.
    /// </summary>
    Vector2? smallest;
    /// <summary>
    /// Zero on an axis means no limit there.
    /// </summary>
    Vector2 largest;
    bool free;

    public static PlannedRect Read(Entry text)
    {
        var rect = new PlannedRect();
        if (text.Text("pin") is { } pin)
            rect.Pin(pin, text);
        rect.at = text.Value("at", default(Vector2));
        rect.size = text.Value("size", default(Vector2));
        rect.inset = text.Value("inset", default(Padding));
        rect.fit = text.Value("fit", Fit.None);
        rect.grow = text.Value("grow", 0f);
        rect.smallest = text.Value<Vector2?>("smallest", null);
        rect.largest = text.Value("largest", default(Vector2));
        rect.free = text.Value("free", false);
        return rect;
    }

    public void Apply(UIRect to)
    {
        (to.AnchorMin, to.AnchorMax, to.Pivot) = (anchorMin, anchorMax, pivot);
        var (low, high) = (new Vector2(inset.Left, inset.Bottom), new Vector2(inset.Right, inset.Top));
        var (delta, position) = (size, at);
        for (var axis = 0; axis < 2; axis++)
            if (anchorMin[axis] != anchorMax[axis])
            {
                // With insets of 10 on the left and 30 on the right the delta is -40, and the
                // position moves by 10 * 0.5 - 30 * 0.5 = -10, which leaves exactly those margins.
                delta[axis] = -low[axis] - high[axis];
                position[axis] += low[axis] * (1 - pivot[axis]) - high[axis] * pivot[axis];
            }
        (to.SizeDelta, to.AnchoredPosition) = (delta, position);
        (to.Fit, to.Grow, to.Smallest, to.Largest, to.Free) = (fit, grow, smallest, largest, free);
    }

    void Pin(string pin, Entry text)
    {
        // Collected first and applied after the loop. In "top-stretch" the word top rules out the
        // height, so the anchors span the width at 1 and the pivot is (0.5, 1).
        var stretch = new bool[2];
        var words = pin.Split('-');
        foreach (var word in words)
            switch (word)
            {
                case "center":
                    break;
                case "left":
                    SetPlace(0, 0);
                    break;
                case "right":
                    SetPlace(0, 1);
                    break;
                case "bottom":
                    SetPlace(1, 0);
                    break;
                case "top":
                    SetPlace(1, 1);
                    break;
                case "stretch":
                    // Beside a word for one side it means the other one.
                    stretch[0] = !words.Contains("left") && !words.Contains("right") && !words.Contains("y");
                    stretch[1] = !words.Contains("top") && !words.Contains("bottom") && !words.Contains("x");
                    break;
                // These words only steer the stretch case above, which looks for them itself.
                // Without "stretch" beside them they fall through to the fault.
                case "x" or "y" when words.Contains("stretch"):
                    break;
                default:
                    throw text.Fault($"nothing can be pinned to \"{word}\", only to {string.Join(", ", Pins)}");
            }
        // The pivot of a stretched axis is still 0.5 here, since a word that moves it also
        // prevents the stretching.
        for (var axis = 0; axis < stretch.Length; axis++)
            if (stretch[axis])
                (anchorMin[axis], anchorMax[axis]) = (0, 1);

        void SetPlace(int axis, float place) => anchorMin[axis] = anchorMax[axis] = pivot[axis] = place;
    }
}
