namespace Vorrak;

/// <summary>In the air over the river for one tick. Normally a moving actor's step ends here.</summary>
public sealed class JumpingState() : AILogicalState(StateType.Jumping, 3)
{
    public override void CreateState(Actor actor) => actor.AddNextState(actor.Position, actor.AIOwner.CurrentTick + 1, this);
}
