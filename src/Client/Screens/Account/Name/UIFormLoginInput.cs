using Vantorel.Engine;
using static Vantorel.GlobalConstants.FormLoginInputConstants;

namespace Vantorel;

/// <summary>Where a player writes a name, and reads what the harbour master says to it.</summary>
public sealed class UIFormLoginInput : UIForm
{
    /// <summary>Carries the name.</summary>
    public readonly UIAction<string> OnOkEvent = new();
    public readonly UIAction OnCloseEvent = new(), OnInputStartedEvent = new(), GenerateNewNameEvent = new();

    public WzText TitleText = null!, InputBoxLabel = null!, ErrorMessageText = null!, UnderInputBoxText = null!, InfoAboveInputBoxText = null!;
    public InputProxy input = null!;

    /// <summary>All around the field that is of use only while there is a name to write.</summary>
    public SceneObject InputBox = null!;

    /// <summary>Leads back from a refusal to the field.</summary>
    public UISelectableItem GoButton = null!;
    public UISelectableItem OkButton = null!, RandomNameButton = null!;
    public SceneObject CloseButton = null!;
    public WzFontStyle NormalFontStyle = null!, WarningFontStyle = null!;

    /// <summary>The name as it is sent. Which signs it may have was judged when they were typed, or by whoever offers it.</summary>
    string Chosen => TypedText.Fit(input.Message, longest: 0).Trim();

    /// <summary>The player has a name already.</summary>
    public bool ChangeNameMode
    {
        get;
        set
        {
            field = value;
            GoToInitialState();
        }
    }

    /// <summary>The name as it stands in the field.</summary>
    public string LoginWidgetText
    {
        get => input.Message;
        set
        {
            input.Message = value;
            UpdateWidgets();
        }
    }

    public void SetPrompt(string prompt) => input.Prompt = prompt;

    /// <summary>Offers a name that the player can take as it is.</summary>
    /// <param name="isSuggestion">It comes from the server, and not from the player's social network.</param>
    /// <returns>Whether it can be used.</returns>
    public bool Offer(string? name, bool isSuggestion)
    {
        var isValid = NameFilter.NameIsValid(name, out var usable);
        SetPrompt(isValid && !isSuggestion ? usable : PromptText);
        if (isValid)
            LoginWidgetText = usable;
        return isValid;
    }

    /// <summary>Lets the player write in place of what stands there.</summary>
    public void StartInput()
    {
        input.StartInput(input.Message);
        input.Field.SelectAll();
    }

    // What the player sees

    public void GoToInitialState()
    {
        Show(ChangeNameMode ? TitleChangeName : Title, "", OkButton);
        InfoAboveInputBoxText.text = ChangeNameMode ? L10N.Format(InfoCanChangeLabel, [1]) : InfoTextAboveInputBoxChangeName;
        RandomNameButton.SetActive(NameFilter.GenerateRandomNameAvailable());
        UpdateWidgets();
    }

    public void ShowWait() => Show(null, WaitMessage, null);

    public void ShowSuccess(string login) => Show(SuccessTitle, L10N.Format(LoginWasSuccessfulyAccepted, [WzText.AsTyped(login)]), null);

    public void ShowLoginIncorrect() => ShowWarning(ErrorTitle, L10N.Format(ErrorLessThenMinSymbolsCount, [MinLoginSymbolsCount]));

    public void ShowMaxedOut() => ShowWarning(ErrorTitle, ErrorMaxedOut);

    public void ShowError() => ShowWarning(ErrorTitle, ConnectionLostError);

    public void ShowLoginExists(string login) => ShowWarning(ChooseAnotherLoginTitle, login.Length < MinLoginSymbolsCount
        ? L10N.Format(ErrorLessThenMinSymbolsCount, [MinLoginSymbolsCount])
        : L10N.Format(ErrorLoginAlreadyExists, [WzText.AsTyped(login)]));

    /// <summary>While the server thinks of a name, it isn't asked for another.</summary>
    public void SetEnabledRandomButton(bool enabled) => RandomNameButton.SetUsable(enabled);

    // Called by the buttons and the field

    public void OnOk() => InvokeUIAction(OnOkEvent, Chosen);

    public void OnClose() => InvokeUIAction(OnCloseEvent);

    public void OnGo()
    {
        GoToInitialState();
        StartInput();
    }

    public void GenerateNewNameClicked() => InvokeUIAction(GenerateNewNameEvent);

    public void OnInputStart(string text) => InvokeUIAction(OnInputStartedEvent);

    public void OnTextChanged(string text) => UpdateWidgets();

    public void OnInputComplete(InputCompleted written)
    {
        if (written.Cancelled || !InputBox.Active)
            return;
        var name = written.Text.TrimEnd();
        // The name from a social network is taken with Enter alone.
        if (name == "" && input.Prompt != PromptText)
            LoginWidgetText = name = input.Prompt;
        if (name.Length < MinLoginSymbolsCount)
            ShowLoginExists(name);
        else
            OnOk();
    }

    /// <summary>Whoever is asked for a name can write at once.</summary>
    public override void AfterFormOpened()
    {
        base.AfterFormOpened();
        if (InputBox.Active)
            StartInput();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        input.InputOwnerTextControlEvent += text =>
        {
            var left = NameFilter.Filter(text, out var hint);
            UnderInputBoxText.text = hint;
            return left;
        };
    }

    void ShowWarning(string title, string message)
    {
        Show(title, message, GoButton);
        TitleText.WzFontStyle = WarningFontStyle;
    }

    /// <param name="title">Null leaves it as it is.</param>
    /// <param name="message">In place of the field.</param>
    /// <param name="way">The one button that leads on.</param>
    void Show(string? title, string message, UISelectableItem? way)
    {
        if (title != null)
        {
            TitleText.text = title;
            TitleText.WzFontStyle = NormalFontStyle;
        }
        ErrorMessageText.text = message;
        ErrorMessageText.Object.Active = message != "";
        InputBox.Active = CloseButton.Active = way == OkButton;
        RandomNameButton.SetActive(false);
        foreach (var button in (ReadOnlySpan<UISelectableItem>)[OkButton, GoButton])
            button.SetActive(button == way);
    }

    void UpdateWidgets()
    {
        var isLongEnough = Chosen.Length >= MinLoginSymbolsCount;
        OkButton.SetUsable(isLongEnough);
        UnderInputBoxText.text = isLongEnough || input.Message == "" ? "" : L10N.Format(ErrorLessThenMinSymbolsCount, [MinLoginSymbolsCount]);
    }
}
