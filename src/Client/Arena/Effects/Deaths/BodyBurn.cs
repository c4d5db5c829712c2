using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets one body burn away.</summary>
sealed class BodyBurn
{
    readonly BodyEffect fire = new(GameObjectMaterialSwitchMgr.EFFECT_TYPE_ENUM.INCINERATION);
    float wide;

    public bool Burns => fire.Works;

    /// <param name="kind">What its own kind wishes.</param>
    /// <param name="paint">What it is tinted with.</param>
    public void Begin(SceneObject who, ArenaUnitDeathEffectHolder look, ArenaUnitDeathEffectHolder.UnitDeathEffectForCodeDesc? kind = null,
        Vector4? paint = null)
    {
        if (paint is { } tint)
            fire.Values.Set(ShaderPropertyIDHolder.Color, tint);
        wide = look.IncinerationWide;
        fire.Values.Set(ShaderPropertyIDHolder.NoiseTexture, kind?.CustomNoiseTexture ?? look.DefaultNoiseTexture);
        fire.Values.Set(ShaderPropertyIDHolder.GradientTexture, kind?.CustomGradientTexture ?? look.DefaultGradientTexture);
        fire.Values.Set(ShaderPropertyIDHolder.IncinerationWide, wide);
        fire.Values.Set(ShaderPropertyIDHolder.IncinerationScale, look.IncinerationScaleSize);
        fire.Begin(who);
    }

    /// <param name="progress">From 0, with the edge just before the body, to 1, when nothing is left.</param>
    public void Show(float progress)
    {
        fire.Values.Set(ShaderPropertyIDHolder.IncinerationLevel, float.Lerp(-wide, 1, Math.Clamp(progress, 0, 1)));
        fire.Shade(1 - Math.Clamp(progress, 0, 1));
        fire.Show();
    }

    public void End() => fire.End();
}
