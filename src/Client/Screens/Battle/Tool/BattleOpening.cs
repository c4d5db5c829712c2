/*
 * Leads a battle from the waiting screen to its own forms, with stage as the state that holds the
 * steps together. ShowStartForm and ShowOurPlate open the wait, Begin brings the opponent's plate,
 * and Interrupt cuts that short. Plates and forms report back through callbacks that may come
 * late, so these compare stage before they act. Finish ends the introduction and starts a job that
 * shows the battle forms one after another.
 */
using Vantorel.Engine;
using Start = Vorrak.UIFormVorrakBattleStart;

namespace Vorrak;

/// <summary>Shows who meets whom, then brings up the forms of the battle.</summary>
sealed class BattleOpening(MainVorrakTool tool, WaitingChat chat)
{
    const float SHOW_FORM_BATTLE_START_TIME = 0.2f;
    const float SecondsBeforeFlyBy = 5;
    const float MusicFade = 3;
    const float TrainingSpeed = 1.6f;

    Stage stage;
    /// <summary>
    /// Kept so that a new run can kill the one before it.
    /// </summary>
    Job? forms;

    /// <summary>
    /// None lasts until ShowStartForm finds a proxy; BothGo is reached only through Interrupt.
    /// </summary>
    enum Stage { None, Waiting, OpponentComes, BothStand, BothGo, Done }

    VorrakMapView Battle => tool.Battle;

    /// <summary>The field is still seen, but not for long.</summary>
    public bool CurtainIsComing => stage is Stage.Waiting or Stage.OpponentComes && tool.GetForm<Start>() is { BackShadow.Alpha: < 1 };

    // Before there is an opponent

    public void ShowStartForm()
    {
        if (tool.GetFormProxy<Start>() is not { } proxy)
            return;
        stage = Stage.Waiting;
        proxy.ShowOrHide(true, UIFormManager.MAIN_CANVAS, afterFormCreatedCallback: form => ((Start)form).GoToInitialState());
        tool.BeginFlyByBeforeStart(force: false, SecondsBeforeFlyBy);
    }

    public void SetupStartForm(Start form)
    {
        form.CurrentMode = Introduction.ChooseMode(form, Battle);
        chat.Choose(form.ChatsDisplayManager);
        // This is the regular way on to the battle: the calls to HideForm only hide, and Finish
        // follows from this event.
        tool.Subscribe(form.FormHiddenEvent, _ => Finish());
        tool.Subscribe(form.ReturnHomeEvent, tool.EndBattleClickedHandler);
        Introduction.ShowUsAlone(form, Battle);
        form.ShowShadow();
    }

    public void ShowOurPlate() => tool.GetUIForm<Start>(form =>
    {
        tool.LoadingHold.Begin();
        Introduction.ShowLeagueLine(form, Battle);
        form.ShowOurPlate(() =>
        {
            form.AllowedToChangeAnimationSpeed = true;
            // A bot is there long before our plate stands.
            if (stage != Stage.Waiting)
                return;
            chat.Begin();
        });
        form.ShowHideReturnHomeWaitingForOpponentGroup(show: true, returnHomeWaitingGroupIsVisible: true);
        App.get.CreateMessagesTool().LetSignStandOn(form.WaitingWheel);
    });

    // The battle has begun

    public void Begin()
    {
        // Without a form, or under a canvas that does not work, there is no introduction to wait
        // for, so the battle forms come at once. A form with no canvas above it still gets its
        // introduction.
        if (tool.GetForm<Start>() is not { } form || form.Object.GetAbove<Canvas>() is { Works: false })
        {
            Finish();
            return;
        }
        stage = Stage.OpponentComes;
        // A bot needs no long introduction.
        form.ChangeILocalSpeedChangableItemsSpeed(Battle.Kind.IsOffline ? TrainingSpeed : 1);
        form.ShowHideReturnHomeWaitingForOpponentGroup(show: false, returnHomeWaitingGroupIsVisible: true);
        App.get.CreateMessagesTool().LetSignStandOn(null);
        Introduction.ShowBoth(form, Battle);
        Vibration.Vibrate(Vibration.VibrationType.Big);
        tool.LoadingHold.Begin();
        form.ShowEnemyPlate(() =>
        {
            // Interrupt may have set BothGo while the plate was coming; hiding again here would
            // also announce the mode after all.
            if (stage != Stage.OpponentComes)
                return;
            // Set before hiding starts, as it tells Interrupt that the form is already on its way
            // out.
            stage = Stage.BothStand;
            form.HideForm(TellMode, SHOW_FORM_BATTLE_START_TIME);
        });
    }

