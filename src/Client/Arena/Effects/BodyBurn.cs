/*
 * Draws a body with the INCINERATION effect and moves the burning edge through it. Begin picks the
 * renderers and fills in the values that stay fixed, Show sets the level for a given progress, and
 * End takes the effect off. One block serves all the renderers, so they burn in step.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets one body burn away.</summary>
sealed class BodyBurn
{
    readonly List<Renderer> renderers = [];
    readonly PropertyBlock block = new();
    SceneObject? body;
    float wide;

    public bool Burns => body != null;

    /// <param name="kind">What its own kind wishes.</param>
    public void Begin(SceneObject who, ArenaUnitDeathEffectHolder look, ArenaUnitDeathEffectHolder.UnitDeathEffectForCodeDesc? kind = null)
    {
        (body, wide) = (who, look.IncinerationWide);
        var materials = GameObjectMaterialSwitchMgr.instance;
        materials.RemoveAllEffectsMaterialFromGameObject(who);
        materials.SetupMaterialEffectToGameObject(who, GameObjectMaterialSwitchMgr.EFFECT_TYPE_ENUM.INCINERATION, renderers);
        // Textures of the kind go before the default ones. They reach the renderers only with the
        // next Show.
        block.Set(ShaderPropertyIDHolder.NoiseTexture, kind?.CustomNoiseTexture ?? look.DefaultNoiseTexture);
        block.Set(ShaderPropertyIDHolder.GradientTexture, kind?.CustomGradientTexture ?? look.DefaultGradientTexture);
        block.Set(ShaderPropertyIDHolder.IncinerationWide, wide);
        block.Set(ShaderPropertyIDHolder.IncinerationScale, look.IncinerationScaleSize);
    }

    /// <param name="progress">From 0, with the edge just before the body, to 1, when nothing is left.</param>
    public void Show(float progress)
    {
        // With a width of 0.2, progress 0 gives -0.2, 0.5 gives 0.4 and 1 gives 1.
        block.Set(ShaderPropertyIDHolder.IncinerationLevel, float.Lerp(-wide, 1, Math.Clamp(progress, 0, 1)));
        foreach (var renderer in renderers)
            renderer.SetBlock(block);
    }

    public void End()
    {
        // A body destroyed meanwhile has nothing to take off, but is still forgotten, so that
        // Burns turns false.
        if (body.Alive())
            GameObjectMaterialSwitchMgr.instance.RemoveEffectMaterialFromGameObject(body, GameObjectMaterialSwitchMgr.EFFECT_TYPE_ENUM.INCINERATION);
        body = null;
    }
}
