using System.Globalization;

namespace Vantorel.Engine;

/// <summary>
/// The colours that models are painted with. "team" and "glow" mean those of a side, "trim" that of a tier;
/// a text may also say <c>#5A69D8:.3</c>, a colour with its shine.
/// </summary>
public sealed class ModelPalette
{
    static readonly string[] SideNames = ["blue.", "red."];

    readonly Dictionary<string, ModelColor> colors = [];

    /// <summary>The palette that all models share.</summary>
    public static ModelPalette Standard => field ??= ModelLibrary.Standard.Palette;

    internal ModelPalette() { }

    internal void Add(string name, ModelColor color) => colors[name] = color;

    /// <summary>As texts write them.</summary>
    internal IEnumerable<string> Names => colors.Keys.Select(n => n.StartsWith("trim", StringComparison.Ordinal) ? "trim" : n.Split('.')[^1]).Distinct();

    internal bool Knows(string name)
    {
        try
        {
            return name.StartsWith('#') ? Literal(name).Color.X >= 0 : colors.ContainsKey(FullName(name, ModelSide.Blue, 1));
        }
        catch (FormatException)
        {
            return false;
        }
    }

    internal ModelColor Find(string name, ModelSide side, int tier) => name.StartsWith('#') ? Literal(name) : colors[FullName(name, side, tier)];

    internal static bool HasSides(string name) => name.StartsWith("team", StringComparison.Ordinal) || name.StartsWith("glow", StringComparison.Ordinal);

    /// <summary>All that it says, to tell whether it has changed.</summary>
    public override string ToString() => string.Join(' ', colors);

    static string FullName(string name, ModelSide side, int tier) =>
        name == "trim" ? name + tier
        : HasSides(name) ? SideNames[(int)side] + name
        : name;

    static ModelColor Literal(string text)
    {
        var parts = text[1..].Split(':');
        return ModelColor.Parse(parts[0], parts.Length > 1 ? float.Parse(parts[1], NumberStyles.Float, CultureInfo.InvariantCulture) : 0);
    }
}