    /// <summary>Both players go at once, if both are there.</summary>
    public void Interrupt()
    {
        if (stage is not (Stage.OpponentComes or Stage.BothStand) || tool.GetForm<Start>() is not { } form)
            return;
        // Read before stage is overwritten. From BothStand the form is already leaving and only
        // its delay is cut; from OpponentComes it is hidden here, with null in place of TellMode,
        // so the mode goes unsaid.
        var isLeaving = stage == Stage.BothStand;
        stage = Stage.BothGo;
        if (isLeaving)
            form.BreakAnimationControllerDelay();
        else
            form.HideForm(null, 0);
    }

    /// <summary>All forms have been made anew: those come back that were there.</summary>
    public void ShowAgain()
    {
        // Finish would return at once when Done, so the forms are brought directly and the music
        // is left alone. An introduction caught between Waiting and Done is not repeated but
        // finished.
        if (stage == Stage.Done)
            BringBattleForms();
        else if (stage == Stage.Waiting)
        {
            ShowStartForm();
            ShowOurPlate();
        }
        else if (stage != Stage.None)
            Finish();
    }

    void Finish()
    {
        // Several paths lead here, but only the first takes effect. Once the battle is over, no
        // battle forms may come up any more.
        if (stage == Stage.Done || tool.IsOver)
            return;
        // Set before the form is closed, so that a hidden event raised by closing it finds the
        // work done.
        stage = Stage.Done;
        tool.CloseFormProxy<Start>();
        BringBattleForms();
        WzAudioManager.get.Crossfade(AudioConstants.builder, AudioConstants.battle, MusicFade);
    }

    void BringBattleForms()
    {
        // Two runs side by side would show and set up the same forms twice.
        JobHelper.kill_job(forms);
        forms = Job.make(ShowBattleForms());
    }

    // Over a few frames, as the time allows: together they would stop the picture.
    IEnumerator<Wait?> ShowBattleForms()
    {
        if (Battle.Kind.ShowsResultAtOnce)
            yield break;
        var isPlayer = !Battle.BattleManager.Spectator;
        foreach (var show in (Action[])[ShowClock, ShowButtons, ShowPlayers, ShowStars, ShowHand, ShowEmoticons])
        {
            show();
            // Forms share a frame while there is time; otherwise the next one waits for the
            // following frame.
            if (!Clock.HasTimeToSpare)
                yield return null;
        }

        void ShowClock()
        {
            tool.ShowUIForm<UIFormAttackTimerVorrak>(UIFormManager.MAIN_CANVAS);
            tool.GetUIForm<UIFormAttackTimerVorrak>(clock => clock.Activate(true, Battle.ReplayMode));
        }

        void ShowButtons() => tool.ShowUIForm<UIFormAttackButtonsVorrak>(UIFormManager.TOP_CANVAS);

        void ShowPlayers() => tool.ShowUIForm<UIFormPlayerInBattle>(UIFormManager.MAIN_CANVAS);

        void ShowStars() => tool.ShowUIForm<UIFormBattleStars>(UIFormManager.MAIN_CANVAS);

        void ShowHand()
        {
            tool.ShowUIForm<UIFormDeployVorrak>(UIFormManager.MAIN_CANVAS);
            tool.RefreshCards(false);
            // A spectator gets the hand too, but not activated.
            tool.GetUIForm<UIFormDeployVorrak>(hand => hand.Activate(isPlayer));
        }

        void ShowEmoticons()
        {
            if (isPlayer)
                tool.ShowUIForm<UIFormEmoticons>(UIFormManager.MAIN_CANVAS);
        }
    }

    // Special battles say what is special about them.
    void TellMode()
    {
        var options = Battle.GetBattleOptions();
        // A battle with neither a league nor friends says nothing. A friendly one whose mode is
        // null or "" is announced as UsualMode.
        if (options.league != null || Battle.BattleProcessorInst.IsFriendlyBattle())
            tool.ShowMessage<UIGameModeMessage>(message => message.mode = options.extra?.mode is { Length: > 0 } mode ? mode : GameModeSettings.UsualMode);
    }
}
