/*
 * Shows one of two displays, the link or the battery, and a tap swaps them. A swap goes through
 * Show, which also sets updateAt to 0, so the next frame refreshes the new display at once. After
 * that OnFrame waits out the interval of whichever display is active.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A sign in the corner: how fast the server answers, or, after a tap, how full the battery is.</summary>
public sealed class UIFormLinkStatus : UIForm
{
    /// <summary>
    /// Static, so the choice outlives the form, and OnEnabled applies it again.
    /// </summary>
    static bool showsLink = true;

    double updateAt;
    /// <summary>
    /// UpdateLink leaves the toggles alone while the level equals this; -1 lets a first reading of
    /// 0 through.
    /// </summary>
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
        showsLink = !showsLink;
        ShowChosen();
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
        // The level is a count: with four toggles, level 3 lights indices 0 to 2 and clears index
        // 3.
        for (var i = 0; i < PingLevels.Length; i++)
            PingLevels[i].IsOn = i < level;
    }

    void UpdateCharge()
    {
        var status = PerformanceMonitor.get.GetChargeStatus();
        var isKnown = status != PerformanceMonitor.BatteryStatus.unknown;
        // While the status is unknown the font style stays as it was.
        if (isKnown)
            BatteryChargeText.WzFontStyle = status == PerformanceMonitor.BatteryStatus.low ? LowChargeFontStyle : NormalChargeFontStyle;
        BatteryChargeText.GrayScale = !isKnown;
        BatteryChargeText.text = isKnown ? $"{PerformanceMonitor.get.BatteryLevel} %" : GlobalConstants.DialogStrings.NA;
    }
}
