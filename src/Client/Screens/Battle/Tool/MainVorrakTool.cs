using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// The screen of a battle: it owns all forms of the battle, brings what happens in the battle to them, and what the player does to the battle.
/// Bots and scripts play through it, too.
/// </summary>
public sealed class MainVorrakTool : ToolBase, IBotScreen
{
    readonly BattleOpening opening;
    readonly BattleProgress progress;
    readonly BattleClosing closing;
    readonly CardInput input;
    readonly CardPlay play;
    readonly DeployBorder border;
    readonly HeroControls hero;
    readonly BattleSounds sounds;

    /// <summary>A card was played from the hand; its code.</summary>
    public event Action<int>? OnCardDeployedTutorialHelpEvent;

    public MainVorrakTool(VorrakMapView view) : base(view)
    {
        Battle = view;
        border = new(this);
        play = new(this);
        hero = new(this, play);
        (input, opening, progress) = (new(this, play, hero), new(this), new(this, play, border));
        (closing, sounds) = (new(this, progress), new(this));

        HasForm<UIFormDeployVorrak>(SetupFormDeploy, shown: false);
        HasForm<UIFormAttackTimerVorrak>(progress.SetupTimer, shown: false);
        HasForm<UIFormAttackButtonsVorrak>(progress.SetupButtons, shown: false);
        HasForm<UIFormPlayerInBattle>(progress.SetupPlayers, shown: false);
        HasForm<UIFormVorrakBattleStart>(opening.SetupStartForm, shown: false);
        HasForm<UIFormBattleStars>(progress.SetupStars, shown: false);
        HasForm<UIFormEmoticons>(progress.SetupEmoticons, shown: false);
        HasForm<UIFormBattleAcheivements>(canvasName: UIFormManager.TOP_CANVAS);
    }

    /// <summary>The next battle is one against a friend.</summary>
    public static bool FriendlyBattle { get; set; }

    /// <summary>Begins another battle right from the result, where there is no lobby to go back to.</summary>
    public static Action? NextBattle { get; set; }

    /// <summary>The battle that is shown.</summary>
    public VorrakMapView Battle { get; }

    /// <summary>The battle is over, and its forms have gone.</summary>
    public bool IsOver => closing.HasBegun;

    /// <summary>The first battle of a new player has left its explanations behind. There is no tutorial yet.</summary>
    public bool TutorialBattleStarted => true;

    // Its life

    public override void SetupTool()
    {
        base.SetupTool();
        // A battle on this machine needs every frame for itself until its cards are there.
        ArenaResourcesManager.get.Paused = VorrakMapView.OfflineMode;
        if (!VorrakMapView.AlreadyInBattle)
            opening.ShowStartForm();
    }

    /// <summary>A tutorial of the lobby that allows certain forms only has no say here.</summary>
    public override bool CheckFormsInModel() => false;

    public override void AddAllForms()
    {
        base.AddAllForms();
        // The world's filter may make all forms anew in the middle of a battle.
        if (opening.IsDone && !IsOver)
            opening.ShowBattleForms();
    }

    public override void Initialize()
    {
        Battle.FlyCompleted += FlyCompletedHandler;
        Battle.BattleInited += BattleInitedHandler;
        Battle.BattleEnded += BattleEndedHandler;
        Battle.TowerDestroyed += TowerDestroyedHandler;
        Battle.StateRestored += StateRestoredHandler;
        Battle.AIInst.CardDeployedEvent += CardDeployedEventHandler;
        Battle.TicksChanged += TicksChangedHandler;
        Battle.EmotionReceivedEvent += EmoticonReceivedHandler;
        VorrakCamera.get.OnTouch += TouchHandler;
    }

    public override void UnsubscribeToEvents()
    {
        Battle.FlyCompleted -= FlyCompletedHandler;
        Battle.BattleInited -= BattleInitedHandler;
        Battle.BattleEnded -= BattleEndedHandler;
        Battle.TowerDestroyed -= TowerDestroyedHandler;
        Battle.StateRestored -= StateRestoredHandler;
        Battle.AIInst.CardDeployedEvent -= CardDeployedEventHandler;
        Battle.TicksChanged -= TicksChangedHandler;
        Battle.EmotionReceivedEvent -= EmoticonReceivedHandler;
        if (VorrakCamera.isInstantinated)
            VorrakCamera.get.OnTouch -= TouchHandler;
    }

    public override void OnChildRemoved()
    {
        TimerHandler();
        base.OnChildRemoved();
    }

    public override void Destroy(bool stopAllJobs = false)
    {
        closing.Stop();
        HideDeployPopup();
        HideDeployBorder();
        base.Destroy(stopAllJobs);
        FriendlyBattle = false;
    }

    // What the battle tells

    /// <summary>The arena is there; the opponent may not be.</summary>
    public void FlyCompletedHandler() => opening.ShowOurPlate();

    public void BattleInitedHandler()
    {
        if (Battle.BattleProcessorInst.Goals is { } goals)
            goals.GoalCompleted += GoalComplete;
        BattleSounds.Begin();
        opening.Begin();
    }

    public void TicksChangedHandler() => progress.OnTicks();

    /// <summary>Every ten ticks: the clock, its hints, the border and the hero's buttons.</summary>
    public void TimerHandler()
    {
        UpdateTimerMessages(Battle);
        sounds.Update();
        progress.ShowTime();
        HideBorderIfCardNotSelected();
        hero.Refresh();
    }

