using System.Numerics;

namespace Vantorel.Engine;

/// <summary>The parts below one object that its clips move, with the values that they had before any clip.</summary>
sealed class Rig
{
    /// <summary>In front of a name, means all parts that are called so.</summary>
    public const char All = '*';

    /// <summary>Instead of a part: the nearest component here or above that has such a field.</summary>
    public const string Above = "^";

    const int Places = (int)PoseValues.Place, Turns = (int)PoseValues.Turn, Scales = (int)PoseValues.Scale;

    // Each body that comes into a battle builds one of these.
    [ThreadStatic] static List<SceneObject>? below;

    readonly SceneObject root;
    readonly RigPlan plan;
    readonly Part[][] parts;
    readonly (Component? Component, ComponentNumber? Number)[] fields;
    readonly float[] authored;
    readonly HashSet<SceneObject> held = [];

    public Rig(SceneObject root, RigPlan plan)
    {
        (this.root, this.plan) = (root, plan);
        parts = [.. plan.Parts.Select(p => Find(root, p))];
        fields = [.. plan.Fields.Select(f => f.Part == Above ? FindAbove(root, f.Field) : FindField(Find(root, f.Part).FirstOrDefault().Object, f.Field))];
        authored = new float[plan.Size];
        Now = new float[plan.Size];
        Read(authored);
        Rest();
    }

    /// <summary>The values that <see cref="Write"/> gives to the parts.</summary>
    public float[] Now { get; }

    public ReadOnlySpan<float> Authored => authored;

    /// <summary>Names of parts and fields that do not exist below the object.</summary>
    public IEnumerable<string> Missing =>
        plan.Parts.Where((_, i) => parts[i].Length == 0)
            .Concat(plan.Fields.Where((_, i) => fields[i].Number == null).Select(f => $"{f.Part} {f.Field}"));

    int FieldsAt => parts.Length * RigPlan.PartSize;

    /// <summary>The values that the parts have at the moment.</summary>
    public void Read(Span<float> into)
    {
        for (var i = 0; i < parts.Length; i++)
            ReadPart(parts[i].Length == 0 ? null : parts[i][0].Object, plan.Used[i], into.Slice(i * RigPlan.PartSize, RigPlan.PartSize));
        for (var i = 0; i < fields.Length; i++)
            into[FieldsAt + i] = fields[i] is ({ } component, { } number) ? number.Get(component) : 0;
    }

    public void Sample(Clip clip, float time, Span<float> into) => plan.Sample(clip, time, authored, into);

    /// <summary>Lets what a clip moves follow this pose alone, as far as the weight goes.</summary>
    public void Override(Clip? clip, ReadOnlySpan<float> pose, Span<float> values, float weight)
    {
        if (clip != null)
            plan.Override(clip, pose, values, weight);
    }

    /// <summary>Moves a pose back towards an earlier one: all of it at 0, none at 1. Turns go the short way round.</summary>
    public void Fade(ReadOnlySpan<float> from, Span<float> pose, float share)
    {
        for (var i = 0; i < pose.Length; i++)
        {
            var way = pose[i] - from[i];
            if (i < FieldsAt && (1 << i % RigPlan.PartSize & Turns) != 0)
                way = MathF.IEEERemainder(way, 360);
            pose[i] = from[i] + way * share;
        }
    }

    /// <summary>Leaves a part alone, or moves it again.</summary>
    public void Hold(string part, bool still)
    {
        for (var i = 0; i < parts.Length; i++)
            if (plan.Parts[i].AsSpan().TrimStart(All).SequenceEqual(part))
                foreach (var one in parts[i])
                    _ = still ? held.Add(one.Object) : held.Remove(one.Object);
    }

    /// <summary>Back to the authored values, everywhere.</summary>
    public void Rest()
    {
        held.Clear();
        authored.CopyTo(Now, 0);
    }

    public void Write()
    {
        for (var i = 0; i < parts.Length; i++)
            foreach (var part in parts[i])
                if (!part.Object.Gone && !IsLoose(part.Object) && !held.Contains(part.Object))
                    WritePart(part, plan.Used[i], Now.AsSpan(i * RigPlan.PartSize, RigPlan.PartSize));
        for (var i = 0; i < fields.Length; i++)
            if (fields[i] is ({ Gone: false } component, { } number))
                number.Set(component, Now[FieldsAt + i]);
    }

