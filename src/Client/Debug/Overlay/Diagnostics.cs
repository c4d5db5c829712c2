namespace Vantorel;

/// <summary>Stopwatches that several places use by their names.</summary>
[Given]
public static class Diagnostics
{
    /// <summary>Answers the one of that name as it is, if there is one.</summary>
    public static DiagnosticsWatcher CreateWatcher(string name, bool start)
    {
        if (GetWatcher(name) is { } known)
            return known;
        var watcher = Registry.get.Watchers[name] = new(name);
        if (start)
            watcher.Start();
        return watcher;
    }

    public static DiagnosticsWatcher? GetWatcher(string name) => Registry.get.Watchers.GetValueOrDefault(name);

    public static void DestroyWatcher(string name)
    {
        if (Registry.get.Watchers.Remove(name, out var watcher))
            watcher.Stop();
    }

    sealed class Registry : ClassSingleton<Registry>
    {
        public Dictionary<string, DiagnosticsWatcher> Watchers { get; } = [];
    }
}
