using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// The main screen of the lobby: the Bridge. It leads into battles and to all other screens, keeps the crates, and shows where something new waits.
/// </summary>
public sealed class MainVorrakBuilderTool : ToolBase
{
    const float MusicFade = 3, CameraHandRotationsDelay = 0.5f;

    readonly bool toTrainingBattle;
    readonly LobbyCrates crates;
    readonly LobbyBadges badges;

    // What has to wait until the view is ready
    bool awaitsRewardCheck, awaitsTutorialCheck;

    int inboxCountShown = int.MinValue;

    /// <param name="toTrainingBattle">The player is only passing through, on the way into a battle.</param>
    public MainVorrakBuilderTool(MapView? view, bool toTrainingBattle) : base(view)
    {
        this.toTrainingBattle = toTrainingBattle;
        (Doors, crates, badges) = (new(this), new(this), new(this));
        Has<UIFormPlayer>(SetupFormPlayer);
        Has<UIFormFreeAndStarsPack>(crates.SetupFormFreeAndStarsPack);
        Has<UIFormCentralMonitors>(SetupFormCentralMonitors);
        Has<UIFormNonCockpitButtons>(SetupFormNonCockpitButtons);
        Has<UIFormCurrentArena>(SetupFormCurrentArena);
        Has<UIFormLinkStatus>();
        Has<UIFormFrontMonitor>(crates.SetupFormFrontMonitor, UIFormManager.FRONT_MONITOR_CANVAS);
        Has<UIFormCardsMonitor>(SetupFormCardsMonitor, UIFormManager.CARDS_MONITOR_CANVAS);
        if (UIFormCockpitCameraRotation.NeedToShowRotations)
            HasForm<UIFormCockpitCameraRotation>();
        Has<UIFormBigMonitor>(form =>
        {
            Subscribe(form.LeagueClickEvent, Doors.LeagueClickHandler);
            Subscribe(form.HarbourClickEvent, Doors.SquadClickHandler);
        }, UIFormManager.BIG_MONITOR_CANVAS);
        SavedTools.Makers.TryAdd(typeof(MainVorrakBuilderTool), GetTool);
        Places.ShowBridge();

        void Has<T>(Action<T>? setup = null, string canvas = UIFormManager.COCKPIT_CANVAS) where T : UIForm => HasForm(setup, canvasName: canvas);
    }

    /// <summary>Where every press on the Bridge leads.</summary>
    public LobbyDoors Doors { get; }

    /// <summary>Makes it again, after a battle that began from one of its screens.</summary>
    public static ToolBase GetTool(MapView view, object? data) => new MainVorrakBuilderTool(view, toTrainingBattle: false);

    /// <summary>The Bridge, if that is the screen which the player has left last or is on now; null on the map, in the hangar and in battles.</summary>
    public static MainVorrakBuilderTool? TryGetMainVorrakBuilderTool() =>
        App.isInstantinated ? App.get.GetCurrentMapView()?.ActiveTool as MainVorrakBuilderTool : null;

    /// <summary>The cards on their monitor come or go, flickering.</summary>
    public static void ShowOrHideCardsMonitor(bool isShow, bool instantly) =>
        Scene.First<UIFormCardsMonitor>()?.ShowOrHideAllHarvesterPacks(isShow, instantly);

    /// <summary>The same for the crates on the winches.</summary>
    public static void ShowOrHideAllHarvesterPacksOfFrontMonitor(bool isShow, bool instantly) =>
        Scene.First<UIFormFrontMonitor>()?.ShowOrHideAllHarvesterPacks(isShow, instantly);

    /// <summary>The player has another name.</summary>
    public static void RefreshPlayerName() => TryGetMainVorrakBuilderTool()?.View?.ResourcesTool?.StatsChangedHandler();

    /// <summary>The player has seen all letters.</summary>
    public static void ResetInboxCounterAndSave()
    {
        LibModel.Instance.Inbox.SaveLastInboxTimeStamp();
        TryGetMainVorrakBuilderTool()?.ShowInboxCount(0);
    }

    public override void SetupTool()
    {
        base.SetupTool();
        if (toTrainingBattle)
            return;
        badges.CheckNewShopItems();
        badges.CheckAvailableLessons();
        if (View is not { Initialized: true })
        {
            awaitsTutorialCheck = awaitsRewardCheck = true;
            return;
        }
        this.CheckTutorialBuilderTool();
        CheckBattleRewardAndArenaChange();
    }

    // A tutorial may close other screens; the Bridge is always whole.
    public override bool CheckFormsInModel() => false;

