using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Moves several parts of a counter together, once or over and over, and can put them back as they were.</summary>
public sealed class CounterSpriteAnimation : Component
{
    /// <summary>Each moves the object that it sits on.</summary>
    public AnimationCurves[] Animations = [];

    /// <summary>Begins anew until it is stopped, or until the seconds below are over.</summary>
    public bool AlwaysAnimate;

    /// <summary>0 for no end.</summary>
    public float AlwaysAnimationSecondsLength;

    public bool StopAnimationsWhenFirstAnimationCompleted;

    (AnimationCurves Animation, Rest State)[]? saved;
    Action<CounterSpriteAnimation, bool>? completedCallback;
    Job? restartJob;

    public bool Running => AtLeastOneAnimationIsRunning || Restarting;

    public bool AtLeastOneAnimationIsRunning => Array.Exists(Animations, one => one.Running);

    public bool Restarting => JobHelper.is_running(restartJob);

    /// <param name="cb">Called once at the end; its flag tells whether the animation came to its own end.</param>
    /// <param name="animationStartTime">In real time, for an animation that has begun elsewhere.</param>
    public void StartAnimation(Action<CounterSpriteAnimation, bool>? cb = null, double? animationStartTime = null)
    {
        if (!this.Alive())
        {
            StopAnimation();
            return;
        }
        SaveDataForRestore();
        JobHelper.kill_job(restartJob);
        if (Animations.Length == 0)
        {
            cb?.Invoke(this, false);
            return;
        }
        completedCallback = cb;
        var start = animationStartTime ?? Clock.RealNow;
        foreach (var animation in Animations)
            if (animation.Alive() && animation.Object.Active)
                animation.StartAnimation(animation.Object, () => PartDone(start));
    }

    public void StopAnimation()
    {
        var ran = Running;
        JobHelper.kill_job(restartJob);
        foreach (var animation in Animations)
            animation.StopAnimation();
        if (ran)
            Complete(false);
        RestoreIfAlwaysAnimate();
    }

    /// <summary>Puts the parts back to where they were before the first start.</summary>
    public void Restore()
    {
        foreach (var (animation, state) in saved ?? [])
            if (animation.Alive())
                state.GiveBack(animation.Object);
    }

    public void RestoreIfAlwaysAnimate()
    {
        if (AlwaysAnimate)
            Restore();
    }

    void SaveDataForRestore() =>
        saved ??= [.. Animations.Where(one => one.Alive() && one.Object.Get<UIRect>() != null).Select(one => (one, Rest.Of(one.Object)))];

    void PartDone(double start)
    {
        var timeIsOver = AlwaysAnimate && AlwaysAnimationSecondsLength > 0 && Clock.RealNow - start >= AlwaysAnimationSecondsLength;
        if (!this.Alive() || StopAnimationsWhenFirstAnimationCompleted || timeIsOver)
        {
            StopAnimation();
            Complete(false);
        }
        else if (AtLeastOneAnimationIsRunning)
            return;
        else if (AlwaysAnimate)
            restartJob = Job.make(Restart());
        else
            Complete(true);

        IEnumerator<Wait?> Restart()
        {
            yield return null;
            StartAnimation(completedCallback, start);
        }
    }

    void Complete(bool normalFinish)
    {
        var callback = completedCallback;
        completedCallback = null;
        callback?.Invoke(this, normalFinish);
    }

    /// <summary>How a part was before it moved.</summary>
    readonly record struct Rest(Vector2 Position, Vector2 Size, float Opacity, Vector3 Scale, Quaternion Turn)
    {
        public static Rest Of(SceneObject part)
        {
            var rect = part.Get<UIRect>()!;
            return new Rest(rect.AnchoredPosition, rect.SizeDelta, AnimationCurves.GetOpacity(part), part.LocalScale, part.LocalRotation);
        }

        public void GiveBack(SceneObject part)
        {
            var rect = part.Get<UIRect>()!;
            (rect.AnchoredPosition, rect.SizeDelta, part.LocalScale, part.LocalRotation) = (Position, Size, Scale, Turn);
            AnimationCurves.SetOpacity(part, Opacity);
        }
    }
}
