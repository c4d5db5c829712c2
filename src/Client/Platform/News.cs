namespace Vantorel;

/// <summary>
/// What a view or a service tells whoever listens. Nobody but its owner tells it, and nobody can take it from another hearer. Whoever listens keeps a
/// <see cref="Subscriptions"/>, which ends with them; a screen has one already.
/// </summary>
public sealed class News
{
    event Action? Heard;

    /// <summary>Somebody listens.</summary>
    public bool IsHeard => Heard != null;

    public void Tell() => Heard?.Invoke();

    /// <summary>Whoever listens already is told once all the same.</summary>
    /// <returns>Ends it.</returns>
    public Action Subscribe(Action handler)
    {
        Heard -= handler;
        Heard += handler;
        return () => Heard -= handler;
    }
}

/// <summary>News that say something more.</summary>
public sealed class News<T>
{
    event Action<T>? Heard;

    /// <inheritdoc cref="News.IsHeard"/>
    public bool IsHeard => Heard != null;

    public void Tell(T what) => Heard?.Invoke(what);

    /// <inheritdoc cref="News.Subscribe"/>
    public Action Subscribe(Action<T> handler)
    {
        Heard -= handler;
        Heard += handler;
        return () => Heard -= handler;
    }
}
