namespace Vorrak;

/// <summary>Hears of everything that cuts a battle short, and leads the player out of it.</summary>
sealed class BattleCuts(VorrakMapView view)
{
    BattleProcessor Battle => view.BattleProcessorInst;

    public void Listen(Subscriptions news)
    {
        news.Add(() => Battle.FailedByScript += GiveUp, () => Battle.FailedByScript -= GiveUp);
        news.Add(() => Battle.BattleManager.StartMissed += Restart, () => Battle.BattleManager.StartMissed -= Restart);
        news.Add(TutorialTool.SkipTutorialEvent, Skip);
        if (view.IsOnline)
            news.Add(Network.Connection.onBattleRoomErrorSync, failure => RoomFailed(failure.Battle, failure.Error));
    }

    void GiveUp(string reasonKey)
    {
        MapView.ShowMessage(L10N.GetLocalizedOrInputValue(reasonKey));
        view.ToBuilder();
    }

    void Skip()
    {
        Battle.GameSettings.DontShowResults = true;
        view.ProcessEndBattle(0);
    }

    void RoomFailed(int battleId, string error)
    {
        // Called off in the moment in which a rival was found: the player is on the way home already. Whoever reads the result needs no room any more.
        if (!App.get.VorrakBattleOrReplay() || view.BattleFinished)
            return;
        wzLog.Warn(view, $"Battle {battleId} cannot go on: {error}");
        StatUtils.get.SendSFRoomError(battleId, error);
        Restart();
    }

    /// <summary>The server's battle and ours have nothing in common any more.</summary>
    public void Restart()
    {
        App.get.RestartApp(false);
        // Of a player's own evening the server tells what has become of it.
        if (view.BattleManager.Spectator)
            App.get.SmartfoxInGameNoticeHandle((int)MessageDetailsType.Normal, "watched_evening_lost");
    }
}
