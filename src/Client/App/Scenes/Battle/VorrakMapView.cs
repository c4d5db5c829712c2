using System.Diagnostics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// The view of a battle. It sets the battle up, lets the ticks run that are due in each frame, tells the screens about them, has the world
/// drawn, and takes everything down at the end. How it ends for the player is the business of the screens.
/// </summary>
[FrameOrder(100)]
public sealed class VorrakMapView : MapView
{
    /// <summary>Seconds between two beats of <see cref="BattleTimer"/>.</summary>
    const double Beat = 0.5;

    // More than most battles ask for
    const int MegabytesOfBattle = 32;

    // In seconds
    const float Curtain = 0.5f, Landing = 0.25f, LongestDark = 2;

    readonly BattleTicks ticks;
    readonly FallenTowers fallenTowers = new();
    readonly BattlePreparation preparation;
    readonly UpcomingCards upcoming;
    readonly BattleBots bots;
    readonly BattleCuts cuts;
    readonly LookAround lookAround = new();
    readonly MissedTicks missed = new();
    double lastBeat = double.MinValue;
    bool wasRestored, hasField;

    public VorrakMapView()
    {
        ticks = new(this);
        preparation = new(this);
        upcoming = new(this);
        bots = new(this);
        cuts = new(this);
    }

    // The battle and its parts

    /// <summary>What battle this is; it is known before the view wakes.</summary>
    public BattleKind Kind { get; internal set; } = new();

    public BattleProcessor BattleProcessorInst { get; internal set; } = null!;
    public MainRenderer? MainRendererInst { get; private set; }

    /// <summary>Shows what the player's cards would bring; none in replays.</summary>
    public GhostManager? PlayerGhostsManager { get; private set; }

    /// <summary>Plays the other side of a battle without a server.</summary>
    public Bot? Bot => bots.Opponent;

    public AI AIInst => BattleProcessorInst.AIInst;
    public RealtimeBattleManager BattleManager => BattleProcessorInst.BattleManager;

    /// <summary>A battle that has been fought before.</summary>
    public bool ReplayMode => Kind.Replay != null;

    /// <summary>What is played back in <see cref="ReplayMode"/>.</summary>
    public SyncData.Replay? Replay => Kind.Replay;

    /// <summary>A server sets the pace.</summary>
    public bool IsOnline => Kind.IsOnline;

    /// <summary>The player's first battle.</summary>
    public bool TutorialBattle => Kind.IsTutorial;

    public bool BattleStarted { get; private set; }

    /// <summary>
    /// The player is on his way out. A battle that is found in this very moment must not begin here: the server calls off only what nobody has begun.
    /// </summary>
    public bool IsGivenUp { get; internal set; }

    /// <summary>The player has come back into a battle that goes on, and has not seen yet how it stands. What happened before is no news.</summary>
    public bool IsReturning { get; private set; }

    /// <summary>Everything is over, whatever may still be running down.</summary>
    public bool BattleFinished { get; private set; }

    /// <summary>The player was away from an evening of his own when it came to its end.</summary>
    public bool EndedUnseen { get; private set; }

    // What screens hear

    /// <summary>The battle's screen is there.</summary>
    public News FlyCompleted { get; } = new();

    /// <summary>A replay has all its commands.</summary>
    public News ReplayInited { get; } = new();

    public News BattleInited { get; } = new();
    public News BattleEnded { get; } = new();

    /// <summary>Once in each frame in which ticks have run.</summary>
    public News TicksChanged { get; } = new();

    /// <summary>After a frame in which exactly one tick was due.</summary>
    public News NormalTick { get; } = new();

    /// <summary>Every half second.</summary>
    [Given] public News BattleTimer { get; } = new();

    /// <summary>New stars, one entry for each.</summary>
    public News<List<SideAndPositionPair>> TowerDestroyed { get; } = new();

    /// <summary>A late command has taken the battle back to a checkpoint, from where it has come again with another past.</summary>
    public News StateRestored { get; } = new();

    /// <summary>The other player, or somebody who watches, shows an emoticon.</summary>
    public News<EmoticonData> EmotionReceivedEvent { get; } = new();

    /// <summary>The other player has lost the connection.</summary>
    [Given] public News SubscriberLeftBattle { get; } = new();

    // What screens ask

