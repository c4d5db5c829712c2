namespace Vorrak;

/// <summary>The hand that does Tricks. It shows whether the next one is ready.</summary>
public class ArenaHeroAbilityArm : ArenaHeroArmBase
{
    public enum ARM_ABILITY_STATE { DISABLE = 0, READY = 1 }

    /// <summary>Shows how far it is, by the numbers of the states.</summary>
    public AnimatorViewController? ChargeAnimationVC;

    public ARM_ABILITY_STATE ArmAbilityState
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OnAbilityStateChange(value);
        }
    }

    public static ARM_ABILITY_STATE GetAbilityStateFromActor(Actor in_actor) =>
        in_actor.HeroAbilityReady() ? ARM_ABILITY_STATE.READY : ARM_ABILITY_STATE.DISABLE;

    /// <summary>At once, without a transition.</summary>
    public void SetArmAbilityStateForce(ARM_ABILITY_STATE in_newState)
    {
        ArmAbilityState = in_newState;
        SetAnimationByState(in_newState, in_instantly: true);
    }

    public void SetAnimationByState(ARM_ABILITY_STATE in_newState, bool in_instantly) => ChargeAnimationVC?.SetSpecialState((int)in_newState, in_instantly);

    public virtual void OnAbilityStateChange(ARM_ABILITY_STATE in_newState) => SetAnimationByState(in_newState, in_instantly: false);

    public override void OnInstantiate()
    {
        base.OnInstantiate();
        SetArmAbilityStateForce(ARM_ABILITY_STATE.READY);
    }

    // Tricks happen whatever the hand was doing.
    [Given] public override void MakeMuzzleVfx_FromAnimation() => MuzzleFX?.CreateVFX();
}