    public override void Initialize()
    {
        // A picture of the Bridge has no view.
        if (View is not { } view)
        {
            crates.RefreshHarvesters(checkFinishing: false);
            return;
        }
        Subscribe(view.PacksChanged, crates.PacksChangedHandler);
        Subscribe(view.StatsChanged, RefreshFormPlayer);
        Subscribe(view.ViewInitialized, ViewInitializedHandler);
        Subscribe(view.KickedFromSquad, KickedFromSquadHandlerWithParam);
        Subscribe(LeagueHelper.LeagueInfoLoadedEvent, LeagueInfoLoaded);
        var inbox = LibModel.Instance.Inbox;
        Subscribe(() => inbox.InboxMessageAdded += UpdateInboxCounter, () => inbox.InboxMessageAdded -= UpdateInboxCounter);
        GlintLetter.KeepFor(this);
        HamperLetter.KeepFor(this);
        Subscribe(SocialAPI.get.accountListReceivedEvent, Doors.SocialAPIOnAccountSelect);
        Subscribe(SquadDataLoaderHelper.get.OurSquadDataLoadingComplete, OurSquadDataLoaded);
        Subscribe(SquadChatHelper.get.OnNewMessagesCountChangedEvent, OnNewSquadChatMessagesCountChangedEventHandler);
        Subscribe(SquadChatHelper.get.OnNewFriendlyBattleMessagesEvent, badges.RefreshSquadButtonCounter);
        Subscribe(SquadChatHelper.get.OnNewChatMessageEvent, OnNewSquadChatMessage);
        if (view is VorrakBuilderMapView lobby)
            Subscribe(lobby.UpdateDailyActivityEvent, badges.CheckNewShopItems);
        crates.RefreshHarvesters(checkFinishing: true);
    }

    // Two fingers can press two things at once, and one of them leads into a battle.
    protected override bool MayOpen => base.MayOpen && !App.get.IsOnWayIntoBattle;

    public override void AddChildTool(ToolBase next)
    {
        base.AddChildTool(next);
        // The screen that went may have left the next hint behind.
        this.DestroyTutorialBuilderTool();
    }

    public override void OnChildRemoved()
    {
        base.OnChildRemoved();
        // On the way into a battle nobody looks at it any more.
        if (IsDestroying)
            return;
        crates.RefreshHarvesters(checkFinishing: false);
        GetForm<UIFormCardsMonitor>()?.UpdateForm(forceHide: false);
        this.CheckTutorialBuilderTool();
        badges.Refresh();
    }

    protected override void End()
    {
        this.DestroyTutorialBuilderTool();
        App.get.HideUniversalPopup();
    }

    // The player comes home

    void ViewInitializedHandler()
    {
        if (UIFormCockpitCameraRotation.NeedToShowRotations)
            GetUIForm<UIFormCockpitCameraRotation>(ShowCameraHandRotations);
        WzAudioManager.get.Crossfade(AudioConstants.battle, AudioConstants.builder, MusicFade);
        if (awaitsRewardCheck)
            CheckBattleRewardAndArenaChange();
        // A window that is open again since before the battle has hints of its own.
        if (awaitsTutorialCheck && ChildTool == null && !UIFormCockpitCameraRotation.NeedToShowRotations)
            this.CheckTutorialBuilderTool();
        awaitsRewardCheck = awaitsTutorialCheck = false;
    }

    void ShowCameraHandRotations(UIFormCockpitCameraRotation hint) => hint.StartDragSimulation(() =>
    {
        UIFormCockpitCameraRotation.NeedToShowRotations = false;
        this.CheckTutorialBuilderTool(force: true);
    }, CameraHandRotationsDelay, finalDelay: 0);

    void CheckBattleRewardAndArenaChange()
    {
        (View as VorrakBuilderMapView)?.CheckSpecialOffers();
        if (View?.ResourcesTool is not { } bar)
        {
            CheckArenaChange();
            return;
        }
        UIFormFreeAndStarsPack.ResetPitchForStarContainerScoreSound();
        BattleWinnings.FlyHome(bar, () => GetForm<UIFormFreeAndStarsPack>()?.AnimateStar(), () =>
        {
            crates.UpdateStarsPackButton();
            CheckArenaChange();
        });
    }

    void CheckArenaChange() => Job.make(TellNews());

    IEnumerator<Wait?> TellNews()
    {
        // Whoever is in a hurry has opened something else already, and is told when he comes back from there.
        while (ChildTool != null && !IsDestroying)
            yield return null;
        if (IsDestroying || View is not VorrakBuilderMapView lobby || lobby.ActiveTool != this)
            yield break;
        var from = Rise.From;
        Rise.Tell();
        if (from is { } island)
            lobby.EnterArenaViewMode(island);
        else
            ControlDonateInfoPlayers();
    }

    /// <summary>Tells who has sent the player cards while he was away.</summary>
    void ControlDonateInfoPlayers()
    {
        if (RulesContext.Client.Config.Constants.players_donate_info_available != 0 && LibModel.Instance.TutorialCompleted()
            && DonateInfoPlayersTool.GetUsersDonatedInfoData() is { } sent)
            Open(new DonateInfoPlayersTool(View, sent));
    }

    // The player's plate

    void SetupFormPlayer(UIFormPlayer form)
    {
        Subscribe(form.OnPlayerNameClicked, Doors.PlayerNameClickHandler);
        Subscribe(form.OnLettersClicked, Doors.LettersClickHandler);
        form.SetupForm();
        inboxCountShown = int.MinValue;
        UpdateInboxCounter();
    }

