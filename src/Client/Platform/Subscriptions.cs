namespace Vantorel;

/// <summary>All that somebody listens to. It ends with them, in one call.</summary>
public sealed class Subscriptions : IDisposable
{
    readonly List<Action> ends = [];

    public void Add(News news, Action handler) => ends.Add(news.Subscribe(handler));

    public void Add<T>(News<T> news, Action<T> handler) => ends.Add(news.Subscribe(handler));

    /// <summary>The same for an event of another kind: what begins it, and what ends it.</summary>
    public void Add(Action begin, Action end)
    {
        begin();
        ends.Add(end);
    }

    public void Dispose()
    {
        ends.ForEach(static end => end());
        ends.Clear();
    }
}
