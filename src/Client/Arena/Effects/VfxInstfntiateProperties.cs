using Vantorel.Engine;

namespace Vorrak;

/// <summary>An effect as a template describes it: what it is, where it begins, and how long it stays.</summary>
public sealed class VfxInstfntiateProperties
{
    /// <summary>The code of its template.</summary>
    public string? Name;

    /// <summary>Where it begins; without one at the world's origin.</summary>
    public SceneObject? ParentTransform;

    /// <summary>It goes with that object.</summary>
    public bool LinkToParent;
    public bool UseParentScale, UseParentOrientation;

    /// <summary>Whose view owns a linked effect and takes it along when it ends.</summary>
    public SceneObject? VfxUser;

    /// <summary>Despite its name: shows the effect in this very frame, or never when its template is not loaded yet.</summary>
    public bool InstAsync;

    public bool UseAutoDisable = true;

    /// <summary>In seconds; up to 0 the effect itself knows.</summary>
    public float OverrideLifetime = -1;

    /// <summary>It is destroyed instead of being used again.</summary>
    public bool ForceDelete;

    public VfxInstfntiateProperties Clone() => (VfxInstfntiateProperties)MemberwiseClone();

    public void CreateVFX() => VfxInstantiateHelper.CreateVFX(this);
    public void CreateVFX(out SceneObject? vfx) => VfxInstantiateHelper.CreateVFX(this, out vfx);
    public void CreateVFX(Action<SceneObject>? onCreated) => VfxInstantiateHelper.CreateVFX(this, onCreated);
}