    void RefreshFormPlayer() => GetForm<UIFormPlayer>()?.SetupForm();

    void UpdateInboxCounter()
    {
        var count = LibModel.Instance.Inbox.GetNewInboxMessagesCount();
        if (count != inboxCountShown)
            ShowInboxCount(count);
    }

    void ShowInboxCount(int count)
    {
        inboxCountShown = count;
        GetForm<UIFormPlayer>()?.SetupInboxCounter(count);
    }

    void KickedFromSquadHandlerWithParam(bool silentKick)
    {
        RemoveChildTool();
        RefreshFormPlayer();
        badges.RefreshSquadButtonCounter();
    }

    void OurSquadDataLoaded()
    {
        RefreshFormPlayer();
        badges.RefreshSquadButtonCounter();
        LeagueHelper.RequestLeagueSquads();
    }

    // The desk

    void SetupFormCentralMonitors(UIFormCentralMonitors form)
    {
        Subscribe(form.OnSquadEvent, Doors.SquadClickHandler);
        Subscribe(form.OnBattleEvent, BattleHandler);
        Subscribe(form.OnMapEvent, Doors.MapClickHandler);
        Subscribe(form.OnShopEvent, Doors.ShopClickHandler);
        Subscribe(form.OnCardsEvent, Doors.CardsClickHandler);
        Subscribe(form.OnHangarEvent, Doors.HangarClickHandler);
        Subscribe(form.OnTVEvent, Doors.TVClickHandler);
        Subscribe(form.OnLeagueEvent, Doors.LeagueClickHandler);
        badges.CheckCardsForAvailableUpdatesInActiveDeck();
        badges.RefreshSquadButtonCounter();
        form.PulseBattleButton(LobbyCrates.CheckAvailablePrize());
    }

    void SetupFormCardsMonitor(UIFormCardsMonitor form)
    {
        Subscribe(form.DeckClickEvent, UIFormCentralMonitors.HasHeroes ? Doors.HangarClickHandler : Doors.CardsClickHandler);
        form.UpdateForm(forceHide: true);
        // In a wide window the monitor is awake before anybody looks there.
        if (ArenaLobbyMgr.instance.Cockpit?.CockpitCardMonitorCtr.IsLit == true)
            form.ShowOrHideAllHarvesterPacks(isShow: true, instantly: false);
    }

    void SetupFormNonCockpitButtons(UIFormNonCockpitButtons form)
    {
        // The lever of another form stands before the monitor of the quests.
        form.Object.SiblingIndex = 0;
        Subscribe(form.OnTopEvent, Doors.TopClickHandler);
        Subscribe(form.OnSettingsClick, Doors.SettingsClickHandler);
        Subscribe(form.OnBattlogClick, Doors.BattleLogClickHandler);
        Subscribe(form.OnAchievementClick, Doors.AchievementsClickHandler);
        badges.CheckUnclaimedAchievements();
    }

    void SetupFormCurrentArena(UIFormCurrentArena form)
    {
        Subscribe(form.ArenaClickEvent, Doors.CurrentArenaClickHandler);
        Subscribe(form.DebugClickEvent, Doors.DebugClickHandler);
        form.UpdateForm();
    }

    void OnNewSquadChatMessagesCountChangedEventHandler(int count) => badges.RefreshSquadButtonCounter();

    void OnNewSquadChatMessage(SyncData.ChatMessage message) => badges.RefreshSquadButtonCounter();

    void LeagueInfoLoaded()
    {
        wzLog.Debug(this, "League Info Loaded");
        GetForm<UIFormCentralMonitors>()?.UpdateLeagueInfo();
        GetForm<UIFormBigMonitor>()?.UpdateForm();
    }

    // Into a battle

    void BattleHandler()
    {
        this.DestroyTutorialBuilderTool();
        if (Network.Connection.Battles.BattlesJoiningDisabledTill > DateTimeOffset.Now)
        {
            ShowMessage(GlobalConstants.DialogStrings.Maintenance, MessageDetailsType.Critical);
            return;
        }
        if (!LibModel.Instance.TutorialCompleted())
        {
            App.get.EnterVorrakBattleOffline();
            return;
        }
        // Each of these tells or asks the player something when it holds him up.
        if (!this.DeckIsFull())
            return;
        if (!this.OpenLoginCheck(static bridge => bridge.BattleHandler()))
            return;
        if (!this.ToBattleWithCheck(_ => WaitForCards()))
            WaitForCards();
    }

    void WaitForCards()
    {
        var hold = InterfaceHold.On(this);
        ArenaAsyncRequestsHelper.get.WaitForOurDeckAndRedCards(() =>
        {
            hold.Dispose();
            EnterBattle();
        });
    }

    void EnterBattle()
    {
        // Whoever has pressed Map or Hangar first goes there.
        if (View?.ActiveTool != this || !App.get.EnterVorrakBattle(scan: true))
            return;
        CloseUIForms();
        // Somebody in a hurry has pressed something else a moment before.
        RemoveChildTool();
    }
}
