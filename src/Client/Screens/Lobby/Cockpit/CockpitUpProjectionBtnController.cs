/*
 * Switches two glowing lights, left for the free pack and right for the other, and uses each
 * glow's own Active flag as the only record of whether it is lit.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The lights that glow on the desk while the Free Crate or the Star Crate can be opened.</summary>
public sealed class CockpitUpProjectionBtnController : Component
{
    public enum BtnEnum { FREE_PACK = 0, STARS_PACK = 1 }

    const int FADEIN_ANIMATION_INDEX = 0, SHOWN_ANIMATION_INDEX = 1;

    public SceneObject GlowBtn_L = null!, GlowBtn_R = null!;
    public AnimatorViewController AnimatorVC_L = null!, AnimatorVC_R = null!;

    public void SetBtnGlowState(BtnEnum button, bool isActive)
    {
        var (glow, animator) = button == BtnEnum.FREE_PACK ? (GlowBtn_L, AnimatorVC_L) : (GlowBtn_R, AnimatorVC_R);
        // Repeated calls with the same state must not start the fade-in again.
        if (glow.Active == isActive)
            return;
        glow.Active = isActive;
        if (isActive)
            animator.SetSpecialState(FADEIN_ANIMATION_INDEX, in_instantly: false);
    }

    protected override void OnEnabled()
    {
        // Lights that are already lit go straight to their shown state, without fading in anew.
        foreach (var (glow, animator) in new[] { (GlowBtn_L, AnimatorVC_L), (GlowBtn_R, AnimatorVC_R) })
            if (glow.Active)
                animator.SetSpecialState(SHOWN_ANIMATION_INDEX, in_instantly: true);
    }
}
