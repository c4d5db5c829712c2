using Vantorel.Engine;
using static Vantorel.GlobalConstants.HintsStrings;

namespace Vantorel;

/// <summary>The game's name in the evening sky, a bar that fills as the start goes on, and a tip to read meanwhile.</summary>
public sealed class UIFormPreloader : UIForm
{
    /// <summary>The part of what is left that the bar makes up in a frame, and in a second more: frames are few and long while things load.</summary>
    const float Pace = 0.3f, PaceOfTime = 2;

    /// <summary>By <see cref="PreloaderState"/>.</summary>
    static readonly int[] Percents = [50, 60, 70, 80, 90, 99, 100];

    public WzText loadingText = null!;
    public WzText helpText = null!;
    public UIProgressTileMotionHelper slider = null!;
    public UIHintsController HintsController = null!;

    PreloaderState? previousState;
    double previousTime;
    float percent, targetPercent;
    int? shownPercent;

    /// <summary>Bar and caption stand still, so that a text can take the caption's place.</summary>
    public bool PauseProgress { get; set; }

    /// <summary>In percent.</summary>
    public float GetValue() => percent;

    /// <summary>The bar never runs backwards, unless it is told to jump.</summary>
    public void SetState(PreloaderState state, bool setImmediately)
    {
        if (state == previousState)
            return;
        wzLog.Info(this, $"[LOADER] Last state {previousState} -> interval: {Clock.RealNow - previousTime:0.00}. New state: {state}");
        (previousState, previousTime) = (state, Clock.RealNow);
        if (setImmediately)
            percent = targetPercent = Percents[(int)state];
        else
            targetPercent = Math.Max(targetPercent, Percents[(int)state]);
    }

    public void ResetPreloader() => (percent, targetPercent, previousState, previousTime) = (0, 0, null, Clock.RealNow);

    /// <summary>A start anew has its screens already.</summary>
    public void ReloadData()
    {
        percent = targetPercent = Percents[(int)PreloaderState.InitializingGUI];
        ShowProgress();
    }

    public void SetLoadingText(string text) => (loadingText.text, shownPercent) = (text, null);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        HintsController.Initialize(reinit: true);
        helpText.text = GetPreloaderMessage(RulesContext.Client.Config.CurrentLocale, HelpText);
    }

    protected override void OnFrame()
    {
        percent = targetPercent - percent < 1 ? targetPercent : float.Lerp(percent, targetPercent, Math.Min(1, Pace + PaceOfTime * Clock.UnscaledDelta));
        if (!PauseProgress)
            ShowProgress();
    }

    void ShowProgress()
    {
        slider.SetValueIgnoreTreshold(percent / 100);
        if (shownPercent != (int)percent)
            loadingText.text = $"{shownPercent = (int)percent}%";
    }
}
