using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows the stars of both players one after the other. The row with more of them begins.</summary>
public sealed class BattleResultStarsModelRendererController : Component
{
    const float AnimationsDelay = 0.5f;
    const float StarAppearanceTime = 0.3f;

    /// <summary>Nobody waits longer than this for a star.</summary>
    const double WaitForRoutingCompletedAllowedInterval = 10;

    Job? job;
    float speed = 1;

    /// <summary>The opponent's row and ours.</summary>
    public List<BattleResultStarController> UpStars = [], BottomStars = [];

    public float AnimationsSpeed
    {
        get => speed;
        set
        {
            speed = value;
            foreach (var star in UpStars.Concat(BottomStars))
                star.AnimationsSpeed = value;
        }
    }

    /// <param name="upStarsCount">Below 0 the row is not shown.</param>
    /// <param name="starAnimationStarted">Called for each star.</param>
    public void Play(int upStarsCount, int bottomStarsCount, Action callback, float startDelay, Action starAnimationStarted)
    {
        JobHelper.kill_job(job);
        job = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return Wait.Real(startDelay / speed);
            List<(List<BattleResultStarController> Stars, int Won)> order = [(UpStars, upStarsCount), (BottomStars, bottomStarsCount)];
            if (bottomStarsCount > upStarsCount)
                order.Reverse();
            order.RemoveAll(row => row.Won < 0);
            foreach (var (stars, won) in order)
                for (var i = 0; i < stars.Count; i++)
                {
                    stars[i].Show(StarAppearanceTime, won: i < won);
                    starAnimationStarted();
                    yield return Wait.Real(AnimationsDelay / speed);
                }
            var latest = Clock.RealNow + WaitForRoutingCompletedAllowedInterval;
            while (Clock.RealNow < latest && order.Exists(row => row.Stars.Exists(star => !star.AnimationPlayingFinished)))
                yield return null;
            callback();
        }
    }

    protected override void OnDestroyed() => JobHelper.kill_job(job);
}
