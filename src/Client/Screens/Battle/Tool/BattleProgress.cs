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
        if (tool.GetForm<UIFormDeployVorrak>() is { } hand)
            foreach (var card in hand.SelectedItems)
                play.ProlongPreview(card.Code);
        Battle.PlayerGhostsManager?.OnTickUpdate(tick);
    }

    // The clock and the way out

    public void SetupTimer(UIFormAttackTimerVorrak clock)
    {
        clock.Activate(false, false);
        clock.SetupGameMode(Battle.GetBattleOptions());
        tool.Subscribe(clock.TimerClick, _ => OnTimerClicked());
        ShowTime();
    }

    // A clock that comes later asks for itself.
    public void ShowTime() => tool.GetForm<UIFormAttackTimerVorrak>()?.ShowTime(Battle.TimeLeft(), true, Battle.RealOvertimeWas());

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
        var ours = Battle.GetOurSide();
        // A form that comes later begins with the stars there are.
        if (tool.GetForm<UIFormBattleStars>() is not { } stars)
            return;
        // Each side's lost towers are the other one's stars.
        stars.SetOpponentStars(destroyed.FindAll(tower => tower.Side == ours));
        stars.SetOurStars(destroyed.FindAll(tower => tower.Side != ours));
    }

    public void SetupStars(UIFormBattleStars stars)
    {
        tool.Subscribe(stars.AllStarsOnPlaceEvent, _ => CloseStarsWhenOver());
        ResetStars();
    }

    /// <summary>Shows the stars as they are, without flights.</summary>
    public void ResetStars() => tool.GetForm<UIFormBattleStars>()?.SetStarsCountForce(
        Battle.AIInst.GetStarsBySide(Battle.GetOurSide()), Battle.AIInst.GetStarsBySide(Battle.GetOpponentSide()));

    /// <summary>After the battle the stars stay until the last one has landed.</summary>
    public void CloseStarsWhenOver()
    {
        if (tool.IsOver && tool.GetForm<UIFormBattleStars>() is not { IsAnyOnItsWay: true })
            tool.CloseFormProxy<UIFormBattleStars>();
    }

    // Who plays, and what they say to each other

    public void SetupPlayers(UIFormPlayerInBattle plates)
    {
        var options = Battle.GetBattleOptions();
        plates.RefreshOur(options.Of(Battle.GetOurSide()));
        plates.RefreshOpponent(options.Of(Battle.GetOpponentSide()));
    }

    public void SetupEmoticons(UIFormEmoticons emoticons)
    {
        tool.Subscribe(emoticons.EmoticonClickedEvent, Send);
        emoticons.ShowHidePopup(true);
        emoticons.ControlPopupByReplaySpeed(1);
        // A bot does not listen.
        emoticons.SendEmoticonsGroup.Active = !Battle.Kind.IsOffline;
    }

    public bool CloseEmoticons()
    {
        if (tool.GetForm<UIFormEmoticons>() is not { EmoticonsIsShown: true } emoticons)
            return false;
        emoticons.HideEmoticons();
        return true;
    }

    public void Receive(EmoticonData data) => tool.GetUIForm<UIFormEmoticons>(emoticons =>
    {
        var options = Battle.GetBattleOptions();
        if (data.From == options.red.name || data.From == options.blue.name)
            emoticons.ShowEmoticon((Emotions)data.Emoji, data.GetDisplayUserName(), data.SquadId, null, our: false);
        else
            emoticons.ShowSpectatorEmoticon((Emotions)data.Emoji, data.GetDisplayUserName(), data.SquadId, null);
    });

    void Send(UIEventArgs args)
    {
        if (!UIEventArgsWithObj.GetParamEnum<Emotions>(args, out var emoticon))
            return;
        var user = UserInfo.Instance;
        Battle.BattleManager.SendEmoticon(new()
        {
            Emoji = (int)emoticon,
            From = user.userName,
            SquadId = LibModel.Instance.Squad.squadId,
            FromDisplayName = user.displayName,
            FromXboxId = user.xboxId,
        });
    }
}
