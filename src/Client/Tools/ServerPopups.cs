using Vantorel.Engine;

namespace Vantorel;

/// <summary>What the server tells the player unasked: popups that want an answer, and notices that pass.</summary>
sealed class ServerPopups(App app)
{
    /// <summary>The oldest one that is open; each later one is the child of the one before, and lies over it.</summary>
    MainPopupTool? first;

    public bool IgnoresBackKey => first?.CheckIgnoreAndroidBackButton() == true;

    public void Show(IEnumerable<PopupParameters> popups)
    {
        wzLog.Info(app, "Showing popups");
        app.DisableBlurScreen3DModelAndHideText();
        foreach (var popup in popups)
        {
            var tool = new MainPopupTool(null, popup);
            first?.GetLatestChildOrOurself().AddChildTool(tool);
            first ??= tool;
            tool.SetupTool();
        }
    }

    public void AskForRestart(string message, string title, string button, bool noButton)
    {
        wzLog.Info(app, "dialog appeared with message: " + message);
        // From here only the button leads on; a search would go on behind it, and at last complain that there is nobody.
        app.StopScanning();
        Show([new()
        {
            popup_type = "info",
            title = title,
            description = message,
            no_close = true,
            error = true,
            buttons = noButton ? null : [new() { text = button, action = MainPopupTool.Restart }],
        }]);
    }

    public void ChangeNewest(string message) => (first?.GetLatestChildOrOurself() as MainPopupTool)?.UpdateMessageTextFormPopup(message);

    public void CloseAll()
    {
        first?.Destroy();
        first = null;
        Network.Requests.ResetRestartAppFormShown();
    }

    public void ShowNotice(int priority, string key)
    {
        var kind = Enum.IsDefined((MessageDetailsType)priority) ? (MessageDetailsType)priority : MessageDetailsType.Normal;
        Job.make(OnceTextsAreThere(() => app.ShowMessage(L10N.GetLocalizedL10NInfo(key, keyIfNotFound: true), kind)));
    }

    public static IEnumerator<Wait?> OnceTextsAreThere(Action action)
    {
        while (RulesContext.Client.Config is not { ConfigLoaded: true, LocaleLoaded: true })
            yield return null;
        action();
    }
}
