using Vantorel.Engine;

namespace Vantorel;

/// <summary>Shows and hides something by the two triggers of its animator. The last word counts.</summary>
public sealed class EnableDisableAnimations : Component
{
    static readonly int Enable = Engine.Animator.Id("_enable"), Disable = Engine.Animator.Id("_disable");

    public Animator? animator;

    public void Show() => Fire(Enable, Disable);

    public void Hide() => Fire(Disable, Enable);

    void Fire(int trigger, int other)
    {
        if (!Object.ActiveInTree || animator == null)
            return;
        animator.ClearTrigger(other);
        animator.Fire(trigger);
    }
}
