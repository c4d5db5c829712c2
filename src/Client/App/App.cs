using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The root of the program: it exists from the first frame to the last, and owns the screens that lie over all others.</summary>
public sealed class App : MonoSingleton<App>
{
    readonly PaceHold hurry = new();
    readonly InterfaceHold interfaceHold = new();
    readonly Subscriptions news = new();
    readonly Quitting quitting = new();
    readonly HelpDesk help = new();
    readonly ViewSwitch views;
    readonly WaitingScreens waiting;
    readonly ServerPopups popups;
    readonly Answers answers;
    readonly Synchronization world;
    readonly Scanning scanning;
    readonly Pausing pausing;
    readonly StartingAnew restarting;
    readonly BenchmarkRun benchmark;

    public App()
    {
        (views, waiting, popups, answers, scanning) = (new(this), new(this), new(this), new(this), new(this));
        world = new(this, answers);
        (pausing, restarting, benchmark) = (new(this, world), new(this, world), new(this));
    }

    /// <summary>Starts the game: the loading screen, the player's world, and the lobby.</summary>
    public void Begin() => new Launch(this, world).Begin();

    /// <summary>The program is ending, and takes nothing apart any more that ends with it anyway.</summary>
    public bool isQuit { get; set => UIFormManager.Instance.FormsGoAtOnce = field = value; }

    /// <summary>Another server than the built-in one, if a link has named it.</summary>
    public static string? customServerUrlFromURLSCHEME { get => ServerAddress.get.FromLink; set => ServerAddress.get.FromLink = value; }

    /// <summary>Where the game's server is, as "sf://host:port".</summary>
    public string serverUrl => ServerAddress.get.Url;

    [Given] public bool IsOnBuildSettingsServer() => serverUrl == BuildSettings.SERVER_URL;

    /// <summary>The back key, when nothing that lies over the screens has taken it.</summary>
    public News AndroidBackButtonPressed { get; } = new();

    /// <summary>What lies over every screen; null until it is first needed.</summary>
    public MessagesTool? MessagesTool { get; private set; }

    /// <summary>Where icons come from.</summary>
    [Given] public AtlasManager AtlasesList => AtlasManager.get;

    // Where the player is

    public AppState AppState { get; set; }

    /// <summary>How many times faster than usual everything runs, the server's clock on this machine included.</summary>
    public int Speed { get => Network.Requests.Clock.Speed; set => hurry.Begin(Network.Requests.Clock.Speed = value); }

    public VorrakMapView? VorrakMapView => views.Battle;
    public VorrakBuilderMapView? VorrakBuilderMapView => views.Lobby;

    public bool VorrakBattleOrReplay() => AppState is AppState.VorrakBattle or AppState.VorrakReplay;

    public bool VorrakBuilder() => AppState == AppState.VorrakBuilder;

    /// <summary>The player is there, and on no way into a battle.</summary>
    public bool IsOnBridge => VorrakBuilder() && !views.IsFlying;

    public MapView? GetCurrentMapView() => VorrakBuilder() ? VorrakBuilderMapView : VorrakBattleOrReplay() ? VorrakMapView : null;

    /// <summary>The battle that the player is in or on the way into; null when he is going nowhere.</summary>
    public BattleKind? BattleKind => views.Kind;

    /// <summary>Goes into a battle, whichever it is. False without a deck, which battles of the server ask for.</summary>
    public bool Enter(BattleKind kind)
    {
        // The first battle of all comes before any lobby.
        Network.Requests.ServerResponse = answers.Hear;
        return views.Enter(kind);
    }

    /// <summary>Goes into a battle against a bot on this machine.</summary>
    public void EnterVorrakBattleOffline() => Enter(new() { IsOffline = true });

    /// <summary>Goes into a battle of the server. False without a deck.</summary>
    /// <param name="scan">Off when the battle is there already.</param>
    public bool EnterVorrakBattle(bool scan) => views.Enter(new(), scan ? () => Scan(auto: false) : null);

    /// <summary>The server has put the player into a battle's room: the search has led to it, or a friend, or an earlier run of the program.</summary>
    public void SmartfoxBattleRoomJoinedHandler(string roomName, int battle_id) => views.EnterRoom(battle_id);

