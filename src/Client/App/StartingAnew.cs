namespace Vantorel;

/// <summary>Starts the game anew without ending the program: every screen goes, and the world is fetched again.</summary>
sealed class StartingAnew(App app, Synchronization world)
{
    Job? reconnecting;

    public void Begin(bool dropSavedActions)
    {
        wzLog.Info(app, "Restarting app");
        var rules = RulesContext.Client;
        StatUtils.get.AllowIAPPredict();
        UIFormManager.Instance.ReleaseTopCanvasScreenshoter();
        app.UnlockInterface();
        VorrakBuilderMapView.CleanUpOnRestart();
        AssetBundlesManager.get.StopAllDownloads();
        ArenaAsyncRequestsHelper.get.StopAssetBundlesBackgroundDownload();
        // After these: who has waited for a download is on the way into a battle now. Nor may an answer that is being taken lead anywhere.
        app.StopAll();
        Network.Requests.ServerResponse = null;
        Network.Requests.ResetRestartAppFormShown();
        rules.Processor.ProcessRequests(true);
        Network.Requests.CallOffSearches();
        rules.Processor.Quests.ClearQuestsHash();
        QuestsHelper.get.ResetQuests();
        rules.Processor.ResetCommandCounter();
        app.HideExitWindow();
        wzLog.Info(app, "APP is restarting! All queues are cleared");
        rules.Model.Session.ResetSessionIdToNewSession(sendLogin: true, needResetAttacks: true);
        app.DisableBlurScreen();
        // Until the server answers there is nothing else to see.
        app.ShowFormPreloader();
        app.ReloadPreloader();
        ReplayHelper.get.dirty = true;
        // It comes again with the world, unless another machine has been paid meanwhile.
        LeagueHelper.ResultsDelayedAction = null;
        app.HideNavigationHelp();
        Reconnect(dropSavedActions);
    }

    /// <summary>Makes the connection anew, then fetches the world. Only one start runs at a time: the last one counts.</summary>
    public void Reconnect(bool dropSavedActions)
    {
        JobHelper.kill_job(reconnecting);
        reconnecting = Job.make(Network.Connection.ReconnectAndWaitForValidState(() => world.Begin(dropSavedActions)));
    }

    /// <summary>Goes on as the player of another account, from now on.</summary>
    public void SwitchTo(string id)
    {
        // The identifier opens the account, so no log line may hold it.
        CrashReportHelper.LeaveBreadcrumb(nameof(App.setNewPreferedIdAndRestart));
        if (id == UserInfo.Instance.uniqueIdentifier)
            return;
        // What still waits, was open or half written belongs to the player before.
        SavedTools.Forget();
        PlayerPrefsManager.DeleteKey(SquadChatTool.CURRENT_MSG_KEY);
        PlayerPrefsManager.DeleteKey(GlobalChatTool.CURRENT_MSG_KEY);
        // The next one has seen neither his letters nor the shop, and was told of his islands elsewhere.
        PlayerPrefsManager.DeleteKey(GlobalConstants.INBOX_LAST_MSG_TIMESTAMP_KEY);
        ShopVisits.Forget();
        Rise.Forget();
        UserInfo.Instance.setPreferedUserId(id, () => Begin(dropSavedActions: true));
    }
}
