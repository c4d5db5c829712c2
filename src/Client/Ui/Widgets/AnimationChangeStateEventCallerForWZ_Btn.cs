using Vantorel.Engine;

namespace Vantorel;

/// <summary>Stands in those states of a button's animator in which its parts move, and tells the button when they begin and when they have arrived.</summary>
public sealed class AnimationChangeStateEventCallerForWZ_Btn : StateBehaviour
{
    public override void OnEnter(Animator animator) => animator.Object.Get<WZ_Btn>()?.OnAnimationStateEnter();

    public override void OnLeave(Animator animator) => animator.Object.Get<WZ_Btn>()?.OnAnimationStateExit();
}
