using System.Numerics;
using Lua;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// The screen of a battle: it owns all forms of the battle, brings what happens in the battle to them, and what the player does to the battle.
/// Bots play through it, too, and the scripts of game modes call what is marked for them by its name.
/// </summary>
public sealed class MainVorrakTool : ToolBase, IBotScreen
{
    readonly BattleOpening opening;
    readonly BattleDisplay display;
    readonly BattleProgress progress;
    readonly BattleClosing closing;
    readonly WaitingChat chat;
    readonly FlyBy flyBy;
    readonly CardInput input;
    readonly CardPlay play;
    readonly DeployBorder border;
    readonly HeroControls hero;
    readonly GamepadCards pad;
    readonly TutorialHooks tutorial;
    readonly BattleSounds sounds;

    /// <summary>A card was played from the hand; its code.</summary>
    public News<int> OnCardDeployedTutorialHelpEvent { get; } = new();

    public MainVorrakTool(VorrakMapView view) : base(view)
    {
        Battle = view;
        (border, play, chat) = (new(this), new(this), new(this));
        tutorial = new(this, play);
        (display, flyBy, sounds) = (new(this, view), new(view), new(view));
        hero = new(this, play);
        pad = new(this, play, hero);
        (input, opening, progress) = (new(this, play, hero), new(this, chat), new(this, display, play, border));
        closing = new(this, progress, flyBy);

        // A new player's first battle has the hand, the stars and the feats alone.
        var knowsTheGame = LibModel.Instance.TutorialCompleted();
        HasForm<UIFormDeployVorrak>(SetupFormDeploy, shown: false);
        if (knowsTheGame)
        {
            HasForm<UIFormAttackTimerVorrak>(progress.SetupTimer, shown: false);
            HasForm<UIFormAttackButtonsVorrak>(progress.SetupButtons, shown: false);
            HasForm<UIFormPlayerInBattle>(display.SetupPlayers, shown: false);
            HasForm<UIFormVorrakBattleStart>(opening.SetupStartForm, shown: false);
            HasForm<UIFormTutorial>(canvasName: UIFormManager.TOP_CANVAS);
        }
        HasForm<UIFormBattleStars>(progress.SetupStars, shown: false);
        if (knowsTheGame && Feature.CommunicationsAvailable)
            HasForm<UIFormEmoticons>(display.SetupEmoticons, shown: false);
        HasForm<UIFormBattleAcheivements>(canvasName: UIFormManager.TOP_CANVAS);
    }

    /// <summary>The battle that is shown.</summary>
    public VorrakMapView Battle { get; }

    /// <summary>The battle is over, and its forms have gone.</summary>
    public bool IsOver => closing.HasBegun;

    /// <summary>The introduction of the players is about to cover the field.</summary>
    internal bool CurtainIsComing => opening.CurtainIsComing;

    /// <summary>It begins with the introduction of the players, and ends when the first cards are in the hand.</summary>
    internal LoadingHold LoadingHold { get; } = new();

    bool IBotScreen.TutorialBattleStarted => TutorialTool.TutorialBattleStarted;

    // Its life

    public override void SetupTool()
    {
        base.SetupTool();
        // A battle on this machine needs every frame for itself until its cards are there.
        if (Battle.Kind.IsOffline)
            LoadingHold.Begin();
        FlyBy.Prepare();
        if (!Battle.Kind.IsRejoined)
            opening.ShowStartForm();
        if (!LibModel.Instance.TutorialCompleted())
            TutorialTool.RunTutorial(Battle);
    }

    /// <summary>A tutorial of the lobby that allows certain forms only has no say here.</summary>
    public override bool CheckFormsInModel() => false;

    public override void AddAllForms()
    {
        base.AddAllForms();
        // The world's filter may make all forms anew at any moment.
        play.ReleaseAllPreviews();
        if (!IsOver)
            opening.ShowAgain();
    }

    public override void RemoveAllForms()
    {
        CloseAllFormButStarsEmoticonsAndAchievements();
        base.RemoveAllForms();
    }

    public void CloseAllFormButStarsEmoticonsAndAchievements() => closing.CloseForms();

