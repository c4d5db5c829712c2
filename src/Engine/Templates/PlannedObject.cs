using System.Numerics;

namespace Vantorel.Engine;

/// <summary>An object as a template has it.</summary>
sealed class PlannedObject(string name, PlannedObject? parent, Entry text)
{
    public string Name => name;

    /// <summary>Only while the template is compiled.</summary>
    public Entry Text { get; private set; } = text;

    public PlannedObject? Parent { get; set; } = parent;
    public List<PlannedObject> Children { get; } = [];
    public List<PlannedComponent> Components { get; } = [];

    public bool Active { get; set; } = true;
    public string Tag { get; set; } = "";
    public int Layer { get; set; }
    public Vector3 At { get; set; }
    public Quaternion Turn { get; set; } = Quaternion.Identity;
    public Vector3 Scale { get; set; } = Vector3.One;

    /// <summary>For an object of the interface, its rectangle.</summary>
    public PlannedRect? Rect { get; set; }

    /// <summary>Its place in the template's list, in which everything below it follows up to <see cref="End"/>.</summary>
    public int Index { get; set; }

    public int End { get; set; }
    public int FirstComponent { get; set; }

    /// <summary>The objects of the whole template by their names, from when it is together until it is compiled.</summary>
    public ILookup<string, PlannedObject>? All { get; set; }

    /// <summary>Lets go of what only the compiler reads.</summary>
    public void ForgetText()
    {
        (Text, All) = (null!, null);
        Components.ForEach(static component => component.ForgetText());
    }

    public bool IsIn(PlannedObject above) => this == above || Parent?.IsIn(above) == true;

    /// <summary>This one first, and each before those below it.</summary>
    public List<PlannedObject> WithAllBelow()
    {
        var all = new List<PlannedObject>();
        AddTo(all);
        return all;
    }

    void AddTo(List<PlannedObject> all)
    {
        all.Add(this);
        foreach (var child in Children)
            child.AddTo(all);
    }
}
