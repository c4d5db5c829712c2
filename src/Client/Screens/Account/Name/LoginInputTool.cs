using static Vantorel.GlobalConstants.FormLoginInputConstants;

namespace Vantorel;

/// <summary>Lets the player choose a name, for the first time or in place of another. The game starts anew with it.</summary>
public sealed class LoginInputTool : ToolBase
{
    const string ChooseRoute = "/choose_name", SuggestRoute = "/suggest_name";

    /// <summary>A lost line may never answer. Whoever was accepted all the same has the name at the next start, or when they ask again.</summary>
    const float Patience = 10;

    /// <summary>So long the player is welcomed by the new name, in seconds, before it goes on.</summary>
    const float Greeting = 1;

    readonly bool rename;
    string login = "";
    bool isChecking, successResult, inputStarted;

    // Answers to earlier questions are not heard any more.
    int check, suggestion;

    public LoginInputTool(MapView? view, bool rename) : base(view)
    {
        this.rename = rename;
        HasForm<UIFormLoginInput>(form =>
        {
            Subscribe(form.OnOkEvent, Choose);
            Subscribe(form.OnCloseEvent, () => Destroy());
            Subscribe(form.OnInputStartedEvent, SendInputStartedStatistic);
            Subscribe(form.GenerateNewNameEvent, Suggest);
            form.ChangeNameMode = rename;
            if (!form.Offer(XboxLiveManager.XboxTagName ?? SocialAPI.get.SocialUser.NameForGame, isSuggestion: false)
                && NameFilter.GenerateRandomNameAvailable())
                form.Offer(App.get.GetSuggestionName(), isSuggestion: true);
            if (isChecking)
                form.ShowWait();
        }, modal: true);
    }

    /// <summary>What the server says to a name.</summary>
    public enum ResponseState
    {
        success = 0,
        LoginIncorrect = 1,
        login_exists = 2,
        error = 3,
        maxed_out = 4,
    }

    /// <summary>What the player wanted to do when he was asked for a name.</summary>
    internal Action<Vorrak.MainVorrakBuilderTool>? Wish { get; init; }

    // The world may restrict the forms of other screens, but a name can always be chosen.
    public override bool CheckFormsInModel() => false;

    /// <summary>Asks the server for a name, and waits for no answer longer than a player would.</summary>
    public void CheckLogin(string name, Action<ResponseState> callback)
    {
        (login, isChecking) = (name, true);
        var question = ++check;
        Network.Requests.requestRoute(ChooseRoute, GetRequestJSON(name), (error, text) => Answer(error == null ? ReadAnswer(text) : ResponseState.error));
        wzTimer.Wait(Patience, () => Answer(ResponseState.error));

        void Answer(ResponseState state)
        {
            if (question != check || IsDestroying)
                return;
            check++;
            isChecking = false;
            callback(state);
        }
    }

    protected override void End()
    {
        if (string.IsNullOrEmpty(UserInfo.Instance.userName))
            StatUtils.get.sendLoginInputHasNotBeenInputed();
        else
            StatUtils.get.sendLoginInputCompletedSuccessfuly();
    }

    protected override void Ended()
    {
        if (!successResult)
            return;
        if (Wish != null)
            Job.make(LoginCheck.GoOn(Wish));
        App.get.RestartApp(false);
    }

    /// <summary>What the server answers to a name. Whatever can't be understood counts as no answer.</summary>
    internal static ResponseState ReadAnswer(string? text)
    {
        var answer = Read(text);
        return StringUtils.TextForm(answer.GetValueOrDefault("result")).ToLowerInvariant() switch
        {
            "true" => ResponseState.success,
            "false" => StringUtils.TextForm(answer.Map("error")?.GetValueOrDefault("reason")) switch
            {
                "name_exists" => ResponseState.login_exists,
                "execution_error" => ResponseState.error,
                "maxed_out" => ResponseState.maxed_out,
                _ => ResponseState.LoginIncorrect,
            },
            _ => ResponseState.error,
        };
    }

    static string ReadSuggestion(string? text) => StringUtils.TextForm(Read(text).GetValueOrDefault("name"));

    static JsonMap Read(string? text) =>
        Json.TryRead<JsonMap>(text, static e => wzLog.Error(nameof(LoginInputTool), $"An answer about names can't be read: {e.Message}")) ?? [];

    // Who asks, the server knows from the connection.
    string GetRequestJSON(string? name) =>
        Json.Write(new JsonMap { ["name"] = name, ["name_changing"] = rename, ["locale"] = RulesContext.Client.Config.CurrentLocale });

    // The name can be changed only once: whoever presses on without reading keeps the one that he has.
    void Choose(string name) => AddMessageBoxTool(
        box =>
        {
            box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, GlobalConstants.DialogStrings.AreYouSure,
                $"{(rename ? InfoTextAboveInputBox : InfoTextAboveInputBoxChangeName)}\n#B{WzText.AsTyped(name)}##");
            box.BeginsWithNo = rename;
        },
        yes: _ =>
        {
            OnForm(form => form.ShowWait());
            CheckLogin(name, ProcessResponseResult);
        },
        no: _ =>
        {
            if (!IsDestroying)
                OnForm(form => form.OnGo());
        });

    // It may be made anew while the server is asked.
    void OnForm(Action<UIFormLoginInput> work) => GetUIForm(work);

    void ProcessResponseResult(ResponseState state)
    {
        switch (state)
        {
            case ResponseState.success:
                successResult = true;
                UserInfo.Instance.userName = UserInfo.Instance.displayName = login;
                Vorrak.MainVorrakBuilderTool.RefreshPlayerName();
                OnForm(form => form.ShowSuccess(login));
                wzTimer.Wait(Greeting, () => Destroy());
                break;
            case ResponseState.login_exists:
                OnForm(form => form.ShowLoginExists(login));
                break;
            case ResponseState.LoginIncorrect:
                OnForm(form => form.ShowLoginIncorrect());
                break;
            case ResponseState.maxed_out:
                OnForm(form => form.ShowMaxedOut());
                break;
            default:
                OnForm(form => form.ShowError());
                break;
        }
    }

    void Suggest()
    {
        var question = ++suggestion;
        OnForm(form => form.SetEnabledRandomButton(false));
        Network.Requests.requestRoute(SuggestRoute, GetRequestJSON(App.get.GetSuggestionName()), (error, text) => Answer(error == null ? text : null));
        wzTimer.Wait(Patience, () => Answer(null));

        void Answer(string? text)
        {
            if (question != suggestion || IsDestroying)
                return;
            suggestion++;
            OnForm(form =>
            {
                form.SetEnabledRandomButton(true);
                if (form.Offer(ReadSuggestion(text), isSuggestion: true))
                    form.StartInput();
            });
        }
    }

    void SendInputStartedStatistic()
    {
        if (!inputStarted)
            StatUtils.get.sendLoginInputStarted();
        inputStarted = true;
    }
}
