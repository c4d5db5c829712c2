using System.Globalization;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The game's general dialog: a title, a message and up to three answers. It can show a price on the yes button, count amounts, and embed
/// widgets of the screen that asks. Open it with <see cref="ToolBase.AddMessageBoxTool"/>.
/// </summary>
public sealed class UIFormMessageBox : UIForm
{
    public readonly UIAction YesClickEvent = new();
    public readonly UIAction NoClickEvent = new();
    public readonly UIAction CloseClickEvent = new();

    /// <summary>It has arrived: from now on keys press it, too.</summary>
    public readonly UIAction FormOpenedEvent = new();

    public WzText TitleText = null!;
    public UIRect TitleLayout = null!;

    /// <summary>Message and icon.</summary>
    public UIRect MainLayout = null!;
    public float DefaultMainLayoutWidth = 500;
    public float ShortMainLayoutWidth = 300;
    public WzText MessageText = null!;
    public Image MessageIcon = null!;

    public UISelectableItem ButtonYes = null!;
    public UIIconValueCostCounter YesButtonCounter = null!;
    public UISelectableItem ButtonNo = null!;
    public SceneObject ButtonCloseLayout = null!;

    /// <summary>Catches clicks outside of the box for players with a gamepad.</summary>
    public UITrigger CloseButtonTrigger = null!;

    /// <summary>Lets the back key press the no button.</summary>
    public CloseButton NoButtonNavigationCloseButton = null!;

    /// <summary>Lets it press the yes button where there is no other answer.</summary>
    public CloseButton OnlyAnswerCloseButton = null!;

    public SceneObject SmoothCountersLayout = null!;
    public WzText SmoothCountersLabel = null!;
    public UISmoothTextCounter[] SmoothCounters = [];

    public SceneObject InvariantContentHolder = null!;

    public WzFontStyle NormalModeTitleFontStyle = null!;
    public WzFontStyle WarningModeTitleFontStyle = null!;
    public WzFontStyle EnoughResourcesButtonStyle = null!;
    public WzFontStyle NotEnoughResourcesButtonStyle = null!;
    public WzFontStyle NoButtonStyle = null!;
    public WzFontStyle RedNoButtonStyle = null!;
    public WzFontStyle? NormalSmoothCountersStyle;
    public WzFontStyle? GreenSmoothCountersStyle;

    object? yesCallbackParam, noCallbackParam, closeCallbackParam;
    ButtonsSetup buttonsMode;
    WindowMode mode;

    /// <summary>Which answers there are.</summary>
    public enum ButtonsSetup
    {
        YesNoClose = 0,
        YesNo = 1,
        YesClose = 2,
        Yes = 3,
        Close = 4,
        NoButtons = 5,
    }

    public enum WindowMode
    {
        Normal = 0,
        Error = 1,
    }

    public ButtonsSetup ButtonsMode
    {
        get => buttonsMode;
        set
        {
            buttonsMode = value;
            var (yes, no, close) = value switch
            {
                ButtonsSetup.YesNoClose => (true, true, true),
                ButtonsSetup.YesNo => (true, true, false),
                ButtonsSetup.YesClose => (true, false, true),
                ButtonsSetup.Yes => (true, false, false),
                ButtonsSetup.Close => (false, false, true),
                _ => (false, false, false),
            };
            ButtonYes.SetActive(yes);
            ButtonNo.SetActive(no);
            ButtonCloseLayout.Active = close;
            CloseButtonTrigger.Object.Active = yes && !close && GamepadFocus.get.Active;
            NoButtonNavigationCloseButton.Enabled = !close;
            OnlyAnswerCloseButton.Enabled = !no && !close;
        }
    }

    public WindowMode Mode
    {
        get => mode;
        set
        {
            mode = value;
            TitleText.WzFontStyle = value == WindowMode.Error ? WarningModeTitleFontStyle : NormalModeTitleFontStyle;
        }
    }

    /// <summary>Whoever presses on without reading changes nothing: Enter and a gamepad mean the no, which is painted like it. To be set last.</summary>
    public bool BeginsWithNo
    {
        get;
        set
        {
            field = value;
            if (!value)
                return;
            ButtonYes.SetSpriteToTargetGraphics("face-secondary");
            YesButtonCounter.SetFontStyle(NoButtonStyle);
            PaintNo("face-primary", ButtonYes.EnabledTargetTextStyle);
        }
    }

    /// <summary>The widgets that the asking screen has embedded. They stay until they are taken out.</summary>
    public InvariantContents Contents => field ??= new InvariantContents(InvariantContentHolder);

    /// <summary>Fills the whole box.</summary>
    /// <param name="yesCallbackParam">Comes back with the answer.</param>
    /// <param name="redNoButtonStyle">For a no that loses something.</param>
    public void SetMessage(ButtonsSetup buttons, string title, string message, object? yesCallbackParam = null, object? noCallbackParam = null,
        WindowMode mode = WindowMode.Normal, ResourceType messageIconType = ResourceType.none, object? closeCallbackParam = null, bool redNoButtonStyle = false)
    {
        ResetForm();
        Mode = mode;
        ButtonsMode = buttons;
        (TitleText.text, MessageText.text) = (title, message);
        (this.yesCallbackParam, this.noCallbackParam, this.closeCallbackParam) = (yesCallbackParam, noCallbackParam, closeCallbackParam);
        PaintNo(redNoButtonStyle ? "face-danger" : "face-secondary", redNoButtonStyle ? RedNoButtonStyle : NoButtonStyle);
        ControlMessageIcon(messageIconType);
    }