    public CardDeployManager GetCardManagerBySide(ActorSide side) => BattleProcessorInst.GetCardManagerBySide(side);
    public BattleOptions GetBattleOptions() => BattleProcessorInst.BattleOptions;
    [Given] public string? GetBattleLog() => BattleProcessorInst.GetBattleLog();
    public float GetTickProgress() => BattleProcessorInst.GetTickProgress();
    public ActorSide GetOurSide() => BattleManager.Side;
    public ActorSide GetOpponentSide() => BattleProcessorInst.GetOpponentSide();
    public int GetOurCardLevel(int cardCode) => BattleProcessorInst.GetCardLevelForSide(cardCode, GetOurSide());

    /// <summary>In ticks.</summary>
    public int LagCompensation() => BattleProcessorInst.LagCompensation();

    public int MinTickForNewAction() => BattleProcessorInst.MinTickForNewAction();

    /// <summary>In seconds.</summary>
    public int TimeLeft() => BattleProcessorInst.TimeLeft();

    /// <summary>Both machines have agreed on a tick beyond the battle's usual length.</summary>
    public bool RealOvertimeWas() => BattleProcessorInst.GetApprovedTick() > AIInst.BattleLength;

    /// <summary>The player only watches.</summary>
    public bool ReplayCamera => ReplayMode || BattleManager.Spectator;

    [Given] public bool HasBot() => Bot?.BotIsActive() ?? false;

    /// <summary>The card that a side of a replay plays next; 0 when it plays none soon.</summary>
    public int GetNextCardReadyToDeploy(ActorSide side) => upcoming.NextOf(side);

    /// <summary>Whether somebody plays a card within that many ticks.</summary>
    public bool HasDeployIn(int ticks) => upcoming.IsAnyWithin(ticks);

    /// <summary>Paints what the battle or its bot sees, for testers.</summary>
    public void GetDebugColors(AiDebugHolder h, string mode) => AiDebugPainter.Paint(h, mode, BattleProcessorInst, Bot);

    /// <summary>Back to the lobby.</summary>
    public void ToBuilder() => App.get.ToBuilder();

    /// <summary>Nothing happens in the battle any more; the screens go on from here.</summary>
    public void ProcessEndBattle(int endBattleTick)
    {
        wzLog.Info(this, "Battle Ended");
        EndedUnseen = IsOnline && !BattleManager.Spectator && missed.AreMany(AIInst);
        AIInst.EndBattle(endBattleTick);
        BattleProcessorInst.SaveActionsForStats(upcoming.AllActions);
        BattleFeats.End(BattleProcessorInst);
        BattleFinished = true;
        // Its clock may have had something more to say.
        ClearAllMessages();
        WzAudioManager.get.FadeOutArenaSounds();
        ScreenTimeout.get.BattleEnded();
        BattleEnded.Tell();
        PlayerGhostsManager?.CleanupAllPreviews();
        bots.AfterBattle();
        ProgressBblArenaMgr.instance.Enable = false;
        MainRendererInst?.OnBattleEnd();
    }

    // Its beginning

    // Whoever leaves at once ends this, too.
    protected override void OnFirstFrame() => Routines.Start(Begin(), this);

    IEnumerator<Wait?> Begin()
    {
        wzLog.Debug(this, "VorrakMapView Start");
        if (TutorialBattle && !ReplayMode)
            CameraHold.Begin();
        AskForReviewSupport.ResetJustFromBattleAndWonFlag();
        App.get.HideStatusBar();
        // Nobody fights in empty air, and the forms of the battle stop all loading for a moment.
        var arena = IsOnline && Network.Connection.Battles.CurrentBattle is { status: EBattleStatus.BATTLE_STARTED } known
            ? BattleArena.MoveTo(known.battle_options.Place)
            : BattleArena.Await();
        yield return Wait.For(BattlePreparation.PrewarmTowers());
        yield return arena;

        if (!ReplayMode)
            PlayerGhostsManager = new GhostManager();
        // Each of these takes half a frame, and the camera is still flying. New memory takes longer, but no frame has to wait for it.
        BattleProcessorInst = BattleMaker.Make(this);
        var room = Task.Run(AIInst.SetAside);
        do
            yield return null;
        while (!room.IsCompleted);
        MainRendererInst = Scene.First<MainRenderer>() ?? new SceneObject("MainRenderer").Add<MainRenderer>();
        MainRendererInst.SetAside();
        (MainRendererInst.IsReplay, MainRendererInst.Ghosts) = (ReplayMode, PlayerGhostsManager);
        App.get.SetProgressDone();
        yield return null;

        Show(ReplayMode ? new ArenaReplayTool(this) : new MainVorrakTool(this));
        FlyCompleted.Tell();
        OnViewInitialized();
        if (Replay != null)
            StartReplay(Replay);
        else if (Kind.IsOffline)
        {
            // To begin the battle takes as long as to show its screen.
            yield return null;
            StartOffline();
        }
        BattleArena.Enter();
        MainRendererInst.OnBattleStart();
        Garbage.PutOff(MegabytesOfBattle);
        if (!Kind.HasResult)
            BattleProcessorInst.GameSettings.DontShowResults = true;
    }

