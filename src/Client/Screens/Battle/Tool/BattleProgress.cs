namespace Vorrak;

/// <summary>Keeps the forms that only a player has in step with the battle.</summary>
sealed class BattleProgress(MainVorrakTool tool, BattleDisplay display, CardPlay play, DeployBorder border)
{
    const int TIMER_TICKS_INTERVAL = 10;

    int lastInterval;

    VorrakMapView Battle => tool.Battle;

    public void OnTicks()
    {
        var tick = Battle.AIInst.CurrentTick;
        // A slow machine runs several ticks in a frame, and may never end one at a multiple of ten.
        if (lastInterval != tick / TIMER_TICKS_INTERVAL)
        {
            lastInterval = tick / TIMER_TICKS_INTERVAL;
            tool.TimerHandler();
        }
        if (tool.GetForm<UIFormDeployVorrak>() is { } hand)
            play.KeepPreviews(hand.SelectedItems);
        Battle.PlayerGhostsManager?.OnTickUpdate(tick);
        if (Battle.IsOnline)
            play.AwaitCommands();
    }

    // The clock and the way out

    public void SetupTimer(UIFormAttackTimerVorrak clock)
    {
        clock.Activate(active: false, replayMode: false);
        tool.Subscribe(clock.TimerClick, _ => OnTimerClicked());
        display.SetupClock(clock);
    }

    void OnTimerClicked()
    {
        if (!DebugTool.CANCEL_SCAN_ON_TIMER || Battle.Kind.IsOffline)
            return;
        tool.ShowMessage("Leave scan");
        App.get.LeaveScan("debug_leave_scan", 0, 0);
    }

    public void SetupButtons(UIFormAttackButtonsVorrak buttons)
    {
        if (!Battle.Kind.IsOffline && !Battle.BattleManager.Spectator)
            buttons.DisableBackButton();
        tool.Subscribe(buttons.BackButtonClickedEvent, tool.EndBattleClickedHandler);
    }

    // Towers and stars

    public void OnTowersDestroyed(List<SideAndPositionPair> destroyed)
    {
        border.TellTowerDestroyed();
        // The last one opens no more ground.
        if (!Battle.ReplayMode && !Battle.BattleProcessorInst.IsOverHere())
            border.Show(Battle.AIInst, Battle.GetOurSide());
        display.SendStars(destroyed);
    }

    public void SetupStars(UIFormBattleStars stars)
    {
        tool.Subscribe(stars.AllStarsOnPlaceEvent, _ => CloseStarsWhenOver());
        display.ResetStars();
    }

    public void CloseStarsWhenOver()
    {
        if (tool.IsOver)
            display.CloseStarsWhenLanded();
    }

    public bool CloseEmoticons()
    {
        if (tool.GetForm<UIFormEmoticons>() is not { EmoticonsIsShown: true } emoticons)
            return false;
        emoticons.HideEmoticons();
        return true;
    }
}