    /// <summary>Goes into a battle against a friend, or to watch one. False without a deck, unless the player only watches.</summary>
    /// <param name="parameters">What the server asks for; "custom_action_name" names the command.</param>
    public bool EnterVorrakFriendlyBattle(JsonMap parameters) => views.EnterFriendly(parameters);

    /// <summary>The lobby is still there, and nothing can be done in it any more.</summary>
    public bool IsOnWayIntoBattle => views.HoldsPlayer;

    /// <summary>Brings the camera to the battle if it is not on its way already.</summary>
    public void SetCameraToBattle(bool red, bool replay)
    {
        if (!views.IsFlying)
            views.FlyToBattle(0, red, replay, null);
    }

    public void LoadCityBuilderScene() => views.LoadCityBuilderScene();

    /// <summary>The first scene after a start: the lobby, or the battle that the player is still in.</summary>
    public void FirstTimeLoadScene(bool builder)
    {
        ShowPreloader();
        SetPreloaderState(PreloaderState.LoadingScene);
        Network.Requests.ServerResponse = answers.Hear;
        if (builder)
            LoadCityBuilderScene();
        else
            Enter(new() { IsRejoined = true });
        StatUtils.get.sendAppActivated();
        ArenaTouchControl.get.LastTouchTime = Clock.RealNow;
    }

    /// <summary>Back to the lobby, from wherever the player is.</summary>
    public void ToBuilder()
    {
        StopScanning();
        if (Network.Connection.SfStateMachingInOkState)
            Network.Connection.LeaveBattleRoom();
        LoadCityBuilderScene();
    }

    public void DisableViews() => views.DisableViews();

    public void DisableVorrak() => views.DisableVorrak();

    // The search for an opponent, and the way out of it or of a battle that is only watched

    /// <summary>Looks for an opponent until there is a battle. False when that goes on already, or is not allowed.</summary>
    /// <param name="auto">A tester's bot plays.</param>
    public bool Scan(bool auto) => scanning.Begin(auto);

    public bool IsScanning => scanning.IsRunning;

    public void StopScanning() => scanning.Stop();

    /// <summary>An opponent is looked for once more; the server's time of the look after that.</summary>
    public News<int> ScanRetry { get; } = new();

    public void OnScanRetry(int nextRescan) => ScanRetry.Tell(nextRescan);

    /// <summary>Whole seconds since the search began.</summary>
    public int ScanningTime() => scanning.Time;

    /// <param name="eventName">Why, for the statistics.</param>
    public void LeaveScan(string eventName, int eventNum, int timePassed) => Leave(new VorrakLeaveScan(RulesContext.Client), eventName, eventNum, timePassed);

    public void SpectatorLeave(string eventName, int eventNum, int timePassed) =>
        Leave(new VorrakSpectatorLeave(RulesContext.Client), eventName, eventNum, timePassed);

    void Leave(ActionBase leave, string eventName, int eventNum, int timePassed)
    {
        var battle = VorrakMapView.OrNull();
        battle?.IsGivenUp = true;
        StatUtils.get.sendScanStats(eventName, eventNum, timePassed);
        leave.Enqueue();
        LibProcessor.Instance.ProcessRequests(true);
        // The server leads home but once, and that word gets lost with the line.
        Network.Requests.Follow(leave).Then(_ =>
        {
            if (battle != null && battle == VorrakMapView && VorrakBattleOrReplay())
                ToBuilder();
        });
    }

    // Letters to us

    /// <summary>Asks what the player thinks of the game, unless that question is there already.</summary>
    public void ShowWzFeedbackWindow() => help.AskForStars();

    public void HideWzFeedbackWindow() => help.StopAskingForStars();

    public bool WzFeedbackWindowShowed => help.AsksForStars;

    /// <summary>Lets the player write to us.</summary>
    /// <param name="dataToSend">What we should know beside that.</param>
    public void ShowCustomSupportDialog(IReadOnlyDictionary<string, string> dataToSend) => help.ShowLetter(dataToSend);

    /// <param name="post_data">As JSON.</param>
    /// <param name="arrived">Hears whether it has.</param>
    public void SendSupportDataImmediately(string post_data, Action<bool>? arrived = null) => HelpDesk.Send(post_data, arrived);

