using System.Reflection;

namespace Vantorel.Engine;

/// <summary>What the engine needs to know about a class of components, found out once.</summary>
sealed class ComponentClass
{
    static readonly Dictionary<Type, ComponentClass> Known = [];

    readonly Type type;
    readonly Dictionary<string, PublicMethod?> methods = [];

    ComponentClass(Type type)
    {
        this.type = type;
        FrameOrder = type.GetCustomAttribute<FrameOrderAttribute>()?.Order ?? 0;
        Beside = type.GetCustomAttribute<BesideAttribute>()?.Type;
        HasFirstFrame = Overrides("OnFirstFrame");
        HasFrame = Overrides("OnFrame");
        HasLateFrame = Overrides("OnLateFrame");
    }

    public int FrameOrder { get; }

    /// <summary>Whom it has to stand beside; null for nobody.</summary>
    public Type? Beside { get; }
    public bool HasFirstFrame { get; }
    public bool HasFrame { get; }
    public bool HasLateFrame { get; }

    public static ComponentClass Of(Type type)
    {
        if (!Known.TryGetValue(type, out var found))
            Known[type] = found = new ComponentClass(type);
        return found;
    }

    /// <summary>The public method that messages, clip events and templates call by that name; null when there is none.</summary>
    public PublicMethod? Method(string name)
    {
        if (!methods.TryGetValue(name, out var found))
            methods[name] = found = PublicMethod.Find(type, name);
        return found;
    }

    bool Overrides(string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);
}
