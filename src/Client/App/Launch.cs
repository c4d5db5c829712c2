using Vantorel.Engine;

namespace Vantorel;

/// <summary>Brings the game up: first a picture, then the services, while the server inside the program reads its content.</summary>
sealed class Launch(App app, Synchronization world)
{
    readonly Subscriptions firstView = new();

    public void Begin() => Job.make(Steps());

    IEnumerator<Wait?> Steps()
    {
        wzLog.Info(app, "Starting app");
        StatUtils.get.sendAppActivateStarted();
        StatUtils.get.trackLaunchStart();
        ScreenTimeout.get.Loading();
        RulesContext.Client.Config.CurrentLocale = Languages.OfStart();
        URLSchemeManager.get.checkSavedInNativeUrl();
        app.ShowFormPreloader();
        Network.Begin();
        yield return Wait.EndOfFrame;
        app.SetPreloaderState(PreloaderState.InitializingGUI);
        Job.make(world.FirstSteps());
        yield return null;
        MakeServices();
        TapticManager.ApplyPlayerSettings();
        // Whoever is here needs no reminder any more.
        Push.get.checkPushes();
        Push.get.removeAllLocalPushes();
        // Most players find themselves where they were, and the island takes longer than the server.
        if (PlayerPrefsManager.HasKey(WorldQueries.LastArenaPreference))
            MapView.SetupArena();
        Window.Icon = Sprite.Named("app-icon")!;
        AssetsDownloadManagerSysManager.instance.StartDownload(null);
        firstView.Add(MapView.ViewInitializedEvent, ApplyDownloads);
        wzLog.Info(app, "StartApp");
        StatUtils.get.sendAppActivateSuccess();
        StatUtils.get.sendCurrentIME();
        world.IsGameReady = true;
        yield return Wait.For(Warmup.WhileWaiting(() => app.AppState == AppState.Loading));
        // Whoever is new goes into his first battle without having seen the lobby; his film leaves time enough.
        yield return Wait.While(() => app.VorrakBuilderMapView is not { Initialized: true } && Scene.First<IntroClipController>() == null);
        yield return Wait.For(Warmup.LongSteps());
        Warmup.Begin();
        Job.make(Tidying.Steps());
        Job.make(new MemoryWatch(app.native_onLowMemory).Steps());
    }

    // Only a scene has something to apply them to.
    void ApplyDownloads(MapView view)
    {
        firstView.Dispose();
        AssetsDownloadManagerSysManager.instance.ReloadAndStartApplyingAssets();
    }

    /// <summary>All that a scene needs and that lives as long as the program.</summary>
    public static void MakeServices()
    {
        VorrakCamera.Create();
        PerformanceMonitor.Create();
        WzAudioManager.get.ApplayPlayerSettings();
        TTSManager.Create();
        SubsystemMgrHelper.InitAllSubsystemMgrs();
        ArenaTouchControl.Create();
        if (LaunchOptions.get.Practises != null)
            Practice.ShowBanner();
        SocialAPI.Create();
        SocialConnectionHelper.get.Initialize();
        wzSupportManager.Create();
        DebugInfo.Create();
        GAHelper.Create();
        SupportEventListener.Create();
        SceneRenderMgr.instance.CreateMainSceneLevel();
    }
}
