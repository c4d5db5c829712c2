using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Builds up a body inside of the light in which it arrives. The light is a template out of the pool; its clip drives both values, and the
/// body stands there as far as they say.
/// </summary>
public sealed class UnitTeleportFXController : Component
{
    static readonly Vector4 flashLowBlue = new(0, 0.48f, 1, 0), flashLowRed = new(1, 0.33f, 0, 0), flashHigh = Vector4.One;

    readonly List<Renderer> renderers = [];
    readonly PropertyBlock block = new();
    Pooled<ArenaViewControllerBase>? view;
    Material? ghost;
    Vector2 range;
    bool isEnemy;

    /// <summary>How much of the body stands there, from 0 to 1.</summary>
    public float IncinerationValue;

    /// <summary>How much it shines, from 0 to 1.</summary>
    public float FlashValue;

    /// <param name="withGhost">Its preview stays to be seen until it is whole.</param>
    public void ApplyTeleportationEffect(ArenaViewControllerBase in_view, ArenaTeleportFXDesc desc, bool withGhost)
    {
        (view, isEnemy, range) = (new(in_view), in_view.IsEnemy, desc.IncinerationRange * VorrakCamera.ActorDpiSizeScale);
        var materials = GameObjectMaterialSwitchMgr.instance;
        materials.RemoveAllEffectsMaterialFromGameObject(in_view.Object);
        materials.SetupMaterialEffectToGameObject(in_view.Object, GameObjectMaterialSwitchMgr.EFFECT_TYPE_ENUM.TELEPORTATION, renderers);
        foreach (var renderer in renderers)
            if (withGhost && materials.CheckRenderAlreadyUsedByEffect(in_view.Object, renderer, out var worn) && ArenaGhostFxMgr.instance.GhostOf(worn.BaseMaterial) is { } light)
                renderer.Materials.Add(ghost = light);
        block.Set(ShaderPropertyIDHolder.GradientTexture, ArenaTeleportFxMgr.instance.Gradient(isEnemy));
        block.Set(ShaderPropertyIDHolder.IncinerationWide, ArenaTeleportFxMgr.instance.IncinerationWide);
        UpdateWithValue(0, 0);
    }

    public void Stop()
    {
        if (ghost != null)
            foreach (var renderer in renderers)
                renderer.Materials.Remove(ghost);
        if (view?.Value is { } body)
            GameObjectMaterialSwitchMgr.instance.RemoveEffectMaterialFromGameObject(body.Object, GameObjectMaterialSwitchMgr.EFFECT_TYPE_ENUM.TELEPORTATION);
        renderers.Clear();
        (view, ghost) = (null, null);
    }

    public void UpdateWithValue(float in_incineration, float in_flash)
    {
        block.Set(ShaderPropertyIDHolder.IncinerationLevel, range.X + (range.Y - range.X) * in_incineration);
        block.Set(ShaderPropertyIDHolder.HighlightColor, in_flash > 0 ? Vector4.Lerp(isEnemy ? flashLowRed : flashLowBlue, flashHigh, in_flash) : Vector4.Zero);
        foreach (var renderer in renderers)
            renderer.SetBlock(block);
    }

    protected override void OnLateFrame()
    {
        if (renderers.Count > 0)
            UpdateWithValue(IncinerationValue, FlashValue);
    }
}
