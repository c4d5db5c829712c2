namespace Vantorel.Engine;

/// <summary>
/// A behaviour on a scene object. The engine calls the hooks in this order: created once, enabled, first frame,
/// then each frame and late frame, disabled, destroyed.
/// </summary>
public abstract class Component : Thing
{
    bool enabled = true;

    protected Component() => Class = ComponentClass.Of(GetType());

    public SceneObject Object { get; internal set; } = null!;

    /// <summary>The name of the object that it sits on.</summary>
    public override string Name { get => Object.Name; set => Object.Name = value; }

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            // A class can begin switched off, before it has an object.
            if (Object is not null)
                Activation.Refresh(this);
        }
    }

    /// <summary>Enabled on an object that is active in the tree.</summary>
    public bool Works => enabled && !Gone && Object.ActiveInTree;

    /// <summary>Takes the component off its object. It reads as gone at once; its last hooks run at the end of the frame.</summary>
    public void Destroy() => Destruction.Doom(this);

    /// <summary>Once, when the object is active for the first time, before anything of its subtree is enabled.</summary>
    protected virtual void OnCreated() { }

    /// <summary>Each time it begins to work.</summary>
    protected virtual void OnEnabled() { }

    /// <summary>Once, before its other frame hooks and before the object is first drawn.</summary>
    protected virtual void OnFirstFrame() { }

    protected virtual void OnFrame() { }

    /// <summary>After routines and animation, before anything is drawn.</summary>
    protected virtual void OnLateFrame() { }

    /// <summary>Each time it stops working.</summary>
    protected virtual void OnDisabled() { }

    /// <summary>At the end of the frame in which it was destroyed, if it was ever created.</summary>
    protected virtual void OnDestroyed() { }

    /// <summary>For the engine's own: it has come to its object, active or not.</summary>
    internal virtual void OnAttached() { }

    /// <summary>For the engine's own: its object has a new parent, and either its world pose or its local values were kept.</summary>
    internal virtual void OnMovedInTree(bool keptWorld) { }

    internal ComponentClass Class { get; }

    /// <summary>What has been called so far.</summary>
    internal ComponentState State;

    internal bool Is(ComponentState state) => (State & state) != 0;

    /// <summary>The routines that end when the object is switched off.</summary>
    internal List<Routine>? OwnedRoutines;

    internal void Call(Hook hook)
    {
        try
        {
            switch (hook)
            {
                case Hook.Created: OnCreated(); break;
                case Hook.Enabled: OnEnabled(); break;
                case Hook.FirstFrame: OnFirstFrame(); break;
                case Hook.Frame: OnFrame(); break;
                case Hook.LateFrame: OnLateFrame(); break;
                case Hook.Disabled: OnDisabled(); break;
                case Hook.Destroyed: OnDestroyed(); break;
            }
        }
        catch (Exception e)
        {
            Device.Report(e, $"{Object.Path}: {GetType().Name}.On{hook}");
        }
    }
}

enum Hook { Created, Enabled, FirstFrame, Frame, LateFrame, Disabled, Destroyed }

[Flags]
enum ComponentState : byte
{
    None = 0,
    Created = 1,
    /// <summary>OnEnabled was called, and OnDisabled not yet.</summary>
    On = 2,
    /// <summary>Waits for its first frame.</summary>
    Expected = 4,
    Begun = 8,
    InFrames = 16,
    InLateFrames = 32,
}
