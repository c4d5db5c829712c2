using Vantorel.Engine;

namespace Vantorel;

/// <summary>Plays the layout clips of a crate's form. Each is a routine's steps, and over when the layout is there; a new one ends what still moves.</summary>
public sealed class UIPackInfoAnimationController : Component, ILocalAnimationSpeedChangable
{
    /// <summary>How long a clip waits for its object to be shown, in seconds.</summary>
    const float WaitForEnabledMaxTime = 1;

    public ClipPlayer Controller = null!;
    public string GoToPackInfoStateId = "", GoToPackContentStateId = "", GoToPackContentStateFromNoneStateId = "", GoToHideAnimationStateId = "";
    public string GoToButtonRightStateId = "";

    float speed = 1;

    public IEnumerator<Wait?> GoToPackInfoState(float delay) => GoToState(GoToPackInfoStateId, delay);

    public IEnumerator<Wait?> GoToPackContentState(float delay) => GoToState(GoToPackContentStateId, delay);

    /// <summary>The same when nothing was told about the crate before.</summary>
    public IEnumerator<Wait?> GoToPackContentStateFromNoneState(float delay) => GoToState(GoToPackContentStateFromNoneStateId, delay);

    public IEnumerator<Wait?> GoToHideState(float delay) => GoToState(GoToHideAnimationStateId, delay);

    public IEnumerator<Wait?> GoToButtonRightState(float delay) => GoToState(GoToButtonRightStateId, delay);

    public IEnumerator<Wait?> GoToState(string clip, float delay)
    {
        Controller.Stop();
        yield return null;
        var latest = Clock.RealNow + WaitForEnabledMaxTime;
        yield return Wait.While(() => !Controller.Works && Clock.RealNow < latest);
        yield return Wait.Real(delay / speed);
        if (clip == "")
            yield break;
        Controller.Play(clip);
        yield return Wait.While(() => Controller is { Works: true, IsPlaying: true });
    }

    public void ChangeSpeed(float speed)
    {
        this.speed = speed;
        foreach (var state in Controller.States)
            state.Speed = speed;
    }
}
