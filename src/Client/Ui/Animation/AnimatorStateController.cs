using Vantorel.Engine;

namespace Vantorel;

/// <summary>A panel that was open when it was switched off is open at once when it comes back. Its animator alone would begin anew.</summary>
public sealed class AnimatorStateController : Component
{
    public string stateToSave = "";

    bool saved;

    protected override void OnEnabled()
    {
        if (saved)
            Object.Get<Animator>()?.Play(stateToSave, at: 1);
        saved = false;
    }

    protected override void OnDisabled() => saved = Object.Get<Animator>()?.StateName() == stateToSave;
}
