using Vantorel.Engine;

namespace Vantorel;

/// <summary>Shows one scene view at a time: lobby or battle. The state of the application changes at once, the view some frames later.</summary>
sealed class ViewSwitch(App app)
{
    const string LobbyView = "VorrakBuilderMapView";
    const string BattleView = "VorrakMapView";

    // In seconds
    const float Flight = 1, CockpitFade = 2;

    const int Silent = -80;

    readonly InterfaceHold interfaceHold = new();
    Job? toBattle, makeView;

    /// <summary>The battle that the player is in or on the way into; null when he is going nowhere.</summary>
    public BattleKind? Kind { get; private set; }

    public VorrakMapView? Battle { get; private set; }
    public VorrakBuilderMapView? Lobby { get; private set; }

    /// <summary>The camera is on its way into a battle.</summary>
    public bool IsFlying => JobHelper.is_running(toBattle);

    /// <summary>Until the camera is there nothing can be clicked.</summary>
    public bool HoldsPlayer { get; private set; }

    /// <summary>False without a deck, which battles of the server ask for.</summary>
    /// <param name="ask">Asks the server for the battle, once its scene is on its way.</param>
    public bool Enter(BattleKind kind, Action? ask = null)
    {
        if (kind is { IsOnline: true, IsWatched: false } && !PresetManager.Instance.HasActiveDeck())
        {
            app.ShowMessage(GlobalConstants.MessagesStrings.FillTheDeck);
            return false;
        }
        Kind = kind.Complete();
        var isThere = !kind.IsOnline && app.VorrakBattleOrReplay();
        if (kind.IsOnline)
            ResourcesTool.SaveResourcesState();
        if (isThere)
            DisableViews();
        Lobby.OrNull()?.DestroyResourcesTool();
        FlyToBattle(isThere || Kind is { IsOnline: false, IsTutorial: true } ? 0 : Flight, red: false, kind.Replay != null, () =>
        {
            LoadVorrakScene();
            ask?.Invoke();
        });
        return true;
    }

    public bool EnterFriendly(JsonMap parameters)
    {
        var command = parameters.Get(ScanAction.CUSTOM_ACTION_NAME, ScanAction.FRIENDLY_SCAN_ACTION_NAME);
        var isWatched = command == ScanAction.SPECTATOR_JOIN_ACTION_NAME;
        return Enter(new() { IsWatched = isWatched, IsFriendly = !isWatched }, () =>
        {
            var join = new BasicAction(RulesContext.Client, GlobalConstants.CommandCenterCode, id: 1, state: -1, [], command);
            ScanAction.AddDeckParams(join);
            foreach (var (key, value) in parameters)
                join.AddParameter(key, value);
            if (parameters.Get("mode", "") is { Length: > 0 } mode)
                join.AddParameter("extra", new GameModeSetup { mode = mode });
            if (join.ExecuteAction(showMessage: true))
                MapView.SendActions(false);
            else
                app.ToBuilder();
        });
    }

    /// <summary>The player is in a battle's room now. Whoever has waited in the battle scene for it only needs the camera there.</summary>
    public void EnterRoom(int battle)
    {
        // The game that starts goes there by itself, once it has the player's world.
        if (app.AppState == AppState.Loading)
            return;
        if (app.AppState != AppState.VorrakBattle)
        {
            wzLog.Info(app, $"Starting battle view for room {battle}");
            Enter(new());
            // The server has called him away from whatever he has opened.
            Lobby.OrNull()?.ActiveTool?.RemoveChildTool();
        }
        else if (VorrakCamera.get.CameraMode != VorrakCamera.Mode.battle)
        {
            FlyToBattle(0, red: Battle is { BattleProcessorInst: not null, AIInst.TrueBlue: false }, replay: false, arrived: null);
        }
    }

    /// <summary>Brings no view any more.</summary>
    public void Stop()
    {
        JobHelper.kill_job(toBattle);
        Kind = null;
        JobHelper.kill_job(makeView);
    }

    /// <summary>The server has put the player out of a battle, or out of the search for one.</summary>
    public void LeaveByServer(int battleId, string reason, bool error)
    {
        if (error)
        {
            StatUtils.get.SendSFForceLeaveError(battleId, reason);
            app.RestartApp(false);
        }
        // A training or a replay goes on, whatever becomes of the server's rooms.
        else if (app.AppState != AppState.Loading && Kind is not { IsOnline: false } && (IsFlying || Lobby.OrNull() == null))
            app.ToBuilder();
    }

    /// <summary>Flies into the battle; a flight that is under way is given up.</summary>
    public void FlyToBattle(float time, bool red, bool replay, Action? arrived)
    {
        JobHelper.kill_job(toBattle);
        toBattle = Job.make(CameraToBattle(time, red, replay, arrived));
    }

