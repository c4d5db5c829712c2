using Vantorel.Engine;

namespace Vantorel;

/// <summary>Switches a parameter of the animator when the state begins, when it ends, or both.</summary>
public sealed class ChangeBoolPropOnStateChange_SMB : StateBehaviour
{
    public string IntPropertyName = "";
    public bool UseOnStateEnterEvent, IsEnableOnStateEnterEvent = true;
    public bool UseOnStateExitEvent, IsEnableOnStateExitEvent;

    public override void OnEnter(Animator animator)
    {
        if (UseOnStateEnterEvent)
            Set(animator, IsEnableOnStateEnterEvent);
    }

    public override void OnLeave(Animator animator)
    {
        if (UseOnStateExitEvent)
            Set(animator, IsEnableOnStateExitEvent);
    }

    void Set(Animator animator, bool on) => animator.Set(Animator.Id(IntPropertyName), on ? 1 : 0);
}
