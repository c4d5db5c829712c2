using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// The view of the lobby. It brings the player home, with the screens that were open before the battle, and keeps going what changes there by itself:
/// the day, the offers, and what a new level or another deck means for the screens.
/// </summary>
public sealed class VorrakBuilderMapView : MapView
{
    /// <summary>How long the camera takes home, in seconds.</summary>
    const float CAMERA_ROTATION_TIME = 1;

    const float SoundFade = 1, PauseBeforeLeagues = 1;

    // From where the arena's island is seen whole, for as long as the Bridge's windows stand open on the way. From any farther, the edge of the
    // clouds would be seen.
    const float Steepness = 62;
    static readonly Vector3 Afar = new(-15, 58, 9);

    /// <summary>The arena when the lobby last began; -1 before the first time.</summary>
    static readonly Remembered<int> arenaWas = new(-1);

    static bool rateMeIsDecided;

    readonly LobbyDays days;
    readonly OfferChecks offers;
    Job? levelUp;

    public VorrakBuilderMapView()
    {
        days = new(() =>
        {
            // The day's quests count from 0 again.
            if (Initialized)
                ReadQuests();
            UpdateDailyActivityEvent.Tell();
        });
        offers = new(ShopChanged.Tell);
    }

    /// <summary>The arena when the lobby was last left, or when the map was opened; -1 after a start anew.</summary>
    public static int OurLastArena { get; private set; } = -1;

    /// <summary>An offer runs that the player has not seen.</summary>
    public static bool HasNewSpecialOffers { get; private set; }

    [Given] public News OnDeckChangedEvent { get; } = new();
    public News LevelUpEvent { get; } = new();

    public News UpdateDailyActivityEvent { get; } = new();

    /// <summary>Forgets what the screens know of the last player.</summary>
    public static void CleanUpOnRestart()
    {
        Remembered.ForgetAll();
        (OurLastArena, BattleResult) = (-1, UIFormVorrakBattleResult.BattleResult.None);
        AcademyHelper.ClearAvailabilityCache();
        UserProfileHelper.ResetAllProfiles();
        FavouriteSquads.Destroy();
        ResourcesTool.ForgetResourcesState();
    }

    // What the lobby can show

    /// <param name="skipTutorial">The player is only passing through, on the way into a battle.</param>
    public void EnterNormalViewMode(bool skipTutorial) => Enter(new MainVorrakBuilderTool(this, skipTutorial));

    /// <param name="previous_arena">Where the player has just come from.</param>
    public void EnterArenaViewMode(int previous_arena)
    {
        OurLastArena = LibModel.Instance.OurCurrentArena;
        Enter(new ArenasSelectorTool(this, ActiveTool, previous_arena));
    }

    public void EnterHangarViewMode() => Enter(new DeckAndHeroManagementTool(this, ActiveTool));

    /// <summary>Lets the rules look for offers that are due.</summary>
    public void CheckSpecialOffers() => HasNewSpecialOffers = offers.Check();

    /// <summary>Tells the server once that the player has chosen a name.</summary>
    public void CheckHasName()
    {
        if (UserInfo.Instance.userName is { Length: > 0 })
            new SetHasNameAction(RulesContext.Client).ExecuteAction(showMessage: false);
    }

    public void UpdateDailyActivity() => days.Update();

    // Its beginning

    protected override void OnFirstFrame() => Routines.Start(Begin(), this);

    IEnumerator<Wait?> Begin()
    {
        AssetBundlesManager.get.UnloadAllAssetBundles(allObjects: false);
        App.get.SetProgressDone();
        App.get.ShowStatusBar();
        ControlShowRateMeThisSession();
        Cockpit?.ActivateTrigger();
        // Behind the loading screen nobody sees the flight, nor the island coming.
        var isHidden = App.get.IsPreloaderShown;
        var isPlaced = false;
        SetupArena(_ => isPlaced = true);
        yield return null;

        SharedBattleAchievements.Clear();
        UpdateDailyActivity();
        var arena = LibModel.Instance.OurCurrentArena;
        if (arenaWas.Value >= 0 && arenaWas.Value != arena)
            AcademyHelper.ClearAvailabilityCache();
        arenaWas.Value = arena;
        if (App.LowMemoryHappened || DebugTool.ResetPoolEveryTime)
        {
            var isClean = false;
            ArenaResourcesManager.get.CleanupMemory(() => isClean = true);
            yield return Wait.While(() => !isClean);
            App.LowMemoryHappened = false;
        }
        yield return Wait.For(ShowScreen());

        FlyHome(isHidden ? 0 : CAMERA_ROTATION_TIME);
        Cockpit?.ToLobby();
        yield return Wait.While(() => !VorrakCamera.get.CameraFlyManager.FlyDone || isHidden && !isPlaced);
        VorrakCamera.get.SetPerspectiveCamera(true);
        Cockpit?.ToLobbyFlyAnimationComplite();
        LibModel.Instance.RefreshSkins();
        // What lies behind a window is the Bridge as it stands then.
        if (SavedTools.HasWindows)
            yield return Wait.While(() => Cockpit is { IsZooming: true });
        SavedTools.Restore(this, onlyActiveTool: false);
        CheckHasName();
        CreateResourceTool();
        yield return Wait.While(() => SavedTools.IsRestoring);
        // A new arena is celebrated first.
        if (LeagueHelper.ResultsDelayedAction?.GetValueOrDefault("league") is JsonMap league && Rise.From == null)
            Announce(LeagueHelper.GetAnnouncementData(league));
        OnViewInitialized();
        WzAudioManager.get.CockpitSoundsFadeIn(SoundFade);
        AutoplayHelper.Run();
        yield return Wait.Real(PauseBeforeLeagues);
        LeagueHelper.RequestLeagueSquads();
    }

