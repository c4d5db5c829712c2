using System.Globalization;

namespace Vantorel.Engine;

/// <summary>
/// The colours that models are painted with, from content/palettes. "team" and "glow" mean those of a side, "trim" that of a tier;
/// a text may also say <c>#5A69D8:.3</c>, a colour with its shine.
/// </summary>
public sealed class ModelPalette
{
    const string StandardName = "standard";

    static readonly string[] SideNames = ["blue.", "red."];

    static Dictionary<string, ModelPalette>? all;

    readonly Dictionary<string, ModelColor> colors = [];

    ModelPalette() { }

    /// <summary>What all models wear that are not told otherwise.</summary>
    public static ModelPalette Standard => Named(StandardName);

    /// <summary>Has the standard colours where it has none of its own.</summary>
    public static ModelPalette Named(string name) => (all ??= Load()).TryGetValue(name, out var palette) ? palette
        : throw new ContentException("palettes", 0, $"there is no palette \"{name}\"{Spelling.Hint(name, all.Keys)}");

    /// <summary>As texts write them.</summary>
    internal IEnumerable<string> Names => colors.Keys.Select(n => n.StartsWith("trim", StringComparison.Ordinal) ? "trim" : n.Split('.')[^1]).Distinct();

    internal bool Knows(string name)
    {
        try
        {
            return name.StartsWith('#') ? Literal(name).Shine >= 0 : colors.ContainsKey(FullName(name, ModelSide.Blue, 1));
        }
        catch (FormatException)
        {
            return false;
        }
    }

    internal ModelColor Find(string name, ModelSide side, int tier)
    {
        if (name.StartsWith('#'))
            return Literal(name);
        name = FullName(name, side, tier);
        return colors.TryGetValue(name, out var color) ? color : Standard.colors[name];
    }

    internal static bool HasSides(string name) => name.StartsWith("team", StringComparison.Ordinal) || name.StartsWith("glow", StringComparison.Ordinal);

    /// <summary>All that it says, to tell whether it has changed.</summary>
    public override string ToString() => string.Join(' ', colors);

    static string FullName(string name, ModelSide side, int tier) => name == "trim" ? name + tier : HasSides(name) ? SideNames[(int)side] + name : name;

    static ModelColor Literal(string text) => text[1..].Split(':') is [var hex, var shine]
        ? ModelColor.Parse(hex, float.Parse(shine, NumberStyles.Float, CultureInfo.InvariantCulture))
        : ModelColor.Parse(text[1..], 0);

    static Dictionary<string, ModelPalette> Load()
    {
        var palettes = new Dictionary<string, ModelPalette>();
        foreach (var text in ContentFolder.Files("palettes", ".xml").SelectMany(file => ContentElement.Load(file).Children))
        {
            var palette = palettes[text.Needed("name")] = new ModelPalette();
            text.End();
            foreach (var color in text.Children)
            {
                palette.colors[color.Needed("name")] = color.Read("hex", hex => ModelColor.Parse(hex, color.Number("m", 0)), default);
                color.End();
            }
        }
        return palettes;
    }
}
