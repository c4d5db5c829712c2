namespace Vantorel.Engine;

/// <summary>All shaders, and the numbers of their properties.</summary>
public static class Shaders
{
    public const int Highest = 2;

    static readonly Dictionary<string, int> Ids = [];
    static readonly Dictionary<string, Shader> Known = [];

    /// <summary>
    /// How shaders draw now, from 0 to 2. The highest lights every pixel, 1 only corners;
    /// 0 also draws scenes smaller than the window. It follows from the time that frames take.
    /// </summary>
    public static int Quality => Math.Min(Chosen, QualityLimit);

    /// <summary>Nothing changes by itself: somebody measures.</summary>
    public static bool KeepsQuality { get; set; }

    /// <summary>The player's own wish: never better than this.</summary>
    public static int QualityLimit { get; set => field = Math.Clamp(value, 0, Highest); } = Highest;

    /// <summary>The lower steps share their programs, so that a machine that is too slow is not held up by compiling them.</summary>
    internal static bool AreFinest => Quality == Highest;

    internal static int Chosen { get; set; } = Highest;

    /// <summary>The number of a property. It is the same for all shaders and never changes while the program runs.</summary>
    public static int Id(string property)
    {
        if (!Ids.TryGetValue(property, out var id))
            Ids[property] = id = Ids.Count;
        return id;
    }

    /// <summary>A shader by its file's name, such as "Unit", or one of its variants, such as "Unit/GHOST"; null when there is none.</summary>
    public static Shader? Find(string name)
    {
        if (Known.TryGetValue(name, out var known))
            return known;
        var file = name.Split('/')[0];
        if (!ContentFolder.Has(ShaderText.File(file)))
            return null;
        var text = new ShaderText(file);
        Known[file] = new Shader(text, null);
        foreach (var variant in text.Variants)
            Known[$"{file}/{variant}"] = new Shader(text, variant);
        return Known.GetValueOrDefault(name);
    }

    internal static Shader Need(string name) => Find(name) ?? throw new ContentException(ShaderText.File(name), 0, "this shader is missing");
}
