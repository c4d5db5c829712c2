using Vantorel.Engine;

namespace Vantorel;

/// <summary>Gives a scene another sky.</summary>
public sealed class AssetsManager : Component
{
    /// <summary>What the sky is painted on.</summary>
    public SceneObject? sphere;

    public void SetSkyBox(Material mat) => sphere?.Get<Renderer>()?.Shared = mat;
}
