namespace Vantorel.Engine;

/// <summary>Everything that "shot" can draw.</summary>
public static class Shots
{
    static readonly Lazy<ShotScene[]> Scenes = new(() => [.. AppDomain.CurrentDomain.GetAssemblies()
        .Where(a => a.GetName().Name?.StartsWith("Vantorel", StringComparison.Ordinal) == true)
        .SelectMany(a => a.GetTypes())
        .Where(t => t.IsSubclassOf(typeof(ShotScene)) && !t.IsAbstract)
        .Select(t => (ShotScene)Activator.CreateInstance(t)!)]);

    public static IEnumerable<string> Names => Scenes.Value.Select(s => s.Name).Order(StringComparer.Ordinal);

    /// <summary>Null when nothing has that name.</summary>
    public static ShotScene? Find(string name) => Scenes.Value.FirstOrDefault(s => s.Name == name);
}