    public override void Initialize()
    {
        Subscribe(Battle.FlyCompleted, FlyCompletedHandler);
        Subscribe(Battle.BattleInited, BattleInitedHandler);
        Subscribe(Battle.BattleEnded, BattleEndedHandler);
        Subscribe(Battle.TowerDestroyed, TowerDestroyedHandler);
        Subscribe(Battle.StateRestored, StateRestoredHandler);
        Subscribe(() => Battle.AIInst.CardDeployedEvent += CardDeployedEventHandler, () => Battle.AIInst.CardDeployedEvent -= CardDeployedEventHandler);
        Subscribe(Battle.TicksChanged, TicksChangedHandler);
        Subscribe(Battle.EmotionReceivedEvent, EmoticonReceivedHandler);
        Subscribe(VorrakCamera.get.OnTouch, TouchHandler);
        Subscribe(App.get.ScanRetry, OnScanRetry);
        Subscribe(pad.Listen, pad.Unlisten);
    }

    public override void OnChildRemoved()
    {
        TimerHandler();
        base.OnChildRemoved();
        ShowHideHintsInstantly(true);
        chat.Closed();
    }

    // Its own steps are also due when the program ends, and the base does nothing.
    public override void Destroy(bool stopAllJobs = false)
    {
        LoadingHold.Dispose();
        closing.Stop();
        chat.End();
        input.Stop();
        HideDeployPopup();
        TutorialTool.FinishTutorial();
        flyBy.Stop();
        ReplayHelper.instance.StopCinematicReplay();
        HideDeployBorder();
        base.Destroy(stopAllJobs);
    }

    // Before the battle

    /// <summary>The arena is there; the opponent may not be.</summary>
    public void FlyCompletedHandler() => opening.ShowOurPlate();

    /// <param name="nextRescan">When an opponent is looked for next.</param>
    public void OnScanRetry(int nextRescan) => GetUIForm<UIFormVorrakBattleStart>(form => form.SetRescanTime());

    public void BattleInitedHandler()
    {
        if (Battle.BattleProcessorInst.Goals is { } goals)
            Subscribe(() => goals.GoalCompleted += GoalComplete, () => goals.GoalCompleted -= GoalComplete);
        chat.End();
        StopFlyByBeforeStart();
        BattleSounds.Begin();
        opening.Begin();
    }

    /// <summary>Cuts the introduction of the players short.</summary>
    public void BackTriggerClickedEventHandler(UIEventArgs? args = null) => opening.Interrupt();

    [LuaMember] public bool IsBattleStarted() => Battle.BattleStarted;

    /// <summary>The card that a league battle belongs to; 0 in others.</summary>
    [LuaMember] public int GetTodaysCardCode() => Introduction.CardOfTheDay(Battle);

    /// <summary>The key of the name of the battle's mode, if it is a special one.</summary>
    [LuaMember] public string? GetTodaysEventByGameModeConfig() => Introduction.EventOfTheDay(Battle);

    // The camera

    /// <param name="force">Also before a battle against a bot.</param>
    public void BeginFlyByBeforeStart(bool force, float waitingTime) => flyBy.BeginAfter(waitingTime, force);

    public void StopFlyByBeforeStart() => flyBy.EndWaiting();

    /// <summary>Sends the camera around the running battle.</summary>
    [LuaMember] public void StartFlyBy(string animationName) => flyBy.StartNamed(animationName);

    [LuaMember] public void DisableFlyBy() => flyBy.Land();

    /// <summary>Shows the battle through one of the cameras of replays.</summary>
    [LuaMember]
    public void StartCinematicFlyBy(int replay_num)
    {
        var replays = ReplayHelper.instance;
        replays.StopCinematicReplay();
        replays.SelectReplayCamera(replay_num, () =>
        {
            if (Battle.Alive())
                replays.StartCameraFlyBy();
        });
    }

    [LuaMember] public void LockTouches() => Battle.CameraHold.Begin();

    [LuaMember] public void UnlockTouches() => Battle.CameraHold.End();

    [LuaMember] public static void SetArena(int index) => SceneRenderMgr.instance.SetArena(index, false, null);

    [Given]
    public static void CheckARSettings()
    {
        if (ARManager.Availability == ARManager.ARAvailability.on)
            ARManager.get.SwitchOn();
    }

    // What the battle tells

    public void TicksChangedHandler() => progress.OnTicks();

    /// <summary>Every ten ticks: the clock, its hints, the border and the hero's buttons.</summary>
    public void TimerHandler()
    {
        this.UpdateTimerMessages(Battle);
        sounds.Update();
        UpdateFormAttackTimerVorrak();
        HideBorderIfCardNotSelected();
        hero.Refresh();
    }

