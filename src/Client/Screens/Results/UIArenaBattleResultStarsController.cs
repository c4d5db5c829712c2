using Vantorel.Engine;

namespace Vorrak;

/// <summary>One, two or three stars in a row, by a clip for each number. The clips tell it how far each star is.</summary>
public sealed class UIArenaBattleResultStarsController : Component
{
    Job? animationJob;

    public ClipPlayer Controller = null!;
    public string OneStarAnimationId = "", TwoStarsAnimationId = "", ThreeStarsAnimationId = "";

    /// <summary>Whose stars they are.</summary>
    public bool Enemy;

    /// <summary>A star is there, or has come to rest: whose, and which one, from 0.</summary>
    public News<(bool Up, int Star)> StarShowEnded { get; } = new();
    public News<(bool Up, int Star)> StarAnimationCompleted { get; } = new();

    /// <param name="delay">In seconds.</param>
    public void PlayStarsAnimation(int starsCount, Action? completedCallback = null, float delay = 0)
    {
        if (starsCount is 1 or 2 or 3)
            Play(starsCount switch { 1 => OneStarAnimationId, 2 => TwoStarsAnimationId, _ => ThreeStarsAnimationId }, completedCallback, delay);
        else
            completedCallback?.Invoke();
    }

    // Called by the clips

    public void FirstStarShowEnded() => StarShowEnded.Tell((Enemy, 0));
    public void SecondStarShowEnded() => StarShowEnded.Tell((Enemy, 1));
    public void ThirdStarShowEnded() => StarShowEnded.Tell((Enemy, 2));
    public void FirstStarAnimationCompleted() => StarAnimationCompleted.Tell((Enemy, 0));
    public void SecondStarAnimationCompleted() => StarAnimationCompleted.Tell((Enemy, 1));
    public void ThirdStarAnimationCompleted() => StarAnimationCompleted.Tell((Enemy, 2));

    protected override void OnDestroyed() => JobHelper.kill_job(animationJob);

    void Play(string clip, Action? completed, float delay)
    {
        JobHelper.kill_job(animationJob);
        animationJob = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            Controller.Stop();
            yield return null;
            yield return Wait.Real(delay);
            Controller.Play(clip);
            while (Controller.IsPlaying)
                yield return null;
            completed?.Invoke();
        }
    }
}
