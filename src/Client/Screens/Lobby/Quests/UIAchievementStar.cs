using Vantorel.Engine;

namespace Vorrak;

/// <summary>A star that lights up before the player's eyes.</summary>
[Awaits(nameof(AnimationComplete))]
public sealed class UIAchievementStar : Component, ILocalAnimationSpeedChangable
{
    static readonly int AnimateTrigger = Animator.Id("Animate");

    public Animator animator = null!;

    Action? completed;

    public void Animate(Action complete)
    {
        Object.Active = true;
        completed = complete;
        animator.Fire(AnimateTrigger);
    }

    /// <summary>Called by the clip when the star is lit.</summary>
    public void AnimationComplete()
    {
        TellCompleted();
        WzAudioManager.get.PlaySound2D(AudioConstants.Star);
    }

    public void ChangeSpeed(float speed) => animator.Speed = speed;

    // Nobody may wait for a star that is hidden with its row.
    protected override void OnDisabled() => TellCompleted();

    void TellCompleted()
    {
        var callback = completed;
        completed = null;
        callback?.Invoke();
    }
}
