using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Makes a template from its text, and refuses what is wrong in it with file and line.</summary>
sealed class TemplateCompiler(TemplateLibrary library, IReadOnlyDictionary<string, string> familyValues)
{
    /// <param name="code">Under which the game asked for it: the template's own name or that of a member of its family.</param>
    public Template Compile(ContentElement declared, string code)
    {
        using var steps = Steps(declared, code).GetEnumerator();
        while (steps.MoveNext())
        {
            // All at once
        }
        return Made!;
    }

    /// <summary>What the steps have led to.</summary>
    public Template? Made { get; private set; }

    /// <summary>The same in steps that may lie frames apart; some tell which component is read next.</summary>
    public IEnumerable<PlannedComponent?> Steps(ContentElement declared, string code)
    {
        var kinds = new KindText(library, familyValues);
        var text = new TemplateText(library).Read(declared);
        kinds.PutInFamily(text);
        yield return null;
        text = kinds.WriteOut(text);
        yield return null;
        var root = Plan(text, null, code);
        yield return null;
        Move(root);
        FindRects(root);
        var template = new Template(code, root);
        foreach (var component in template.Components)
        {
            yield return component;
            component.Fields = FieldReader.Read(component.Type, component.Text, component.Owner);
        }
        yield return null;
        if (ClipCheck.Faults(template.Original).FirstOrDefault() is { } fault)
            throw text.Fault(fault);
        foreach (var planned in root.WithAllBelow())
            planned.ForgetText();
        Made = template;
    }

    static PlannedObject Plan(Entry text, PlannedObject? parent, string name)
    {
        var planned = new PlannedObject(name, parent, text);
        Place(planned);
        var components = text.Children.ToLookup(child => child.IsObject ? null : ContentClasses.FindAbstract(child.Kind));
        foreach (var component in components[null].Where(child => !child.IsObject))
            planned.Components.Add(new PlannedComponent(ContentClasses.Find(component.At, typeof(Component)), planned, component));
        foreach (var common in components.Where(group => group.Key != null))
            Complete(planned, common.Key!, common);
        foreach (var component in planned.Components)
            if (ComponentClass.Of(component.Type).Beside is { } needed && !planned.Components.Exists(other => other.Type.IsAssignableTo(needed)))
                throw component.Text.Fault($"{component.Type.Name} works only beside a {needed.Name}, and \"{planned.Name}\" has none");
        foreach (var child in text.Children.Where(child => child.IsObject))
            planned.Children.Add(Plan(child, planned, child.Name));
        foreach (var component in planned.Components)
            if (component.Type.IsAssignableTo(typeof(IGrowsChildren)))
                Grow(component);
        return planned;
    }

    /// <summary>What is said under the name of a base class holds for the component here that derives from it, unless that says otherwise.</summary>
    static void Complete(PlannedObject planned, Type baseClass, IEnumerable<Entry> texts)
    {
        foreach (var text in texts)
        {
            var component = planned.Components.Find(one => one.Type.IsAssignableTo(baseClass))
                ?? throw text.Fault($"\"{planned.Name}\" needs a {baseClass.Name}");
            foreach (var (name, word) in text.Attributes)
                component.Text.Attributes.TryAdd(name, word);
        }
    }

    static void Place(PlannedObject planned)
    {
        var text = planned.Text;
        planned.Active = text.Value("active", true);
        planned.Tag = text.Value("tag", "");
        planned.Turn = text.Value("turn", Quaternion.Identity);
        planned.Scale = text.Value("scale", Vector3.One);
        planned.Layer = text.Attributes.TryGetValue("layer", out var layer) ? Layer(layer) : planned.Parent?.Layer ?? 0;

        static int Layer(Word word) => Scene.Layer(word.Text) is >= 0 and var layer ? layer
            : throw word.At.Fault($"there is no layer \"{word.Text}\"{Spelling.Hint(word.Text, Scene.LayerNames)}");
    }

