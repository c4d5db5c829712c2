using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>How a text looks. Labels name one of these; content/templates/interface/texts.xml holds them all.</summary>
public sealed class WzFontStyle : Thing
{
    public Vector4 Color = Vector4.One;

    /// <summary>What can't be used now, where the grey of all texts would be hardly another colour.</summary>
    public Vector4? GrayColor;

    /// <summary>A price that can't be paid, where the orange of all texts would be hardly seen.</summary>
    public Vector4? DearColor;

    /// <summary>The edge of a whole text with such a price, where that colour would be hard to read on what it stands on.</summary>
    public Material? DearOutlinePreset;

    public float FontSize = 15;
    public FontAsset? FontAsset;
    public FontFlags FontStyle;

    // What stands behind the letters, for each of the effects that a style can have.
    public Material? DefaultPreset;
    public Material? OutlinePreset;
    public Material? ShadowPreset;
    public Material? OutlineAndShadowPreset;
    public bool Outline;
    public bool Shadow;
    public bool OutlineAndShadow;

    // In hundredths of the font size
    public float CharSpacing;
    public float LineSpacing;
    public float WordSpacing;
    public float ParSpacing;

    public WzFontBestFitTable? fontBestFitTable;

    public bool outlineEnabled => Outline && OutlinePreset != null;
    public bool shadowEnabled => Shadow && ShadowPreset != null;
    public bool outlineAndShadowsEnabled => OutlineAndShadow && OutlineAndShadowPreset != null;

    /// <summary>Only colour, size, cut and line spacing; font and effects are left out.</summary>
    [Given]
    public static WzFontStyle CreateClone(WzFontStyle source) =>
        new() { Color = source.Color, FontSize = source.FontSize, FontStyle = source.FontStyle, LineSpacing = source.LineSpacing };
}
