using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Lets the player write one line and confirm it: a request, an invitation, a coupon. The screen that opens it hears the answer with the text, and
/// closes it.
/// </summary>
public sealed class UIFormMessageInputYesNo : UIForm
{
    const string DefaultMemory = GlobalConstants.MESSAGE_INPUT_BOX_LAST_ENTERED_MESSAGE;
    const float MobileUpAlignmentFormDefaultPositionY = -30;

    // Each carries the text.
    public readonly UIAction<string> OnApplyCallback = new();
    public readonly UIAction<string> OnCancelCallback = new();
    public readonly UIAction<string> OnOptionalCallback = new();
    public readonly UIAction<string> OnInputTextChangedEvent = new();

    public readonly UIAction OnCloseCallback = new();

    public WzText TitleText = null!;
    public InputProxy Input = null!;
    public SceneObject BackTrigger = null!;
    public UIRect Window = null!;
    public SceneObject MessageAboveInputLayout = null!;
    public WzText MessageAboveInputBox = null!;
    public SceneObject ButtonsLayout = null!;
    public UISelectableItem ApplyButton = null!;
    public UIIconValueCostCounter ButtonIconValueCostCounter = null!;
    public UISelectableItem CancelButton = null!;
    public UISelectableItem OptionalButton = null!;
    public SceneObject CloseButton = null!;

    /// <summary>How buttons look, in the order of <see cref="ButtonColor"/>.</summary>
    public List<ButtonLook> Looks = [];

    int shortest;
    bool takesPrompt, takesNothing, beginsAtOnce, appliesOnEnter, remembers;
    string memory = DefaultMemory;
    bool applyButtonEnabled;

    public enum ButtonColor
    {
        Green = 0,
        Gray = 1,
        Blue = 2,
        Orange = 3,
    }

    /// <summary>0 or less sets no limit.</summary>
    public int MaxMessageSymbolsCount { get; set; }

    /// <summary>What stands over the field; nothing hides it.</summary>
    public string MessageAboveInput
    {
        get => MessageAboveInputBox.text;
        set
        {
            MessageAboveInputBox.text = value;
            MessageAboveInputLayout.Active = value != "";
        }
    }

    /// <summary>The screen itself says when the answer can be given.</summary>
    public bool ApplyButtonCustomControlAvailability { get; set; }

    public bool ApplyButtonEnabled
    {
        get => applyButtonEnabled;
        set
        {
            if (!ApplyButtonCustomControlAvailability)
                ApplyButton.interactable = applyButtonEnabled = value;
        }
    }

    /// <param name="cancelButtonText">Nothing leaves the button away.</param>
    /// <param name="promptText">Stands in the empty field.</param>
    /// <param name="setupPromptTextAsMessageIfMessageIsEmpty">The prompt is written into an empty field, so that it can be sent as it is.</param>
    /// <param name="rememberOutMessageAndShowOnStartNextTime">The next time, the text that was last sent is the prompt.</param>
    /// <param name="maxMessageSymbolsCount">0 or less sets no limit.</param>
    /// <param name="minMessageSymbolsCount">With fewer, the answer can't be given. 0 lets an empty one forget what was remembered.</param>
    /// <param name="generateApplyClickedEventOnMessageComplete">Enter confirms.</param>
    public void SetupForm(string titleText, string applyButtonText, string cancelButtonText = "", string promptText = "", CostValueType? applyCostValue = null,
        bool setupPromptTextAsMessageIfMessageIsEmpty = false, bool rememberOutMessageAndShowOnStartNextTime = false, int maxMessageSymbolsCount = -1,
        bool startInputOnEnabled = true, string playersPrefKeyToSaveLastInputedMessage = "", int minMessageSymbolsCount = 1,
        bool generateApplyCallbackEvenIfMessageIsEmpty = false, ButtonColor applyButtonColor = ButtonColor.Green,
        ButtonColor cancelButtonColor = ButtonColor.Blue, bool backTriggerIsActive = false, bool generateApplyClickedEventOnMessageComplete = true,
        bool showCloseButton = false)
    {
        memory = playersPrefKeyToSaveLastInputedMessage != "" ? playersPrefKeyToSaveLastInputedMessage : DefaultMemory;
        TitleText.text = titleText;
        CloseButton.Active = showCloseButton;
        BackTrigger.Active = backTriggerIsActive;
        MessageAboveInput = "";
        Show(ApplyButton, applyButtonColor);
        if (applyCostValue != null)
            ButtonIconValueCostCounter.SetupCost(applyCostValue);
        else
            ButtonIconValueCostCounter.SetupText(applyButtonText);
        Show(CancelButton, cancelButtonColor, cancelButtonText);
        CancelButton.SetActive(cancelButtonText != "");
        OptionalButton.SetActive(false);
        (MaxMessageSymbolsCount, shortest) = (maxMessageSymbolsCount, minMessageSymbolsCount);
        (takesPrompt, takesNothing) = (setupPromptTextAsMessageIfMessageIsEmpty, generateApplyCallbackEvenIfMessageIsEmpty);
        (beginsAtOnce, appliesOnEnter) = (startInputOnEnabled, generateApplyClickedEventOnMessageComplete);
        remembers = rememberOutMessageAndShowOnStartNextTime;
        var last = remembers ? GetLastEnteredMessage() : "";
        Input.Prompt = last != "" ? last : promptText;
        if (!remembers)
            Input.Message = "";
        ControlApplyButton();
    }

