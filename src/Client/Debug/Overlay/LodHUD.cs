namespace Vantorel;

/// <summary>Buttons over all screens with which testers change shadows and shaders while they play.</summary>
public sealed class LodHUD : MonoSingleton<LodHUD>
{
    public static bool ShowLodHUD
    {
        get => isInstantinated && get.Object.Active;
        set
        {
            if (value || isInstantinated)
                get.Show(value);
        }
    }

    // Called by its buttons

    public void Shadow(int quality) => GraphicSettingsMgr.SetShadowQuality((SHADOW_QUALITY_ENUM)quality);

    public void Shader(int quality) => GraphicSettingsMgr.SetSurfaceShaderQuality_forDebug((GraphicSettingsMgr.SURFACE_SHADER_QUALITY)quality);

    void Show(bool show)
    {
        if (Object.Parent == null)
            Object.SetParent(UIFormManager.Instance.GetTopCanvas().Object, keepWorld: false);
        Object.Active = show;
    }
}