    /// <summary>Tells those who count events outside of the game who plays: by a name that opens no account.</summary>
    public void UpdateExternalUserProperties()
    {
        FirebaseWrapper.AnalyticsSetUserId(StatUtils.getStatsUID());
        if (UserInfo.Instance.userName is { Length: > 0 } name)
            FirebaseWrapper.AnalyticsSetUserProperty("name", name);
    }

    // The benchmark

    /// <summary>Something outside of the game measures it: from now on nothing is counted.</summary>
    public void StartBenchmark() => StatUtils.DisableStats = true;

    /// <summary>Plays some battles and measures them, unless that goes on already.</summary>
    public void ShowBenchmark() => benchmark.Begin();

    /// <summary>Null outside of a pass.</summary>
    public BenchmarkTool? BenchmarkTool { get => benchmark.Pass; set => benchmark.Pass = value; }

    /// <summary>Ends the pass.</summary>
    public void HideBenchmark() => benchmark.EndPass();

    /// <summary>Gives up the run, if there is one, with all its figures.</summary>
    public void BreakBenchmark() => benchmark.Break();

    // Messages

    public MessagesTool CreateMessagesTool()
    {
        if (MessagesTool != null)
            return MessagesTool;
        MessagesTool = new MessagesTool();
        MessagesTool.SetupTool();
        return MessagesTool;
    }

    public void ShowMessage(string msg, MessageDetailsType type = MessageDetailsType.Normal) => Tell(tool => tool.AddMessage(msg, type));

    public void ShowMessage<T>(Action<T> setup) where T : UIMessage => Tell(tool => tool.AddMessage(setup));

    public void ShowMessage<T>(Action<T> setup, float delay) where T : UIMessage => Tell(tool => tool.AddMessage(setup, delay));

    public void ShowMessage<T>(Action<T> setup, Vector2 screen_position) where T : UIMessage => Tell(tool => tool.AddMessage(setup, screen_position));

    // Makers look on, and would note what messages need.
    void Tell(Action<MessagesTool> message)
    {
        if (BattleKind is not { Recorder: not null })
            message(CreateMessagesTool());
    }

    public void ClearAllMessages() => MessagesTool?.ClearMessages();

    /// <summary>Shows a bubble beside something, with the content of class T filled by the callback.</summary>
    public void ShowUniversalPopup<T>(Action<T>? setup_cb, UIUniversalPopupWidget.ArrowPosition arrowPosition, UIRect startPosition, float pivot = 0.5f,
        Action<UIUniversalPopupWidget>? popupHiddenCallback = null) where T : UIUniversalPopupContent =>
        CreateMessagesTool().ShowPopup(setup_cb, arrowPosition, startPosition, pivot, popupHiddenCallback);

    public void HideUniversalPopup(Action<UIUniversalPopupWidget>? popupHiddenCallback = null) => CreateMessagesTool().HidePopup(popupHiddenCallback);

    // How many of the things that the player waits for have come
    void ShowDownloads((int Done, int All) count)
    {
        if (count.Done == count.All)
            CreateMessagesTool().HideDownloadsSpinner();
        else
            CreateMessagesTool().ShowDownloadsSpinner(count.Done, count.All);
    }

    /// <summary>Something comes in front: a bubble that speaks of what lies behind it ends, and the keys write there no longer.</summary>
    public void LeaveCovered()
    {
        MessagesTool?.EndPopup();
        InputProxy.StopAnyInput();
    }

    /// <summary>Nothing can be clicked until <see cref="UnlockInterface"/>. Whoever can keep an <see cref="InterfaceHold"/> of his own does that.</summary>
    [Given] public void LockInterface() => interfaceHold.Begin();

    /// <summary>Ends that, and nobody's hold.</summary>
    public void UnlockInterface() => interfaceHold.End();

    public bool IsInterfaceLocked => MessagesTool?.IsInterfaceLocked() == true;

    void ShowInterfaceHold(bool isHeld)
    {
        if (isHeld)
            MessagesTool?.LockInterface();
        else
            MessagesTool?.UnlockInterface();
    }

    /// <summary>Lets the screen be seen again.</summary>
    public void FadeIn(float duration) => CreateMessagesTool().FadeIn(duration);

    /// <summary>Covers the screen.</summary>
    public void FadeOut(float duration) => CreateMessagesTool().FadeOut(duration);

    // What the bridge has above and below itself on tall screens

