namespace Vorrak;

/// <summary>Shows a Pogoist, who has a jump of his own.</summary>
public sealed class MaverickViewController : ArenaUnitViewController
{
    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed)
    {
        base.ChangeAnimation(in_state, in_instantly, in_playSpeed);
        if (in_state == StateType.Jumping)
            AnimatorController?.SetSpecialState(CrewAnimation.Jump, in_instantly);
    }
}