    // After a battle the window may be open again from which it began.
    void Announce(UIFormAnnouncement.AnnouncementData news) => ActiveTool?.GetLatestChildOrOurself().Open(new AnnouncementTool(this, news));

    /// <summary>The screen that was there before the battle, or the main one.</summary>
    IEnumerator<Wait?> ShowScreen()
    {
        RulesContext.Client.Processor.Quests.CheckQuests(null, Network.Requests.serverTimeSec, sendRequestAndCommit: true);
        // A new player has no quests at all before this.
        SendActions(true);
        yield return null;
        ReadQuests();
        yield return null;
        SavedTools.Restore(this, onlyActiveTool: true);
        yield return Wait.While(() => SavedTools.IsRestoring);
        if (ActiveTool == null)
            EnterNormalViewMode(skipTutorial: false);
    }

    static void ReadQuests()
    {
        QuestsHelper.get.ResetQuests();
        QuestsHelper.get.Init();
    }

    void Enter(ToolBase screen)
    {
        ActiveTool = screen;
        screen.SetupTool();
    }

    static CockpitController? Cockpit => ArenaLobbyMgr.instance.Cockpit;

    static void FlyHome(float time)
    {
        var (camera, flight) = (VorrakCamera.get, VorrakCamera.get.CameraFlyManager);
        camera.SetOrthoCamera(false);
        camera.CameraToBuilder(time);
        flight.SetTargetPosAndTime(Afar, Turn.FromEuler(Steepness, 90, 0), time, ortho: false, flight.NormalFOV, flight.BattleSize);
        SceneRenderMgr.instance.RotateWorldBySide(ActorSide.b);
    }

    protected override void AfterViewInited()
    {
        base.AfterViewInited();
        Cockpit?.DeactivateTrigger();
        FpsCounter.get.InitTime = (float)Clock.RealNow;
        offers.Await();
        WzAudioManager.get.RestoreArenaSoundsVolume();
        App.get.SetupNavigationHelpForBuilder();
        if (LibModel.Instance.TutorialCompleted())
            Push.get.registerForRemotePushes();
    }

    // What changes while it is there

    protected override void OnArenaChanged()
    {
        base.OnArenaChanged();
        SetupArena();
    }

    protected override void GetChangesFromModelAndApply(Changes changes)
    {
        base.GetChangesFromModelAndApply(changes);
        if (changes.Exists(static change => change is { Class: "user", Object: "stats", Name: "level" }))
        {
            StatUtils.get.statLevelUp(UserInfo.Instance.level);
            if (!JobHelper.is_running(levelUp))
                levelUp = Job.make(ShowLevelUp());
            LevelUpEvent.Tell();
        }
        if (changes.Exists(static change => change.Class == "vx_decks"))
            OnDeckChangedEvent.Tell();
    }

    // Not before the rewards have arrived that are on their way, nor while a card is raised
    IEnumerator<Wait?> ShowLevelUp()
    {
        yield return null;
        yield return Wait.While(() => ResourcesTool.RewardAnimating || UIFormCardInfo.UpgradeAnimationIsPlaying);
        ActiveTool?.GetLatestChildOrOurself().Open(new LevelUpTool(this));
    }

    protected override void OnFrame()
    {
        if (!Initialized)
            return;
        RulesContext.Client.Onlines.NotifyIfDirty();
        ControlRateMe();
        SendActions(true);
    }

    /// <summary>Decides once in each run of the program whether the player may be asked for a rating in it.</summary>
    public static void ControlShowRateMeThisSession()
    {
        if (rateMeIsDecided)
            return;
        rateMeIsDecided = true;
        AskForReviewSupport.ShowRateMeThisSession = Feature.RateMe && LibModel.Instance.TutorialCompleted() && !TutorialBuilderTool.NotEnoughExperience();
    }

    /// <summary>A player who has just won and does nothing is asked; every win begins that time anew.</summary>
    public static void ControlRateMe()
    {
        if (AskForReviewSupport.FirstTimeUpdateControlForRateMe)
        {
            AskForReviewSupport.FirstTimeUpdateControlForRateMe = false;
            ArenaTouchControl.get.LastTouchTime = Clock.RealNow;
        }
        AskForReviewSupport.ShowRateMeDialogIfNeed(force: false);
    }

    // Its end

    protected override void OnDestroyed()
    {
        if (LibModel.Instance.OurWorldLoaded)
        {
            // When the game starts anew somebody else may come, who was never there.
            OurLastArena = RulesContext.Client.Application.AppState == AppState.Loading ? -1 : LibModel.Instance.OurCurrentArena;
            DonateInfoPlayersTool.SaveOnlineDonateInfo();
        }
        UnsubscribeToEvents();
        RulesContext.Client.Timers.Clear();
        DestroyTool();
        days.Stop();
        JobHelper.kill_job(levelUp);
    }
}
