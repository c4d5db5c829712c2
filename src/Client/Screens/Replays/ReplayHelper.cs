using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The one way into a replay, from a record or from its name. It also keeps the player's own replays, and the cameras that fly through one.
/// </summary>
public sealed class ReplayHelper : ClassSingleton<ReplayHelper>
{
    bool isDirty = true;
    List<SyncData.Replay> replays = [];
    SceneObject? chosenCamera, flyingCamera;

    /// <summary>The player's replays have arrived.</summary>
    public News ReplaysFetchedCallback { get; } = new();

    /// <summary>The player has fought since the server was last asked for the replays. What is known is forgotten then.</summary>
    public bool dirty
    {
        get => isDirty;
        set
        {
            isDirty = value;
            if (value)
                replays = [];
        }
    }

    /// <summary>The player's own, the newest first.</summary>
    public List<SyncData.Replay> Replays
    {
        get => replays;
        set
        {
            replays = value ?? [];
            replays.ForEach(static replay => replay.watched |= ViewedReplays.Contains(replay.ident));
            isDirty = false;
            ReplaysFetchedCallback.Tell();
        }
    }

    public void PlayReplay(SyncData.Replay replay)
    {
        replay.watched = true;
        ViewedReplays.Add(replay.ident);
        // Hidden only: the lists save the lobby's screens in a moment, so that they come back after the replay.
        App.get.VorrakBuilderMapView.OrNull()?.ActiveTool?.CloseUIForms();
        App.get.Enter(new() { IsOffline = true, Replay = replay });
        new IncReplayViewCountAction(RulesContext.Client, replay.ident ?? "").Enqueue();
    }

    /// <summary>Asks the server for the replay of that name. It is played when the answer comes.</summary>
    public void PlayReplay(string ident)
    {
        if (!RulesContext.Client.Config.ConfigLoaded || !LibModel.Instance.OurWorldLoaded)
            return;
        URLSchemeManager.GeneratyReplayQuery(ident, static query =>
        {
            // No replay has so long a name.
            if (query.Length > ProcessUrlAction.LongestText)
            {
                App.get.ShowMessage(L10N.GetLocalizedOrInputValue("replay_gone"), MessageDetailsType.Critical);
                return;
            }
            new ProcessUrlAction(RulesContext.Client, full_url: "", query).Enqueue();
            LibProcessor.Instance.ProcessRequests(true);
        });
    }

    /// <summary>Brings everything that a replay needs, then the arena that it was fought in.</summary>
    /// <param name="screen">Where the player waits for it. Nothing can be clicked there meanwhile.</param>
    /// <param name="isWanted">Asked after each wait: the player may have gone elsewhere.</param>
    /// <param name="ready">Plays it.</param>
    /// <param name="late">It is not wanted any more.</param>
    public static void Prepare(ToolBase? screen, SyncData.Replay replay, Func<bool> isWanted, Action ready, Action? late = null)
    {
        var (hold, arena) = (InterfaceHold.On(screen), replay.battle_options.Place);
        ArenaAsyncRequestsHelper.get.WaitForReplayCardsAndArena(replay, arena, () =>
        {
            if (isWanted())
                SceneRenderMgr.instance.SetArena(arena, false, isPlaced =>
                {
                    hold.Dispose();
                    if (isPlaced && isWanted())
                        ready();
                    else if (!isWanted())
                        late?.Invoke();
                });
            else
            {
                hold.Dispose();
                late?.Invoke();
            }
        });
    }

    /// <summary>Asks for the player's replays, unless they are known.</summary>
    public void FetchReplays()
    {
        if (!dirty)
            return;
        new LoadReplaysAction(RulesContext.Client, replays_by_us: false).Enqueue();
        LibProcessor.Instance.ProcessRequests(false);
        Network.Requests.SendAllRequestsImmediately(sendEmpty: false, waitForResponse: true);
    }

    // The cameras that fly through a replay. One is chosen first, and flies once.

    /// <param name="replay_num">From 1 to 10.</param>
    /// <param name="ready">It can start now.</param>
    public void SelectReplayCamera(int replay_num, Action? ready = null) =>
        ArenaObjectsPool.get.request_object_async($"replay_{replay_num}", camera =>
        {
            if (camera == null)
                return;
            chosenCamera.OrNull()?.Destroy();
            chosenCamera = camera;
            ready?.Invoke();
        }, activate: false);

    /// <summary>False when no camera is selected.</summary>
    public bool StartCameraFlyBy()
    {
        if (chosenCamera.OrNull() is not { } camera)
            return false;
        (flyingCamera, chosenCamera) = (camera, null);
        CinematicaFlyByController.PositionAndScaleForRed(camera, red: App.get.VorrakMapView is { AIInst.TrueBlue: false });
        camera.Active = true;
        return true;
    }

    /// <summary>Ends the flight of that camera, if there is one.</summary>
    public void StopCinematicReplay()
    {
        if (flyingCamera == null)
            return;
        CinematicaFlyByController.RestoreGameCamera(flyingCamera);
        flyingCamera.OrNull()?.Destroy();
        flyingCamera = null;
    }
}
