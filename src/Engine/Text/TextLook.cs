using System.Numerics;

namespace Vantorel.Engine;

/// <summary>What stands behind the letters of a label: an outline, a shadow, both or nothing. A material of the shader "Text" says it.</summary>
readonly record struct TextLook(float Outline, Vector4 OutlineColor, Vector2 Shadow, Vector4 ShadowColor)
{
    static readonly int OutlineId = Shaders.Id("_Outline");
    static readonly int OutlineColorId = Shaders.Id("_OutlineColor");
    static readonly int ShadowId = Shaders.Id("_Shadow");
    static readonly int ShadowColorId = Shaders.Id("_ShadowColor");

    public static TextLook Of(Material? material)
    {
        if (material == null)
            return default;
        var shadow = material.Get(ShadowId);
        return new TextLook(material.GetFloat(OutlineId), material.Get(OutlineColorId), new Vector2(shadow.X, shadow.Y), material.Get(ShadowColorId));
    }
}
