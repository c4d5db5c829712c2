/*
 * Puts off the shared decision by one tick, leaving the actor's position and wish for a target
 * untouched.
 */
namespace Vorrak;

/// <summary>Waits one tick.</summary>
public sealed class MinDelayState() : AILogicalState(StateType.Delay, 7)
{
    public const int MIN_DELAY = 1;

    public override void CreateState(Actor actor) => actor.AddNextState(actor.Position, actor.AIOwner.CurrentTick + MIN_DELAY, this);
}
