using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The root of the program: it exists from the first frame to the last, and owns the screens that lie over all others.</summary>
public sealed class App : MonoSingleton<App>
{
    const float QuietAfterWaiting = 10;

    static bool isBlurScreenOrPreloaderNotActive = true;
    static double quietSince = double.MinValue;

    readonly Quitting quitting = new();
    readonly ViewSwitch views;
    BlurScreenTool? blurScreenTool;
    ExitTool? exitTool;

    public App() => views = new(this);

    /// <summary>The program is ending, and takes nothing apart any more that ends with it anyway.</summary>
    public bool isQuit;

    /// <summary>Another server than the built-in one, if a link has named it.</summary>
    public string? customServerUrlFromURLSCHEME;

    /// <summary>The back key, when nothing that lies over the screens has taken it.</summary>
    public Action? AndroidBackButtonPressed;

    /// <summary>What lies over every screen; null until it is first needed.</summary>
    public MessagesTool? MessagesTool { get; private set; }

    /// <summary>Where icons come from.</summary>
    public AtlasManager AtlasesList => field ??= Object.Get<AtlasManager>() ?? Object.Add<AtlasManager>();

    /// <summary>Nobody has waited behind a loading screen for some seconds, so that times measured now mean something.</summary>
    public static bool IsBlurScreenOrPreloaderNotActive
    {
        get => isBlurScreenOrPreloaderNotActive && Clock.RealNow > quietSince;
        set
        {
            isBlurScreenOrPreloaderNotActive = value;
            if (value)
                quietSince = Clock.RealNow + QuietAfterWaiting;
        }
    }

    // Where the player is

    public AppState AppState { get; set; }

    /// <summary>The window is minimised, or the program sleeps.</summary>
    public bool IsPaused { get; private set; }

    public VorrakMapView? VorrakMapView => views.Battle;
    public VorrakBuilderMapView? VorrakBuilderMapView => views.Lobby;

    public bool VorrakBattleOrReplay() => AppState is AppState.VorrakBattle or AppState.VorrakReplay;

    public bool VorrakBuilder() => AppState == AppState.VorrakBuilder;

    public MapView? GetCurrentMapView() => VorrakBuilder() ? VorrakBuilderMapView : VorrakBattleOrReplay() ? VorrakMapView : null;

    /// <summary>Goes into a battle against a bot on this machine, or into a replay.</summary>
    public void EnterVorrakBattleOffline(bool replay)
    {
        const float Curtain = 0.5f, Flight = 1;
        VorrakMapView.OfflineMode = true;
        FadeIn(Curtain);
        var flight = LibModel.Instance.TutorialCompleted() ? Flight : 0;
        if (VorrakBattleOrReplay())
        {
            DisableViews();
            flight = 0;
        }
        views.FlyToBattle(flight, red: false, replay, LoadVorrakScene);
    }

    /// <summary>Flies into the battle, then calls back.</summary>
    public IEnumerator<Wait?> CameraToBattle(float time, bool red, bool replay, Action? callback)
    {
        if (VorrakBuilderMapView is { Initialized: false })
            DisableVorrakBuilder();
        return ViewSwitch.FlightSteps(time, red, replay, callback);
    }

    /// <summary>Brings the camera to the battle if it is not on its way already.</summary>
    public void SetCameraToBattle(bool red, bool replay)
    {
        if (!views.IsFlying)
            views.FlyToBattle(0, red, replay, null);
    }

    public void LoadVorrakScene()
    {
        wzLog.Info(this, "Loading vorrak scene");
        views.Load(AppState.VorrakBattle);
    }

    public void LoadCityBuilderScene()
    {
        wzLog.Info(this, "Loading city scene");
        views.StopFlight();
        views.Load(AppState.VorrakBuilder);
    }

    /// <summary>Brings the view of the present state once the old one is gone.</summary>
    public IEnumerator<Wait?> InstantiateView() => views.MakeSteps();

    /// <summary>Back to the lobby, from wherever the player is.</summary>
    public void ToBuilder() => LoadCityBuilderScene();

    public void DisableViews() => views.TakeDown();

    public void DisableVorrak() => views.TakeDownBattle();

    public void DisableVorrakBuilder() => views.TakeDownLobby();

    // Out of a search, or of a battle that is only watched

    /// <summary>An opponent is looked for once more; the server's time of the look after that.</summary>
    public event Action<int>? ScanRetry;

    public void OnScanRetry(int nextRescan) => ScanRetry?.Invoke(nextRescan);

    /// <summary>Whole seconds since the search began. None can begin yet.</summary>
    public int ScanningTime() => 0;

    /// <param name="eventName">Why, for the statistics.</param>
    public void LeaveScan(string eventName, int eventNum, int timePassed) => Leave(new VorrakLeaveScan(RulesContext.Client), eventName, eventNum, timePassed);

    public void SpectatorLeave(string eventName, int eventNum, int timePassed) => Leave(new VorrakSpectatorLeave(RulesContext.Client), eventName, eventNum, timePassed);

    static void Leave(ActionBase leave, string eventName, int eventNum, int timePassed)
    {
        StatUtils.get.sendScanStats(eventName, eventNum, timePassed);
        leave.Execute(false, true, true, true);
        LibProcessor.Instance.ProcessRequests(true);
    }

    // The benchmark

