using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The window is minimised, or the program sleeps. Before that, everything that the server must not lose goes out; afterwards the game goes on
/// where it was, or starts anew when the connection did not survive.
/// </summary>
sealed class Pausing(App app, Synchronization world)
{
    /// <summary>Seconds after which somebody else may have changed the player's squad.</summary>
    const int LongAbsence = 600;

    /// <summary>Seconds within which further warnings of the system change nothing, nor do any after the start.</summary>
    public const int ON_LOW_MEMORY_THROTTLE = 60;

    readonly FramesHold frames = new();
    Job? job;
    double lastWarning;

    public bool IsPaused { get; private set; }

    /// <summary>Raised after each pause and each return.</summary>
    public News<bool> Told { get; } = new();

    public News ResumedNoResync { get; } = new();

    static RulesContext Rules => RulesContext.Client;
    static SyncQueue Queue => Network.Requests;

    public void Set(bool paused)
    {
        if (paused == IsPaused)
            return;
        wzLog.Info(app, $"Game is {(paused ? "paused" : "unpaused")}");
        IsPaused = paused;
        // Back in the battle, its view asks for what has happened.
        if (paused)
            Network.Connection.LookAway();
        App.IsBlurScreenOrPreloaderNotActive = !paused;
        Mixer.Set("MasterVolume", paused ? Mixer.Silence : 0);
        if (paused)
            frames.Begin();
        else
            frames.End();
        GraphicsSettingsTool.SetTargetFrameRate();
        JobHelper.kill_job(job);
        job = Job.make(paused ? PauseSteps() : ResumeSteps());
    }

    public void SaveMemory()
    {
        PlayerPrefsManager.SetInt(DeviceFeatures.LowMemoryPreference, 1);
        var isNews = Clock.RealNow - lastWarning > ON_LOW_MEMORY_THROTTLE;
        lastWarning = Clock.RealNow;
        if (!isNews)
            return;
        StatUtils.get.sendLowMemory();
        ArenaResourcesManager.get.CleanupMemory();
        CrashReportHelper.LeaveBreadcrumb("low memory");
        wzLog.Error(app, "Low memory warning");
        if (Feature.IsItStage())
            app.ShowMessage(GlobalConstants.MessagesStrings.LowMemoryWarning);
        App.LowMemoryHappened = true;
    }

    IEnumerator<Wait?> PauseSteps()
    {
        StatUtils.get.sendAppDeactivated();
        CrashReportHelper.LeaveBreadcrumb("ApplicationPause - pause");
        app.SaveStatus();
        // The world that is on its way takes all that waits with it.
        if (Queue.LastResponseTime > 0 && !app.IsSyncInProgress)
            Queue.onQuit();
        PerformanceMonitor.get.SaveLastPerformanceStatus();
        if (world.IsGameReady)
            PushManager.get.processPushes();
        PlayerPrefsManager.Save();
        yield return null;
        Told.Tell(true);
    }

    IEnumerator<Wait?> ResumeSteps()
    {
        CrashReportHelper.LeaveBreadcrumb("ApplicationPause - restore");
        StatUtils.get.sendAppActivated();
        if (LostDeviceCheckerMgr.Initialized)
            LostDeviceCheckerMgr.instance.MarkWhatCouldBeLostDevice();
        if (world.IsGameReady)
            Resume();
        else
            wzLog.Warn(app, "The game has not finished starting.");
        Told.Tell(false);
        yield break;
    }

    void Resume()
    {
        Push.get.checkPushes();
        Push.get.removeAllLocalPushes();
        ShareHelper.GameParamsSyncronizerRestart();
        ArenaTouchControl.get.LastTouchTime = Clock.RealNow;
        if (Queue.LastResponseTime == 0)
        {
            if (Queue.SyncIsInProgress && app.AppState == AppState.VorrakBattle)
                Rules.Model.Session.SavedCommands = true;
        }
        // A start that runs goes on by itself: minimising does not stop this program.
        else if (!app.IsSyncInProgress)
        {
            // A line that is lost for a moment comes back by itself.
            if (Network.Connection.SfStateMachingInOkState || !Queue.ShouldResyncAfterPause())
            {
                CheckRequests();
                ResumedNoResync.Tell();
            }
            else if (app.AppState != AppState.VorrakBattle)
            {
                if (Queue.Silence > LongAbsence && Rules.Model.Squad.IsInSquad)
                    SquadDataLoaderHelper.get.GetSquadInfo(Rules.Model.Squad.squadId, force: true, our: true);
                app.RestartApp(false);
            }
        }
    }

    /// <summary>Lets the server confirm what it was sent before the pause, whose answer nobody has heard.</summary>
    static void CheckRequests()
    {
        if (Queue.actionQueueCount == 0)
        {
            Queue.SendAllRequestsImmediately(sendEmpty: true);
            return;
        }
        var request = Synchronization.NeedWorld(loadActionsFromFile: false);
        (request.need_world, request.saved_commands) = (0, true);
        Queue.SendAction(request, ActionType.server);
    }
}
