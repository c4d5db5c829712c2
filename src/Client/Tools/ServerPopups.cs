using Vantorel.Engine;

namespace Vantorel;

/// <summary>What the server tells the player unasked: popups that want an answer, and notices that pass.</summary>
sealed class ServerPopups(App app)
{
    /// <summary>The oldest one that is open; each later one is the child of the one before, and lies over it.</summary>
    MainPopupTool? first;

    /// <summary>The one that leads on only by a new start, and whether a search has ended for it.</summary>
    MainPopupTool? restart;
    bool hasEndedSearch;

    public bool IgnoresBackKey => first?.CheckIgnoreAndroidBackButton() == true;

    public void Show(IEnumerable<PopupParameters> popups)
    {
        wzLog.Info(app, "Showing popups");
        app.LeaveCovered();
        app.DisableBlurScreen3DModelAndHideText();
        foreach (var popup in popups)
        {
            var tool = new MainPopupTool(null, popup);
            if (first != null)
            {
                first.GetLatestChildOrOurself().Open(tool);
                continue;
            }
            first = tool;
            tool.SetupTool();
        }
    }

    public void AskForRestart(string message, string title, string button, bool noButton)
    {
        wzLog.Info(app, "dialog appeared with message: " + message);
        if (restart is { IsDestroying: false })
        {
            restart.UpdateMessageTextFormPopup(message);
            return;
        }
        // From here only the button leads on; a search would go on behind it, and at last complain that there is nobody.
        hasEndedSearch = app.IsScanning;
        if (hasEndedSearch)
        {
            app.StopScanning();
            Network.Requests.CallOffSearches();
        }
        Show([new()
        {
            popup_type = "info",
            title = title,
            description = message,
            no_close = true,
            error = true,
            buttons = noButton ? null : [new() { text = button, action = MainPopupTool.Restart }],
        }]);
        restart = first?.GetLatestChildOrOurself() as MainPopupTool;
    }

    /// <summary>The player goes on where he was; whoever has sought an opponent does so from the Bridge.</summary>
    public void TakeBackRestart()
    {
        if (restart is not { IsDestroying: false } asking)
            return;
        restart = null;
        if (asking == first)
            CloseAll();
        else
            asking.Destroy();
        if (hasEndedSearch && app.VorrakMapView is { BattleStarted: false })
            app.ToBuilder();
    }

    public void ChangeNewest(string message) => (first?.GetLatestChildOrOurself() as MainPopupTool)?.UpdateMessageTextFormPopup(message);

    public void CloseAll()
    {
        first?.Destroy();
        first = restart = null;
        Network.Requests.ResetRestartAppFormShown();
    }

    public void ShowNotice(int priority, string key)
    {
        var kind = Enum.IsDefined((MessageDetailsType)priority) ? (MessageDetailsType)priority : MessageDetailsType.Normal;
        Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            // It passes, so it has to wait until the player can see it.
            yield return Wait.While(() => app.IsPreloaderShown);
            yield return Wait.For(OnceTextsAreThere(() => app.ShowMessage(L10N.GetLocalizedL10NInfo(key, keyIfNotFound: true), kind)));
        }
    }

    /// <summary>A few words that stay until the player has read them. They wait for the Bridge, and for whatever is open there.</summary>
    public void ShowNews(string key)
    {
        Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            // An answer closes all that is open, read or not.
            yield return Wait.While(() => first != null || !IncomingLinks.LobbyIsFree);
            Show([new()
            {
                popup_type = "info",
                title = GlobalConstants.DialogStrings.LastEveningTitle,
                description = L10N.GetLocalizedL10NInfo(key, keyIfNotFound: true),
                localized = true,
                buttons = [new() { text = GlobalConstants.DialogStrings.Ok }],
            }]);
        }
    }

    public static IEnumerator<Wait?> OnceTextsAreThere(Action action)
    {
        while (RulesContext.Client.Config is not { ConfigLoaded: true, LocaleLoaded: true })
            yield return null;
        action();
    }
}