    public void UpdateFormAttackTimerVorrak() => display.ShowTime();

    public void StateRestoredHandler()
    {
        HideDeployPopup();
        GetUIForm<UIFormDeployVorrak>(input.KeepWhatIsHeld);
        ResetBattleStars();
        TimerHandler();
    }

    public void ResetBattleStars() => display.ResetStars();

    /// <summary>One of the player's crews has reached the next step of its feats.</summary>
    public void GoalComplete(BattleAchievement ach, Goal goal)
    {
        GetUIForm<UIFormBattleAcheivements>(feats => feats.ShowBattleAcheivementMessage(ach, goal));
        // The shop will have something new to point at.
        if (ach.GetEpicCode > 0)
            TutorialBuilderTool.ResetStepsAvailable();
    }

    [LuaMember] public void CancelBattleAcheivementMessages() => GetUIForm<UIFormBattleAcheivements>(feats => feats.ClearMessagesQueue());

    public void CardDeployedEventHandler(int cardCode, ActorSide side) => RefreshCards(false);

    public void TowerDestroyedHandler(List<SideAndPositionPair> destroyedData) => progress.OnTowersDestroyed(destroyedData);

    /// <summary>Somebody in the battle, or who watches it, shows an emoticon.</summary>
    public void EmoticonReceivedHandler(EmoticonData data) => display.Receive(data);

    /// <summary>False when the emoticons were not open.</summary>
    [Given] public bool HideFormEmoticonsIfShown() => progress.CloseEmoticons();

    // The end

    public void BattleEndedHandler()
    {
        // Who wins before his cards have come waits for what he has won.
        LoadingHold.Dispose();
        BattleSounds.End();
        pad.Unlisten();
        closing.Begin();
    }

    /// <summary>The way back: out of a battle against a bot, or out of the search for an opponent.</summary>
    public void EndBattleClickedHandler(UIEventArgs? args = null) => closing.Leave();

    [LuaMember] public void ShowBackButton() => GetUIForm<UIFormAttackButtonsVorrak>(buttons => buttons.Activate(true));

    [LuaMember] public void HideBackButton() => GetUIForm<UIFormAttackButtonsVorrak>(buttons => buttons.Activate(false));

    // Scripts may ask for these two, but the screen has no line for a hero's details or the room's number.
    [LuaMember] public static void SetHeroicDetails() { }

    [LuaMember] public static void ShowRoomAndSide(int battle_id) { }

    /// <summary>Ends this pass of a benchmark and sums up those so far; empty outside of one.</summary>
    [LuaMember] public static string GetBenchmarkFPSResult() => BenchmarkText.Take();

    // Playing cards

    /// <summary>Plays a card for a side: the one place where commands of cards are made.</summary>
    /// <param name="x">In battle units; the card comes to the middle of that cell.</param>
    /// <param name="forceTick">The tick of the command, if not the next possible one.</param>
    /// <param name="dontCreateGhost">Sends the command alone: nothing is shown and no energy kept back for it.</param>
    public bool UseCard(int x, int y, int code, int level, ActorSide side, int? forceTick = null, bool dontCreateGhost = false) =>
        play.UseCard(new Int2(x, y), code, level, side, forceTick, dontCreateGhost);

    bool IBotScreen.UseCard(int x, int y, int code, int level, ActorSide side) => UseCard(x, y, code, level, side);

    /// <summary>Plays a card at that very point, without a look at the energy.</summary>
    /// <param name="noDeckCheck">At once and for nothing, whoever holds it; otherwise as a command that the battle may refuse.</param>
    [LuaMember]
    public void DeployBySide(int code, Int2 pos, int tick, ActorSide side, bool noDeckCheck) => play.DeployBySide(code, pos, tick, side, noDeckCheck);

    /// <summary>Plays one of our cards where the camera's ray meets the ground.</summary>
    public bool TryToDeployCard(VorrakCamera.RayAndHitData hit, int code, bool dontCreateGhost)
    {
        if (HitIsLockedByGui(hit.Hit) || !play.TryAt(hit.Hit, code, dontCreateGhost))
            return false;
        HideDeployBorder();
        HideEnergyCost();
        StopHandPointer(code);
        Vibration.VibrateGamepad(Vibration.VibrationType.Medium);
        OnCardDeployedTutorialHelpEvent.Tell(code);
        return true;
    }

