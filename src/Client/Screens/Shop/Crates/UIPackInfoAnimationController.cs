using Vantorel.Engine;

namespace Vantorel;

/// <summary>Plays the layout clips of a crate's form, one at a time. A new one takes the place of the one that runs, which then tells nobody.</summary>
public sealed class UIPackInfoAnimationController : Component, ILocalAnimationSpeedChangable
{
    /// <summary>How long a clip waits for its object to be shown, in seconds.</summary>
    const float WaitForEnabledMaxTime = 1;

    public ClipPlayer Controller = null!;
    public string GoToPackInfoStateId = "", GoToPackContentStateId = "", GoToPackContentStateFromNoneStateId = "", GoToHideAnimationStateId = "";
    public string GoToButtonRightStateId = "";

    Job? playing;
    float speed = 1;

    public void GoToPackInfoState(Action? done, float delay) => GoToState(GoToPackInfoStateId, done, delay);

    public void GoToPackContentState(Action? done, float delay) => GoToState(GoToPackContentStateId, done, delay);

    /// <summary>The same when nothing was told about the crate before.</summary>
    public void GoToPackContentStateFromNoneState(Action? done, float delay) => GoToState(GoToPackContentStateFromNoneStateId, done, delay);

    public void GoToHideState(Action? done, float delay) => GoToState(GoToHideAnimationStateId, done, delay);

    public void GoToButtonRightState(Action? done, float delay) => GoToState(GoToButtonRightStateId, done, delay);

    public void GoToState(string clip, Action? done, float delay)
    {
        JobHelper.kill_job(playing);
        playing = Job.make(Play(clip, done, delay));
    }

    public void ChangeSpeed(float speed)
    {
        this.speed = speed;
        foreach (var state in Controller.States)
            state.Speed = speed;
    }

    protected override void OnDestroyed() => JobHelper.kill_job(playing);

    IEnumerator<Wait?> Play(string clip, Action? done, float delay)
    {
        Controller.Stop();
        yield return null;
        var latest = Clock.RealNow + WaitForEnabledMaxTime;
        yield return Wait.While(() => !Controller.Works && Clock.RealNow < latest);
        yield return Wait.Real(delay / speed);
        if (clip != "")
        {
            Controller.Play(clip);
            yield return Wait.While(() => Controller is { Works: true, IsPlaying: true });
        }
        done?.Invoke();
    }
}