    void LoadVorrakScene()
    {
        wzLog.Info(app, "Loading vorrak scene");
        CrashReportHelper.LeaveBreadcrumb("load_vorrak_scene. uid: " + (LibModel.Instance.Session.OpponentUid ?? "n/a"));
        ScreenTimeout.get.InBattle();
        TellArea("vorrak_battle");
        Load(AppState.VorrakBattle);
    }

    public void LoadCityBuilderScene()
    {
        wzLog.Info(app, "Loading city scene");
        CrashReportHelper.LeaveBreadcrumb("load_city_builder_scene");
        JobHelper.kill_job(toBattle);
        Kind = null;
        ScreenTimeout.get.InBuilder();
        TellArea("builder");
        Load(AppState.VorrakBuilder);
    }

    static void TellArea(string name)
    {
        FirebaseWrapper.AnalyticsSetCurrentScreen(name);
        StatUtils.get.Outside.Area = name;
    }

    public void DisableViews()
    {
        wzLog.Debug(app, nameof(DisableViews));
        LibProcessor.Instance.ProcessRequests(true);
        DisableVorrak();
        DisableVorrakBuilder();
    }

    public void DisableVorrak() => Battle.OrNull()?.Object.Destroy();

    void DisableVorrakBuilder() => Lobby.OrNull()?.Object.Destroy();

    IEnumerator<Wait?> InstantiateView()
    {
        if (app.HideReturnHomeButton())
            yield return null;
        while (Battle.OrNull() != null || Lobby.OrNull() != null)
            yield return null;
        var isFirst = (Battle, Lobby) is (null, null);
        (Battle, Lobby) = (null, null);
        // What the last view leaves behind goes now. The camera flies into a battle, and must not stop.
        if (app.VorrakBattleOrReplay())
            Garbage.CollectAside();
        else if (!isFirst)
            Garbage.Collect();
        yield return null;
        if (app.AppState == AppState.VorrakBuilder)
            Lobby = Make<VorrakBuilderMapView>(LobbyView);
        else if (app.VorrakBattleOrReplay())
            Battle = Make<VorrakMapView>(BattleView, view => view.Kind = Kind!);
        yield return null;
    }

    IEnumerator<Wait?> CameraToBattle(float time, bool red, bool replay, Action? arrived)
    {
        Garbage.BringRoom();
        app.HideNavigationHelp();
        app.HideUniversalPopup();
        if (Lobby is { Initialized: false })
            DisableVorrakBuilder();
        // A battle may begin while the player is in the Hangar or at the map.
        ArenaHangarMgr.HideHangar();
        Places.BeginFlightToArena();
        var camera = VorrakCamera.get;
        camera.SetPerspectiveCamera(false);
        camera.CameraToBattle(time, red, replay);
        var bridge = ArenaLobbyMgr.instance.IsVisible ? ArenaLobbyMgr.instance.Cockpit : null;
        bridge?.ToBattle();
        bridge?.ActivateTrigger();
        WzAudioManager.get.CockpitSoundsFadeOut(CockpitFade, Silent);
        if (arrived != null)
            Job.make(BattlePreparation.LoadTowers());
        HoldPlayer(true);
        try
        {
            // It takes its time to come to rest. The battle's scene is made meanwhile.
            while (!camera.CameraFlyManager.IsClose)
                yield return null;
            arrived?.Invoke();
            while (!camera.CameraFlyManager.FlyDone)
                yield return null;
        }
        finally
        {
            HoldPlayer(false);
        }
        Places.HideBridge();
        bridge?.DeactivateTrigger();
        camera.SetOrthoCamera(true);
    }

    // Whatever a player opened on the way into a battle would only be seen to go.
    void HoldPlayer(bool hold)
    {
        HoldsPlayer = ArenaTouchControl.get.Lock = hold;
        if (hold)
            interfaceHold.Begin();
        else
            interfaceHold.End();
    }

    /// <summary>Takes down what there is, and brings the view of the new state as soon as that is gone.</summary>
    void Load(AppState state)
    {
        DisableViews();
        PerformanceMonitor.get.SceneLoadedTime = null;
        app.AppState = state;
        JobHelper.kill_job(makeView);
        makeView = Job.make(InstantiateView());
        app.IsSyncInProgress = false;
    }

    /// <param name="prepare">Tells the view what it has to know before it wakes.</param>
    static T Make<T>(string name, Action<T>? prepare = null) where T : MapView
    {
        var made = Resources.Load<SceneObject>(name)!.Copy().Get<T>()!;
        prepare?.Invoke(made);
        made.Object.Active = true;
        return made;
    }
}