    public void ShowLongScreenAdditionalResources() => Bridge?.ShowLongScreenAdditionalResources();

    public void HideLongScreenAdditionalResources() => Bridge?.HideLongScreenAdditionalResources();

    static CockpitCameraController? Bridge => ArenaLobbyMgr.Initialized ? ArenaLobbyMgr.instance.Cockpit?.CockpitCameraCtr : null;

    // What the server has to say

    /// <summary>All at once, each over those before it.</summary>
    public void ShowPopups(IEnumerable<PopupParameters> parameters) => popups.Show(parameters);

    /// <summary>No window covers a battle: the first one's text passes as a message.</summary>
    public void ShowPopupMessageInBattle(IReadOnlyList<PopupParameters> parameters)
    {
        if (parameters is [var first, ..])
            ShowMessage(first.GetDescription(L10N));
    }

    /// <summary>A popup that cannot be closed; its button starts the game anew.</summary>
    public void ShowRestartAppForm(string message, string title, string button, bool noButton) => popups.AskForRestart(message, title, button, noButton);

    /// <summary>What has asked for a new start is over.</summary>
    public void HideRestartAppForm() => popups.TakeBackRestart();

    /// <param name="errors">Without any it says only that something went wrong.</param>
    public void ShowHouston(IEnumerable<SyncData.SystemResponse.Errors>? errors) =>
        ShowPopups([new() { popup_type = MainPopupTool.Houston, errors = errors?.ToList() }]);

    public void UpdatePopupMsg(string message) => popups.ChangeNewest(message);

    public void DestroyMainPopupTool() => popups.CloseAll();

    /// <param name="priority">A <see cref="MessageDetailsType"/>.</param>
    /// <param name="stays">The player is to read it in any case, once he is home.</param>
    public void SmartfoxInGameNoticeHandle(int priority, string message, bool stays = false)
    {
        if (stays)
            popups.ShowNews(message);
        else
            popups.ShowNotice(priority, message);
    }

    [Given] public IEnumerator<Wait?> ExecuteOnConfigAndLocaleLoaded(Action action) => ServerPopups.OnceTextsAreThere(action);

    // The screens behind which a player waits

    /// <summary>Nobody has waited behind one for some seconds, so that times measured now mean something.</summary>
    public static bool IsBlurScreenOrPreloaderNotActive { get => !isInstantinated || get.waiting.IsQuiet; set => get.waiting.IsQuiet = value; }

    /// <summary>The world is being fetched anew, or has never been there.</summary>
    public bool IsSyncInProgress { get; set => PerformanceMonitor.get.ChangeStatusInUpdateStatus = !(field = value); } = true;

    /// <summary>Shows the loading screen, with an empty bar.</summary>
    public void ShowFormPreloader() => waiting.ShowPreloader();

    public bool IsPreloaderShown => waiting.Preloader != null;

    public void SetPreloaderState(PreloaderState state) => waiting.Preloader?.SetState(state);

    /// <summary>A start anew has its screens already.</summary>
    public void ReloadPreloader() => waiting.Preloader?.ReloadData();

    public void SetProgressDone() => SetPreloaderState(PreloaderState.Final);

    /// <summary>Only stops its bar, until <see cref="ShowPreloader"/>.</summary>
    public void HidePreloader() => waiting.PausePreloader(true);

    public void ShowPreloader() => waiting.PausePreloader(false);

    public void DestroyPreloader() => waiting.DestroyPreloader();

    /// <summary>Covers everything while the world is fetched anew; nothing happens when that is under way already.</summary>
    /// <param name="showButton">Whether the player may give up waiting. Before the end of the tutorial there is no such button.</param>
    public void SetBlurScreen(string text, bool disableCurrentView, bool showButton) => waiting.ShowBlur(text, disableCurrentView, showButton);

    /// <summary>False when there is no blurred screen.</summary>
    public bool HideReturnHomeButton()
    {
        waiting.Blur?.HideButton();
        return waiting.Blur != null;
    }

    public void DisableBlurScreen3DRenderer() => waiting.Blur?.HideWheel();

    public void DisableBlurScreen3DModelAndHideText()
    {
        DisableBlurScreen3DRenderer();
        waiting.Blur?.HideText();
    }

    public void DisableBlurScreen() => waiting.DestroyBlur();