    /// <summary>How much larger a part's size and stretch make it along each axis.</summary>
    public static Vector3 Growth(ReadOnlySpan<float> values)
    {
        var stretch = values[(int)PartValue.Stretch];
        return new Vector3(1 - stretch / 2, 1 + stretch, 1 - stretch / 2) * values[(int)PartValue.Size];
    }

    // Taken away from the others, it goes where it likes.
    bool IsLoose(SceneObject part) => part.Parent == null && part != root;

    static void ReadPart(SceneObject? part, int used, Span<float> into)
    {
        into[(int)PartValue.Size] = 1;
        if (part == null)
            return;
        PlaceOf(part).CopyTo(into[(int)PartValue.AtX..]);
        if ((used & Turns) != 0)
            for (var axis = 0; axis < 3; axis++)
                into[(int)PartValue.TurnX + axis] = MathF.IEEERemainder(part.LocalEuler[axis], 360);
        part.LocalScale.CopyTo(into[(int)PartValue.ScaleX..]);
        into[(int)PartValue.Active] = part.Active ? 1 : 0;
    }

    static void WritePart(Part written, int used, ReadOnlySpan<float> values)
    {
        var part = written.Object;
        if ((used & Places) != 0)
        {
            // Axes that no clip moves belong to whoever else places the part.
            var place = PlaceOf(part);
            for (var axis = 0; axis < 3; axis++)
                if ((used & 1 << axis) != 0)
                    place[axis] = values[axis] + written.Apart[axis];
            if (part.Rect is { } rect)
            {
                rect.AnchoredPosition = new Vector2(place.X, place.Y);
                place = part.LocalPosition with { Z = place.Z };
            }
            part.LocalPosition = place;
        }
        if ((used & Turns) != 0)
            part.LocalRotation = Turn.FromEuler(new Vector3(values[(int)PartValue.TurnX..]));
        if ((used & Scales) != 0)
            part.LocalScale = new Vector3(values[(int)PartValue.ScaleX..]) * Growth(values);
        if ((used & 1 << (int)PartValue.Active) != 0)
            part.Active = values[(int)PartValue.Active] >= 0.5f;
    }

    // What stands in the interface is placed from its anchors, in clips as in templates.
    static Vector3 PlaceOf(SceneObject part) =>
        part.Rect is { } rect ? new Vector3(rect.AnchoredPosition, part.LocalPosition.Z) : part.LocalPosition;

    static Part[] Find(SceneObject root, string part)
    {
        if (part == ".")
            return [new Part(root, Vector3.Zero)];
        if (part[0] != All && root.Child(part) is { } child)
            return [new Part(child, Vector3.Zero)];
        var found = below ??= [];
        found.Clear();
        AddBelow(root, part.TrimStart(All), found, hasOwnAnimators: part[0] == All);
        var parts = found.Count == 0 ? [] : new Part[part[0] == All ? found.Count : 1];
        for (var i = 0; i < parts.Length; i++)
            parts[i] = new Part(found[i], PlaceOf(found[i]) - PlaceOf(found[0]));
        found.Clear();
        return parts;
    }

    static void AddBelow(SceneObject above, string name, List<SceneObject> into, bool hasOwnAnimators)
    {
        foreach (var child in above.ChildList)
        {
            if (child.Name == name)
                into.Add(child);
            // Whoever hangs there and has an animator of his own moves by himself.
            if (!hasOwnAnimators || child.Get<Animator>() == null)
                AddBelow(child, name, into, hasOwnAnimators);
        }
    }

    static (Component?, ComponentNumber?) FindAbove(SceneObject? from, string field)
    {
        for (; from != null; from = from.Parent)
            foreach (var component in from.Components)
                if (ComponentNumber.Find(component.GetType(), field) is { } number)
                    return (component, number);
        return default;
    }

    static (Component?, ComponentNumber?) FindField(SceneObject? part, string field)
    {
        var dot = field.IndexOf('.');
        foreach (var component in part?.Components ?? [])
            for (var type = component.GetType(); type != typeof(Component); type = type.BaseType!)
                if (type.Name == field[..dot])
                    return (component, ComponentNumber.Find(component.GetType(), field[(dot + 1)..]));
        return default;
    }

    /// <param name="Apart">Where it rests, seen from the first one of its name.</param>
    readonly record struct Part(SceneObject Object, Vector3 Apart);
}
