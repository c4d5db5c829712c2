using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets the backdrop of a tutorial come and go, and tells whoever waits for that. The last request counts.</summary>
sealed class TutorialShadow(Animator animator)
{
    static readonly int Shown = Animator.Id("Shown"), Hidden = Animator.Id("Hidden"), HiddenInstantly = Animator.Id("HiddenInstantly");

    Action? shown, hidden;

    public void Show(Action? done)
    {
        shown = done;
        if (!Fire(Shown))
            TellShown();
    }

    public void Hide(Action? done, bool instantly)
    {
        hidden = done;
        if (!Fire(instantly ? HiddenInstantly : Hidden))
            TellHidden();
    }

    public void TellShown() => shown?.Invoke();

    public void TellHidden() => hidden?.Invoke();

    // Nobody may wait for an animator that does not run.
    bool Fire(int trigger)
    {
        if (!animator.Works)
            return false;
        foreach (var other in (ReadOnlySpan<int>)[Shown, Hidden, HiddenInstantly])
            animator.ClearTrigger(other);
        animator.Fire(trigger);
        return true;
    }
}