    /// <summary>Empties the box, but for what is embedded in it.</summary>
    public void ResetForm()
    {
        Mode = WindowMode.Normal;
        ButtonsMode = ButtonsSetup.NoButtons;
        BeginsWithNo = false;
        MainLayout.Object.Active = true;
        SetMainLayoutDefaultWidth();
        TitleText.text = MessageText.text = "";
        MessageText.alignment = TextAnchor.MiddleCenter;
        MessageIcon.Object.Active = false;
        SetupButtonsTexts(GlobalConstants.DialogStrings.Yes, GlobalConstants.DialogStrings.No);
        (yesCallbackParam, noCallbackParam, closeCallbackParam) = (null, null, null);
        SmoothCountersLayout.Active = SmoothCountersLabel.Object.Active = false;
        ResetSmoothCounters();
    }

    public void SetMainLayoutDefaultWidth() => MainLayout.SetSize(0, DefaultMainLayoutWidth);

    [Given] public void SetMainLayoutShortWidth() => MainLayout.SetSize(0, ShortMainLayoutWidth);

    public void SetupButtonsTexts(string yesButtonText, string noButtonText)
    {
        ButtonYes.SetSpriteToTargetGraphics("face-primary");
        YesButtonCounter.SetupText(yesButtonText);
        ButtonNo.Text = noButtonText;
    }

    /// <summary>Shows a price on the yes button. A text that is no number stands there as it is, beside the icon.</summary>
    /// <param name="checkEnoughResourcesFontStyle">Tells by the colour whether the player can pay. The premium currency can always be bought.</param>
    public void SetupYesButtonCost(string yesButtonText, ResourceType type, bool iconFromRight = true, TextAnchor counterAlignment = TextAnchor.MiddleCenter,
        bool checkEnoughResourcesFontStyle = false)
    {
        ButtonYes.SetSpriteToTargetGraphics("face-buy");
        if (!int.TryParse(yesButtonText, NumberStyles.Integer, CultureInfo.InvariantCulture, out var price))
        {
            YesButtonCounter.SetupTextAndIcon(yesButtonText, type, EnoughResourcesButtonStyle, iconFromRight, counterAlignment);
            return;
        }
        var cost = new CostValueType(price, type);
        var canPay = !checkEnoughResourcesFontStyle || type == ResourceType.redmin || cost.Enough(RulesContext.Client);
        YesButtonCounter.SetupCost(cost, canPay ? EnoughResourcesButtonStyle : NotEnoughResourcesButtonStyle, iconFromRight, counterAlignment);
    }

    /// <summary>Counts up to these amounts, as far as there are counters.</summary>
    public void SetupSmoothCounters(string smoothCountersLabel, bool grayScale, params Cost[] counterValues)
    {
        if (counterValues.Length == 0)
            return;
        SmoothCountersLayout.Active = true;
        SmoothCountersLabel.Object.Active = smoothCountersLabel != "";
        SmoothCountersLabel.text = smoothCountersLabel;
        for (var i = 0; i < SmoothCounters.Length; i++)
        {
            var counter = SmoothCounters[i];
            counter.Object.Active = i < counterValues.Length;
            if (i >= counterValues.Length)
                continue;
            counter.SetFontStyle(NormalSmoothCountersStyle);
            counter.CostValue = counterValues[i];
            if (counter.PlusCounter is { } plus)
            {
                plus.Object.Active = counterValues[i].LootValue > 0;
                plus.SetFontStyle(GreenSmoothCountersStyle);
                plus.CounterValue = counterValues[i].LootValue;
            }
            if (grayScale)
                counter.SetGrayScale(true);
        }
    }

    public void ResetSmoothCounters()
    {
        foreach (var counter in SmoothCounters)
        {
            counter.ResetCounter();
            counter.SetFontStyle(NormalSmoothCountersStyle);
            counter.Object.Active = false;
        }
    }

    public override void AfterFormOpened()
    {
        base.AfterFormOpened();
        InvokeUIAction(FormOpenedEvent);
    }

    // Called by the buttons

    public void YesClickHandler() => InvokeUIAction(YesClickEvent, new UIEventArgsWithObj(this, yesCallbackParam));

    public void NoClickHandler() => InvokeUIAction(NoClickEvent, new UIEventArgsWithObj(this, noCallbackParam));

    public void CloseClickHandler() => InvokeUIAction(CloseClickEvent, new UIEventArgsWithObj(this, closeCallbackParam));

    void PaintNo(string face, WzFontStyle? letters)
    {
        ButtonNo.SetSpriteToTargetGraphics(face);
        ButtonNo.EnabledTargetTextStyle = letters;
        ButtonNo.UpdateTextStyle();
    }

    void ControlMessageIcon(ResourceType type)
    {
        if (type == ResourceType.none || !FormUtility.SetupImageToResourceIcon(type, MessageIcon, CurrencyIcons.UIResourcesIconsBig))
            return;
        MessageIcon.Object.Active = true;
        MessageText.alignment = TextAnchor.MiddleLeft;
    }
}