    /// <summary>Null outside of a pass.</summary>
    public BenchmarkTool? BenchmarkTool { get; set; }

    /// <summary>Gives up the run, if there is one, with all its figures.</summary>
    public void BreakBenchmark()
    {
        BenchmarkTool?.Destroy();
        BenchmarkTool = null;
        BenchmarkTool.Reset();
    }

    // Messages

    public MessagesTool CreateMessagesTool()
    {
        if (MessagesTool != null)
            return MessagesTool;
        MessagesTool = new MessagesTool();
        MessagesTool.SetupTool();
        return MessagesTool;
    }

    public void ShowMessage(string msg, MessageDetailsType type = MessageDetailsType.Normal) => CreateMessagesTool().AddMessage(msg, type);

    public void ShowMessage<T>(Action<T> setup) where T : UIMessage => CreateMessagesTool().AddMessage(setup);

    public void ShowMessage<T>(Action<T> setup, float delay) where T : UIMessage => CreateMessagesTool().AddMessage(setup, delay);

    public void ShowMessage<T>(Action<T> setup, Vector2 screen_position) where T : UIMessage => CreateMessagesTool().AddMessage(setup, screen_position);

    public void ClearAllMessages() => MessagesTool?.ClearMessages();

    /// <summary>Shows a bubble beside something, with the content of class T filled by the callback.</summary>
    public void ShowUniversalPopup<T>(Action<T>? setup_cb, UIUniversalPopupWidget.ArrowPosition arrowPosition, UIRect startPosition, float pivot = 0.5f,
        Action<UIUniversalPopupWidget>? popupHiddenCallback = null) where T : UIUniversalPopupContent =>
        CreateMessagesTool().ShowPopup(setup_cb, arrowPosition, startPosition, pivot, popupHiddenCallback);

    public void HideUniversalPopup(Action<UIUniversalPopupWidget>? popupHiddenCallback = null) => CreateMessagesTool().HidePopup(popupHiddenCallback);

    /// <summary>Nothing can be clicked until <see cref="UnlockInterface"/>.</summary>
    public void LockInterface() => MessagesTool?.LockInterface();

    public void UnlockInterface() => MessagesTool?.UnlockInterface();

    /// <summary>Lets the screen be seen again.</summary>
    public void FadeIn(float duration) => CreateMessagesTool().FadeIn(duration);

    /// <summary>Covers the screen.</summary>
    public void FadeOut(float duration) => CreateMessagesTool().FadeOut(duration);

    // The waiting screen

    /// <param name="showButton">Whether the player may give up waiting. Before the end of the tutorial there is no such button.</param>
    public void SetBlurScreen(string text, bool showButton)
    {
        wzLog.Info(this, "Setting blur screen");
        GuiSoundController.PlayGuiSounds = false;
        if (blurScreenTool == null)
        {
            blurScreenTool = new BlurScreenTool();
            blurScreenTool.SetupTool();
        }
        UIFormManager.Instance.MakeTopCanvasScreenshot(blur: true);
        blurScreenTool.ShowBlurScreen();
        blurScreenTool.SetText(text);
        if (showButton && LibModel.Instance.TutorialCompleted())
            blurScreenTool.ShowButton();
        else
            blurScreenTool.HideButton();
    }

    public void DisableBlurScreen()
    {
        GuiSoundController.PlayGuiSounds = true;
        UIFormManager.Instance.ReleaseTopCanvasScreenshoter();
        blurScreenTool?.Destroy();
        blurScreenTool = null;
    }

    /// <summary>Fetches the player's whole world anew.</summary>
    public void SendNeedWorldRequest(bool loadActionsFromDisc, bool tellAboutSavedCommands) =>
        wzLog.InfoOnce(nameof(App), "There is no server yet that the world could be fetched from.");

    /// <summary>Starts the game anew from the server's world.</summary>
    public void RestartApp(bool clearSavedActions) => wzLog.InfoOnce(nameof(App), "There is no server yet from which the game could start anew.");

    // The end

    /// <summary>Asks whether to leave the game, if that question is not there already.</summary>
    public void ShowExitWindow(UIFormMessageBox.ButtonsSetup buttonSetup = UIFormMessageBox.ButtonsSetup.YesNo, string? title = null, string? message = null)
    {
        if (exitTool != null)
            return;
        exitTool = new ExitTool(buttonSetup, title, message);
        exitTool.SetupTool();
    }

    public void HideExitWindow()
    {
        exitTool?.Destroy();
        exitTool = null;
    }

    /// <summary>Saves what has to be kept, and ends the program.</summary>
    public void QuitNow()
    {
        // Once the program is ending no tool closes any more.
        HideExitWindow();
        isQuit = true;
        MainLoop.Quit();
    }

    protected override void OnCreated()
    {
        UIFormManager.Create();
        RulesContext.Client.Statistics = StatUtils.get;
        Window.MayQuit = quitting.MayQuit;
        Window.Paused += SetPaused;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Window.Paused -= SetPaused;
    }

    protected override void OnFrame()
    {
        Network.Step();
        if (!Input.Pressed(Key.Escape))
            return;
        if (CreateMessagesTool().UniversalPopupShowed())
            HideUniversalPopup();
        else
            AndroidBackButtonPressed?.Invoke();
    }

    void SetPaused(bool paused) => IsPaused = paused;
}
