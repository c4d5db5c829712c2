using Vantorel.Engine;

namespace Vantorel;

/// <summary>Fetches the player's whole world, at the start and whenever the game starts anew, and leads to where the player left off.</summary>
sealed class Synchronization(App app, Answers answers)
{
    /// <summary>A server that has failed is not asked again at once, and after so many times the player decides.</summary>
    const int MostFailures = 3;

    /// <summary>In seconds.</summary>
    const float Curtain = 0.5f;

    readonly Lazy<ConfigLoader> loader = new(static () => new(RulesContext.Client.Config, Network.Files, RulesContext.Client.Statistics));
    Job? request;
    int failures;
    SceneObject? intro;

    /// <summary>The first request for the world has been sent.</summary>
    public bool FirstSent { get; private set; }

    /// <summary>Its answer has not come yet.</summary>
    public bool FirstIsInProcess { get; private set; }

    /// <summary>Everything that an answer needs is there.</summary>
    public bool IsGameReady { get; set; }

    static SyncQueue Queue => Network.Requests;
    static RulesContext Rules => RulesContext.Client;

    public IEnumerator<Wait?> FirstSteps()
    {
        wzLog.Info(app, "First sync has started");
        yield return Wait.For(Network.Connection.WaitForValidSate());
        Rules.Model.Session.ResetSessionIdToNewSession(sendLogin: true, needResetAttacks: true);
        FirstSent = FirstIsInProcess = true;
        Begin(dropSavedActions: false);
    }

    /// <summary>Another player, or another server: what the loading screen shows is a first start again.</summary>
    public void CountAsFirst() => FirstIsInProcess = true;

    public void Begin(bool dropSavedActions)
    {
        app.StopAll();
        app.IsSyncInProgress = true;
        GuiSoundController.PlayGuiSounds = false;
        if (!app.IsPreloaderShown)
            app.ShowFormPreloader();
        app.SetPreloaderState(PreloaderState.WaitingForServerData);
        Queue.StopAll(clearQueue: dropSavedActions, drop_flushed_actions: dropSavedActions);
        Queue.ServerResponse = (answer, status) => Job.make(Take(answer, status));
        Send(NeedWorld(loadActionsFromFile: true));
    }

    /// <summary>Asks for the world while the game runs. Whoever hears the queue's answers goes on doing so.</summary>
    public void Ask(bool loadActionsFromDisc, bool tellAboutSavedCommands)
    {
        wzLog.Info(app, $"Requesting need world. Load actions from disc?: {loadActionsFromDisc}");
        app.StopAll();
        Queue.StopAll(clearQueue: false, drop_flushed_actions: false);
        JobHelper.kill_job(request);
        request = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return null;
            var wanted = NeedWorld(loadActionsFromDisc);
            if (tellAboutSavedCommands && Queue.actionQueueCount > 0)
                wanted.saved_commands = true;
            Send(wanted);
        }
    }

    /// <summary>A request for the world, with what an earlier run could not bring to the server if that is asked for.</summary>
    public static SyncData.SystemRequest NeedWorld(bool loadActionsFromFile)
    {
        var wanted = loadActionsFromFile && Queue.LoadSavedActions() is { actions.Count: > 0 } saved ? saved : null;
        wanted?.saved_commands = true;
        wanted ??= new();
        (wanted.need_world, wanted.user_id, wanted.name) = (1, Rules.User.uniqueIdentifier, Rules.User.userName);
        return wanted;
    }

    /// <summary>Ends the film for new players, if it runs.</summary>
    public void StopIntro() => intro.OrNull()?.Destroy();

    /// <summary>Gives up loading configuration and texts.</summary>
    public void StopConfigJobs() => loader.Value.KillLoadConfigAndLocaleJobs();

    static void Send(SyncData.SystemRequest wanted)
    {
        wanted.immediate_request = true;
        Queue.SendAction(wanted, ActionType.server);
    }

    /// <summary>Takes the answer to <see cref="Begin"/>.</summary>
    IEnumerator<Wait?> Take(SyncData? answer, QueueStatus status)
    {
        wzLog.Info(app, "In OnAuthResult");
        app.DestroyMainPopupTool();
        FirstIsInProcess = false;
        yield return Wait.While(() => !IsGameReady);
        if (status != QueueStatus.Completed || answer?.system == null)
        {
            // A job of its own: stopping the queue ends the one that takes its answer.
            JobHelper.kill_job(request);
            request = Job.make(TryAgain());
            yield break;
        }
        failures = 0;
        answers.Last = answer;
        WarnOfFullDisk();
        answers.TellAboutLostActions(answer);
        yield return Wait.For(LoadConfiguration(answer));
        Queue.ServerResponse = null;
        if (Rules.Config is not { ConfigLoaded: true, LocaleLoaded: true })
        {
            wzLog.Error(app, "Could not load configuration file");
            Queue.ShowConnectionProblemsForm(maintenance: false);
        }
        else
        {
            yield return Wait.For(EnterGame(answer));
        }
        answers.ShowPopups(answer);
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

    IEnumerator<Wait?> TryAgain()
    {
        Queue.StopAll(clearQueue: true, drop_flushed_actions: false);
        if (++failures > MostFailures)
        {
            failures = 0;
            Queue.ShowConnectionProblemsForm(maintenance: false);
            yield break;
        }
        yield return Wait.Real(SyncQueue.Fibonacci(failures + 1));
        Begin(dropSavedActions: false);
    }

    IEnumerator<Wait?> LoadConfiguration(SyncData answer)
    {
        var (config, named) = (Rules.Config, answer.system!.configs!);
        if (!config.CheckConfig(answer) || !config.ConfigLoaded)
        {
            app.SetPreloaderState(PreloaderState.UpdatingConfig);
            yield return Wait.For(loader.Value.LoadMainConfig(named));
        }
        if (!config.CheckLocale(answer))
            yield return Wait.For(loader.Value.LoadCurrentLocale(app.GetCurrentLocale(), named.locales));
    }

    IEnumerator<Wait?> EnterGame(SyncData answer)
    {
        yield return Wait.For(ArenaAsyncRequestsHelper.LearnWhatThereIs());
        App.LocalizeConstantMessages();
        app.InitializeNavigation();
        app.FillModel(answer, AppState.VorrakBuilder);
        app.SetPreloaderState(PreloaderState.WaitingForServerData);
        yield return null;
        yield return new WaitForArenaDownload(Rules.Model.OurCurrentArena);
        ArenaAsyncRequestsHelper.get.AssetBundlesBackgroundDownload();
        if (answer.world == null)
            yield break;
        app.OnUserWorldBecameAvailable();
        if (Rules.Model.TutorialCompleted())
            app.FirstTimeLoadScene(builder: Network.Connection.Battles.CurrentBattleRoomId < 0);
        else
            ArenaObjectsPool.instance.request_object_async("Intro", ShowIntro);
    }

    /// <summary>Whoever is new sees where he is before his first battle.</summary>
    void ShowIntro(SceneObject? film)
    {
        intro = film;
        if (film == null)
        {
            NotYet.Say("No film shows the harbour before the first battle");
            app.IntroClipEndedHandler();
            return;
        }
        SceneRenderMgr.instance.RemoveCurrentArena();
        Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            app.FadeOut(Curtain);
            yield return Wait.Real(Curtain);
            app.DestroyPreloader();
            app.FadeIn(0);
        }
    }
}
