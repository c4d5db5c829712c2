using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The base of long sequences on a screen, such as the end of a battle: each step plays a clip and then goes on with the next one. Whoever wants a step
/// again while it runs has it finished first.
/// </summary>
public abstract class UIJobAnimationController : Component, ILocalAnimationSpeedChangable
{
    /// <summary>Seconds that a step waits for its player to be switched on.</summary>
    const float WaitActiveAndEnabledInterval = 3;

    readonly List<Step> steps = [];

    /// <summary>How much sooner than planned steps begin.</summary>
    public float LocalAnimationsSpeed { get; private set; } = 1;

    /// <summary>Steps do not wait before they begin.</summary>
    public bool BreakDelay { get; set; }

    public virtual void ChangeSpeed(float speed) => LocalAnimationsSpeed = speed;

    /// <summary>Ends all steps where they are. Nobody is called back.</summary>
    public virtual void Stop()
    {
        foreach (var step in steps)
            JobHelper.kill_job(step.Job);
        steps.Clear();
    }

    protected override void OnDestroyed() => Stop();

    /// <param name="animationId">Nothing for the player's default clip.</param>
    /// <param name="secondsToSkipBeforeStart">How long the step waits before it begins.</param>
    /// <param name="customCompletedCallback">Called when the clip is over, or could not be played.</param>
    protected Job CreateJob(ClipPlayer? controller, string animationId, float secondsToSkipBeforeStart = 0, Action? customCompletedCallback = null)
    {
        FinishJob(controller, animationId);
        var step = new Step(controller, animationId, customCompletedCallback);
        steps.Add(step);
        step.Job = Job.make(Play(step, secondsToSkipBeforeStart), shouldStart: false);
        step.Job.start();
        return step.Job;
    }

    /// <summary>Brings that step to its end at once, if it runs.</summary>
    protected void FinishJob(ClipPlayer? controller, string animationId)
    {
        if (steps.Find(running => running.Controller == controller && running.AnimationId == animationId) is { } step)
            Finish(step);
    }

    IEnumerator<Wait?> Play(Step step, float delay)
    {
        if (CanPlay(step))
        {
            var start = Clock.RealNow + delay / LocalAnimationsSpeed;
            step.Controller!.Stop();
            yield return null;
            while (Clock.RealNow < start && !BreakDelay)
                yield return null;
            var latest = Clock.RealNow + WaitActiveAndEnabledInterval;
            while (!CanPlay(step) && Clock.RealNow < latest)
                yield return null;
            if (CanPlay(step))
                step.Controller.Play(step.AnimationId);
            do
                yield return null;
            while (CanPlay(step) && step.Controller.IsPlaying);
        }
        Finish(step);
    }

    bool CanPlay(Step step) => this.Alive() && step.Controller is { Works: true };

    /// <summary>Shows the end of its clip, and goes on.</summary>
    void Finish(Step step)
    {
        if (!steps.Remove(step))
            return;
        JobHelper.kill_job(step.Job);
        if (this.Alive() && step.Controller.Alive() && step.Controller[step.AnimationId] is { } clip)
        {
            step.Controller.Stop();
            clip.Time = clip.Length;
            step.Controller.Play(step.AnimationId);
        }
        step.Completed?.Invoke();
    }

    sealed class Step(ClipPlayer? controller, string animationId, Action? completed)
    {
        public Job? Job;
        public ClipPlayer? Controller => controller;
        public string AnimationId => animationId;
        public Action? Completed => completed;
    }
}