    public void DisablePreloaderAndBlur()
    {
        DestroyPreloader();
        DisableBlurScreen();
    }

    // The edges of the screen

    /// <summary>Null until <see cref="InitializeNavigation"/> has found that a gamepad may be used.</summary>
    public NavigationHelpTool? NavigationHelpTool { get; private set; }

    public bool InitializeNavigation()
    {
        if (!Feature.NavigationEnabled)
            return false;
        Gamepads.Start();
        Navigation.Create();
        if (NavigationHelpTool == null)
            (NavigationHelpTool = new()).SetupTool();
        return true;
    }

    public void SetupNavigationHelpForBattle() => NavigationHelpTool?.SetupForBattle();

    public void SetupNavigationHelpForBuilder() => NavigationHelpTool?.SetupForBuilder();

    public void HideNavigationHelp() => NavigationHelpTool?.HideNavigation();

    /// <summary>Only where a notch leaves room for it.</summary>
    public void ShowStatusBar() => StatusBarManager.Show(Window.SafeArea is { X: > 0 } or { Y: > 0 });

    public void HideStatusBar() => StatusBarManager.Show(false);

    // The server

    /// <summary>The last answer that was taken.</summary>
    public SyncData? LastResponse { get => answers.Last; set => answers.Last = value; }

    /// <summary>A request for the player's world has been sent in this run.</summary>
    [Given] public bool FirstSyncSent => world.FirstSent;

    /// <summary>The answer to the first one has not come yet.</summary>
    [Given] public bool FirstSyncInProcess => world.FirstIsInProcess;

    /// <summary>The player's whole world has come, at the start or anew.</summary>
    public static News onUserWorldBecameAvailable { get; } = new();

    /// <summary>Hears what has gone wrong with the server's answers.</summary>
    [Given] public News<string> ServerResponseErrorCallback { get; } = new();

    public void OnError(string message) => ServerResponseErrorCallback.Tell(message);

    /// <summary>The name that the server proposes to a new player; empty without one.</summary>
    public string GetSuggestionName() => answers.Last?.system?.name_suggestion ?? "";

    /// <summary>Fetches the player's world, and goes to where the player left off.</summary>
    public void Synchronize(bool dropSavedActions) => world.Begin(dropSavedActions);

    /// <summary>Fetches the player's whole world anew while the game runs.</summary>
    public void SendNeedWorldRequest(bool loadActionsFromDisc, bool tellAboutSavedCommands) => world.Ask(loadActionsFromDisc, tellAboutSavedCommands);

    public void ApplyResponse(string json) => answers.Apply(json);

    /// <summary>Takes a kept answer once more: the last world, the last opponent, or the very last.</summary>
    public void ReReceiveLastResponse(bool lastNeedWorld, bool lastOpponent) => answers.TakeAgain(lastNeedWorld, lastOpponent);

    public void StopReReceiveResponse() => answers.StopTakingAgain();

    /// <summary>Puts all that an answer carries into the player's rules.</summary>
    /// <param name="state">Where the player will be: the orders of the server run in the lobby only.</param>
    public void FillModel(SyncData response, AppState state)
    {
        answers.LastWithWorld = response.world != null ? response : answers.LastWithWorld;
        answers.LastWithOpponent = response.opponent != null ? response : answers.LastWithOpponent;
        WorldFill.FillWorlds(response);
        WorldFill.FillSession(response);
        WorldFill.FillReplay(response);
        var model = LibModel.Instance;
        model.Inbox.ClearInboxMessages();
        model.Inbox.ProcessedDelayedActions.Clear();
        if (state == AppState.VorrakBuilder)
            AddDelayedActions(response);
        model.Squad.Attacks = response.attacks ?? model.Squad.Attacks;
        FillSquadInfo(response);
        FillLeagueInfo(response);
        WorldFill.FillUser(response, model.visit_world ?? model.world);
        PerformanceMonitor.get.LoadLastPerformanceStatus();
        DeviceFeatures.SetFeatures(response.perf_settings);
    }

    public void FillSquadInfo(SyncData response) => WorldFill.FillSquad(response);

    public void FillLeagueInfo(SyncData response) => WorldFill.FillLeague(response);

    [Given] public void FillStreamingDefenceData(SyncData response) => WorldFill.FillStreamingDefenceData(response);

