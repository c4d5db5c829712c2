namespace Vantorel.Engine;

/// <summary>Finds the classes that capitalised elements name, in the engine and in whatever game is built on it.</summary>
static class ContentClasses
{
    static readonly Dictionary<string, Type[]> Known = [];
    static int searched;

    /// <summary>The class of that name which can be made and is of the wanted sort.</summary>
    public static Type Find(ContentElement text, Type wanted)
    {
        Search();
        if (Known.TryGetValue(text.Kind, out var found)
            && found.Where(type => !type.IsAbstract && wanted.IsAssignableFrom(type)).ToArray() is [var type, ..] fitting)
            return fitting.Length == 1 ? type
                : throw text.Fault($"there are several classes {text.Kind}: {string.Join(", ", fitting.Select(t => t.FullName))}");
        var names = Known.Where(k => k.Value.Any(type => !type.IsAbstract && wanted.IsAssignableFrom(type))).Select(k => k.Key);
        throw text.Fault($"there is no {(wanted == typeof(object) ? "class" : wanted.Name)} called {text.Kind}{Spelling.Hint(text.Kind, names)}");
    }

    /// <summary>The class of components with that name, if none can be made of it; else null.</summary>
    public static Type? FindAbstract(string name)
    {
        Search();
        return Array.Find(Known.GetValueOrDefault(name, []), type => type.IsAbstract && type.IsAssignableTo(typeof(Component)));
    }

    /// <summary>Whether the first is a component made from the second, which can be one, too.</summary>
    public static bool Derives(string name, string from)
    {
        Search();
        return Known.GetValueOrDefault(name, []) is [var type]
            && Known.GetValueOrDefault(from, []) is [{ IsAbstract: false } other] && type.IsSubclassOf(other);
    }

    // Assemblies come one by one, as the program first needs them.
    static void Search()
    {
        var assemblies = AppDomain.CurrentDomain.GetAssemblies();
        for (; searched < assemblies.Length; searched++)
            if (assemblies[searched].GetName().Name!.StartsWith(nameof(Vantorel), StringComparison.Ordinal))
                foreach (var type in assemblies[searched].GetTypes())
                    if (type is { IsGenericTypeDefinition: false, IsNested: false })
                        Known[type.Name] = [.. Known.GetValueOrDefault(type.Name, []), type];
    }
}
