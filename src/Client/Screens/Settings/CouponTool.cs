using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.FormSettingsConstants;

namespace Vantorel;

/// <summary>Takes a coupon, typed or pasted, to the server. What it says to the coupon comes as a message of its own.</summary>
public sealed class CouponTool : ToolBase
{
    const int MAX_CLIPBOARD_SYMBOLS = 50;
    const int LongestTyped = 20;

    public CouponTool(MapView? view) : base(view) => HasForm<UIFormMessageInputYesNo>(SetupCouponForm, modal: true);

    public override void Initialize() => Subscribe(ClipboardManager.NewClipboard, OnClipboard);

    void SetupCouponForm(UIFormMessageInputYesNo form)
    {
        form.SetupForm(Words.FormCouponTitleText, Words.OkText, maxMessageSymbolsCount: LongestTyped, showCloseButton: true);
        if (Feature.ClipboardEnabled)
        {
            form.ShowOptionalButton(Words.ClipboardText);
            Subscribe(form.OnOptionalCallback, ClipboardManager.GetClipboard);
        }
        Subscribe(form.OnApplyCallback, coupon => Redeem(form, coupon));
        Subscribe(form.OnCancelCallback, () => Destroy());
        Subscribe(form.OnCloseCallback, () => Destroy());
    }

    void Redeem(UIFormMessageInputYesNo form, string coupon)
    {
        var use = new CheckCouponAction(RulesContext.Client, coupon.Trim());
        use.TryOut();
        use.Enqueue();
        if (use.DryChanges is { Count: > 0 })
        {
            Destroy();
            return;
        }
        // It was refused. The form empties its field after any answer, but a slip is mended soonest where it stands.
        wzTimer.WaitEndOfFrame(() =>
        {
            if (form.Alive())
                form.Input.StartInput(coupon);
        });
    }

    void OnClipboard(string text)
    {
        // Whoever copies a word often takes the blank or the end of the line with it.
        text = text.Trim();
        if (text == "")
            return;
        GetUIForm<UIFormMessageInputYesNo>(form =>
        {
            form.MaxMessageSymbolsCount = MAX_CLIPBOARD_SYMBOLS;
            form.Input.Message = text[..Math.Min(text.Length, MAX_CLIPBOARD_SYMBOLS)];
        });
    }
}
