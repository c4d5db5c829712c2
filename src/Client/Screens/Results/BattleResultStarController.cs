using Vantorel.Engine;

namespace Vorrak;

/// <summary>One star of a battle's result: it lands lit, or stays dark.</summary>
[Awaits(nameof(AnimationFinished))]
public sealed class BattleResultStarController : Component
{
    static readonly int OneTrigger = Animator.Id("One"), TwoTrigger = Animator.Id("Two");

    Job? showing;
    float speed = 1;

    public Animator AnimationComponent = null!;
    public CanvasGroup Group = null!;

    public bool AnimationPlayingFinished { get; private set; }

    public float AnimationsSpeed
    {
        get => speed;
        set => AnimationComponent.Speed = speed = value;
    }

    /// <summary>Lets it appear, lit when the star was won.</summary>
    public void Show(float showTime, bool won)
    {
        AnimationPlayingFinished = !AnimationComponent.Works;
        if (!AnimationPlayingFinished)
            AnimationComponent.Fire(won ? OneTrigger : TwoTrigger);
        JobHelper.kill_job(showing);
        showing = Job.make(FadeIn());

        IEnumerator<Wait?> FadeIn()
        {
            for (var time = 0f; time < showTime; time += Clock.UnscaledDelta * speed)
            {
                Group.Alpha = time / showTime;
                yield return null;
            }
            Group.Alpha = 1;
        }
    }

    /// <summary>Called by the clip at its end.</summary>
    public void AnimationFinished() => AnimationPlayingFinished = true;

    /// <summary>Called by the clip when the star lands.</summary>
    public void PlayStarSound() => WzAudioManager.get.PlaySound2D("battle_star");

    protected override void OnFirstFrame() => Group.Alpha = 0;

    protected override void OnDestroyed() => JobHelper.kill_job(showing);
}
