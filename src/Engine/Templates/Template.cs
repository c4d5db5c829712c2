/*
 * Holds a compiled template as flat lists and builds scene objects from them. The constructor
 * numbers objects and components, and the compiler fills in the components' fields afterwards.
 * Original and Copy both go through Make, which builds one object with everything below it. Make
 * works in passes: first objects and components, then fields, then AfterLoad.
 */
namespace Vantorel.Engine;

/// <summary>A compiled template: flat lists, from which copies are made without a look at its text.</summary>
sealed class Template
{
    /// <summary>
    /// Parents stand before their children, so an object and all below it are the unbroken range
    /// from Index up to, but not including, End.
    /// </summary>
    readonly PlannedObject[] objects;

    public Template(string code, PlannedObject root)
    {
        Code = code;
        objects = [.. root.WithAllBelow()];
        var components = new List<PlannedComponent>();
        var names = objects.ToLookup(planned => planned.Name);
        for (var i = 0; i < objects.Length; i++)
        {
            (objects[i].Index, objects[i].FirstComponent, objects[i].All) = (i, components.Count, names);
            foreach (var component in objects[i].Components)
            {
                component.Index = components.Count;
                components.Add(component);
            }
        }
        // Backwards, because a parent takes its End from its last child. For a root with children
        // a and c, and b below a, the indices are root 0, a 1, b 2, c 3, and the ends 4, 3, 3, 4.
        foreach (var planned in objects.Reverse())
            planned.End = planned.Children.Count > 0 ? planned.Children[^1].End : planned.Index + 1;
        Components = components;
    }

    public string Code { get; }

    /// <summary>In the order of the objects.</summary>
    public IReadOnlyList<PlannedComponent> Components { get; }

    /// <summary>The object that references to the template lead to. It stands outside of the scene and is never active.</summary>
    public SceneObject Original => field ??= Make(0, null, null, stored: true);

    /// <summary>An inactive copy of what was made from a template, or of a part of it.</summary>
    public static SceneObject Copy(SceneObject source, SceneObject? parent)
    {
        if (source.Source is not { } origin)
            throw new InvalidOperationException($"{source.Path} was made by code. Only what comes from a template can be copied.");
        var copy = origin.Template.Make(source.SourceIndex, origin, parent, stored: false);
        // Make has put the top where the plan has it; the source may have moved since.
        copy.LocalPosition = source.LocalPosition;
        copy.LocalRotation = source.LocalRotation;
        copy.LocalScale = source.LocalScale;
        return copy;
    }

    SceneObject Make(int first, TemplateCopy? from, SceneObject? parent, bool stored)
    {
        var top = objects[first];
        var copy = new TemplateCopy(this, top, from);
        for (var i = first; i < top.End; i++)
        {
            var planned = objects[i];
            // The top hangs below the given parent and starts inactive, whatever the plan says.
            // The others find their parent in the copy, as it was made earlier in this loop.
            var made = i == first
                ? new SceneObject(stored ? planned.Name : planned.Name + "(Clone)", parent, active: false, stored)
                : new SceneObject(planned.Name, copy.Object(planned.Parent!.Index), planned.Active, stored: false);
            (made.Source, made.SourceIndex, made.Layer, made.Tag) = (copy, i, planned.Layer, planned.Tag);
            made.Pose.Place(planned.At, planned.Turn, planned.Scale);
            copy.Add(made);
            if (planned.Rect is { } rect)
                rect.Apply(made.Attach(new UIRect()));
            foreach (var component in planned.Components)
                copy.Add(made.Attach((Component)Activator.CreateInstance(component.Type)!));
        }
        // The first component behind this range. If three objects have 2, 1 and 3 components, they
        // start at 0, 2 and 3, so a childless second object covers only component 2.
        var end = top.End < objects.Length ? objects[top.End].FirstComponent : Components.Count;
        // A pass of its own, since a field may refer to a component of a later object.
        for (var i = top.FirstComponent; i < end; i++)
            foreach (var (member, value) in Components[i].Fields)
                value.Fill(member, copy.Component(i), copy);
        for (var i = top.FirstComponent; i < end; i++)
            (copy.Component(i) as IAfterLoad)?.AfterLoad();
        var root = copy.Object(first);
        // A copy of a mere part does not get the template's code.
        if (first == 0)
            root.TemplateCode = Code;
        return root;
    }
}
