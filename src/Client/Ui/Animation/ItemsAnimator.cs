using Vantorel.Engine;

namespace Vantorel;

/// <summary>Shows or hides the children of its object one after the other, each by its own animator.</summary>
public sealed class ItemsAnimator : Component
{
    /// <summary>Shows them whenever it is switched on.</summary>
    public bool AnimateOnStart = true;

    /// <summary>Seconds from one child to the next.</summary>
    public float delay = 0.01f;

    /// <summary>Seconds that the last child needs to go.</summary>
    public float HideAnimationDuration;

    /// <summary>Hides the last child first.</summary>
    public bool mirrorHide = true;

    // Triggers of the children's animators
    public string enableStateName = "Show";
    public string disableStateName = "Hide";

    Job? job;
    Action? completedCallback;

    public bool Running => JobHelper.is_running(job);

    /// <summary>Calls back when all are on their way, or gone; a callback that is still waiting is called now.</summary>
    public void ShowOrHide(bool show, Action? whenCompleted = null)
    {
        JobHelper.kill_job(job);
        Complete();
        completedCallback = whenCompleted;
        job = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            var trigger = Animator.Id(show ? enableStateName : disableStateName);
            for (var i = 0; i < Object.Children.Count; i++)
                if (SetChildTrigger(!show && mirrorHide ? Object.Children.Count - 1 - i : i, trigger))
                    yield return Wait.For(wzTimer.Wait(delay));
            if (!show)
                yield return Wait.For(wzTimer.Wait(HideAnimationDuration));
            Complete();
        }
    }

    /// <summary>Leaves the children as they are, and calls nobody back.</summary>
    public void Stop()
    {
        completedCallback = null;
        JobHelper.kill_job(job);
    }

    protected override void OnEnabled()
    {
        if (AnimateOnStart)
            ShowOrHide(true);
    }

    protected override void OnDisabled() => Stop();

    /// <summary>False for a child that is not there to be seen.</summary>
    bool SetChildTrigger(int i, int trigger)
    {
        var child = Object.Children[i];
        if (!child.ActiveInTree)
            return false;
        if (child.Get<Animator>() is { } animator)
        {
            animator.ClearTrigger(Animator.Id(enableStateName));
            animator.ClearTrigger(Animator.Id(disableStateName));
            animator.Fire(trigger);
        }
        return true;
    }

    void Complete()
    {
        var callback = completedCallback;
        completedCallback = null;
        callback?.Invoke();
    }
}
