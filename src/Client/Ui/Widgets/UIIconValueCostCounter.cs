using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>An amount with the icon of its currency beside it: a price on a button, a reward in a message.</summary>
public sealed class UIIconValueCostCounter : Row
{
    public Image? Icon;
    public WzText ValueCounter = null!;

    /// <summary>Holds the text and the plate behind it.</summary>
    public Row CounterGroup = null!;
    public Image? CounterBack;

    /// <summary>How much wider than the text the plate is.</summary>
    public int CounterBackOverSize = 16;

    public float IconsScale = 1;

    // Styles of amounts for which nobody names one.
    public WzFontStyle? mineralFontStyle;
    public WzFontStyle? spiceFontStyle;

    WzFontStyle? defaultFontStyle;
    float? defaultSpacing;
    bool iconFromRight = true;
    TextAnchor alignment = TextAnchor.MiddleCenter;

    public IReadOnlyDictionary<ResourceType, IconSetup> ResourceIconsSetupMapping { get; set; } = CurrencyIcons.UIResourcesIconsDefault;
    public IReadOnlyDictionary<CrystalType, IconSetup> CystalsIconsSetupMapping { get; set; } = CurrencyIcons.UICrystallsIconsDefault;

    /// <summary>Shows a text without an icon.</summary>
    public void SetupText(string? value, WzFontStyle? fontStyle = null)
    {
        ResetAll();
        if (string.IsNullOrEmpty(value))
            return;
        SetCounterFontStyle(fontStyle);
        Spacing = 0;
        ValueCounter.text = value;
    }

    /// <param name="currency">A <see cref="ResourceType"/> or <see cref="CrystalType"/>; nothing else has an icon.</param>
    public void SetupTextAndIcon(string? value, Enum? currency, WzFontStyle? fontStyle = null, bool iconFromRight = true,
        TextAnchor counterAlignment = TextAnchor.MiddleCenter)
    {
        ResetAll();
        if (string.IsNullOrEmpty(value))
            return;
        SetupIconAndCounter(value, currency, fontStyle);
        SetupPositions(counterAlignment, iconFromRight);
    }

    public void SetupCost(Cost? cost, WzFontStyle? fontStyle = null, bool iconFromRight = true, TextAnchor counterAlignment = TextAnchor.MiddleCenter) =>
        SetupTextAndIcon(cost == null ? null : L10N.ToDigitNumber(cost.Value), cost?.GetCostTypeValue(), fontStyle, iconFromRight, counterAlignment);

    /// <summary>Another amount for a counter that is set up already.</summary>
    public void SetupIconAndCounter(string value, Enum? currency, WzFontStyle? fontStyle = null)
    {
        CurrencyIcons.Show(Icon, currency, ResourceIconsSetupMapping, CystalsIconsSetupMapping, IconsScale);
        SetCounterFontStyle(fontStyle ?? currency switch
        {
            ResourceType.redmin => spiceFontStyle,
            ResourceType.minerals => mineralFontStyle,
            _ => null,
        });
        ValueCounter.text = value;
    }

    public void SetFontStyle(WzFontStyle? fontStyle)
    {
        if (SetCounterFontStyle(fontStyle))
            SetupPositions(alignment, iconFromRight);
    }

    /// <summary>Back to how the template has it, and empty.</summary>
    public void ResetAll()
    {
        defaultFontStyle ??= ValueCounter.WzFontStyle;
        defaultSpacing ??= Spacing;
        ValueCounter.text = "";
        Icon?.Object.Active = false;
        SetupCounterBackOversize();
        Spacing = defaultSpacing.Value;
        SetCounterFontStyle(defaultFontStyle);
        SetupPositions(TextAnchor.MiddleCenter, fromRight: true);
        ResetGrayScale();
    }

    public void SetGrayScale(bool gray)
    {
        UIExtentions.SetGrayScale(Icon, gray);
        ValueCounter.GrayScale = gray;
    }

    public void ResetGrayScale() => SetGrayScale(false);

    public void Show() => Object.Active = true;

    public void Hide() => Object.Active = false;

    protected override void OnCreated() => FormUtility.SwitchOffRaycastTarget(Object);

    bool SetCounterFontStyle(WzFontStyle? style)
    {
        if (style == null || style == ValueCounter.WzFontStyle)
            return false;
        ValueCounter.WzFontStyle = style;
        return true;
    }

    void SetupCounterBackOversize()
    {
        if (CounterBack != null)
            CounterGroup.Padding = CurrencyIcons.PlatePadding(CounterGroup, CounterBack, CounterBackOverSize);
    }

    void SetupPositions(TextAnchor anchor, bool fromRight)
    {
        (alignment, iconFromRight) = (anchor, fromRight);
        CounterGroup.Object.SiblingIndex = fromRight ? 0 : int.MaxValue;
        Rect.Pivot = new Vector2((int)anchor % 3 * 0.5f, 0.5f);
    }

    /// <param name="IconName">As icons are called.</param>
    /// <param name="IconHeight">In units of the layout.</param>
    public readonly record struct IconSetup(string IconName, float IconHeight);
}