    /// <summary>Lets a component make the objects that it needs below its own, as a model makes its bones.</summary>
    static void Grow(PlannedComponent planned)
    {
        var plain = new Entry(planned.Text.Kind, planned.Text.At, planned.Text.Scope);
        foreach (var (name, word) in planned.Text.Attributes)
            if (ClassMembers.Of(planned.Type).Find(name) is { } member && PlainValue.Has(member.Type))
                plain.Attributes[name] = word;
        var sample = new SceneObject(planned.Owner.Name, null, active: false, stored: true) { Layer = planned.Owner.Layer };
        var component = sample.Attach((Component)Activator.CreateInstance(planned.Type)!);
        foreach (var (member, value) in FieldReader.Read(planned.Type, plain, planned.Owner))
            value.Fill(member, component, null);
        ((IGrowsChildren)component).GrowChildren();
        foreach (var child in sample.Children)
            planned.Owner.Children.Add(Take(child, planned.Owner));
        sample.Detach();

        PlannedObject Take(SceneObject grown, PlannedObject parent)
        {
            var taken = new PlannedObject(grown.Name, parent, new Entry("object", planned.Text.At, planned.Text.Scope))
            {
                Active = grown.Active,
                Layer = grown.Layer,
                At = grown.LocalPosition,
                Turn = grown.LocalRotation,
                Scale = grown.LocalScale,
            };
            taken.Children.AddRange(grown.Children.Select(child => Take(child, taken)));
            return taken;
        }
    }

    /// <summary>Hangs what says on="#…" below the object that it names: a muzzle on a model's arm.</summary>
    static void Move(PlannedObject root)
    {
        foreach (var planned in root.WithAllBelow().Where(one => one.Text.Attributes.ContainsKey("on") && one.Parent != null).ToList())
        {
            var word = planned.Text.Attributes["on"];
            planned.Parent!.Children.Remove(planned);
            var target = References.Find(planned.Parent, word.Text)
                ?? throw word.At.Fault($"there is no object \"{word.Text}\"{Spelling.Hint(word.Text, References.Names(root))}");
            // Code switches such a group on, and would wait for ever to see what has moved out of it.
            for (var left = planned.Parent; left != null && !target.IsIn(left); left = left.Parent)
                if (!left.Active)
                    throw word.At.Fault($"on=\"{word.Text}\" takes \"{planned.Name}\" out of \"{left.Name}\", which is switched on and off as a whole");
            planned.Parent = target;
            target.Children.Add(planned);
        }
    }

    /// <summary>
    /// Gives a rectangle to whatever belongs to the interface: to what says so, to what lies around it up to the canvas, and to all below
    /// that does not stand in space with a renderer of its own.
    /// </summary>
    static void FindRects(PlannedObject root)
    {
        var flat = new HashSet<PlannedObject>();
        MarkUp(root);
        MarkDown(root, false);
        foreach (var planned in root.WithAllBelow())
            if (flat.Contains(planned))
                planned.Rect = PlannedRect.Read(planned.Text);
            else if (planned.Text.Attributes.TryGetValue("at", out var at))
                planned.At = (Vector3)PlainValue.Read(typeof(Vector3), at)!;

        bool MarkUp(PlannedObject planned)
        {
            var isFlat = PlannedRect.Attributes.Any(planned.Text.Attributes.ContainsKey) || planned.Components.Any(c => c.Type.IsAssignableTo(typeof(Graphic)));
            foreach (var child in planned.Children)
                isFlat |= MarkUp(child) && !Has<Canvas>(child);
            if (isFlat || Has<Canvas>(planned))
                flat.Add(planned);
            return isFlat;
        }

        void MarkDown(PlannedObject planned, bool below)
        {
            if (below && !Has<Renderer>(planned))
                flat.Add(planned);
            foreach (var child in planned.Children)
                MarkDown(child, flat.Contains(planned));
        }

        static bool Has<T>(PlannedObject planned) => planned.Components.Any(c => c.Type.IsAssignableTo(typeof(T)));
    }
}
