using Vantorel.Engine;

namespace Vantorel;

/// <summary>Tells the player what the server has to say, with at most one button. What that does is its tool's business.</summary>
public class UIFormPopup : UIForm
{
    public readonly UIAction OnCloseClickedEvent = new();

    /// <summary>Pressed by the player, or because the time is up. It carries the <see cref="PopupButton"/>.</summary>
    public readonly UIAction OnBottomButtonClickedEvent = new();

    public WzText TitleTextSprite = null!;
    public WzText MessageTextSprite = null!;
    public WzFontStyle TitleNormalFontStyle = null!;
    public WzFontStyle TitleErrorFontStyle = null!;
    public WzFontStyle PriceFontStyle = null!;
    public SceneObject CloseButtonLayout = null!;
    public UISelectableItem ButtonBottom = null!;
    public UIIconValueCostCounter CostCounter = null!;

    /// <summary>In real time; none when it waits for the player.</summary>
    double? pressesAt;

    protected PopupButton Button { get; set; } = new();

    /// <summary>Only what asks nothing of the player goes with the back key, and only in the lobby.</summary>
    public virtual bool IgnoreBackButton() => !string.IsNullOrEmpty(Button.action) || RulesContext.Client.Application.AppState != AppState.VorrakBuilder;

    public virtual void InitializePopup(PopupParameters param)
    {
        TitleTextSprite.WzFontStyle = param.error ? TitleErrorFontStyle : TitleNormalFontStyle;
        TitleTextSprite.text = param.GetTitle(L10N);
        UpdateMessageText(param);
        CloseButtonLayout.Active = !param.no_close;
        Button = param.buttons?.FirstOrDefault() ?? new();
        ButtonBottom.SetActive(param.buttons is [_, ..]);
        ShowOnButton(param.GetButtonText(L10N, Button));
        pressesAt = null;
        if (param.auto_handler_in > 0)
            PressWithin(param.auto_handler_in);
    }

    public void UpdateMessageText(PopupParameters param) => MessageTextSprite.text = param.GetDescription(L10N);

    // Called by the buttons

    public void CloseClicked() => InvokeUIAction(OnCloseClickedEvent);

    public void BottomButtonClicked()
    {
        pressesAt = null;
        InvokeUIAction(OnBottomButtonClickedEvent, new UIEventArgsWithObj(this, Button));
    }

    protected void PressWithin(float seconds) => pressesAt = Math.Min(pressesAt ?? double.MaxValue, Clock.RealNow + seconds);

    protected override void OnFrame()
    {
        if (Clock.RealNow >= pressesAt)
            BottomButtonClicked();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        pressesAt = null;
    }

    void ShowOnButton(string text)
    {
        var (resource, crystal) = (Button.icon_resource_type, Button.icon_crystal_type);
        var isPrice = Button.content_type == PopupButton.ContentType.Cost;
        ButtonBottom.SetSpriteToTargetGraphics(isPrice ? "face-buy" : "face-primary");
        if (isPrice)
            CostCounter.SetupCost(resource != ResourceType.none ? new CostValueType(Button.cost_value, resource)
                : crystal != CrystalType.none ? new CrystalCost(Button.cost_value, crystal) : null, PriceFontStyle);
        else if (Button.content_type == PopupButton.ContentType.Text || resource == ResourceType.none && crystal == CrystalType.none)
            CostCounter.SetupText(text);
        else
            CostCounter.SetupTextAndIcon(text, resource != ResourceType.none ? resource : crystal);
    }
}
