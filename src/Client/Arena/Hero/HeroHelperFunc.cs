namespace Vorrak;

public static class HeroHelperFunc
{
    /// <summary>Lets a part of a Captain rest, as he stands on screens.</summary>
    public static void ResetAnimationToZeroPose(AnimatorViewController? in_animationVC) =>
        in_animationVC?.SetSpecialState(HeroStandartAnimationSet.ZERO_POSE_SPECIAL_ANIMATION_INDEX, in_instantly: true);
}
