using Vantorel.Engine;

namespace Vantorel;

/// <summary>A camera that sees the arena with the eyes of somebody on it.</summary>
public sealed class LookCamera : Component
{
    const string LookPivot = "head";

    public Camera _lookCamera = null!;

    /// <summary>Whoever has no head doesn't get it.</summary>
    public void Enable(SceneObject unit)
    {
        if (unit.Childrens().FirstOrDefault(part => part.Name == LookPivot) is not { } eyes)
            return;
        _lookCamera.Object.SetParent(eyes, keepWorld: false);
        _lookCamera.Object.Active = true;
    }

    [Given] public void Disable() => _lookCamera.Object.Active = false;
}
