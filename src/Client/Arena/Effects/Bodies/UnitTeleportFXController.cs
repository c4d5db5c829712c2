using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Builds up a body inside of the light in which it arrives. The light is a template out of the pool; its clip drives both values, and the
/// body stands there as far as they say. Where it ends, a grid runs down.
/// </summary>
public sealed class UnitTeleportFXController : Component
{
    /// <summary>So far below the edge of the body the grid runs, in metres.</summary>
    const float GRID_OFFSET = 0.03f;

    static readonly Vector4 flashLowBlue = new(0, 0.48f, 1, 0), flashLowRed = new(1, 0.33f, 0, 0), flashHigh = Vector4.One;

    readonly BodyEffect light = new(GameObjectMaterialSwitchMgr.EFFECT_TYPE_ENUM.TELEPORTATION);
    readonly List<(Renderer Renderer, Material Material)> ghosts = [];
    Vector2 range;
    bool isEnemy;

    /// <summary>What carries the layers of the grid.</summary>
    public SceneObject GridTransform = null!;
    public MeshRenderer[] ScanGridRenderers = [];

    /// <summary>What they are made of, but for their lines.</summary>
    public Material ReferenceScanGridMaterial = null!;
    public Mesh DefaultScanGridMesh = null!;

    /// <summary>How much of the body stands there, from 0 to 1.</summary>
    public float IncinerationValue;

    /// <summary>How much it shines, from 0 to 1.</summary>
    public float FlashValue;

    /// <param name="withGhost">Its preview stays to be seen until it is whole.</param>
    public void ApplyTeleportationEffect(ArenaViewControllerBase in_view, ArenaTeleportFXDesc desc, bool withGhost)
    {
        Stop();
        (isEnemy, range) = (in_view.IsEnemy, desc.IncinerationRange * VorrakCamera.ActorDpiSizeScale);
        GridTransform.LocalScale = new Vector3(VorrakCamera.ActorDpiSizeScale);
        foreach (var layer in ScanGridRenderers)
            (layer.Shared, layer.Mesh) = (ArenaTeleportFxMgr.instance.GridOf(desc, ReferenceScanGridMaterial), desc.GridMesh ?? DefaultScanGridMesh);
        light.Values.Set(ShaderPropertyIDHolder.GradientTexture, ArenaTeleportFxMgr.instance.Gradient(isEnemy));
        light.Values.Set(ShaderPropertyIDHolder.IncinerationWide, ArenaTeleportFxMgr.instance.IncinerationWide);
        light.Begin(in_view.Object);
        foreach (var (renderer, own) in light.Renderers)
            if (withGhost && ArenaGhostFxMgr.instance.GhostOf(own) is { } ghost)
            {
                renderer.Materials.Add(ghost);
                ghosts.Add((renderer, ghost));
            }
        UpdateWithValue(0, 0);
    }

    public void Stop()
    {
        foreach (var (renderer, ghost) in ghosts)
            renderer.Materials.Remove(ghost);
        ghosts.Clear();
        light.End();
    }

    public void UpdateWithValue(float in_incineration, float in_flash)
    {
        var level = range.X + (range.Y - range.X) * in_incineration;
        GridTransform.LocalPosition = new Vector3(0, Math.Max(level - GRID_OFFSET, range.Y), 0);
        light.Values.Set(ShaderPropertyIDHolder.IncinerationLevel, level);
        light.Shade(in_incineration);
        // Without a flash of its own it lets that of a hit be seen.
        if (in_flash > 0)
            light.Values.Set(ShaderPropertyIDHolder.HighlightColor, Vector4.Lerp(isEnemy ? flashLowRed : flashLowBlue, flashHigh, in_flash));
        else
            light.Values.Remove(ShaderPropertyIDHolder.HighlightColor);
        light.Show();
    }

    protected override void OnLateFrame()
    {
        if (light.Works)
            UpdateWithValue(IncinerationValue, FlashValue);
    }
}
