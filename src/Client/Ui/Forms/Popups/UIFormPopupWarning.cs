/*
 * Fills a popup whose button presses itself when the time is up. InitializePopup lets the base
 * fill the form, then swaps the button's data and arms the base's timer. In each frame the bar and
 * the seconds are drawn before the base checks that timer and may press.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A popup that counts down to what its button does, and cannot be closed.</summary>
public sealed class UIFormPopupWarning : UIFormPopup
{
    public WzText TimeTextSprite = null!;
    public UIProgressTileMotionHelper ProgressBarHelper = null!;

    double begunAt;
    int length, shownLeft;

    public override bool IgnoreBackButton() => true;

    public override void InitializePopup(PopupParameters param)
    {
        base.InitializePopup(param);
        CloseButtonLayout.Active = false;
        var countdown = param.warning_param ?? new();
        if (countdown.total_time < 1)
            wzLog.Warn(this, "warningParams == null");
        Button = new()
        {
            action = string.IsNullOrEmpty(Button.action) ? countdown.action : Button.action,
            url = string.IsNullOrEmpty(Button.url) ? countdown.url : Button.url,
            disable_blurscreen = Button.disable_blurscreen,
        };
        (begunAt, length, shownLeft) = (Clock.RealNow - countdown.current_time, Math.Max(1, countdown.total_time), -1);
        // current_time is time already spent: with 10 in total and 4 spent, the bar starts at 0.4,
        // the text at 6, and the press comes in 6 seconds, or earlier if auto_handler_in is
        // shorter.
        PressWithin(countdown.total_time - countdown.current_time);
        ShowTime();
    }

    protected override void OnFrame()
    {
        ShowTime();
        base.OnFrame();
    }

    void ShowTime()
    {
        var passed = (float)(Clock.RealNow - begunAt);
        ProgressBarHelper.SetValueIgnoreTreshold(Math.Clamp(passed / length, 0, 1));
        var left = Math.Max(0, length - (int)passed);
        // The text is written only when the second changes; the -1 set at the start never equals
        // left, so the first call writes it.
        if (left != shownLeft)
            TimeTextSprite.text = FormUtility.FormatSeconds(shownLeft = left, returnThree: false, shortTimeNames: true);
    }
}
