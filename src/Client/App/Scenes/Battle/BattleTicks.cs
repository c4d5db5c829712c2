using Vantorel.Engine;

namespace Vorrak;

/// <summary>Runs the ticks of a battle that are due in a frame, and watches over a server's clock that stands still.</summary>
sealed class BattleTicks(VorrakMapView view)
{
    /// <summary>A frame that had so much to catch up shows nothing.</summary>
    const int MAX_TICKS_WE_WILL_RENDER = 15;

    const int MostTicks = 501;

    // Frames without a tick until something is done about it
    const int Noticeable = 10;
    const int NoTicksResync = 100;
    const int NoTicksRestart = 1000;

    readonly SimulatedLags lags = new();
    int framesWithoutTick;

    /// <summary>The program has slept: what happened meanwhile has to be asked for.</summary>
    public bool WasInPause { get; set; }

    /// <returns>Whether the world is to be drawn in this frame.</returns>
    public bool Run()
    {
        var battle = view.BattleProcessorInst;
        // A battle against a bot on this machine has its own pace: scripts go on while they explain something.
        var standsStill = (view.ReplayMode || view.IsOnline) && Clock.Scale == 0;
        // Asked for its commands, the server would go on while the player still has a question to answer.
        if (WasInPause && !standsStill)
            Wake(battle);
        if (standsStill || !view.BattleStarted || view.BattleFinished)
            return true;
        if (view.Kind is { SimulatesLags: true, HasBot: true })
            lags.Step(battle, view.Kind.Chance);
        var (world, manager) = (battle.AIInst, battle.BattleManager);
        if (view.IsReturning)
        {
            battle.ResetLastTickTime();
            battle.CatchUpTo(manager.MaxTick);
        }
        var (blueStars, redStars) = (world.GetStarsBySide(ActorSide.b), world.GetStarsBySide(ActorSide.r));
        var limit = manager.MaxTickAhead;
        var (due, done, ticked) = (0, 0, false);
        while (battle.NextTickIsReady())
        {
            if (done == MostTicks)
            {
                // Whoever comes late to a battle has all of it to catch up with, and over a bad line the way back from a late command can be as long.
                if (world.CurrentTick >= manager.MaxTick && !battle.IsCatchingUp)
                    wzLog.Error(view, "Loop detected!");
                break;
            }
            due++;
            if (view.Kind.HasEnd && battle.IsOverForGood(out var end))
            {
                view.ProcessEndBattle(end);
                break;
            }
            if (view.Kind.HasEnd && battle.IsOverHere())
                break;
            // In a hurry a tick that has to wait takes no time, and would stay due.
            if (!battle.ExecuteTick(limit) && (!ticked || battle.IsCatchingUp))
            {
                battle.ResetLastTickTime();
                break;
            }
            ticked = true;
            done++;
        }
        if (view.IsOnline)
            Watch(manager, ticked);
        view.TellTicks(due, ticked, (blueStars, redStars) != (world.GetStarsBySide(ActorSide.b), world.GetStarsBySide(ActorSide.r)));
        if (view.Kind.IsLocal)
            manager.OfflineBattleOk(world.CurrentTick + 1);
        return done < MAX_TICKS_WE_WILL_RENDER;
    }

    void Wake(BattleProcessor battle)
    {
        WasInPause = false;
        battle.ResetLastTickTime();
        // The server knows nothing of a battle that still waits for its other side.
        if (!view.IsOnline || !view.BattleStarted)
            return;
        // What the server has confirmed meanwhile is due at once, and nothing that it has not: the opponent's cards could be missing there.
        battle.CatchUpTo(battle.BattleManager.MaxTick);
        battle.BattleManager.Sync();
    }

    void Watch(RealtimeBattleManager manager, bool ticked)
    {
        framesWithoutTick = ticked ? 0 : framesWithoutTick + 1;
        if (framesWithoutTick == 0)
            return;
        if (framesWithoutTick % Noticeable == 0)
            wzLog.Warn(view, $"Can't tick for {framesWithoutTick} frames. Looks bad");
        if (framesWithoutTick % NoTicksResync == 0)
        {
            wzLog.Warn(view, "Sync state. SF Data: " + Network.Connection.DumpWatchdogData());
            manager.Sync();
        }
        if (framesWithoutTick == NoTicksRestart)
        {
            wzLog.Warn(view, "Restarting app.");
            view.Restart();
        }
    }
}
