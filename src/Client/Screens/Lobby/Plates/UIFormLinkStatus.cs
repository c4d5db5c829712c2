using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.DialogStrings;

namespace Vorrak;

/// <summary>A sign in the corner: how fast the server answers, or, after a tap, how full the battery is. Each tap says in words what it shows.</summary>
public sealed class UIFormLinkStatus : UIForm
{
    const int GoodLine = 3;

    static bool showsLink = true;

    double updateAt;
    int shownLevel = -1;

    /// <summary>The lowest first.</summary>
    public Toggle[] PingLevels = [];

    public SceneObject LinkStatus = null!, BatteryCharge = null!;
    public WzText BatteryChargeText = null!;
    public WzFontStyle NormalChargeFontStyle = null!, LowChargeFontStyle = null!;

    // In seconds
    public int PingUpdateInterval = 1, BatteryChargeUpdateInterval = 60;

    public void OnStatusClick()
    {
        // A machine without a battery has only the one.
        showsLink = !showsLink || PerformanceMonitor.get.GetChargeStatus() == PerformanceMonitor.BatteryStatus.unknown;
        ShowChosen();
        App.get.ShowMessage(!showsLink ? L10N.Format(Words.BatteryStatusFormat, [PerformanceMonitor.get.BatteryLevel])
            : FpsCounter.GetPingLevel() switch { 0 => Words.LineIsDown, < GoodLine => Words.LineIsSlow, _ => Words.LineIsGood });
    }

    public void ShowLinkStatus() => Show(LinkStatus);

    public void ShowBatteryCharge() => Show(BatteryCharge);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowChosen();
    }

    protected override void OnFrame()
    {
        if (Clock.RealNow < updateAt)
            return;
        updateAt = Clock.RealNow + (LinkStatus.Active ? PingUpdateInterval : BatteryChargeUpdateInterval);
        if (LinkStatus.Active)
            UpdateLink();
        else
            UpdateCharge();
    }

    void ShowChosen()
    {
        if (showsLink)
            ShowLinkStatus();
        else
            ShowBatteryCharge();
    }

    void Show(SceneObject display) => (LinkStatus.Active, BatteryCharge.Active, updateAt) = (display == LinkStatus, display == BatteryCharge, 0);

    void UpdateLink()
    {
        var level = FpsCounter.GetPingLevel();
        if (level == shownLevel)
            return;
        shownLevel = level;
        for (var i = 0; i < PingLevels.Length; i++)
            PingLevels[i].IsOn = i < level;
    }

    void UpdateCharge()
    {
        var status = PerformanceMonitor.get.GetChargeStatus();
        var isKnown = status != PerformanceMonitor.BatteryStatus.unknown;
        if (isKnown)
            BatteryChargeText.WzFontStyle = status == PerformanceMonitor.BatteryStatus.low ? LowChargeFontStyle : NormalChargeFontStyle;
        BatteryChargeText.GrayScale = !isKnown;
        BatteryChargeText.text = isKnown ? $"{PerformanceMonitor.get.BatteryLevel} %" : GlobalConstants.DialogStrings.NA;
    }
}
