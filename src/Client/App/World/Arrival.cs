using Vantorel.Engine;

namespace Vantorel;

/// <summary>Puts the first answer of a start to use: configuration and texts first, then the player's world, and the scene where the player belongs.</summary>
sealed class Arrival(App app)
{
    readonly Lazy<ConfigLoader> loader = new(static () => new(RulesContext.Client.Config, Network.Files, RulesContext.Client.Statistics));
    SceneObject? intro;
    bool awaitsIntro;

    // What is left to do has many short steps, each in a frame of its own.
    const float HurrySeconds = 1;

    static RulesContext Rules => RulesContext.Client;

    public IEnumerator<Wait?> Steps(SyncData answer)
    {
        MainLoop.Hurry(HurrySeconds);
        WarnOfFullDisk();
        yield return Wait.For(LoadConfiguration(answer));
        Network.Requests.ServerResponse = null;
        if (Rules.Config is { ConfigLoaded: true, LocaleLoaded: true })
        {
            yield return Wait.For(EnterGame(answer));
            yield break;
        }
        wzLog.Error(app, "Could not load configuration file");
        Network.Requests.ShowConnectionProblemsForm(maintenance: false);
    }

    public void Stop()
    {
        loader.Value.KillLoadConfigAndLocaleJobs();
        awaitsIntro = false;
        intro.OrNull()?.Destroy();
    }

    // Neither configuration nor texts are there to say it with.
    void WarnOfFullDisk()
    {
        if (Etcetera.GetFreeDiskSpace() is not { } free || free >= Rules.Config.Constants.min_disk_space)
            return;
        app.ShowPopups([new()
        {
            popup_type = "info",
            localized = true,
            title = Word(GlobalConstants.HintsStrings.LowDiskSpacePopupTitle),
            description = Word(GlobalConstants.HintsStrings.LowDiskSpacePopupWarning),
            buttons = [new() { text = Word(GlobalConstants.HintsStrings.LowDiskSpacePupupButtonText) }],
        }]);

        static string Word(string key) => GlobalConstants.HintsStrings.GetPreloaderMessage(Rules.Config.CurrentLocale, key);
    }

    IEnumerator<Wait?> LoadConfiguration(SyncData answer)
    {
        var (config, named) = (Rules.Config, answer.system!.configs!);
        if (!config.CheckConfig(answer) || !config.ConfigLoaded)
        {
            app.SetPreloaderState(PreloaderState.UpdatingConfig);
            yield return Wait.For(loader.Value.LoadMainConfig(named));
            LeagueHelper.ClearShieldColorsCache();
        }
        if (!config.CheckLocale(answer))
            yield return Wait.For(loader.Value.LoadCurrentLocale(app.GetCurrentLocale(), named.locales));
    }

    IEnumerator<Wait?> EnterGame(SyncData answer)
    {
        yield return Wait.For(ArenaAsyncRequestsHelper.LearnWhatThereIs());
        App.LocalizeConstantMessages();
        app.InitializeNavigation();
        OpenStore();
        app.FillModel(answer, AppState.VorrakBuilder);
        app.SetPreloaderState(PreloaderState.WaitingForServerData);
        yield return null;
        yield return new WaitForArenaDownload(Rules.Model.OurCurrentArena);
        ArenaAsyncRequestsHelper.get.AssetBundlesBackgroundDownload();
        if (answer.world == null)
            yield break;
        // With the prices comes what was paid and never credited.
        Payments.get.requestPriceForItemsWithIapCodes();
        app.OnUserWorldBecameAvailable();
        app.UpdateExternalUserProperties();
        FirebaseWrapper.RemoteConfigFetchDataAsync();
        if (Rules.Model.TutorialCompleted())
        {
            app.FirstTimeLoadScene(builder: Network.Connection.Battles.CurrentBattleRoomId < 0);
            yield break;
        }
        awaitsIntro = true;
        ArenaObjectsPool.get.request_object_async("Intro", ShowIntro);
    }

    // Once in a run, however often the game starts anew.
    static void OpenStore()
    {
        if (Payments.get.isInitialized)
            return;
        Payments.get.init();
        LocalizedPricesManager.Initialize();
        RewardedVideoManager.get.InitVideo();
    }

    /// <summary>Whoever is new sees where he is before his first battle. The loading screen, an evening sky as well, lifts from the film like mist.</summary>
    void ShowIntro(SceneObject? film)
    {
        if (!awaitsIntro)
        {
            // The game has started anew meanwhile.
            film?.Destroy();
            return;
        }
        (intro, awaitsIntro) = (film, false);
        if (film == null)
        {
            wzLog.Error(app, "There is no film to show before the first battle");
            app.IntroClipEndedHandler();
            return;
        }
        SceneRenderMgr.instance.RemoveCurrentArena();
        app.SetProgressDone();
        app.DestroyPreloader();
    }
}
