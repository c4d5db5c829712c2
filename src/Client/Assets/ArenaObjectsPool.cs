using Vantorel.Engine;

namespace Vantorel;

/// <summary>Hands out copies of templates by their codes. It keeps none yet: what comes back is destroyed.</summary>
public sealed class ArenaObjectsPool : ClassSingleton<ArenaObjectsPool>
{
    /// <summary>A copy at the origin; null when no template has that code.</summary>
    public SceneObject? request_object(string code, bool activate = true)
    {
        if (Resources.Load<SceneObject>(code)?.Copy() is not { } copy)
            return null;
        copy.Active = activate;
        return copy;
    }

    public void return_object_to_pool(SceneObject? returned, bool force_delete = false) => returned?.Destroy();
}
