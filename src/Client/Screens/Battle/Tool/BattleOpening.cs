using Start = Vorrak.UIFormVorrakBattleStart;

namespace Vorrak;

/// <summary>Shows who meets whom, then brings up the forms of the battle.</summary>
sealed class BattleOpening(MainVorrakTool tool)
{
    const float SHOW_FORM_BATTLE_START_TIME = 0.2f;
    const float MusicFade = 3;
    const float TrainingSpeed = 1.6f;

    VorrakMapView Battle => tool.Battle;

    /// <summary>The forms of the battle have come.</summary>
    public bool IsDone { get; private set; }

    // Before there is an opponent

    public void ShowStartForm() => tool.GetFormProxy<Start>()?.ShowOrHide(true, UIFormManager.MAIN_CANVAS, afterFormCreatedCallback: form => ((Start)form).GoToInitialState());

    public void SetupStartForm(Start form)
    {
        tool.Subscribe(form.FormHiddenEvent, _ => Finish());
        tool.Subscribe(form.ReturnHomeEvent, tool.EndBattleClickedHandler);
        form.SetupForm(DataOf(UserInfo.Instance.GetDisplayUserName(), LibModel.Instance.Squad.OurSquadBasicInfo), DataOf("", null), VorrakMapView.OfflineMode);
        form.ShowShadow();
    }

    public void ShowOurPlate() => tool.GetUIForm<Start>(form =>
    {
        form.ShowOurPlate(() => form.AllowedToChangeAnimationSpeed = true);
        form.ShowHideReturnHomeWaitingForOpponentGroup(!VorrakMapView.OfflineMode, true);
    });

    // The battle has begun

    public void Begin()
    {
        if (!LibModel.Instance.TutorialCompleted() || VorrakMapView.AlreadyInBattle || tool.GetForm<Start>() is not { } form)
        {
            Finish();
            return;
        }
        // A bot needs no long introduction.
        form.ChangeILocalSpeedChangableItemsSpeed(VorrakMapView.OfflineMode ? TrainingSpeed : 1);
        form.ShowHideReturnHomeWaitingForOpponentGroup(false, true);
        var options = Battle.GetBattleOptions();
        var (ours, theirs) = Battle.GetOurSide() == ActorSide.b ? (options.blue, options.red) : (options.red, options.blue);
        form.SetupForm(DataOf(ours.GetDisplayUserName(), ours.squad), DataOf(theirs.GetDisplayUserName(), theirs.squad), VorrakMapView.OfflineMode);
        Vibration.Vibrate(Vibration.VibrationType.Big);
        form.ShowEnemyPlate(() => form.HideForm(TellMode, SHOW_FORM_BATTLE_START_TIME));
    }

    /// <summary>The battle may be over before everybody was introduced.</summary>
    public void Interrupt()
    {
        if (!IsDone)
            tool.GetForm<Start>()?.BreakAnimationControllerDelay();
    }

    public void ShowBattleForms()
    {
        if (DebugTool.ShowFormBattleResultOnBattleStart)
            return;
        var isPlayer = !Battle.BattleManager.Spectator;
        tool.ShowUIForm<UIFormAttackTimerVorrak>(UIFormManager.MAIN_CANVAS);
        tool.ShowUIForm<UIFormAttackButtonsVorrak>(UIFormManager.TOP_CANVAS);
        tool.ShowUIForm<UIFormPlayerInBattle>(UIFormManager.MAIN_CANVAS);
        tool.ShowUIForm<UIFormBattleStars>(UIFormManager.MAIN_CANVAS);
        tool.ShowUIForm<UIFormDeployVorrak>(UIFormManager.MAIN_CANVAS);
        tool.RefreshCards(false);
        tool.GetUIForm<UIFormDeployVorrak>(hand => hand.Activate(isPlayer));
        tool.GetUIForm<UIFormAttackTimerVorrak>(clock => clock.Activate(true, Battle.ReplayMode));
        if (isPlayer)
            tool.ShowUIForm<UIFormEmoticons>(UIFormManager.MAIN_CANVAS);
    }

    void Finish()
    {
        if (IsDone || tool.IsOver)
            return;
        IsDone = true;
        tool.CloseFormProxy<Start>();
        ShowBattleForms();
        WzAudioManager.get.Crossfade(AudioConstants.builder, AudioConstants.battle, MusicFade);
    }

    // Special battles say what is special about them.
    void TellMode()
    {
        var options = Battle.GetBattleOptions();
        if (options.league != null || Battle.BattleProcessorInst.IsFriendlyBattle())
            tool.ShowMessage<UIGameModeMessage>(message => message.mode = options.extra?.mode is { Length: > 0 } mode ? mode : "normal_mode");
    }

    static Start.BattleStartData DataOf(string? name, SyncData.SquadBasicInfo? squad) => new() { PlayerName = name ?? "", PlayerSquadName = squad?.name ?? "", SquadBadge = squad?.badge, LeagueLevel = squad?.GetLeagueLevel() ?? 0 };
}
