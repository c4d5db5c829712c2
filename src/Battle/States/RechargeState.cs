namespace Vorrak;

/// <summary>Waits until the next attack may begin.</summary>
public sealed class RechargeState() : AILogicalState(StateType.Delay, 6)
{
    public override void CreateState(Actor actor)
    {
        actor.ResetNeedTarget();
        // Who loads before each shot looks again every tick.
        var until = actor.Properties.LoadFirstHit ? actor.AIOwner.CurrentTick + 1 : actor.ActorData.NextAttackCanBeStartedAt;
        actor.AddNextState(actor.Position, until, this);
    }
}