    /// <summary>Shows what the player's own numbers are now.</summary>
    public void UpdateUserInfo() => WorldFill.UpdateUserInfo();

    public void ResetLastChatMessageTimestamp() => SquadChatHelper.ResetLastChatMessageTimestamp();

    /// <summary>The command that an order of the server names; null when it names none.</summary>
    /// <param name="executeAtCmd">Its own time has come, for which it may name another command.</param>
    public static ActionBase? CreateFromParams(JsonMap action, bool executeAtCmd) => DelayedActions.Make(action, executeAtCmd);

    /// <summary>Runs an order of the server. Returns the error text, empty when there is none.</summary>
    /// <param name="baseAction">The command, if somebody has made it already.</param>
    public string ExecuteDelayedAction(JsonMap action, bool executeAtCmd, ActionBase? baseAction = null) =>
        DelayedActions.Execute(action, executeAtCmd, baseAction);

    /// <summary>Runs what the server has left for this player.</summary>
    public void AddDelayedActions(SyncData response) => DelayedActions.Add(response);

    /// <summary>Ends every screen and everything that waits for an answer.</summary>
    public void StopAll()
    {
        wzLog.Info(this, "Stopping all");
        StopScanning();
        DestroyMainPopupTool();
        DisableViews();
        views.Stop();
        world.Stop();
        AppState = AppState.Loading;
        Network.Requests.StopServerResponse();
        FadeIn(0);
    }

    /// <summary>The player has learnt the game.</summary>
    public static News TutorialCompleted { get; } = new();

    public void OnTutorialCompleted()
    {
        StatUtils.get.tutorialComplete();
        TutorialCompleted.Tell();
    }

    /// <summary>The film before the first battle is over, and that battle begins.</summary>
    public void IntroClipEndedHandler() => MapView.SetupArena(_ => EnterVorrakBattleOffline());

    internal void OnUserWorldBecameAvailable() => onUserWorldBecameAvailable.Tell();

    // The language

    /// <summary>The language whose texts are loaded, as a code.</summary>
    public string GetCurrentLocale() => Languages.Current();

    [Given] public string GetCurrentLocaleNotSafe() => GetCurrentLocale();

    /// <summary>The player's own choice or the device's, whether or not the game has texts in it.</summary>
    [Given] public string GetPrefsOrCurrentSystemLanguage() => Languages.Preferred();

    /// <summary>Puts the texts of the loaded language where the screens read them.</summary>
    public static void LocalizeConstantMessages()
    {
        L10N.LocalizeMessagesInTypes(GlobalConstants.TextClasses);
        WzText.TranslateAll();
    }

    /// <summary>The languages that the edition for the Windows store offers.</summary>
    [Given] public IReadOnlyList<string> GetSupportedLanguagesWsa() => Languages.SupportedOfWindowsStore();

    /// <summary>Starts the game anew in another language, for good.</summary>
    public void ForceReloadLocaleAndRestart(string locale) => Languages.Change(locale);

    // A start anew, and a pause

    /// <summary>Starts the game anew from the server's world.</summary>
    /// <param name="dropSavedActions">What the server has not confirmed is meant for another player or other rules.</param>
    public void RestartApp(bool dropSavedActions) => restarting.Begin(dropSavedActions);

    /// <summary>Goes on as another player, from now on.</summary>
    public void setNewPreferedIdAndRestart(string id) => restarting.SwitchTo(id);

    /// <summary>A link has named another player or another server: everything is asked for anew.</summary>
    public void RestartOnAdminUrlHandled()
    {
        DeviceFeatures.resetDeviceStatReceived();
        RulesContext.Client.Config.ResetLoadedFlags();
        world.CountAsFirst();
        restarting.Begin(dropSavedActions: true);
    }

    /// <summary>The machine had no memory left; the lobby tidies up when it next begins.</summary>
    public static bool LowMemoryHappened { get; set; }

    /// <summary>The system says that memory runs out.</summary>
    public void native_onLowMemory(string message) => pausing.SaveMemory();

    /// <summary>The system says that the machine is in another network now.</summary>
    public void native_onNetworkStatusChange(string message)
    {
        wzLog.Warn(this, $"Received new network status: {message}");
        restarting.Reconnect(dropSavedActions: false);
    }

