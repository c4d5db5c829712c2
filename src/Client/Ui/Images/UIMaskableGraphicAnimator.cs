using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Shows a row of like graphics one after the other, such as the stars of a rating. It can also show some at once and dim the rest.</summary>
public sealed class UIMaskableGraphicAnimator : Component
{
    const float INACTIVE_STAR_ALPHA = 0.65f;
    const float Thousandth = 0.001f;

    public Graphic[] Objects = [];

    /// <summary>How large each of them is as it comes. Its last key ends the coming.</summary>
    public Curve ZoomCurve = Curve.Constant(1);
    public Curve AlphaCurve = Curve.Constant(1);

    /// <summary>Milliseconds from one to the next.</summary>
    public int Delay;

    readonly Subscriptions news = new();
    (Vector4 Color, Vector3 Scale)[]? authored;
    int shown;
    Job? animating;

    /// <summary>Tells <see cref="AnimationCompletedParam"/> when all have come. A reset forgets who listens, so they begin after one.</summary>
    public News<int> OnAnimationCompleted { get; private set; } = new();

    public int AnimationCompletedParam { get; set; }

    /// <summary>Hides all of them, as they were at first.</summary>
    public void ReInit()
    {
        // What still came would show some of them again.
        Stop();
        OnAnimationCompleted = new();
        shown = 0;
        authored ??= Array.ConvertAll(Objects, graphic => (graphic.Color with { W = 1 }, graphic.Object.LocalScale));
        for (var i = 0; i < Objects.Length; i++)
            if (Objects[i].Alive())
            {
                (Objects[i].Color, Objects[i].Object.LocalScale) = authored[i];
                Objects[i].Object.Active = false;
            }
    }

    /// <summary>Begins behind those that the player has seen already.</summary>
    public void ShowObjects(int startCount, int finalCount)
    {
        ReInit();
        SetLastObjectsCount(startCount);
        UpdateObjects(finalCount);
    }

    /// <summary>Lets the next ones come, up to that many in all.</summary>
    public void UpdateObjects(int count)
    {
        count = Math.Min(count, Objects.Length);
        if (shown >= count)
        {
            OnAnimationCompleted.Tell(AnimationCompletedParam);
            return;
        }
        for (var i = shown; i < count; i++)
            if (JobHelper.is_running(animating))
                animating!.createAndAddChildJob(Show(Objects[i]));
            else
            {
                animating = Job.make(Show(Objects[i]), false);
                news.Add(animating.jobComplete, Completed);
                animating.start();
            }
        shown = count;
    }

    public void SetLastObjectsCount(int count) => shown = count;

    /// <param name="alpha1count">How many are bright; all of them unless told.</param>
    /// <param name="alpha1LeftToRight">The first ones are bright, not the last ones.</param>
    public void ShowObjectsWithoutAnimations(int count, int? alpha1count = null, bool alpha1LeftToRight = true)
    {
        ReInit();
        shown = count;
        var bright = alpha1count ?? count;
        count = Math.Min(count, Objects.Length);
        for (var i = 0; i < count; i++)
        {
            Objects[i].Object.Active = true;
            SetAlpha(Objects[i], (alpha1LeftToRight ? i < bright : i >= count - bright) ? 1 : INACTIVE_STAR_ALPHA);
        }
    }

    public static void SetAlpha(Graphic graphic, float alpha) => graphic.Color = graphic.Color with { W = alpha };

    protected override void OnEnabled() => JobHelper.resume_job(animating);

    protected override void OnDisabled() => JobHelper.pause_job(animating);

    protected override void OnDestroyed() => Stop();

    void Stop()
    {
        news.Dispose();
        JobHelper.kill_job(animating);
        animating = null;
    }

    void Completed(bool killed) => OnAnimationCompleted.Tell(AnimationCompletedParam);

    IEnumerator<Wait?> Show(Graphic graphic)
    {
        yield return null;
        if (!graphic.Alive())
            yield break;
        graphic.Object.Active = true;
        var scale = graphic.Object.LocalScale;
        for (var time = 0f; time < ZoomCurve.End;)
        {
            time = Math.Min(time + Clock.UnscaledDelta, ZoomCurve.End);
            graphic.Object.LocalScale = scale * ZoomCurve.At(time);
            SetAlpha(graphic, AlphaCurve.At(time));
            yield return null;
            if (!graphic.Alive())
                yield break;
        }
        yield return Wait.For(wzTimer.Wait(Delay * Thousandth));
    }
}
