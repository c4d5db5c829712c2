/*
 * Holds the last order in fields until it can be played, then turns it into parameters of both
 * animators. SetAnimation stores it and calls Play at once if Works is true; otherwise OnEnabled
 * plays it. Play clears the order but keeps the door flag for later enablings.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Tells the two animators of a landing pod what it does. What it is told while switched off, it does once it is on.</summary>
public sealed class GlobalMapDropPodAnimationSwitch : Component
{
    static readonly int PlayIdle = Animator.Id("PlayIdle"), PlayLanding = Animator.Id("PlayLanding"), PlaySelfDestroy = Animator.Id("PlaySelfDestroy");
    static readonly int SelfDestroyAfterLanding = Animator.Id("SelfDestroyAfterLanding");
    static readonly int PlayAnimation = Animator.Id("PlayAnimation"), StartAnimationIndex = Animator.Id("StartAnimationIndex");

    public Animator RootAnimator = null!;
    public Animator SkeletAnimator = null!;

    /// <summary>
    /// Null once played; a newer order given before that replaces it.
    /// </summary>
    AnimationState_ENUM? due;
    bool breaksAfterLanding, isDoorOpen;

    public enum AnimationState_ENUM { IDLE, LANDING, DESTROYING }

    /// <summary>
    /// Cast to int for StartAnimationIndex as 0, 1 and 2, so reordering these changes what the
    /// animator gets.
    /// </summary>
    enum Pose { Shut, Open, Landing }

    public void SetAnimation(AnimationState_ENUM in_state, bool in_switchToDestroyAfterLanding, bool in_isDoorOpenedOnIdle)
    {
        (due, breaksAfterLanding, isDoorOpen) = (in_state, in_switchToDestroyAfterLanding, in_isDoorOpenedOnIdle);
        if (Works)
            Play();
    }

    protected override void OnEnabled() => Play();

    void Play()
    {
        if (due is { } state)
        {
            RootAnimator.Set(PlayIdle, state == AnimationState_ENUM.IDLE ? 1 : 0);
            RootAnimator.Set(PlayLanding, state == AnimationState_ENUM.LANDING ? 1 : 0);
            RootAnimator.Set(PlaySelfDestroy, state == AnimationState_ENUM.DESTROYING ? 1 : 0);
            if (state == AnimationState_ENUM.LANDING)
                RootAnimator.Set(SelfDestroyAfterLanding, breaksAfterLanding ? 1 : 0);
            SkeletAnimator.Fire(PlayAnimation);
        }
        // With nothing due, as when switched on again after a landing, the door flag alone
        // decides: 1 if open, 0 if shut. A landing gives 2 whatever the flag says.
        var pose = due == AnimationState_ENUM.LANDING ? Pose.Landing : due != AnimationState_ENUM.DESTROYING && isDoorOpen ? Pose.Open : Pose.Shut;
        SkeletAnimator.Set(StartAnimationIndex, (int)pose);
        due = null;
    }
}
