namespace Vorrak;

/// <summary>Keeps the forms of a battle in step with it.</summary>
sealed class BattleProgress(MainVorrakTool tool, CardPlay play, DeployBorder border)
{
    const int TIMER_TICKS_INTERVAL = 10;

    VorrakMapView Battle => tool.Battle;

    public void OnTicks()
    {
        var tick = Battle.AIInst.CurrentTick;
        if (tick % TIMER_TICKS_INTERVAL == 0)
            tool.TimerHandler();
        foreach (var card in tool.GetForm<UIFormDeployVorrak>()?.SelectedItems ?? [])
            play.ProlongPreview(card.Code);
        Battle.PlayerGhostsManager?.OnTickUpdate(tick);
    }

    public void OnTowersDestroyed(List<SideAndPositionPair> destroyed)
    {
        border.TellTowerDestroyed();
        // The last one opens no more ground.
        if (!Battle.ReplayMode && !Battle.AIInst.BattleEnded(Battle.AIInst.CurrentTick, out _))
            border.Show(Battle.AIInst, Battle.GetOurSide());
    }

    public void SetupTimer(UIFormAttackTimerVorrak clock)
    {
        clock.Activate(false, false);
        clock.SetupGameMode(Battle.GetBattleOptions());
        ShowTime();
    }

    public void ShowTime() => tool.GetUIForm<UIFormAttackTimerVorrak>(clock => clock.ShowTime(Battle.TimeLeft(), true, Battle.RealOvertimeWas()));

    public void SetupButtons(UIFormAttackButtonsVorrak buttons)
    {
        if (!VorrakMapView.OfflineMode && !Battle.BattleManager.Spectator)
            buttons.DisableBackButton();
        tool.Subscribe(buttons.BackButtonClickedEvent, tool.EndBattleClickedHandler);
    }
}
