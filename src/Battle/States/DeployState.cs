/*
 * Holds an actor in place for its ActivationTime, then completes the deployment and takes the
 * first shared decision within the same update.
 */
namespace Vorrak;

/// <summary>Just put down and not awake yet.</summary>
public sealed class DeployState() : AILogicalState(StateType.Deploy, 1)
{
    public override void CreateState(Actor actor)
    {
        actor.ResetNeedTarget();
        actor.AddNextState(actor.Position, actor.AIOwner.CurrentTick + actor.Properties.ActivationTime, this);
    }

    public override void Update(Actor actor)
    {
        actor.DeployCompleted();
        base.Update(actor);
    }
}
