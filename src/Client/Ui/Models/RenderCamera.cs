using Vantorel.Engine;

namespace Vantorel;

/// <summary>The one camera that takes the pictures of all models in the interface. They stand on its layer, in its light.</summary>
public sealed class RenderCamera : MonoSingleton<RenderCamera>
{
    public Camera Camera => Object.Get<Camera>()!;
}
