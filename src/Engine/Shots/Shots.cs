namespace Vantorel.Engine;

/// <summary>Everything that "shot" can draw: scenes written for it, all templates, and all models that move.</summary>
public static class Shots
{
    static readonly Lazy<ShotScene[]> Scenes = new(() => [.. AppDomain.CurrentDomain.GetAssemblies()
        .Where(a => a.GetName().Name?.StartsWith("Vantorel", StringComparison.Ordinal) == true)
        .SelectMany(a => a.GetTypes())
        .Where(t => t.IsSubclassOf(typeof(ShotScene)) && !t.IsAbstract && t.GetConstructor(Type.EmptyTypes) != null)
        .Select(t => (ShotScene)Activator.CreateInstance(t)!)]);

    public static IEnumerable<string> Names => Scenes.Value.Select(s => s.Name).Concat(Resources.TemplateCodes)
        .Concat(ClipSet.All.Select(c => c.Name).Where(Model.Exists)).Distinct().Order(StringComparer.Ordinal);

    /// <summary>Null when nothing has that name.</summary>
    public static ShotScene? Find(string name) => Scenes.Value.FirstOrDefault(s => s.Name == name)
        ?? (Resources.Load<SceneObject>(name) != null ? new TemplateShot(name) : ClipSet.Find(name) != null && Model.Exists(name) ? new ModelShot(name) : null);
}
