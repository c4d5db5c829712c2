namespace Vorrak;

/// <summary>Thrown back, one step a tick, until the push is over or the actor leaves the ground it can stand on.</summary>
public sealed class PushedBackState() : AILogicalState(StateType.PushedBack, 4)
{
    public override void CreateState(Actor actor)
    {
        actor.SetCharge(false);
        actor.ResetDashing();
        actor.AddNextState(actor.Position + actor.ActorData.PushedBackTo, actor.AIOwner.CurrentTick + 1, this);
    }

    public override void Update(Actor actor)
    {
        if (actor.ActorData.NextState.Tick >= actor.ActorData.PushedBackTick || actor.gotOutOfMap)
            base.Update(actor);
        else
            CreateState(actor);
    }
}
