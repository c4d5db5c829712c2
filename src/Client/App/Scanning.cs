using Vantorel.Engine;

namespace Vantorel;

/// <summary>Looks for an opponent, again and again and less choosy each time, until the server has begun a battle or the player has waited too long.</summary>
sealed class Scanning(App app)
{
    // For a tester's bot, which goes on for ever
    const int RescansOfAutoplay = 3;

    // The constant is given in sixtieths of a second.
    const float PartsOfSecond = 60;

    Job? job;
    double startedAt;

    public bool IsRunning => JobHelper.is_running(job);

    /// <summary>Whole seconds since the search began; 0 before the first.</summary>
    public int Time => startedAt == 0 ? 0 : (int)(Clock.RealNow - startedAt);

    static ConfigConstants Constants => RulesContext.Client.Config.Constants;

    /// <returns>False when a search runs already, or when the rules do not allow one. The player then reads why, at home.</returns>
    public bool Begin(bool auto)
    {
        if (IsRunning)
            return false;
        if (Ask(isRescan: false, auto, isLast: false, number: 0) is { } refusal)
        {
            app.ShowMessage(refusal, MessageDetailsType.Critical);
            app.ToBuilder();
            return false;
        }
        Run(auto);
        return true;
    }

    public void Stop()
    {
        JobHelper.kill_job(job);
        job = null;
    }

    /// <summary>Sends one question for an opponent.</summary>
    /// <param name="isLast">The server then takes whoever is there.</param>
    /// <returns>Why the rules do not allow it; null when it is on its way.</returns>
    public string? Ask(bool isRescan, bool auto, bool isLast, int number)
    {
        if (auto)
            wzLog.Info(app, $"Scan: rescan: {isRescan} auto: {auto} final: {isLast} rescanNum: {number}");
        var scan = isRescan ? new RescanAction(RulesContext.Client) : new ScanAction(RulesContext.Client);
        if (isRescan)
            scan.AddParameter("rescan_num", number);
        scan.AddParameter("auto", auto);
        if (isLast)
            scan.AddParameter("final", true);
        if (DebugTool.SELECTED_DEBUG_ONLINE_MODE != "")
            scan.AddParameter("game_mode", DebugTool.SELECTED_DEBUG_ONLINE_MODE);
        ScanAction.AddDeckParams(scan);
        if (!scan.ExecuteAction(showMessage: false))
        {
            wzLog.Error(app, $"Failed to execute vorrak scan. Error: {scan.Result}");
            return scan.Result;
        }
        MapView.SendActions(false);
        return null;
    }

    void Run(bool auto) => job = Job.make(DebugTool.AUTOPLAY ? AutoplaySteps(auto) : Steps(auto));

    IEnumerator<Wait?> Steps(bool auto)
    {
        var (pause, rescans) = (Constants.rescan_interval_new, Constants.max_rescans);
        var number = Start();
        yield return Wait.Real(pause);
        for (; number <= rescans; number++)
        {
            if (HasBattle)
                yield break;
            Rescan(number, pause * number, pause, auto, isLast: false);
            yield return Wait.Real(pause);
        }
        Rescan(number, pause * number, pause, auto, isLast: true);
        var lastWait = Constants.final_rescan_before_leave_time / PartsOfSecond;
        yield return Wait.Real(lastWait);
        if (HasBattle)
            yield break;
        var passed = (int)lastWait + pause * number;
        // Whoever can talk to the squad meanwhile does not mind waiting, nor does who writes to others.
        if (Network.Connection.isSquadChatAvailable() || Network.Connection.IsTalking)
        {
            StatUtils.get.sendScanStats("chat active. new scan", number + 1, passed);
            Run(auto);
            yield break;
        }
        app.LeaveScan("timeout", number + 1, passed);
        app.ShowMessage(GlobalConstants.DialogStrings.OpponentNotFound, MessageDetailsType.Critical);
    }

    IEnumerator<Wait?> AutoplaySteps(bool auto)
    {
        var pause = Constants.rescan_interval;
        var number = Start();
        for (var i = 1; i <= RescansOfAutoplay; i++)
        {
            yield return Wait.Real(pause);
            if (HasBattle)
                yield break;
            Rescan(++number, pause * i, pause, auto, isLast: false);
        }
        Run(auto);
    }

    static bool HasBattle => App.get.VorrakMapView.OrNull() is { BattleStarted: true };

    /// <returns>The number of the search's first event.</returns>
    int Start()
    {
        wzLog.Info(app, "Start scanning");
        startedAt = Clock.RealNow;
        StatUtils.get.sendScanStats("try", 1, 0);
        return 1;
    }

    void Rescan(int number, int passed, int pause, bool auto, bool isLast)
    {
        wzLog.Info(app, "Sending rescan");
        app.OnScanRetry(Network.Requests.serverTimeSec + pause);
        Ask(isRescan: true, auto, isLast, number);
        StatUtils.get.sendScanStats("retry", number, passed);
    }
}
