namespace Vorrak;

/// <summary>
/// What everybody sees of a battle, whether they fight in it, watch it or have it played back: the clock, the stars, the players' plates and what people
/// say. It keeps the forms of the screen that it belongs to in step with the battle.
/// </summary>
sealed class BattleDisplay(ToolBase tool, VorrakMapView battle)
{
    // A clock that comes later asks for itself.
    public void ShowTime() => tool.GetForm<UIFormAttackTimerVorrak>()?.ShowTime(battle.TimeLeft(), true, battle.RealOvertimeWas());

    public void SetupClock(UIFormAttackTimerVorrak clock)
    {
        clock.SetupGameMode(battle.GetBattleOptions());
        ShowTime();
    }

    public void SetupPlayers(UIFormPlayerInBattle plates)
    {
        var options = battle.GetBattleOptions();
        plates.RefreshOur(options.Of(battle.GetOurSide()));
        plates.RefreshOpponent(options.Of(battle.GetOpponentSide()));
    }

    // Stars

    /// <summary>Shows the stars as they are, without flights.</summary>
    public void ResetStars() => tool.GetForm<UIFormBattleStars>()?.SetStarsCountForce(
        battle.AIInst.GetStarsBySide(battle.GetOurSide()), battle.AIInst.GetStarsBySide(battle.GetOpponentSide()));

    public void SendStars(List<SideAndPositionPair> destroyed)
    {
        // A form that comes later begins with the stars there are.
        if (tool.GetForm<UIFormBattleStars>() is not { } stars)
            return;
        var ours = battle.GetOurSide();
        // Each side's lost towers are the other one's stars.
        stars.SetOpponentStars(destroyed.FindAll(tower => tower.Side == ours));
        stars.SetOurStars(destroyed.FindAll(tower => tower.Side != ours));
    }

    /// <summary>After the battle the stars stay until the last one has landed.</summary>
    public void CloseStarsWhenLanded()
    {
        if (tool.GetForm<UIFormBattleStars>() is not { IsAnyOnItsWay: true })
            tool.CloseFormProxy<UIFormBattleStars>();
    }

    // What people say

    public void SetupEmoticons(UIFormEmoticons emoticons)
    {
        tool.Subscribe(emoticons.EmoticonClickedEvent, Send);
        emoticons.ShowHidePopup(true);
        emoticons.ControlPopupByReplaySpeed(1);
        // A bot does not listen.
        emoticons.SendEmoticonsGroup.Active = !battle.Kind.IsOffline;
    }

    public void Receive(EmoticonData data) => tool.GetUIForm<UIFormEmoticons>(emoticons =>
    {
        var options = battle.GetBattleOptions();
        var isTheirs = data.From == options.Of(battle.GetOpponentSide()).name;
        if (isTheirs || data.From == options.Of(battle.GetOurSide()).name)
            emoticons.ShowEmoticon((Emotions)data.Emoji, data.GetDisplayUserName(), data.SquadId, null, our: !isTheirs);
        else
            emoticons.ShowSpectatorEmoticon((Emotions)data.Emoji, data.GetDisplayUserName(), data.SquadId, null);
    });

    void Send(UIEventArgs args)
    {
        if (!UIEventArgsWithObj.GetParamEnum<Emotions>(args, out var emoticon))
            return;
        var user = UserInfo.Instance;
        battle.BattleManager.SendEmoticon(new()
        {
            Emoji = (int)emoticon,
            From = user.userName,
            SquadId = LibModel.Instance.Squad.squadId,
            FromDisplayName = user.displayName,
            FromXboxId = user.xboxId,
        });
    }
}
