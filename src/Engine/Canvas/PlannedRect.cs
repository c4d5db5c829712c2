/*
 * Reads a rectangle's placement from the attributes of a template entry and writes it to a UIRect.
 * Read fills the fields through Value and leaves the anchors to Pin; Apply then combines size,
 * inset and pivot into the delta and position. Both axes go through the same sums, whether pinned
 * or stretched, so an inset also shrinks and shifts a rectangle of fixed size.
 */
using System.Globalization;
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// Where a template puts a rectangle of the interface. <c>pin</c> names a place of the rectangle above, "top-left", "center" or "stretch";
/// "top-stretch" spans its whole width. <c>at</c> counts from there, <c>inset</c> keeps a stretched side away from the edge.
/// </summary>
sealed class PlannedRect
{
    public static readonly string[] Attributes = ["pin", "size", "inset", "fit", "grow", "smallest", "free"];

    static readonly string[] Pins = ["center", "left", "right", "top", "bottom", "stretch"];

    Vector2 anchorMin = new(0.5f);
    Vector2 anchorMax = new(0.5f);
    Vector2 pivot = new(0.5f);
    Vector2 at;
    Vector2 size;
    Padding inset;
    Fit fit;
    float grow;
    /// <summary>
    /// Stays null when the attribute is missing, which the layout tells apart from a smallest size
    /// of zero.
    /// </summary>
    Vector2? smallest;
    bool free;

    public static PlannedRect Read(Entry text)
    {
        var rect = new PlannedRect();
        if (text.Text("pin") is { } pin)
            rect.Pin(pin, text);
        rect.at = Value(text, "at", default(Vector2));
        rect.size = Value(text, "size", default(Vector2));
        rect.inset = Value(text, "inset", default(Padding));
        rect.fit = Value(text, "fit", Fit.None);
        rect.grow = Value(text, "grow", 0f);
        // The type is spelled out because it cannot be inferred from null alone.
        rect.smallest = Value<Vector2?>(text, "smallest", null);
        rect.free = Value(text, "free", false);
        return rect;
    }

    public void Apply(UIRect to)
    {
        (to.AnchorMin, to.AnchorMax, to.Pivot) = (anchorMin, anchorMax, pivot);
        // Pinned "top-left" with a size of 200 by 100 and insets of 10, the delta is 180 by 80.
        // The pivot (0, 1) then makes the shift below 10 to the right and 10 down, so the margin
        // lies at the pinned corner.
        to.SizeDelta = size - new Vector2(inset.Left + inset.Right, inset.Top + inset.Bottom);
        to.AnchoredPosition = at + new Vector2(
            inset.Left * (1 - pivot.X) - inset.Right * pivot.X,
            inset.Bottom * (1 - pivot.Y) - inset.Top * pivot.Y);
        (to.Fit, to.Grow, to.Smallest, to.Free) = (fit, grow, smallest, free);
    }

    /// <summary>
    /// The fallback serves only for a missing attribute; one that is present goes through
    /// PlainValue even if its text is empty. The cast unboxes, so the reader must return exactly
    /// the type asked for, or null where T allows it.
    /// </summary>
    static T Value<T>(Entry text, string name, T otherwise) =>
        text.Attributes.TryGetValue(name, out var word) ? (T)PlainValue.Read(typeof(T), word)! : otherwise;

    /// <summary>
    /// Words may come in either order, as the stretch case searches the whole list. Two words for
    /// the same axis, such as "left-right", leave the later one in force.
    /// </summary>
    void Pin(string pin, Entry text)
    {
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
                    stretch[0] = !words.Contains("left") && !words.Contains("right");
                    stretch[1] = !words.Contains("top") && !words.Contains("bottom");
                    break;
                default:
                    throw text.Fault($"nothing can be pinned to \"{word}\", only to {string.Join(", ", Pins)}");
            }
        // "stretch" alone spans both axes, "left-stretch" only the height, with the horizontal
        // anchors and pivot at 0.
        for (var axis = 0; axis < stretch.Length; axis++)
            if (stretch[axis])
                (anchorMin[axis], anchorMax[axis]) = (0, 1);

        // Moving the pivot with the anchors puts the rectangle's own edge, not its middle, on the
        // pinned place.
        void SetPlace(int axis, float place) => anchorMin[axis] = anchorMax[axis] = pivot[axis] = place;
    }
}
