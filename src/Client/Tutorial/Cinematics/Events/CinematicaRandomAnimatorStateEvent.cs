using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets chance choose what an animator does, unless a flight was asked for by its name.</summary>
public sealed class CinematicaRandomAnimatorStateEvent : CinematicaEventBase
{
    public Animator animator = null!;

    /// <summary>Names of triggers.</summary>
    public List<string> states = [];

    public override void DoEvent()
    {
        var state = CinematicaFlyByController.FlyByAnimationName;
        if (state == "" && states.Count == 0)
        {
            wzLog.Warn(this, $"{Object.Path} has nothing to choose from");
            return;
        }
        if (state == "")
            state = states[Chance.Range(0, states.Count)];
        var trigger = Animator.Id(state);
        animator.ClearTrigger(trigger);
        animator.Fire(trigger);
    }
}
