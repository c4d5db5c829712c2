namespace Vantorel.Engine;

/// <summary>
/// An event of a component that templates can bind to methods. Those are called first, handlers added by code after them,
/// in order of subscription. Who is added or removed during a raise counts from the next one.
/// </summary>
public class BoundEvent<T>
{
    Action<T>? bound;
    Action<T>? added;

    public void Add(Action<T> handler) => added += handler;

    public void Remove(Action<T> handler) => added -= handler;

    public void Raise(T argument)
    {
        var (first, then) = (bound, added);
        first?.Invoke(argument);
        then?.Invoke(argument);
    }

    internal void Bind(Action<T> method) => bound += method;
}
