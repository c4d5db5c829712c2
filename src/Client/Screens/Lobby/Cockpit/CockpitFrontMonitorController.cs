using Vantorel.Engine;

namespace Vorrak;

/// <summary>The board of the four winches. It rests during battles.</summary>
public sealed class CockpitFrontMonitorController : Component
{
    bool isHidden = true;

    public AnimatorViewController MonitorAnimatorVC = null!;
    public int SHOW_ANIMATION_INDEX;
    public int HIDE_ANIMATION_INDEX = 1;

    public void Show(bool instantly)
    {
        if (!isHidden)
            return;
        isHidden = false;
        // Unless it is there at once, it begins empty and its clip brings the rest.
        MainVorrakBuilderTool.ShowOrHideAllHarvesterPacksOfFrontMonitor(isShow: instantly, instantly: true);
        MonitorAnimatorVC.SetSpecialState(SHOW_ANIMATION_INDEX, instantly);
    }

    public void Hide(bool instantly)
    {
        if (isHidden)
            return;
        isHidden = true;
        MainVorrakBuilderTool.ShowOrHideAllHarvesterPacksOfFrontMonitor(isShow: false, instantly);
        MonitorAnimatorVC.SetSpecialState(HIDE_ANIMATION_INDEX, instantly);
    }

    /// <summary>Called by its clips when the crates are to appear or to vanish.</summary>
    public void AnimationCall_StartFrontMonitorGlitchAnimation(int isShow) =>
        MainVorrakBuilderTool.ShowOrHideAllHarvesterPacksOfFrontMonitor(isShow > 0, instantly: false);

    protected override void OnEnabled() => MonitorAnimatorVC.SetSpecialState(isHidden ? HIDE_ANIMATION_INDEX : SHOW_ANIMATION_INDEX, in_instantly: true);
}
