namespace Vantorel.Engine;

/// <summary>Code that runs while an animator is in the state that it is attached to.</summary>
public abstract class StateBehaviour
{
    public virtual void OnEnter(Animator animator) { }

    /// <summary>Each frame in which the state is current, the first one left out.</summary>
    public virtual void OnStay(Animator animator) { }

    public virtual void OnLeave(Animator animator) { }

    internal StateBehaviour Copy() => (StateBehaviour)MemberwiseClone();
}