    [Given]
    public void SetupFormWithTextAboveInputBox(string titleText, string applyButtonText, string cancelButtonText, string promptText,
        string messageAboveInputBox)
    {
        SetupForm(titleText, applyButtonText, cancelButtonText, promptText, startInputOnEnabled: false);
        MessageAboveInput = messageAboveInputBox;
    }

    public void ShowOptionalButton(string text, ButtonColor buttonColor = ButtonColor.Blue, bool beforeApplyButton = false)
    {
        Show(OptionalButton, buttonColor, text);
        OptionalButton.SetActive(true);
        // The form is used again, and may have it there already.
        if (beforeApplyButton && OptionalButton.Object.SiblingIndex > ApplyButton.Object.SiblingIndex)
            OptionalButton.Object.SiblingIndex = ApplyButton.Object.SiblingIndex;
    }

    public void SetGrayScaleOptionalButton(bool grayscale) => OptionalButton.SetGrayScale(grayscale);

    public string GetLastEnteredMessage() => PlayerPrefsManager.GetString(memory);

    /// <summary>Keeps a text for the next time; nothing but blanks forgets the last one.</summary>
    public void SaveEnteredMessage(string message)
    {
        if (message.Trim() is { Length: > 0 } text)
            PlayerPrefsManager.SetString(memory, text);
        else
            PlayerPrefsManager.DeleteKey(memory);
        PlayerPrefsManager.Save();
    }

    public bool MessageSymbolsCountMoreEqualThenMinSymbolsCountRestriction(string text) => shortest <= 0 || text.Length >= shortest;

    /// <summary>What a text may be: no two blanks after each other, and not too long.</summary>
    public string ControlMessageMaxSymbolsCount(string text) => TypedText.Fit(text, MaxMessageSymbolsCount);

    // Called by the buttons and the field

    public void ApplyClicked()
    {
        Input.StopInput();
        TakePrompt();
        var text = Input.Written;
        if (text != "" || takesNothing)
            InvokeUIAction(OnApplyCallback, text);
        if (remembers)
            SaveEnteredMessage(text == Input.Prompt ? "" : text);
        Clear(text);
    }

    public void CancelClicked()
    {
        Input.StopInput();
        TakePrompt();
        var text = Input.Written;
        InvokeUIAction(OnCancelCallback, text);
        Clear(text);
    }

    public void OptionalButtonClicked() => InvokeUIAction(OnOptionalCallback, Input.Written);

    public void OnInputStart(string text)
    {
        if (PlatformHelper.IsMobilePlatform)
            ButtonsLayout.Active = false;
    }

    public void OnMessageComplete(InputCompleted input)
    {
        ButtonsLayout.Active = true;
        if (!input.Cancelled && ApplyButtonEnabled && appliesOnEnter)
            ApplyClicked();
    }

    public void TextChangedEventHandler(string text)
    {
        InvokeUIAction(OnInputTextChangedEvent, text);
        ControlApplyButton();
    }

    public override void AfterFormOpened()
    {
        base.AfterFormOpened();
        TakePrompt();
        if (beginsAtOnce)
            Input.StartInput(Input.Message);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Input.InputOwnerTextControlEvent += ControlMessageMaxSymbolsCount;
        // The keyboard on the screen must not cover it.
        if (InputProxy.GetInputType() != InputProxy.InputType.Mobile)
            return;
        Window.AnchorMin = Window.AnchorMax = Window.Pivot = new(0.5f, 1);
        Window.AnchoredPosition = new(0, MobileUpAlignmentFormDefaultPositionY);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Engine.Window.Paused += OnPaused;
        ControlApplyButton();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Engine.Window.Paused -= OnPaused;
        Input.StopInput();
    }

    void OnPaused(bool paused)
    {
        wzLog.Debug(this, $"Paused: {paused}");
        if (paused)
            Input.StopInput();
        else if (beginsAtOnce)
            Input.StartInput(Input.Message);
        ControlApplyButton();
    }

    void ControlApplyButton() => ApplyButtonEnabled = MessageSymbolsCountMoreEqualThenMinSymbolsCountRestriction(Input.Written) || takesPrompt;

    // The screen has its answer before, and the field is empty by then.
    void TakePrompt()
    {
        if (takesPrompt && Input.Message == "")
            wzTimer.WaitEndOfFrame(() =>
            {
                if (!this.Alive() || Input.Message != "")
                    return;
                Input.Message = Input.Prompt;
                Input.Field.Caret = Input.Message.Length;
            });
    }

    // What is remembered stays in the field, unless it is the prompt itself.
    void Clear(string text)
    {
        if (!remembers || text != "" && text == Input.Prompt)
            Input.Message = "";
    }

    void Show(UISelectableItem button, ButtonColor color, string? text = null)
    {
        var look = Looks.ElementAtOrDefault((int)color) ?? Looks[0];
        button.SetSpriteToTargetGraphics(look.Sprite);
        button.EnabledTargetTextStyle = look.Text;
        button.UpdateTextStyle();
        if (text != null)
            button.Text = text;
    }

    public sealed class ButtonLook
    {
        public string Sprite = "";
        public WzFontStyle Text = null!;
    }
}
