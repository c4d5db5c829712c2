namespace Vantorel.Engine;

/// <summary>An event of a component that templates can bind to methods.</summary>
public abstract class BoundEvent
{
    readonly List<Binding> bindings = [];

    internal void Bind(Binding binding) => bindings.Add(binding);

    /// <summary>A template says what it does.</summary>
    public bool IsBound => bindings.Count > 0;

    private protected void CallBound(object? argument)
    {
        foreach (var (target, method, fixedArgument) in bindings)
            if (target.Alive())
                method.Call(target, fixedArgument ?? argument);
    }
}

/// <summary>
/// Methods that a template binds are called first, handlers added by code after them, in order of subscription. Who is added or
/// removed during a raise counts from the next one.
/// </summary>
public class BoundEvent<T> : BoundEvent
{
    Action<T>? added;

    public void Add(Action<T> handler) => added += handler;

    public void Remove(Action<T> handler) => added -= handler;

    public void Raise(T argument)
    {
        var handlers = added;
        // A value would be boxed for nobody.
        if (IsBound)
            CallBound(argument);
        handlers?.Invoke(argument);
    }
}

/// <param name="Argument">Given in the template; null passes on the event's own.</param>
readonly record struct Binding(Component Target, PublicMethod Method, object? Argument);
