namespace Vantorel.Engine;

/// <summary>
/// A behaviour on a scene object. The engine calls the hooks in this order: created once, enabled, first frame,
/// then each frame and late frame, disabled, destroyed.
/// </summary>
public abstract class Component : Thing
{
    public SceneObject Object { get; internal set; } = null!;

    public virtual bool Enabled { get; set; } = true;

    /// <summary>Enabled on an object that is active in the tree.</summary>
    public bool Works => Enabled && Object.ActiveInTree;

    protected internal virtual void OnCreated() { }
    protected internal virtual void OnEnabled() { }
    protected internal virtual void OnFirstFrame() { }
    protected internal virtual void OnFrame() { }
    protected internal virtual void OnLateFrame() { }
    protected internal virtual void OnDisabled() { }
    protected internal virtual void OnDestroyed() { }
}
