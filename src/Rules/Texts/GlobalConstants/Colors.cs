using System.Numerics;

namespace Vantorel;

public static partial class GlobalConstants
{
    /// <summary>The colours of the mark-up "#R...##", by their letters.</summary>
    public static readonly IReadOnlyDictionary<string, Vector4> WzTextTagsColorMapping = new Dictionary<string, Vector4>
    {
        ["R"] = new(1, 0, 0, 1),
        ["G"] = new(0.30980393f, 0.7254902f, 0.05882353f, 1),
        ["B"] = new(0.28235295f, 0.63529414f, 1, 1),
        ["O"] = new(1, 0.5176471f, 0, 1),
        ["g"] = new(0.65f, 1, 0.61f, 1),
        ["Y"] = new(1, 0.78f, 0, 1),
        ["M"] = new(0.76f, 0.94f, 0.94f, 1),
        ["W"] = new(1, 1, 1, 1),
        // Translators type these three on a Russian keyboard.
        ["\u0412"] = new(0.28235295f, 0.63529414f, 1, 1),
        ["\u041E"] = new(1, 0.5176471f, 0, 1),
        ["\u041C"] = new(0.76f, 0.94f, 0.94f, 1),
    };
}
