using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lines and spots on the arena's ground for those who learn the game.</summary>
[Awaits(nameof(OnFadeoutAnimationDone_fromAnimation))]
public sealed class TraningMarkerViewController : Component
{
    const int FADEIN_TRAINING_MARKER_ANIMATION_INDEX = 0;
    const int SHOWN_TRAINING_MARKER_ANIMATION_INDEX = 1;
    const int FADEOUT_TRAINING_MARKER_ANIMATION_INDEX = 2;

    public AnimatorViewController AnimatorVC = null!;

    public void Show(bool in_instantly) =>
        AnimatorVC.SetSpecialState(in_instantly ? SHOWN_TRAINING_MARKER_ANIMATION_INDEX : FADEIN_TRAINING_MARKER_ANIMATION_INDEX, true);

    public void Hide(bool in_instantly)
    {
        if (in_instantly)
            ArenaObjectsPool.get.return_object_to_pool(Object);
        else
            AnimatorVC.SetSpecialState(FADEOUT_TRAINING_MARKER_ANIMATION_INDEX, true);
    }

    /// <summary>The clip that lets them fade calls it at its end.</summary>
    public void OnFadeoutAnimationDone_fromAnimation() => ArenaObjectsPool.get.return_object_to_pool(Object);
}
