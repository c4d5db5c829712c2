using Vantorel.Engine;

namespace Vorrak;

/// <summary>The monitor with the player's deck, on the left. It wakes when he looks there.</summary>
public sealed class CockpitCardMonitorController : Component
{
    bool isShown;

    public AnimatorViewController MonitorAnimatorVC = null!;
    public int SHOW_ANIMATION_INDEX;
    public int HIDE_ANIMATION_INDEX = 1;

    public void Show(bool instantly)
    {
        if (isShown)
            return;
        isShown = true;
        MonitorAnimatorVC.SetSpecialState(SHOW_ANIMATION_INDEX, instantly);
        if (instantly)
            MainVorrakBuilderTool.ShowOrHideCardsMonitor(isShow: true, instantly: true);
    }

    public void Hide(bool instantly)
    {
        if (!isShown)
            return;
        isShown = false;
        MonitorAnimatorVC.SetSpecialState(HIDE_ANIMATION_INDEX, instantly);
        MainVorrakBuilderTool.ShowOrHideCardsMonitor(isShow: false, instantly);
    }

    /// <summary>Called by its clips when the picture is to appear or to vanish.</summary>
    public void AnimationCall_StartCardSMonitorGlitchAnimation(int isShow)
    {
        if (isShow > 0 == isShown)
            MainVorrakBuilderTool.ShowOrHideCardsMonitor(isShown, instantly: false);
    }

    protected override void OnEnabled() => MonitorAnimatorVC.SetSpecialState(isShown ? SHOW_ANIMATION_INDEX : HIDE_ANIMATION_INDEX, in_instantly: true);
}