    protected override void AfterViewInited()
    {
        base.AfterViewInited();
        if (IsOnline)
        {
            // The battle may have begun before this view was there to hear of it.
            wzLog.Debug(this, "Initializing online mode");
            BattleManager.InitBattleWithChanges(Network.Connection.Battles.CurrentBattle);
        }
        if (!ReplayCamera && BattleProcessorInst.Surroundings.Mode.LessonCode == 0)
            preparation.PrewarmOurDeck();
        ProgressBblArenaMgr.instance.Enable = true;
        WzAudioManager.get.RestoreArenaSoundsVolume();
    }

    protected override void SubscribeToEventsAfterInitialize()
    {
        base.SubscribeToEventsAfterInitialize();
        var backups = BattleProcessorInst.BackupManager;
        Subscriptions.Add(() => BattleManager.onBattleChanged += StartBattle, () => BattleManager.onBattleChanged -= StartBattle);
        Subscriptions.Add(() => BattleManager.SideChanged += TurnToOurSide, () => BattleManager.SideChanged -= TurnToOurSide);
        Subscriptions.Add(() => backups.Restored += NoteRestored, () => backups.Restored -= NoteRestored);
        if (IsOnline)
        {
            Subscriptions.Add(Network.Connection.onEmojiReceived, TellEmoticon);
            Subscriptions.Add(Network.Connection.onLoggedIn, AskForMissed);
        }
        cuts.Listen(Subscriptions);
    }

    void Show(ToolBase screen)
    {
        ActiveTool?.Destroy();
        ActiveTool = screen;
        screen.SetupTool();
    }

    void StartReplay(SyncData.Replay replay)
    {
        StartBattle(new()
        {
            red_name = replay.red_name,
            blue_name = replay.blue_name,
            status = EBattleStatus.BATTLE_STARTED,
            battle_options = replay.battle_options
        });
        BattleManager.BattleUpdatedHandler(new() { actions = replay.action_log ?? [], ts = replay.total_battle_length });
        ReplayInited.Tell();
    }

    void StartOffline()
    {
        wzLog.Debug(this, "Initializing offline mode");
        if (Kind.HasBot)
            bots.AddOpponent();
        BattleProcessorInst.StartBattle(OfflineBattle.CreateBattleOptionsForOfflineMode(Kind));
        InitBattle();
        Kind.Recorder?.Begin(this);
    }

    void StartBattle(onBattleChangedStruct data)
    {
        if (BattleStarted)
        {
            wzLog.Info(this, "Battle already initialized");
            return;
        }
        if (IsGivenUp)
            return;
        wzLog.Debug(this, "Received battle changed");
        App.get.StopScanning();
        if (IsOnline)
            StatUtils.get.sendScanStats(data.battle_options.red.bot || data.battle_options.blue.bot ? "match_auto" : "match", 1, App.get.ScanningTime());
        BattleProcessorInst.StartBattle(data);
        InitBattle();
        BattleTimer.Tell();
    }

    void InitBattle()
    {
        BattleArena.MoveTo(BattleProcessorInst.BattleOptions.Place);
        if (DebugTool.AUTOPLAY && !ReplayCamera)
            bots.AddAutoplay();
        var ours = GetCardManagerBySide(GetOurSide());
        PlayerGhostsManager?.SetCardManager(ours);
        DeploySoundMgr.instance.Follow(ours, withVoices: true);
        DeploySoundMgr.instance.Follow(GetCardManagerBySide(GetOpponentSide()), withVoices: false);
        BattleFeats.Begin(this);
        preparation.PrewarmPrefabs();
        (BattleStarted, IsReturning) = (true, Kind.IsRejoined);
        BattleInited.Tell();
        if (BattleManager.Spectator)
            Show(new SpectatorTool(this));
        else if (!ReplayMode)
            App.get.SetupNavigationHelpForBattle();
    }

    void TellEmoticon(EmoticonData data)
    {
        if (data.Disconnect)
            SubscriberLeftBattle.Tell();
        else
            EmotionReceivedEvent.Tell(data);
    }