    /// <summary>Shows what a card would bring there.</summary>
    /// <param name="Joystick">The card is not dragged, and stays in the hand.</param>
    public void GhostPreviewUpdate(VorrakCamera.RayAndHitData hit, int code, bool Joystick) => play.Preview(hit.Hit, code, Joystick);

    public void ReleaseGhost(int cardCode) => play.ReleasePreview(cardCode);

    /// <summary>The hand or the emoticons lie there, so that no card can be played.</summary>
    public bool HitIsLockedByGui(Vector3 hit) => UICamera.UICameraIsEnabled() && (Hand?.HitInsideDeadZone(hit) == true
        || GetForm<UIFormEmoticons>() is { } emoticons && (emoticons.EmoticonsIsShown || emoticons.HitIsInsideVisibleFormElements(hit)));

    /// <summary>Shows where a side may play its cards.</summary>
    public void ShowDeployBorder(AI ai, ActorSide side) => border.Show(ai, side);

    public void HideDeployBorder() => border.Hide();

    public void HideBorderIfCardNotSelected() => border.HideIfNotNeeded();

    public void TouchHandler(Vector3 point) => input.OnArenaTouched();

    // A gamepad, and lessons that do the same

    public void JoystickJoystickDeployHandler(Vector3 position) => pad.Deploy(position);

    /// <summary>Plays a chosen card at a point of the screen.</summary>
    [Given]
    public void JoystickDeployCard(UIArenaDeployWidget widget, Vector2 screenPoint, bool hitInHeroRadius) => pad.Deploy(widget, screenPoint, hitInHeroRadius);

    /// <param name="indexInCardsList">From 0 at the left.</param>
    /// <param name="heroAbility">The hero's trick, and no card.</param>
    public void JoystickSelectCardHandler(int indexInCardsList, bool heroAbility) => pad.Select(indexInCardsList, heroAbility);

    public void JoystickSelectPreviousCardHandler() => pad.Step(-1);

    public void JoystickSelectNextCardHandler() => pad.Step(1);

    public void JoystickMarkerMovedHandler(VorrakCamera.RayAndHitData hit) => pad.OnMarkerMoved(hit);

    public void JoystickMarkerUpdateHandler(VorrakCamera.RayAndHitData hit) => pad.OnMarkerUpdate();

    /// <summary>While it is locked, the marker neither shows cards nor plays them.</summary>
    public void LockUnlockMarkerForGhostNavigation(bool locked) => pad.IsLocked = locked;

    // The hand

    public void RefreshCards(bool resetLastState) => GetUIForm<UIFormDeployVorrak>(hand => hand.Refresh(Battle, false, resetLastState));

    /// <summary>The players have been introduced, and ours has his cards before him.</summary>
    [LuaMember] public bool HandIsThere() => Hand is { } hand && hand.IsIdleState();

    [LuaMember] public void HideFormDeployVorrak() => CloseUIForm<UIFormDeployVorrak>();

    public bool IsItemSelected(UIArenaDeployWidget widget) => Hand?.Selected(widget) ?? false;

    [Given] public bool AreThereDraggingItems() => Hand?.AreThereDraggingElements ?? false;

    [LuaMember] public int GetCurrentSelectedCardsCount() => Hand?.SelectedItems.Count ?? 0;

    /// <summary>With a card still chosen, a click on the field reaches that one again.</summary>
    public void RestoreSelectedCardTrigger()
    {
        if (Hand is { AreThereDraggingElements: false } hand)
            hand.Cards.Find(hand.Selected)?.ExpandTriggerColliderFullScreen();
    }

    [LuaMember] public void ShowEnergyCost(int cost) => GetUIForm<UIFormDeployVorrak>(hand => hand.ShowEnergyCost(cost));

    [LuaMember] public void HideEnergyCost() => GetUIForm<UIFormDeployVorrak>(hand => hand.HideEnergyCost());

    public void ShowDeployPopup(UIArenaDeployWidget widget) => GetUIForm<UIFormDeployVorrak>(hand => hand.ShowPopup(widget));

    public void HideDeployPopup() => GetUIForm<UIFormDeployVorrak>(hand => hand.HidePopup());

    // The hero

    /// <summary>Brings the hero's buttons.</summary>
    [LuaMember] public void ShowAttractorTestButton() => hero.ShowButtons(true);

    [LuaMember] public void SwitchOffHeroControlsInDeploy() => hero.ShowButtons(false);

    public void ActivateHeroClickedHandler(UIEventArgs? args = null) => hero.Activate();

