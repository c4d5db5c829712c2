namespace Vorrak;

/// <summary>Shows a Deckhand. Out of a Charabanc he does not jump, he climbs.</summary>
public sealed class MarineViewController : ArenaUnitViewController
{
    const int TRACTOR_ACTOR_CODE = 50053;

    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed)
    {
        base.ChangeAnimation(in_state, in_instantly, in_playSpeed);
        if (in_state == StateType.Deploy && Record is { ActorObj.Parent.Properties.ActorCode: TRACTOR_ACTOR_CODE })
            AnimatorController?.SetSpecialState(CrewAnimation.Activation, in_instantly);
    }
}
