using Vantorel.Engine;

namespace Vorrak;

/// <summary>One star of a battle's result: it spins in lit and goes on turning in the light, or stays dark.</summary>
[Awaits(nameof(AnimationFinished))]
public sealed class BattleResultStarController : Component
{
    static readonly int OneTrigger = Animator.Id("One"), TwoTrigger = Animator.Id("Two");

    // A star that was won sways by this many degrees, and that fast.
    const float Sway = 24, SwayPace = 1.5f;

    Job? showing;
    float speed = 1;

    public Animator AnimationComponent = null!;
    public CanvasGroup Group = null!;
    public UIRenderer3D View = null!;

    /// <summary>The templates of its model.</summary>
    public SceneObject Won = null!, Missed = null!;

    /// <summary>In degrees about its upright axis; the clips move it.</summary>
    public float Spin;

    public bool AnimationPlayingFinished { get; private set; }

    public float AnimationsSpeed
    {
        get => speed;
        set => AnimationComponent.Speed = speed = value;
    }

    /// <summary>Lets it appear, lit when the star was won.</summary>
    public void Show(float showTime, bool won)
    {
        View.SetObjectToRender((won ? Won : Missed).Copy());
        View.RenderEnable = won;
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
    public void PlayStarSound() => WzAudioManager.get.PlaySound2D(AudioConstants.Star);

    protected override void OnFirstFrame() => Group.Alpha = 0;

    protected override void OnFrame() =>
        View.ObjectToRender?.LocalRotation = Turn.FromEuler(0,
            View.RenderEnable ? Spin + Sway * (float)Math.Sin(Clock.RealNow * SwayPace + Object.LocalPosition.X) : 0, 0);

    protected override void OnDestroyed() => JobHelper.kill_job(showing);
}
