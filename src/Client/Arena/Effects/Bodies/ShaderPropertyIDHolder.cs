using Vantorel.Engine;

namespace Vorrak;

/// <summary>The numbers of the shader properties that the game sets.</summary>
public static class ShaderPropertyIDHolder
{
    public static readonly int Color = Shaders.Id("_Color");
    public static readonly int Color2 = Shaders.Id("_Color2");
    public static readonly int TintColor = Shaders.Id("_TintColor");
    public static readonly int Opacity = Shaders.Id("_Opacity");

    public static readonly int MainTexture = Shaders.Id("_MainTex");

    // Tiling and offset of pictures.
    public static readonly int MainTextureUV = Shaders.Id("_MainTex_ST");
    public static readonly int MaskTextureUV = Shaders.Id("_MaskTex_ST");

    /// <summary>Covers a body with a colour; works with every shader of bodies.</summary>
    public static readonly int HighlightColor = Shaders.Id("_HighlightColor");

    /// <summary>Colours its edge; needs the variant HIGHLIGHT.</summary>
    public static readonly int RimColor = Shaders.Id("_RimColor");

    // For the variants INCINERATION and TELEPORTATION.
    public static readonly int IncinerationLevel = Shaders.Id("_IncinerationLevel");
    public static readonly int IncinerationWide = Shaders.Id("_IncinerationWide");
    public static readonly int IncinerationScale = Shaders.Id("_IncinerationScale");
    public static readonly int NoiseTexture = Shaders.Id("_NoiseTex");
    public static readonly int GradientTexture = Shaders.Id("_Gradient");
}