    // The server tells a new connection nothing of the battle until it is asked.
    void AskForMissed() => ticks.WasInPause = true;

    void TurnToOurSide() => VorrakCamera.get.RotateToSide(BattleManager.Side, BattleManager.IsWatched);

    void NoteRestored()
    {
        wasRestored = true;
        PlayerGhostsManager?.KeepReservedEnergy();
    }

    // Nobody hears of the moment in which the battle stands where it was taken back to.
    void TellRestored()
    {
        if (BattleProcessorInst.IsCatchingUp)
            return;
        if (IsReturning && BattleManager.MaxTick > 0)
        {
            (IsReturning, wasRestored) = (false, true);
            lookAround.Begin(BattleManager);
        }
        if (!wasRestored)
            return;
        wasRestored = false;
        fallenTowers.ForgetThoseThatStand(AIInst);
        StateRestored.Tell();
    }

    // Its frames

    protected override void OnFrame()
    {
        if (!BattleStarted)
            RulesContext.Client.Onlines.NotifyIfDirty();
        if (!Initialized)
            return;
        if (VorrakCamera.get.CameraMode != VorrakCamera.Mode.battle)
            App.get.SetCameraToBattle(!AIInst.TrueBlue, ReplayMode);
        if (App.get.IsPaused)
        {
            ticks.WasInPause = true;
            return;
        }
        if (Clock.RealNow - lastBeat >= Beat)
        {
            lastBeat = Clock.RealNow;
            BattleTimer.Tell();
        }
        if (!IsReturning)
            BattleProcessorInst.UpdateTickLength();
        if (BattleStarted && !BattleFinished)
            bots.Update();
        var start = Stopwatch.GetTimestamp();
        missed.BeginFrame(AIInst);
        var isSeen = ticks.Run();
        missed.EndFrame(AIInst, isSeen);
        TellRestored();
        FpsCounter.get.SetCheckTickMs(MillisecondsSince(start));
        if (!isSeen || BattleStarted && !TakeField())
            return;
        start = Stopwatch.GetTimestamp();
        MainRendererInst?.RenderTick(AIInst, GetTickProgress());
        FpsCounter.get.SetRenderMs(MillisecondsSince(start));
    }

    // The island's own lights stand there until those of the battle can take their place unseen.
    bool TakeField()
    {
        if (hasField || ActiveTool is MainVorrakTool { CurtainIsComing: true })
            return hasField;
        BattleArena.Clear();
        Routines.Start(Uncover(), this);
        return hasField = true;
    }

    // The film before the first battle leaves the screen dark, and it stays so until both Captains stand there, or the battle has gone.
    IEnumerator<Wait?> Uncover()
    {
        var latest = Clock.RealNow + LongestDark;
        while (Clock.RealNow < latest && AIInst.MainTowers.Exists(captain => MainRendererInst?.GetArenaViewControllerBaseByActor(captain) == null))
            yield return null;
        yield return Wait.Real(Landing);
        App.get.FadeIn(Curtain);
    }

    static float MillisecondsSince(long start) => (float)Stopwatch.GetElapsedTime(start).TotalMilliseconds;

    /// <summary>The battle can't go on here: the program starts anew.</summary>
    internal void Restart() => cuts.Restart();

    /// <summary>Whoever learns to play has the whole field before him, and scripts may show him something.</summary>
    internal CameraHold CameraHold { get; } = new();

    internal void TellTicks(int due, bool ran, bool starsChanged)
    {
        if (due == 1)
            NormalTick.Tell();
        if (ran)
            TicksChanged.Tell();
        if (starsChanged && fallenTowers.TakeNew(AIInst) is var stars && !IsReturning)
            TowerDestroyed.Tell(stars);
    }

    // Its end

    protected override void OnDestroyed()
    {
        UnsubscribeToEvents();
        CameraHold.Dispose();
        lookAround.Stop();
        preparation.Stop();
        if (Kind.Recorder != null)
            PrewarmRun.Stop();
        DestroyTool();
        if (App.isInstantinated && !App.get.isQuit && !MainLoop.Quitting)
        {
            App.get.StopScanning();
            App.get.HideNavigationHelp();
            App.get.HideBenchmark();
            App.get.FadeIn(Curtain);
            BattleArena.Leave();
        }
        if (BattleProcessorInst != null)
            BattleManager.Clear();
        bots.Clear();
        MainRendererInst.OrNull()?.Object.Destroy();
        PlayerGhostsManager?.CleanupAllPreviews();
    }
}
