namespace Vorrak;

/// <summary>The end. Entering it has the effects of the death; nothing leads out.</summary>
public sealed class DeadState() : AILogicalState(StateType.Dead, 8)
{
    public override void CreateState(Actor actor)
    {
        actor.ActorData.Dead = true;
        actor.ResetNeedTarget();
        actor.ApplyDeath();
        actor.AddNextState(actor.Position, actor.AIOwner.CurrentTick + 1, this);
        actor.AIOwner.ReportDeath(actor);
        actor.GameModOnActorDestroyed();
    }

    public override void Update(Actor actor) { }
}
