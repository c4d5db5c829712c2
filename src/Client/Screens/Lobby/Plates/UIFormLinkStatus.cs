using Vantorel.Engine;

namespace Vantorel;

/// <summary>A sign in the corner: how fast the server answers, or, after a tap, how full the battery is.</summary>
public sealed class UIFormLinkStatus : UIForm
{
    static bool showsLink = true;

    Job? update;

    /// <summary>The lowest first.</summary>
    public Toggle[] PingLevels = [];

    public SceneObject LinkStatus = null!, BatteryCharge = null!;
    public WzText BatteryChargeText = null!;
    public WzFontStyle NormalChargeFontStyle = null!, LowChargeFontStyle = null!;

    // In seconds
    public int PingUpdateInterval = 1, BatteryChargeUpdateInterval = 60;

    public void OnStatusClick()
    {
        showsLink = !showsLink;
        ShowChosen();
    }

    public void ShowLinkStatus() => Show(LinkStatus, UpdateLink());

    public void ShowBatteryCharge() => Show(BatteryCharge, UpdateCharge());

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowChosen();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        JobHelper.kill_job(update);
    }

    void ShowChosen()
    {
        if (showsLink)
            ShowLinkStatus();
        else
            ShowBatteryCharge();
    }

    void Show(SceneObject display, IEnumerator<Wait?> steps)
    {
        (LinkStatus.Active, BatteryCharge.Active) = (display == LinkStatus, display == BatteryCharge);
        JobHelper.kill_job(update);
        update = Job.make(steps);
    }

    IEnumerator<Wait?> UpdateLink()
    {
        var shown = -1;
        while (true)
        {
            var level = FpsCounter.GetPingLevel();
            for (var i = 0; level != shown && i < PingLevels.Length; i++)
                PingLevels[i].IsOn = i < level;
            shown = level;
            yield return Wait.Game(PingUpdateInterval);
        }
    }

    IEnumerator<Wait?> UpdateCharge()
    {
        while (true)
        {
            var status = PerformanceMonitor.get.GetChargeStatus();
            var isKnown = status != PerformanceMonitor.BatteryStatus.unknown;
            if (isKnown)
                BatteryChargeText.WzFontStyle = status == PerformanceMonitor.BatteryStatus.low ? LowChargeFontStyle : NormalChargeFontStyle;
            BatteryChargeText.GrayScale = !isKnown;
            BatteryChargeText.text = isKnown ? $"{PerformanceMonitor.get.BatteryLevel} %" : GlobalConstants.DialogStrings.NA;
            yield return Wait.Real(BatteryChargeUpdateInterval);
        }
    }
}
