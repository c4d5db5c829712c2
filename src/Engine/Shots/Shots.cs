namespace Vantorel.Engine;

/// <summary>Everything that "shot" can draw: scenes written for it, and all templates.</summary>
public static class Shots
{
    static readonly Lazy<ShotScene[]> Scenes = new(() => [.. AppDomain.CurrentDomain.GetAssemblies()
        .Where(a => a.GetName().Name?.StartsWith("Vantorel", StringComparison.Ordinal) == true)
        .SelectMany(a => a.GetTypes())
        .Where(t => t.IsSubclassOf(typeof(ShotScene)) && !t.IsAbstract && t != typeof(TemplateShot))
        .Select(t => (ShotScene)Activator.CreateInstance(t)!)]);

    public static IEnumerable<string> Names => Scenes.Value.Select(s => s.Name).Concat(Resources.TemplateCodes).Order(StringComparer.Ordinal);

    /// <summary>Null when nothing has that name.</summary>
    public static ShotScene? Find(string name) => Scenes.Value.FirstOrDefault(s => s.Name == name)
        ?? (Resources.Load<SceneObject>(name) != null ? new TemplateShot(name) : null);
}