    /// <summary>Fetches the world anew, behind the blurred screen.</summary>
    public void Resync()
    {
        LibModel.Instance.Session.ResetSessionIdToNewSession(sendLogin: true, needResetAttacks: true);
        SendNeedWorldRequest(loadActionsFromDisc: false, tellAboutSavedCommands: true);
        SetBlurScreen(GlobalConstants.LoadingTextStrings.Loading, disableCurrentView: true, showButton: false);
    }

    /// <summary>The window is minimised, or the program sleeps.</summary>
    public bool IsPaused => pausing.IsPaused;

    /// <summary>Raised after each pause, and after each return from one.</summary>
    public News<bool> Paused => pausing.Told;

    /// <summary>The game goes on after a pause without a new start.</summary>
    [Given] public News GameResumedNoResync => pausing.ResumedNoResync;

    /// <summary>Tells the server how the player left.</summary>
    internal void SaveStatus()
    {
        if (!LibModel.Instance.OurWorldLoaded)
            return;
        // The deck that he was looking at goes to his next battle, as if he had closed its screen.
        var screen = VorrakBuilderMapView.OrNull()?.ActiveTool;
        if (screen?.FindToolInHierarchy<DeckAndHeroManagementTool>() is { } hangar)
            hangar.ActivateDeck();
        else
            screen?.FindToolInHierarchy<DeckControlTool>()?.ActivateDeck();
        new SaveStatusAction(RulesContext.Client).Enqueue();
        MapView.SendActions(true);
    }

    // The end

    /// <summary>Asks whether to leave the game, if that question is not there already.</summary>
    public void ShowExitWindow(UIFormMessageBox.ButtonsSetup buttonSetup = UIFormMessageBox.ButtonsSetup.YesNo, string? title = null, string? message = null) =>
        quitting.Ask(buttonSetup, title, message);

    public void HideExitWindow() => quitting.StopAsking();

    /// <summary>That question lies over everything, also over a battle.</summary>
    public bool AsksWhetherToLeave => quitting.IsAsking;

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
        news.Add(UIFormManager.Instance.ModalFormOpened, StatUtils.get.sendFormOpened);
        news.Add(UIFormManager.Instance.ModalFormClosed, StatUtils.get.sendFormClosed);
        news.Add(ArenaResourcesManager.get.MemoryFreed, StatUtils.get.sendMemoryFreed);
        news.Add(AssetBundlesManager.get.DownloadsCounted, ShowDownloads);
        FpsCounter.get.Init();
        SquadChatHelper.get.Initialize();
        GlobalChatHelper.get.Initialize();
        news.Add(IntroClipController.IntroClipEnded, IntroClipEndedHandler);
        ShareHelper.Initialize();
        news.Add(InterfaceHold.Changed, ShowInterfaceHold);
        news.Add(SpinnerHold.Changed, isHeld => CreateMessagesTool().SetSpinner(isHeld));
        Window.MayQuit = quitting.MayQuit;
        news.Add(() => Window.Paused += pausing.Set, () => Window.Paused -= pausing.Set);
        var server = Network.Connection;
        news.Add(server.States.Changed, change => waiting.Follow(change.Trigger));
        news.Add(server.onIngameNotice, notice => SmartfoxInGameNoticeHandle(notice.Priority, notice.Text, notice.Stays));
        news.Add(server.onBattleRoomJoined, room => SmartfoxBattleRoomJoinedHandler(room.Name, room.Battle));
        news.Add(server.onBattleRoomForceLeave, end => views.LeaveByServer(end.Battle, end.Reason, end.IsError));
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        SquadChatHelper.get.Release();
        GlobalChatHelper.get.Release();
        ShareHelper.Release();
        news.Dispose();
    }

    protected override void OnFrame()
    {
        Network.Step();
        RulesContext.Client.Timers.Advance();
        if (Input.Pressed(Key.F11))
            FullScreenManager.get.ToggleFullscreen();
        if (Input.Pressed(Key.F9) && LaunchOptions.get.IsTester)
            ReplayByIdentTool.Open();
        if (!Input.Pressed(Key.Escape))
            return;
        if (CreateMessagesTool().UniversalPopupShowed())
            HideUniversalPopup();
        else if (!quitting.TakeBackKey() && !popups.IgnoresBackKey)
            AndroidBackButtonPressed.Tell();
    }
}
