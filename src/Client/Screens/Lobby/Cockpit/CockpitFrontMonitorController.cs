using Vantorel.Engine;

namespace Vorrak;

/// <summary>The board of the four winches. It rests during battles.</summary>
public sealed class CockpitFrontMonitorController : Component
{
    static readonly int Rest = Animator.Id("rest"), Haul = Animator.Id("haul");

    bool isHidden = true;

    public AnimatorViewController MonitorAnimatorVC = null!;
    public Animator[] Drums = [];
    public int SHOW_ANIMATION_INDEX;
    public int HIDE_ANIMATION_INDEX = 1;

    /// <summary>Lets a winch turn, or stand still.</summary>
    public void Turn(int winch, bool isHauling) => Drums[winch].Fire(isHauling ? Haul : Rest);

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
