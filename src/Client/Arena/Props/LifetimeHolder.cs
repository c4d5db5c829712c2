using Vantorel.Engine;

namespace Vorrak;

/// <summary>Says how long an effect lives.</summary>
public sealed class LifetimeHolder : Component
{
    const float Otherwise = 1;

    /// <summary>In seconds.</summary>
    public float Lifetime = Otherwise;

    /// <param name="in_overrideLifetime">Counts when it is above 0.</param>
    public static float GetLifetime(SceneObject in_vfx, float in_overrideLifetime) =>
        in_overrideLifetime > 0 ? in_overrideLifetime : in_vfx.Get<LifetimeHolder>()?.Lifetime ?? Otherwise;
}
