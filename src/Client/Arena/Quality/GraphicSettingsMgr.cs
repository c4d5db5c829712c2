using Vantorel.Engine;
using Vorrak;

namespace Vantorel;

/// <summary>Turns the player's graphics settings into what the engine draws.</summary>
public sealed class GraphicSettingsMgr : SubsystemMgrBase<GraphicSettingsMgr>
{
    /// <summary>The steps of the engine's own quality, see <see cref="Shaders.QualityLimit"/>.</summary>
    public enum SURFACE_SHADER_QUALITY { UNLIT, SIMPLE, DYNAMIC_LIGHT }

    const float LONG_VERTICAL_SCREEN_ASPECT_RATIO_STARTS_AT = 0.5625f;
    const float ASPECT_RATIO_ERROR = 0.01f;

    /// <summary>The best that the server allows this device.</summary>
    public SURFACE_SHADER_QUALITY MaxSurfaceShaderQualityByDeviceFeature { get; set; } = SURFACE_SHADER_QUALITY.DYNAMIC_LIGHT;

    /// <summary>The screen is taller than about 9 to 16.</summary>
    public static bool IsLongVerticlalScreen => (float)Window.Width / Window.Height < LONG_VERTICAL_SCREEN_ASPECT_RATIO_STARTS_AT - ASPECT_RATIO_ERROR;

    /// <summary>Takes over the player's choice, or lets the engine choose by the time that frames take.</summary>
    public void ApplaySurfaceShaderQuality() =>
        SetSurfaceShaderQuality(GraphicsSettingsTool.IsMetallicOn() ? SURFACE_SHADER_QUALITY.DYNAMIC_LIGHT : SURFACE_SHADER_QUALITY.UNLIT);

    public void SetSurfaceShaderQuality(SURFACE_SHADER_QUALITY quality) =>
        Shaders.QualityLimit = (int)(quality < MaxSurfaceShaderQualityByDeviceFeature ? quality : MaxSurfaceShaderQualityByDeviceFeature);

    public bool IsMetallicShaderAvalible() => MaxSurfaceShaderQualityByDeviceFeature != SURFACE_SHADER_QUALITY.UNLIT;
    public bool IsMetallicShaderOn() => Shaders.QualityLimit != (int)SURFACE_SHADER_QUALITY.UNLIT;

    /// <summary>Whether the fallen may break into parts. Any desktop has the memory for it.</summary>
    public static bool GetActualBreakPartsAlow() => GraphicsSettingsTool.IsBreakPartsOn();
}
