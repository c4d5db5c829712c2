using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>How the pictures on the monitors flicker; many share one.</summary>
public sealed class CockpitUIGlitchImagePropHolder
{
    /// <summary>A picture of that height has noise of the size <see cref="Scale"/>.</summary>
    public int ReferenceResolitionInPixels = 512;

    public float Scale = 1;

    // In seconds; of two numbers the least and the most
    public float FadeinTimelenght = 0.5f, FadeoutTimelenght = 0.25f;
    public Vector2 GlitchBlinkTime = new(0.03f, 0.09f), ShortGlitchTimelenght = new(0.1f, 0.3f), BetweenShortGlitchTimelenght = new(5, 14);

    /// <summary>How far red, green and blue drift apart.</summary>
    public Vector4 ColorChanelOffset;

    public Material GlitchMaterialReference = null!;

    /// <summary>How much of that they do at each part of a short glitch.</summary>
    public Curve GlitchColorOffsetAmplitudeCurve = Curve.Constant(1);
}
