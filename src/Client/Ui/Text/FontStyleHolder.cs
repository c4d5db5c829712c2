using Vantorel.Engine;

namespace Vantorel;

/// <summary>The looks among which a widget chooses by name.</summary>
public sealed class FontStyleHolder : Thing
{
    public WzFontStyle Default = null!;
    public List<NameToFontStyleReference> Styles = [];

    /// <summary>The style of exactly that name, or the default one.</summary>
    public WzFontStyle GetStyle(string style_name) => Styles.Find(reference => reference.style_name == style_name)?.style ?? Default;

    public sealed class NameToFontStyleReference
    {
        public string style_name = "";
        public WzFontStyle? style;
    }
}
