namespace Vantorel.Engine;

/// <summary>A typeface with its four cuts, each named after its file. A cut that is not given is the regular one.</summary>
public sealed class FontAsset : Thing
{
    public string Regular = "";
    public string? Bold;
    public string? Italic;
    public string? BoldItalic;

    /// <summary>Whether the typeface can show it.</summary>
    public bool Has(char sign) => Face(FontFlags.None)[sign].Id != 0;

    internal FontFace Face(FontFlags flags) => FontFace.Named((flags & ~FontFlags.Capitals) switch
    {
        FontFlags.Bold => Bold,
        FontFlags.Italic => Italic,
        FontFlags.Bold | FontFlags.Italic => BoldItalic ?? Bold ?? Italic,
        _ => null,
    } ?? Regular);
}
