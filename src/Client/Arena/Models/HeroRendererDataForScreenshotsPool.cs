using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>How a Captain is framed for his icon; one for each torso.</summary>
public sealed class HeroRendererDataForScreenshotsPool
{
    public Vector3 CameraPosition;

    /// <summary>In degrees.</summary>
    public Vector3 CameraRotation;

    public void SetupObjectForRenderer(SceneObject? model)
    {
        if (model == null)
            return;
        var config = model.Get<UIRenderer3DConfig>() ?? model.Add<UIRenderer3DConfig>();
        (config.cameraPosition, config.cameraRotation) = (CameraPosition, CameraRotation);
    }
}
