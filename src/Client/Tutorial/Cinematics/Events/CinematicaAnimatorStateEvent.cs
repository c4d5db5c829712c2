/*
 * Fires the trigger named by state on each listed animator once the track reaches this event; an
 * empty list does nothing.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Sets a trigger of some animators.</summary>
public sealed class CinematicaAnimatorStateEvent : CinematicaEventBase
{
    public List<Animator> animators = [];
    public string state = "";

    public override void DoEvent()
    {
        foreach (var animator in animators)
            animator.Fire(Animator.Id(state));
    }

    public override string ToString() => "Animator state";
}
