using Vantorel.Engine;

namespace Vantorel;

/// <summary>Knows which characters the game's typefaces can show.</summary>
public static class CharsFilterHelper
{
    // Names stand in titles as well as in running text.
    static readonly string[] Typefaces = ["title", "body"];

    public static bool ContainsChar(char ch) => Array.TrueForAll(Typefaces, name => Resources.Load<FontAsset>(name)?.Has(ch) != false);

    /// <summary>The same for a whole text, line feeds aside.</summary>
    public static bool ContainsAll(string text) => text.All(ch => ch == '\n' || ContainsChar(ch));
}
