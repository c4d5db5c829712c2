namespace Vantorel.Engine;

/// <summary>Everything that is loaded by its path: templates, settings, pictures, sounds, texts.</summary>
public static class Resources
{
    static Task readAhead = Task.CompletedTask;

    /// <summary>All codes that templates answer to.</summary>
    public static IEnumerable<string> TemplateCodes => Library.Codes;

    /// <summary>Everything that can be loaded by a name: templates, settings, sprites, sounds and more.</summary>
    public static IEnumerable<string> Names => TemplateCodes.Concat(Library.Scope.Own.Select(asset => asset.Name)).Concat(AssetKinds.AllNames);

    /// <summary>Makes everything that the content files declare, and tells what is wrong with them, one line for each fault.</summary>
    public static IEnumerable<string> Faults() => Library.Faults();

    /// <summary>
    /// The shared thing at that path; null when it is missing or of another type. A template comes as the object, or the component of it,
    /// from which copies are made; it is in no scene itself.
    /// </summary>
    public static T? Load<T>(string path) where T : class => Library.Scope.Find<T>(path);

    /// <summary>Makes a template ready over several frames, so that loading it takes no time any more.</summary>
    /// <param name="isAwaited">Somebody waits for it, and it has its share of every frame. Otherwise it takes the time that is left.</param>
    public static IEnumerator<Wait?> Prepare(string code, bool isAwaited) => Library.Prepare(code, isAwaited);

    public static bool IsTemplate(string code) => Library.TextOf(code) != null;

    /// <summary>All names in the text of a template and of what it names: among them the templates and sounds that it will ask for.</summary>
    public static IReadOnlyList<string> NamedBy(string code) => Library.Mentions.In(Library.TextOf(code));

    /// <summary>Has other threads read the content files and find the fonts. What is wrong with them is told to whoever first needs one.</summary>
    public static void ReadAhead() =>
        readAhead = Task.WhenAll(Task.Run(FontFace.StartLibrary), Task.Run(static () => (TemplateLibrary.Game, ClipSet.All.Count())));

    /// <summary>Lets go of all templates, settings, models and pictures that nobody uses. It takes as long as several frames.</summary>
    public static void UnloadUnused() => Unloading.Run(Library);

    /// <summary>Lets go of these templates, and of all settings, models and pictures that nobody uses then. Other templates stay ready.</summary>
    public static void Unload(IEnumerable<string> templates) => Unloading.Run(Library, templates);

    /// <summary>The raw bytes of a text, fresh each time; null when it is missing.</summary>
    public static byte[]? Bytes(string path) => ContentFolder.Has(path) ? ContentFolder.Bytes(path) : null;

    // All that is read ahead is reached through a template, so whoever has waited here has it to himself.
    static TemplateLibrary Library
    {
        get
        {
            if (!readAhead.IsCompleted)
                Task.WaitAny(readAhead);
            return TemplateLibrary.Game;
        }
    }
}
