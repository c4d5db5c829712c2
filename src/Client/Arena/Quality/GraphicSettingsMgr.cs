using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Turns the player's graphics settings into what the engine draws.</summary>
public sealed class GraphicSettingsMgr : SubsystemMgrBase<GraphicSettingsMgr>
{
    /// <summary>Without anything that mirrors, with light at corners, with light at every pixel. See <see cref="Shaders.Quality"/>.</summary>
    public enum SURFACE_SHADER_QUALITY { UNLIT, SIMPLE, DYNAMIC_LIGHT }

    const float LONG_VERTICAL_SCREEN_ASPECT_RATIO_STARTS_AT = 0.5625f;
    const float ASPECT_RATIO_ERROR = 0.01f;

    const float SHADOW_OPTIMAL_DISTANCE = 70, SHADOW_NEAR_PLANE_OFFSET = 5;

    /// <summary>Whole bodies and the map that they need are for graphics cards.</summary>
    static readonly Dictionary<SHADOW_QUALITY_ENUM, ShadowSettings> s_shadowSettingsDictionary = new()
    {
        [SHADOW_QUALITY_ENUM.NONE] = new(ShadowFall.Nowhere),
        [SHADOW_QUALITY_ENUM.SIMPLE] = new(ShadowFall.Ground),
        [SHADOW_QUALITY_ENUM.GOOD] = new(ShadowFall.Scenery, 1024, SHADOW_OPTIMAL_DISTANCE, SHADOW_NEAR_PLANE_OFFSET),
        [SHADOW_QUALITY_ENUM.EXCELLENT] =
            new(ShadowFall.Everything, 2048, SHADOW_OPTIMAL_DISTANCE, SHADOW_NEAR_PLANE_OFFSET, 4, new Vector3(0.067f, 0.133f, 0.267f)),
    };

    SURFACE_SHADER_QUALITY m_currentSurfaceShaderQuality;

    /// <summary>The best that the server allows this device.</summary>
    public SURFACE_SHADER_QUALITY MaxSurfaceShaderQualityByDeviceFeature { get; set; } = SURFACE_SHADER_QUALITY.DYNAMIC_LIGHT;

    /// <summary>The screen is taller than about 9 to 16.</summary>
    public static bool IsLongVerticlalScreen => (float)Window.Width / Window.Height < LONG_VERTICAL_SCREEN_ASPECT_RATIO_STARTS_AT - ASPECT_RATIO_ERROR;

    /// <summary>What was asked for last. With none <see cref="ArenaBlobShadowMgr"/> paints spots under all feet from the next frame on.</summary>
    public SHADOW_QUALITY_ENUM ShadowQuality
    {
        get;
        private set => Shadows.Settings = s_shadowSettingsDictionary[field = value];
    }

    public static void SetShadowQuality(SHADOW_QUALITY_ENUM quality) => instance.ShadowQuality = quality;

    [Given] public static void DisableShadows() => SetShadowQuality(SHADOW_QUALITY_ENUM.NONE);

    /// <summary>Takes over the player's choice.</summary>
    public void ApplaySurfaceShaderQuality() =>
        SetSurfaceShaderQuality(GraphicsChoices.IsOn(GraphicsChoices.Metallic) ? GetRecommendedSurfaceShaderQuality() : SURFACE_SHADER_QUALITY.UNLIT);

    /// <summary>The best there is: the engine steps down by itself when frames take too long.</summary>
    public static SURFACE_SHADER_QUALITY GetRecommendedSurfaceShaderQuality() => SURFACE_SHADER_QUALITY.DYNAMIC_LIGHT;

    /// <summary>Whatever can open our window can draw every step, so only the server limits it.</summary>
    public SURFACE_SHADER_QUALITY GetMaximumAvalibleSurfaceShaderQuality() => MaxSurfaceShaderQualityByDeviceFeature;

    public void SetSurfaceShaderQuality(SURFACE_SHADER_QUALITY quality)
    {
        var best = GetMaximumAvalibleSurfaceShaderQuality();
        m_currentSurfaceShaderQuality = quality < best ? quality : best;
        Surrounding.IsMirrored = IsMetallicShaderOn();
        // Whoever wants no polish wants the rest as fine as ever.
        Shaders.QualityLimit = (int)(IsMetallicShaderOn() ? m_currentSurfaceShaderQuality : best);
    }

    /// <summary>Lets gloss mirror the present arena as the player of that side sees it.</summary>
    public void SetCustomGlobalEnvCubemap(ActorSide side)
    {
        if (SceneRenderMgr.instance.GetArenaSceneViewController()?.Object.GetBelow<EnvCubemapHolder>() is { } arena)
            Surrounding.Current = arena.EnvForSide(side);
    }

    public static void SetSurfaceShaderQuality_forDebug(SURFACE_SHADER_QUALITY quality) => instance.SetSurfaceShaderQuality(quality);

    [Given] public bool IsMetallicShaderAvalible() => GetMaximumAvalibleSurfaceShaderQuality() != SURFACE_SHADER_QUALITY.UNLIT;
    public bool IsMetallicShaderOn() => m_currentSurfaceShaderQuality != SURFACE_SHADER_QUALITY.UNLIT;

    /// <summary>Whether the fallen may break into parts. Any desktop has the memory for it.</summary>
    public static bool GetActualBreakPartsAlow() => GraphicsChoices.IsOn(GraphicsChoices.BreakParts);

    /// <summary>Takes over the player's choice.</summary>
    public static void ApplayBreakPartsAlow() => UnitDeathBreakFXCreator.BreakPartAlow = GetActualBreakPartsAlow();

    protected override void OnMgrCreated()
    {
        ShadowQuality = DeviceFeatures.Shadows;
        DeviceFeatures.Changed.Subscribe(TakeShadows);
        ApplaySurfaceShaderQuality();
        ApplayBreakPartsAlow();
    }

    static void TakeShadows() => SetShadowQuality(DeviceFeatures.Shadows);
}
