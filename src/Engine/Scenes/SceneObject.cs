using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A node of the scene tree: a place in the world, its children and its components.</summary>
public sealed partial class SceneObject : Thing
{
    readonly List<SceneObject> children = [];
    readonly List<Component> components = [];

    public SceneObject(string name = "", SceneObject? parent = null)
    {
        Name = name;
        if (parent != null)
            SetParent(parent, keepWorld: false);
    }

    public SceneObject? Parent { get; private set; }
    public IReadOnlyList<SceneObject> Children => children;
    public IReadOnlyList<Component> Components => components;

    public string Tag { get; set; } = "";
    public int Layer { get; set; }

    /// <summary>The code of the template that this object is a copy of; it stays when the object is renamed.</summary>
    public string? TemplateCode { get; internal set; }

    /// <summary>Raised by the pool at each new use, so that a reference kept from an earlier use can be told apart.</summary>
    public int Uses { get; set; }

    public bool Active { get; set; } = true;
    public bool ActiveInTree => Active && (Parent == null || Parent.ActiveInTree);

    public Vector3 LocalPosition { get; set; }
    public Quaternion LocalRotation { get; set; } = Quaternion.Identity;
    public Vector3 LocalScale { get; set; } = Vector3.One;

    public T Add<T>() where T : Component, new()
    {
        var component = new T { Object = this };
        components.Add(component);
        return component;
    }

    /// <summary>The first component of that class or of one derived from it.</summary>
    public T? Get<T>() where T : class => components.OfType<T>().FirstOrDefault();

    public void SetParent(SceneObject? parent, bool keepWorld)
    {
        Parent?.children.Remove(this);
        Parent = parent;
        parent?.children.Add(this);
    }
}
