using Vantorel.Engine;

namespace Vantorel;

/// <summary>Takes the server's answers while the game runs, and keeps the last ones.</summary>
sealed class Answers(App app)
{
    Job? again;

    public SyncData? Last { get; set; }
    public SyncData? LastWithWorld { get; set; }
    public SyncData? LastWithOpponent { get; set; }

    static LibModel Model => LibModel.Instance;
    static Config Config => RulesContext.Client.Config;

    /// <summary>Takes a new answer. An older one that is being taken once more gives way.</summary>
    public Job Hear(SyncData? answer, QueueStatus status)
    {
        StopTakingAgain();
        return Job.make(Take(answer, status));
    }

    /// <summary>Takes a text in the place of the server's answer.</summary>
    public void Apply(string json)
    {
        // First of all: what cannot be read must not have closed the screen.
        if (Json.TryRead<SyncData>(json, wzLog.Error) is not { } answer)
            return;
        app.StopAll();
        wzLog.Info(app, "Processing response");
        Hear(answer, QueueStatus.Completed);
    }

    /// <summary>Takes a kept answer once more.</summary>
    public void TakeAgain(bool lastNeedWorld, bool lastOpponent)
    {
        StopTakingAgain();
        var isWorld = lastNeedWorld && LastWithWorld != null;
        again = Job.make(Take(isWorld ? LastWithWorld : lastOpponent ? LastWithOpponent ?? Last : Last, QueueStatus.Completed, keepsQueue: isWorld));
    }

    public void StopTakingAgain() => JobHelper.kill_job(again);

    /// <summary>Commands that wait were meant for the world before this one.</summary>
    public void TellAboutLostActions(SyncData answer)
    {
        if (answer.world != null && Network.Requests.actionQueueCount > 0)
            StatUtils.get.sendWorldInResponseAndActionsInQueue();
    }

    public void ShowPopups(SyncData answer)
    {
        if (answer.system?.popups is { Length: > 0 } popups)
            app.ShowPopups(popups);
    }

    /// <summary>What the server has credited, the store may sell again.</summary>
    public static void ConsumePurchases(SyncData answer)
    {
        if (answer.products_to_consume is { Length: > 0 } products)
            Payments.get.consumeProducts(products, answer.ingame_id_products_to_consume);
    }

    /// <param name="keepsQueue">The world is an old one, shown again, and leaves the commands alone that still wait.</param>
    IEnumerator<Wait?> Take(SyncData? answer, QueueStatus status, bool keepsQueue = false)
    {
        wzLog.Debug(app, "In OnResponse");
        if (answer?.system == null)
        {
            // The server that it was asked of has been left, or a command could not be sent.
            if (status == QueueStatus.Failed)
                GiveUp(status);
            yield break;
        }
        Last = answer;
        if (answer.battle_check is { } fought)
        {
            BattleCheck.Run(fought);
            Network.Requests.SendAllRequestsImmediately(sendEmpty: false);
            yield break;
        }
        if (answer.replays != null)
            ReplayHelper.instance.Replays = [.. answer.replays];
        if (answer.replay is { } replay)
            Job.make(Play(replay));
        TellAboutLostActions(answer);
        if (!app.VorrakBattleOrReplay())
        {
            if (!Config.CheckConfig(answer))
            {
                // What still waits was meant for other rules.
                wzLog.Info(app, "Config version mismatch. Restarting");
                app.RestartApp(true);
                yield break;
            }
            if (!Config.CheckLocale(answer))
            {
                app.RestartApp(false);
                yield break;
            }
        }
        Model.Session.ReceivedSquadInfo = Model.OurWorldLoaded && answer.full_squad_info;
        var isApplied = answer.world != null && TakeWorld(answer, keepsQueue);
        if (answer.world == null)
        {
            if (status == QueueStatus.Failed)
            {
                GiveUp(status);
                yield break;
            }
            app.IsSyncInProgress = false;
        }
        else if (isApplied && status == QueueStatus.Failed)
        {
            app.OnError($"Error, Response status: {status}");
        }
        TakeRest(answer, isApplied);
    }

    // Nobody is torn out of a battle of their own, nor off the way into one.
    IEnumerator<Wait?> Play(SyncData.Replay replay)
    {
        if (!MayPlay())
        {
            app.ShowMessage(GlobalConstants.ShareStrings.LinkWaits);
            yield return Wait.While(static () => !IncomingLinks.LobbyIsFree);
        }
        ReplayHelper.Prepare(app.GetCurrentMapView().OrNull()?.ActiveTool, replay, MayPlay, () => ReplayScreens.PlayFromLobby(replay),
            late: () => Job.make(Play(replay)));

        bool MayPlay() => app.BattleKind is null or { Replay: not null };
    }

    void GiveUp(QueueStatus status)
    {
        app.OnError($"Error, Response status: {status}");
        app.RestartApp(false);
    }

    /// <summary>A battle against somebody is not left for a world; it comes with the first answer after it.</summary>
    bool TakeWorld(SyncData answer, bool keepsQueue)
    {
        var battle = app.AppState == AppState.VorrakBattle ? app.VorrakMapView.OrNull() : null;
        var isOnline = battle is { IsOnline: true };
        if (isOnline && !battle!.BattleFinished)
            return false;
        if (!keepsQueue)
            Network.Requests.StopAll(clearQueue: true, drop_flushed_actions: true);
        if (isOnline)
        {
            // The server counts the result and the battle itself as two things that were left.
            app.LeaveScan("world in response in battle results", 1, 0);
            app.LeaveScan("world in response in battle", 1, 0);
        }
        app.FillModel(answer, AppState.VorrakBuilder);
        app.LoadCityBuilderScene();
        Model.Squad.ResetByUsAttacks();
        return true;
    }

    void TakeRest(SyncData answer, bool isWorldApplied)
    {
        if (app.AppState == AppState.VorrakBattle)
            app.ShowPopupMessageInBattle(answer.system!.popups ?? []);
        else
            ShowPopups(answer);
        ConsumePurchases(answer);
        Model.Squad.Attacks ??= answer.attacks;
        Model.Squad.AttacksByUs ??= answer.attacks_by_us;
        Model.Session.TakeRemoteConfig(answer.remote_config);
        if (answer is { world: null, online: { } online } && (app.VorrakBuilder() || answer.opponent != null)
            && RulesContext.Client.User.userName is { } player)
        {
            RulesContext.Client.Onlines.UpdateOnlineState(player, online, online.Get(LibModel.ONLINE_VERSION_KEY, 0), force: false);
            Model.CheckOnlineSection(player, Model.our_world!, force: false);
        }
        app.FillSquadInfo(answer);
        app.FillLeagueInfo(answer);
        if (!isWorldApplied && app.VorrakBuilder())
            app.AddDelayedActions(answer);
    }
}