    /// <summary>A click on the button of his trick, which is deaf for a while after each that counts.</summary>
    public void OnHeroControlAbilityWidgetClickedEventHandler(UIEventArgs? args = null) => hero.OnAbilityClicked();

    /// <summary>Tells him to use his trick.</summary>
    [Given] public void AbilityClickedHandler(UIEventArgs? args = null) => hero.UseAbility();

    public void SetupHeroControlAbilityParams() => hero.RefreshAbility();

    /// <summary>In seconds; -1 where he never wakes.</summary>
    [LuaMember] public float TimeToHeroActivation() => hero.TimeToActivation();

    [LuaMember] public bool CardHeroMoveAvailable() => hero.CanBeMoved;

    // Lessons

    /// <summary>Lets Marigold say something.</summary>
    /// <param name="msg">The text or its key.</param>
    /// <param name="btnText">Likewise; without one the dialog has no button.</param>
    /// <param name="x">From the middle of the upper edge.</param>
    /// <param name="pause">The battle stands still meanwhile.</param>
    /// <param name="closeOnDeploy">Any card ends it.</param>
    /// <param name="backType">What lies behind it: nothing, a dark (1), or one that leaves the middle free (2).</param>
    /// <param name="mainAnimationIndex">Her gesture, from 0 to 6.</param>
    /// <param name="closeOnDeployCode">The card that ends it.</param>
    /// <param name="row">Of the arena, on which the dialog stands in place of x and y.</param>
    [LuaMember]
    public void ShowHelpDialog(string msg, string btnText, float x, float y, bool pause, bool closeOnDeploy = false, int backType = 0,
        int mainAnimationIndex = 0, int closeOnDeployCode = 0, int row = 0) =>
        tutorial.ShowHelpDialog(msg, btnText, new(x, y), pause, closeOnDeploy, (TutorialTool.TutorialStep.ShadowType)backType, mainAnimationIndex,
            closeOnDeployCode, row);

    [LuaMember] public void OnHideHelpDialog() => tutorial.OnHideHelpDialog();

    [LuaMember] public void ResetDialogs() => tutorial.ResetDialogs();

    [LuaMember] public void MakeTutorialStep(TutorialTool.TutorialStep step) => tutorial.MakeTutorialStep(step);

    [LuaMember] public void FinishCurrentDialog() => tutorial.FinishCurrentDialog();

    /// <summary>Closes a dialog that waits for this card, or for any.</summary>
    [LuaMember] public void CheckDialogOnDeploy(int code) => tutorial.CheckDialogOnDeploy(code);

    [LuaMember]
    public void ShowHideHintsInstantly(bool show) => GetForm<UIFormVorrakBattleStart>()?.ShowHideHintsAppearanceControllerInstantly(show);

    /// <summary>A hand carries a card to a point of the arena, so many times.</summary>
    /// <param name="card">Its code, or its number in the hand from 1 at the left.</param>
    [LuaMember]
    public void AnimateHandPointer(int card, bool cardIsCode, Int2 position, int loop) => tutorial.AnimateHandPointer(card, cardIsCode, position, loop);

    /// <param name="cardCode">Only if it points at this card; 0 for any.</param>
    [LuaMember] public void StopHandPointer(int cardCode) => tutorial.StopHandPointer(cardCode);

    [LuaMember]
    public static Vector3 InvertWorldVorrakToWorldUIPoisition(Vector3 position) => TutorialHooks.InvertWorldVorrakToWorldUIPoisition(position);

    [LuaMember] public void Highlight(Vector3 position, Vector3 offset) => tutorial.Highlight(position, offset);

    [LuaMember] public void HighlightCard(int card, bool cardIsCode) => tutorial.HighlightCard(card, cardIsCode);

    [LuaMember] public void HighlightHeroAbilityButton() => tutorial.HighlightHeroAbilityButton();

    [LuaMember] public void HighlightHeroMoveButton() => tutorial.HighlightHeroMoveButton();

    [LuaMember] public void RemoveHighlight() => tutorial.RemoveHighlight();

    UIFormDeployVorrak? Hand => GetForm<UIFormDeployVorrak>();

    void SetupFormDeploy(UIFormDeployVorrak hand)
    {
        input.Follow(hand);
        hand.Activate(false);
        hero.Follow(hand);
        if (!LibModel.Instance.TutorialCompleted())
            hand.SetupFormForTutorialBeginning();
        TimerHandler();
    }
}
