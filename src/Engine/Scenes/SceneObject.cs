using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A node of the scene tree: a place in the world, its children and its components.</summary>
public sealed class SceneObject : Thing
{
    readonly List<SceneObject> children = [];
    readonly List<Component> components = [];
    readonly Pose pose;
    SceneObject? parent;
    bool active;

    /// <summary>Makes an active object; without a parent it is a root of the scene.</summary>
    public SceneObject(string name = "", SceneObject? parent = null) : this(name, parent, active: true, stored: false) { }

    internal SceneObject(string name, SceneObject? parent, bool active, bool stored)
    {
        Name = name;
        this.parent = parent;
        this.active = active;
        IsStored = stored;
        pose = new Pose(this);
        Siblings.Add(this);
        MarkRearranged();
        Activation.Refresh(this);
    }

    // The tree

    public SceneObject? Parent => parent;
    public IReadOnlyList<SceneObject> Children => children;
    public IReadOnlyList<Component> Components => components;

    /// <summary>The place among the children of its parent, or among the roots. Later ones are drawn over earlier ones.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            Siblings.Remove(this);
            Siblings.Insert(Math.Clamp(value, 0, Siblings.Count), this);
            MarkRearranged();
        }
    }

    public string Tag { get; set; } = "";

    /// <summary>The number of a named layer, see <see cref="Scene.Layer"/>.</summary>
    public int Layer { get; set; }

    /// <summary>The code of the template that this object is a copy of; it stays when the object is renamed.</summary>
    public string? TemplateCode { get; internal set; }

    /// <summary>Raised by the pool at each new use, so that a reference kept from an earlier use can be told apart.</summary>
    public int Uses { get; set; }

    /// <summary>Its own switch. Whatever begins or stops working by it hears so before the assignment returns.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value)
                return;
            active = value;
            MarkRearranged();
            Activation.Refresh(this);
        }
    }

    /// <summary>Makes ready what its components need, while it is still switched off: its first use then costs no more than the later ones.</summary>
    public void Prepare() => Activation.Prepare(this);

    /// <summary>Active, with everything above it.</summary>
    public bool ActiveInTree { get; internal set; }

    /// <summary>Whether it is that one, or lies somewhere below it.</summary>
    internal bool IsIn(SceneObject above) => this == above || parent?.IsIn(above) == true;

    /// <summary>Its names from the root down, for messages.</summary>
    public string Path => parent == null ? Name : parent.Path + "/" + Name;

    /// <summary>Moves it below another object, as the last child. Either it stays where it is in the world, or its local values stay.</summary>
    public void SetParent(SceneObject? newParent, bool keepWorld)
    {
        if (newParent == parent)
            return;
        for (var above = newParent; above != null; above = above.parent)
            if (above == this)
                throw new InvalidOperationException($"{Path} cannot lie below itself");
        var world = keepWorld ? pose.Remember() : default;
        MarkRearranged();
        Siblings.Remove(this);
        parent = newParent;
        Siblings.Add(this);
        pose.MarkMoved();
        if (keepWorld)
            pose.Restore(world);
        MarkRearranged();
        for (var i = 0; i < components.Count; i++)
            components[i].OnMovedInTree(keepWorld);
        Activation.Refresh(this);
    }

    /// <summary>The object at a path of names below this one, such as "Body/Gun", active or not.</summary>
    public SceneObject? Child(string path) => Search.Child(this, path);

    // Components

    public T Add<T>() where T : Component, new() => Attach(new T());

    /// <summary>The first component of that class or of one derived from it.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found && !component.Gone)
                return found;
        return null;
    }

    public void GetAll<T>(List<T> into) where T : class
    {
        foreach (var component in components)
            if (component is T found && !component.Gone)
                into.Add(found);
    }

    /// <summary>The nearest one here or further up.</summary>
    public T? GetAbove<T>() where T : class => Get<T>() ?? parent?.GetAbove<T>();

    /// <summary>Whether it is that object, or hangs on it.</summary>
    public bool IsWithin(SceneObject whole) => this == whole || parent?.IsWithin(whole) == true;

    /// <summary>The first one here or below, depth first in the order of children.</summary>
    public T? GetBelow<T>(bool inactiveToo = false) where T : class => Search.Below<T>(this, inactiveToo);

    /// <summary>All of them here and below, in the same order.</summary>
    public void GetAllBelow<T>(List<T> into, bool inactiveToo = false) where T : class => Search.AllBelow(this, into, inactiveToo);

    /// <summary>Calls the public method of that name on every component here that has one, and tells whether any had.</summary>
    public bool Send(string method, object? argument = null) => Messages.Send(this, method, argument);

    /// <summary>The same here and on everything above.</summary>
    public void SendUp(string method, object? argument = null) => Messages.SendUp(this, method, argument);

    // Copies and the end

    /// <summary>Makes an inactive copy with the authored values and this object's present pose. Place it, then activate it.</summary>
    public SceneObject Copy(SceneObject? parent = null) => Template.Copy(this, parent);

    /// <summary>It reads as gone at once. Its last hooks run at the end of the frame, parents first, while children can still be moved away.</summary>
    public void Destroy() => Destruction.Doom(this);

    // Place in the world: metres, y up, left-handed; turns in degrees

    public Vector3 LocalPosition { get => pose.LocalPosition; set => pose.LocalPosition = value; }
    public Quaternion LocalRotation { get => pose.LocalRotation; set => pose.LocalRotation = value; }
    public Vector3 LocalScale { get => pose.LocalScale; set => pose.LocalScale = value; }

    /// <summary>Turns by z, then x, then y. Reading gives angles from 0 up to 360.</summary>
    public Vector3 LocalEuler { get => Turn.ToEuler(pose.LocalRotation); set => pose.LocalRotation = Turn.FromEuler(value); }

    public Vector3 Position { get => pose.Position; set => pose.Position = value; }
    public Quaternion Rotation { get => pose.Rotation; set => pose.Rotation = value; }
    public Vector3 Euler { get => Turn.ToEuler(Rotation); set => Rotation = Turn.FromEuler(value); }
    public Vector3 WorldScale => pose.WorldScale;

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public void SetPose(Vector3 position, Quaternion rotation)
    {
        Rotation = rotation;
        Position = position;
    }

    public Vector3 ToWorld(Vector3 point) => Vector3.Transform(point, pose.Matrix);
    public Vector3 ToLocal(Vector3 point) => pose.ToLocal(point);

    /// <summary>Directions turn with the object, but neither move nor grow.</summary>
    public Vector3 DirectionToWorld(Vector3 direction) => Vector3.Transform(direction, Rotation);
    public Vector3 DirectionToLocal(Vector3 direction) => Vector3.Transform(direction, Quaternion.Conjugate(Rotation));

    /// <summary>From its own space into the world, for row vectors.</summary>
    public Matrix4x4 WorldMatrix => pose.Matrix;

    /// <summary>Another number whenever something below it comes, goes, is switched, or changes places.</summary>
    public int Rearrangements { get; private set; }

    /// <summary>Hooks of the creation of its subtree are being called; nothing in there is enabled yet.</summary>
    internal bool BeingCreated { get; set; }

    /// <summary>Something above it was destroyed in this frame, so that it rests until the frame's end, its hooks uncalled.</summary>
    internal bool Held { get; set; }

    /// <summary>Its last hooks have run.</summary>
    internal bool Finished { get; set; }

    /// <summary>Its rectangle, if it belongs to the interface.</summary>
    internal UIRect? Rect { get; set; }

    /// <summary>It serves to be copied, stands outside of the scene and is never active there.</summary>
    internal bool IsStored { get; }

    /// <summary>The copy of a template that it came with, and its place there; null when it was made by code.</summary>
    internal TemplateCopy? Source { get; set; }

    internal int SourceIndex { get; set; }

    internal Pose Pose => pose;
    internal List<SceneObject> ChildList => children;
    internal List<Component> ComponentList => components;

    List<SceneObject> Siblings => parent?.children ?? (IsStored ? [] : Scene.RootList);

    internal T Attach<T>(T component) where T : Component
    {
        component.Object = this;
        components.Add(component);
        component.OnAttached();
        MarkRearranged();
        Activation.Appear(component);
        return component;
    }

    internal void Detach()
    {
        MarkRearranged();
        Siblings.Remove(this);
    }

    internal void MarkRearranged()
    {
        for (var above = this; above != null; above = above.parent)
            above.Rearrangements++;
    }
}