    public void StateRestoredHandler()
    {
        HideDeployPopup();
        RefreshCards(true);
        ResetBattleStars();
    }

    public void ResetBattleStars() => progress.ResetStars();

    /// <summary>One of the player's crews has reached the next step of its feats.</summary>
    public void GoalComplete(BattleAchievement ach, Goal goal) => GetUIForm<UIFormBattleAcheivements>(feats => feats.ShowBattleAcheivementMessage(ach, goal));

    public void CardDeployedEventHandler(int cardCode, ActorSide side) => RefreshCards(false);

    public void TowerDestroyedHandler(List<SideAndPositionPair> destroyedData) => progress.OnTowersDestroyed(destroyedData);

    /// <summary>Somebody in the battle, or who watches it, shows an emoticon.</summary>
    public void EmoticonReceivedHandler(EmoticonData data) => progress.Receive(data);

    public void BattleEndedHandler()
    {
        BattleSounds.End();
        opening.Interrupt();
        closing.Begin();
    }

    /// <summary>The way back: out of a battle against a bot, or out of the search for an opponent.</summary>
    public void EndBattleClickedHandler(UIEventArgs? args = null) => closing.Leave();

    // The hand

    public void RefreshCards(bool resetLastState) => GetUIForm<UIFormDeployVorrak>(hand => hand.Refresh(Battle, false, resetLastState));

    /// <summary>Plays a card for a side: the one place where commands of cards are made.</summary>
    /// <param name="x">In battle units; the card comes to the middle of that cell.</param>
    /// <param name="forceTick">The tick of the command, if not the next possible one.</param>
    /// <param name="dontCreateGhost">Sends the command alone: nothing is shown and no energy kept back for it.</param>
    public bool UseCard(int x, int y, int code, int level, ActorSide side, int? forceTick, bool dontCreateGhost) =>
        play.UseCard(new Int2(x, y), code, level, side, forceTick, dontCreateGhost);

    public bool UseCard(int x, int y, int code, int level, ActorSide side) => UseCard(x, y, code, level, side, null, false);

    /// <summary>Plays one of our cards where the camera's ray meets the ground.</summary>
    public bool TryToDeployCard(VorrakCamera.RayAndHitData hit, int code, bool dontCreateGhost)
    {
        if (HitIsLockedByGui(hit.Hit) || !play.TryAt(hit.Hit, code, dontCreateGhost))
            return false;
        HideDeployBorder();
        HideEnergyCost();
        Vibration.VibrateGamepad(Vibration.VibrationType.Medium);
        OnCardDeployedTutorialHelpEvent?.Invoke(code);
        return true;
    }

    /// <summary>Shows what a card would bring there.</summary>
    public void GhostPreviewUpdate(VorrakCamera.RayAndHitData hit, int code, bool Joystick) => play.Preview(hit.Hit, code, Joystick);

    public void ReleaseGhost(int cardCode) => play.ReleasePreview(cardCode);

    /// <summary>The hand or the emoticons lie there, so that no card can be played.</summary>
    public bool HitIsLockedByGui(Vector3 hit) => UICamera.UICameraIsEnabled() && (GetForm<UIFormDeployVorrak>()?.HitInsideDeadZone(hit) == true
        || GetForm<UIFormEmoticons>() is { } emoticons && (emoticons.EmoticonsIsShown || emoticons.HitIsInsideVisibleFormElements(hit)));

    public void ShowEnergyCost(int cost) => GetUIForm<UIFormDeployVorrak>(hand => hand.ShowEnergyCost(cost));

    public void HideEnergyCost() => GetUIForm<UIFormDeployVorrak>(hand => hand.HideEnergyCost());

    public void ShowDeployPopup(UIArenaDeployWidget widget) => GetUIForm<UIFormDeployVorrak>(hand => hand.ShowPopup(widget));

    public void HideDeployPopup() => GetUIForm<UIFormDeployVorrak>(hand => hand.HidePopup());

    /// <summary>Shows where a side may play its cards.</summary>
    public void ShowDeployBorder(AI ai, ActorSide side) => border.Show(ai, side);

    public void HideDeployBorder() => border.Hide();

    public void HideBorderIfCardNotSelected() => border.HideIfNotNeeded();

    public void TouchHandler(Vector3 point) => input.OnArenaTouched();

    // For the scripts of game modes, which know the tool as main_tool

    /// <summary>Brings the hero's buttons.</summary>
    public void ShowAttractorTestButton() => GetUIForm<UIFormDeployVorrak>(hand => hand.HeroControlMode = UIFormDeployVorrak.HeroModes.HeroNotActivated);

    public void SwitchOffHeroControlsInDeploy() => GetUIForm<UIFormDeployVorrak>(hand => hand.HeroControlMode = UIFormDeployVorrak.HeroModes.None);

    public void ShowBackButton() => GetForm<UIFormAttackButtonsVorrak>()?.Activate(true);

    public void HideBackButton() => GetForm<UIFormAttackButtonsVorrak>()?.Activate(false);

    public static void LockTouches() => VorrakCamera.get.Lock = true;

    public static void UnlockTouches() => VorrakCamera.get.Lock = false;

    void SetupFormDeploy(UIFormDeployVorrak hand)
    {
        input.Follow(hand);
        hero.Follow(hand);
        hand.Activate(false);
        TimerHandler();
    }
}
