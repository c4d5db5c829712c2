namespace Vorrak;

/// <summary>
/// Something that a view wears, such as a shield. It is a component beside the view in the template: the view finds it there and tells it what
/// happens, so anybody can wear it, and no view has to pass anything on.
/// </summary>
public interface IViewPart
{
    /// <summary>The view begins anew: with an actor, or without one on a screen.</summary>
    void Begin(ArenaViewControllerBase view) { }
    void OnTick() { }
    void OnStateChange(StateType state) { }
    void OnDeployComplite() { }
    void OnFreezedStateChange(bool frozen) { }
    void OnShieldDamageReceived() { }
    void OnDeath() { }

    /// <summary>The view goes back to the pool.</summary>
    void Release() { }
}
