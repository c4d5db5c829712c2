using Vantorel.Engine;

namespace Vantorel;

/// <summary>One thing that happens in a film. A <see cref="CinematicaTrack"/> says when.</summary>
public abstract class CinematicaEventBase : Component
{
    /// <summary>It is undone when the film goes.</summary>
    public bool Revertable;

    public abstract void DoEvent();

    public virtual void Revert() => wzLog.Warn(this, "Revert is not implemented");

    /// <summary>What film makers call it.</summary>
    public override string ToString() => GetType().Name;

    protected override void OnDestroyed()
    {
        if (Revertable)
            Revert();
    }

    /// <summary>Whom the track beside this event is about.</summary>
    protected SceneObject? ActorOfTrack => Object.Parent?.GetBelow<CinematicaTrack>(inactiveToo: true)?.actor;

    /// <summary>The first object of that name below another one, whatever lies deeper.</summary>
    protected static SceneObject? FindInChild(SceneObject? parent, string name)
    {
        foreach (var child in parent?.Children ?? [])
            if ((child.Name == name ? child : FindInChild(child, name)) is { } found)
                return found;
        return null;
    }
}
