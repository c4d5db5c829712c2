using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets the work of a Captain's hands take over his arm, and gives the arm back afterwards.</summary>
public sealed class ArenaHeroArmOverrideAnimationStateChange_SMB : StateBehaviour
{
    public override void OnEnter(Animator animator) => animator.Object.GetAbove<ArenaHeroArmBase>()?.OnOverrideAnimationStateChange_FromSMB(in_isEnter: true);
    public override void OnLeave(Animator animator) => animator.Object.GetAbove<ArenaHeroArmBase>()?.OnOverrideAnimationStateChange_FromSMB(in_isEnter: false);
}
