using Vantorel.Engine;

namespace Vorrak;

/// <summary>The monitor with the player's deck, on the left. It wakes when he looks there; in a wide window he always sees it.</summary>
public sealed class CockpitCardMonitorController : Component
{
    bool isShown;

    /// <summary>The monitor is awake.</summary>
    public bool IsLit { get; private set; }

    public AnimatorViewController MonitorAnimatorVC = null!;
    public int SHOW_ANIMATION_INDEX;
    public int HIDE_ANIMATION_INDEX = 1;

    public void Show(bool instantly)
    {
        isShown = true;
        Follow(instantly);
    }

    public void Hide(bool instantly)
    {
        isShown = false;
        Follow(instantly);
    }

    /// <summary>Called by its clips when the picture is to appear or to vanish.</summary>
    public void AnimationCall_StartCardSMonitorGlitchAnimation(int isShow)
    {
        if (isShow > 0 == IsLit)
            MainVorrakBuilderTool.ShowOrHideCardsMonitor(IsLit, instantly: false);
    }

    protected override void OnEnabled()
    {
        MonitorAnimatorVC.SetSpecialState(IsLit ? SHOW_ANIMATION_INDEX : HIDE_ANIMATION_INDEX, in_instantly: true);
        MainVorrakBuilderTool.ShowOrHideCardsMonitor(IsLit, instantly: true);
    }

    protected override void OnFrame() => Follow(instantly: false);

    void Follow(bool instantly)
    {
        var wanted = isShown || Window.Width > Window.Height;
        if (wanted == IsLit)
            return;
        IsLit = wanted;
        MonitorAnimatorVC.SetSpecialState(IsLit ? SHOW_ANIMATION_INDEX : HIDE_ANIMATION_INDEX, instantly);
        if (instantly || !IsLit)
            MainVorrakBuilderTool.ShowOrHideCardsMonitor(IsLit, instantly);
    }
}
