using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Keeps somebody on a screen alive: between two rounds of their main animation they do something else, as chance will have it. What they can do
/// stands in the list of special animations; what they do without being asked has "idle" in its name.
/// </summary>
public sealed class Render3DRandomAnimationsController : Component
{
    const int None = -1;

    // While nobody looks at them
    static readonly int[] janeAnimationsNoAttention = [3, 0, 2, 5, 1];

    int main, forced = None, current = None, lastOther = None;

    AnimatorViewController? Animator => field ??= Object.Get<AnimatorViewController>();

    int Count => Animator?.Desc.SpecialStateBind.Count ?? 0;

    /// <param name="forcedAnimation">Played over and over in place of all others; -1 for none.</param>
    public void PlayAnimations(int mainAnimationIndex, bool onlyIdleRandom, bool randomNoAttention, int forcedAnimation)
    {
        if (Count == 0)
            return;
        forced = forcedAnimation;
        main = randomNoAttention ? janeAnimationsNoAttention[Chance.Range(0, janeAnimationsNoAttention.Length)] : mainAnimationIndex;
        if (forced != None)
            PlayAnimation(forced);
        else
            PlayNextAnimation(false, onlyIdleRandom);
    }

    public void PlayAnimation(int animIndex)
    {
        if (Count > 0)
            Animator!.SetSpecialState(Math.Clamp(animIndex, 0, Count - 1), in_instantly: false);
    }

    /// <summary>Goes on to the next one; screens ask for it when the player taps the figure.</summary>
    /// <param name="forceDontFilter">Something else now, whatever is playing.</param>
    public void PlayNextAnimation(bool forceDontFilter, bool onlyIdleRandom)
    {
        if (Count == 0)
            return;
        if (!forceDontFilter && current != main)
            current = main;
        else
        {
            int[] others = [.. Enumerable.Range(0, Count).Where(index => index != main && (onlyIdleRandom ? IsIdle(index) : index != lastOther))];
            current = lastOther = others.Length == 0 ? main : others[Chance.Range(0, others.Length)];
        }
        PlayAnimation(current);
    }

    /// <summary>Called by the clips at their end.</summary>
    public void AnimationFinishedEvent()
    {
        if (forced != None)
            PlayAnimation(forced);
        else
            PlayNextAnimation(false, onlyIdleRandom: true);
    }

    public void ResetForcedAnimation() => forced = None;

    public static void StopForcedAnimation(SceneObject? objToRender) => objToRender?.Get<Render3DRandomAnimationsController>()?.ResetForcedAnimation();

    public static void PlayAvatarAnimations(SceneObject? objToRender, int mainAnimationIndex, bool randomNoAttention, int forcedAnimation) =>
        objToRender?.Get<Render3DRandomAnimationsController>()?.PlayAnimations(mainAnimationIndex, true, randomNoAttention, forcedAnimation);

    bool IsIdle(int index) => Animator!.Desc.SpecialStateBind[index].StartStateName.Contains("idle", StringComparison.OrdinalIgnoreCase);
}
