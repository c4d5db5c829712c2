/*
 * Turns one element of a template into a Clip. Read walks the children, gathering events directly
 * and handing each remaining attribute of an "on" to Tracks, which chooses the value moved and
 * parses the text as a curve or as colors. Anything it cannot place is thrown as a fault of the
 * element.
 */
namespace Vantorel.Engine;

/// <summary>
/// Reads a clip of a template: <c>&lt;on path="Root" scale="0:.7 .2:1"/&gt;</c>, <c>&lt;event at=".2" call="Opened"/&gt;</c>. The place
/// of a part is told by at.x, or by.x counted from where the template has it.
/// </summary>
static class ClipReader
{
    /// <summary>
    /// "at.x" and "by.x" share a value; only the prefix, checked in Tracks, makes the second
    /// relative.
    /// </summary>
    static readonly Dictionary<string, PartValue> Values = new()
    {
        ["at.x"] = PartValue.AtX,
        ["at.y"] = PartValue.AtY,
        ["at.z"] = PartValue.AtZ,
        ["by.x"] = PartValue.AtX,
        ["by.y"] = PartValue.AtY,
        ["by.z"] = PartValue.AtZ,
        ["turn.x"] = PartValue.TurnX,
        ["turn.y"] = PartValue.TurnY,
        ["turn.z"] = PartValue.TurnZ,
        ["scale.x"] = PartValue.ScaleX,
        ["scale.y"] = PartValue.ScaleY,
        ["scale.z"] = PartValue.ScaleZ,
        ["scale"] = PartValue.Size,
        ["stretch"] = PartValue.Stretch,
        ["active"] = PartValue.Active,
    };

    public static Clip Read(ContentElement text)
    {
        var tracks = new List<ClipTrack>();
        var events = new List<ClipEvent>();
        foreach (var element in text.Children)
            switch (element.Kind)
            {
                case "on":
                    var path = element.Text("path") ?? ".";
                    // Copied to an array first, because Tracks reads from the same element during
                    // the loop.
                    foreach (var (name, _) in element.Rest().ToArray())
                        tracks.AddRange(Tracks(element, path, name));
                    break;
                case "event":
                    events.Add(ClipEvent.Parse(element.Number("at", 0), element.Needed("call")));
                    element.End();
                    break;
                default:
                    throw text.Unexpected(element, "<on> and <event>");
            }
        // Used only without a "length": curves ending at .2 and an event at .3 give .3, an empty
        // clip 0.
        var last = tracks.Select(t => t.Curve.End).Concat(events.Select(e => e.Time)).DefaultIfEmpty().Max();
        var clip = new Clip(text.Text("name") ?? "", text.Number("length", last), text.Flag("loop"), tracks, events,
            takeOver: text.Read("takeover", Curve.Parse, null!));
        text.End();
        return clip;
    }

    static IEnumerable<ClipTrack> Tracks(ContentElement element, string path, string name)
    {
        // Names outside the table count as component fields and need a dot and a capital:
        // "CanvasGroup.Alpha" passes, "at.w" is refused.
        var value = Values.GetValueOrDefault(name, PartValue.Field);
        var field = value == PartValue.Field ? name : "";
        if (value == PartValue.Field && !(name.Contains('.') && char.IsUpper(name[0])))
            throw element.Fault(
                $"clips cannot move \"{name}\"; they move {string.Join(", ", Values.Keys)} and fields of components, such as CanvasGroup.Alpha");
        // What is either on or off changes at its key, not half-way to it.
        var plain = value == PartValue.Active || field.EndsWith(".Enabled", StringComparison.Ordinal) ? Ease.Step : Ease.Even;
        // A "#" anywhere in the text marks colors; without one it is a single curve.
        if (!element.Text(name)!.Contains('#'))
            return [new ClipTrack(path, value, element.Read(name, t => Curve.Parse(t, plain), null!),
                Relative: name.StartsWith("by.", StringComparison.Ordinal), field)];
        // Numbers are animated singly, so "Image.Color" becomes four tracks, "Image.Color.x" to
        // "Image.Color.w", with the same key times.
        var colors = element.Read(name, Gradient.Parse, null!).Keys;
        return "xyzw".Select((axis, i) =>
            new ClipTrack(path, value, new Curve([.. colors.Select(c => new CurveKey(c.Time, c.Color[i]))]), Field: $"{field}.{axis}"));
    }
}
