/*
 * Runs the end of a battle, from working out who won to leaving for the lobby. The constructor
 * stores what the caller knows and asks for the form; SetupFormBattleResult then subscribes to its
 * events, compares the stars of both sides, fills the form and starts its appearance. From there
 * the form's events drive the rest: music, emoticons, reward plates, hints, sharing, playing again
 * and going home. End stops the music and the sharing, and empties the animation manager, which is
 * shared with other code.
 */
using System.Numerics;
using Vantorel.Engine;
using Outcome = Vorrak.UIFormVorrakBattleResult.BattleResult;

namespace Vorrak;

/// <summary>Decides what a player is told about the end of a battle, and leads back to the lobby.</summary>
public sealed class VorrakBattleResultTool : ToolBase
{
    const float REWARD_ITEMS_APPEARANCE_ANIMATIONS_INTERVAL = 0.1f;
    const float LeagueInfoPopupPivot = 0.8f;
    const float MusicFade = 0.5f;

    readonly VorrakMapView view;
    readonly bool offline;
    /// <summary>
    /// Null means that nothing is hidden and the usual texts are used.
    /// </summary>
    readonly BattleResultWindowSettings? settings;
    readonly List<ArenaShopData>? rewards;
    readonly int at;
    readonly Action? playAgain;
    readonly LinkSharing sharing = new();
    /// <summary>
    /// Null once it has been told, or if nobody asked.
    /// </summary>
    Action<Vector3, Vector3>? placeEmoticons;
    /// <summary>
    /// The playlist that PlayMusic started last, kept so that End can stop it; empty until then.
    /// </summary>
    string music = "";

    /// <param name="offline">Nothing was at stake.</param>
    /// <param name="at">The moment of the battle's report, which names its replay.</param>
    /// <param name="placeEmoticons">Told once where emoticons appear from now on: ours, then the opponent's.</param>
    /// <param name="playAgain">Shows the same battle once more.</param>
    public VorrakBattleResultTool(VorrakMapView view, bool offline = false, List<ArenaShopData>? rewards = null, int at = 0,
        Action<Vector3, Vector3>? placeEmoticons = null, BattleResultWindowSettings? settings = null, Action? playAgain = null) : base(view)
    {
        (this.view, this.offline, this.at, this.placeEmoticons, this.settings) = (view, offline, at, placeEmoticons, settings);
        this.playAgain = playAgain;
        // IsTest reads the view field, so the fields have to be assigned before this. In a test
        // the caller's rewards are dropped for the test data.
        this.rewards = IsTest ? ResultRewards.TestData() : rewards;
        // The manager is a shared one; whatever was registered before must not play along with
        // these rewards.
        UIItemsAnimationsManager.get.Clear();
        HasForm<UIFormVorrakBattleResult>(SetupFormBattleResult, canvasName: UIFormManager.MAIN_CANVAS);
    }

    /// <summary>A tester wants to see the screen with everything on it.</summary>
    bool IsTest => view.Kind.ShowsResultAtOnce;

    public override bool CheckFormsInModel() => false;

    public override void Initialize()
    {
        // What was urgent in the battle is no longer.
        ClearAllMessages();
        // A gamepad no longer aims and plays cards.
        App.get.SetupNavigationHelpForBuilder();
    }

    protected override void End()
    {
        // Both managers are asked whether they exist before they are used, as this may run when
        // they do not. Without a playlist of our own there is nothing to stop.
        if (WzAudioManager.isInstantinated && music != "")
            WzAudioManager.get.StopPlaylist(music, true, MusicFade);
        if (UIItemsAnimationsManager.isInstantinated)
            UIItemsAnimationsManager.get.Clear();
        sharing.Stop();
    }

    public void ReturnHome()
    {
        Destroy();
        App.get.ToBuilder();
    }

    /// <summary>
    /// A null replay is ignored. The link goes through the sharing field, which lets End stop it.
    /// </summary>
    public void ShareReplay(SyncData.Replay? replay, string? customMessage)
    {
        if (replay != null)
            ReplayScreens.ShareLink(sharing, replay, "battle_result_replay", customMessage);
    }

    void SetupFormBattleResult(UIFormVorrakBattleResult form)
    {
        // The subscriptions come before StartAppearance below, because the form raises its sound
        // event as soon as it begins to appear.
        Subscribe(form.ReturnHomeEvent, _ => ReturnHome());
        Subscribe(form.PlayAgainEvent, () => playAgain?.Invoke());
        Subscribe(form.ShareReplayEvent, _ => AskHowToShare());
        // A replay plays the builder playlist whoever won; a win or loss has its own playlist only
        // outside replays. A draw plays the builder's in both cases.
        Subscribe(form.SoundVictoryEvent, _ => PlayMusic(view.ReplayMode ? AudioConstants.builder : AudioConstants.victory));
        Subscribe(form.SoundDefeatEvent, _ => PlayMusic(view.ReplayMode ? AudioConstants.builder : AudioConstants.defeat));
        Subscribe(form.SoundDrawEvent, _ => PlayMusic(AudioConstants.builder));
        Subscribe(form.StartAppearanceAnimationEvent, _ => ShowRewards(form));
        Subscribe(form.PlatesShownEvent, _ => PlaceEmoticons(form));
        // These three events are static members of the widget class, not of this form, and each
        // brings the place that the hint should point at.
        Subscribe(form, UIBattleResultWidget.OnCoinsInfoPopupClickedEvent, ExplainCoins);
        Subscribe(form, UIBattleResultWidget.OnLeaguePointsInfoPopupClickedEvent, ExplainLeaguePoints);
        Subscribe(form, UIBattleResultWidget.OnTokensInfoPopupClickedEvent, ExplainTokens);

        var ours = DataOf(view.GetOurSide(), GlobalConstants.TutorialStrings.TutorialDefaultNickName);
        var theirs = DataOf(view.GetOpponentSide(), GlobalConstants.TutorialStrings.TutorialDefaultOpponentName);
        // This stands before the test values are put in, so the captain reacts to the real stars
        // and not to the invented win.
        if (!offline)
            SetMood(ours.result);
        // Only results and stars are replaced, 3 against 1; names, badges and fame stay as DataOf
        // found them.
        if (IsTest)
            (ours.result, ours.StarsEarned, theirs.result, theirs.StarsEarned) = (Outcome.Won, 3, Outcome.Lost, 1);
        MapView.BattleResult = ours.result;

        form.SetupForm(ours, theirs, !offline && !view.TutorialBattle, settings);
        form.ShowShareReplayButton(CanShare);
        form.ShowHidePlayAgainButton(playAgain != null);
        // Offline battles pass false for the third argument unless this is a test, and a replay
        // passes false even then.
        form.RefreshRewardItems(ResultRewards.Shown(rewards, view.BattleProcessorInst.LessonCode > 0, (!offline || IsTest) && !view.ReplayMode,
            ours.result == Outcome.Won));
        // The form writes its usual text on this button in OnEnabled, so the tutorial's word has
        // to be set after that.
        if (view.TutorialBattle)
            form.ReturnButton.Text = GlobalConstants.FormBattleResultConstants.ContinueButtonText;
        form.StartAppearance(null);
        // The flag is reset after a draw, a loss or any offline battle, so a win from earlier does
        // not linger.
        if (ours.result == Outcome.Won && !offline)
            AskForReviewSupport.SetJustFromBattleAndWonFlag();
        else
            AskForReviewSupport.ResetJustFromBattleAndWonFlag();
    }

    /// <summary>
    /// Tells the battle from one side, so it is called once for each. With 2 stars against 1, the
    /// first side gets Won and its win_fame, the other Lost and its lose_fame; with 1 against 1
    /// both get Draw and 0 fame. usualName stands in for an empty name, and a player without a
    /// squad gets an empty squad name, no badge and league level 0.
    /// </summary>
    UIFormVorrakBattleResult.BattleResultData DataOf(ActorSide side, string usualName)
    {
        // The settings hide names and stars by colour, not by ours and theirs. Hidden stars become
        // -1, which the form does not show, while the result still comes from the real count.
        var isBlue = side == ActorSide.b;
        var (stars, others) = (view.AIInst.GetStarsBySide(side), view.AIInst.GetStarsBySide(side.Opponent()));
        var player = view.GetBattleOptions().Of(side);
        return new()
        {
            result = stars == others ? Outcome.Draw : stars > others ? Outcome.Won : Outcome.Lost,
            PlayerName = player.GetDisplayUserName() is { Length: > 0 } name ? name : usualName,
            PlayerSquadName = player.squad?.name ?? "",
            SquadBadge = player.squad?.badge,
            LeagueLevel = player.squad?.GetLeagueLevel() ?? 0,
            Captain = [player.t, player.la, player.ra],
            StarsEarned = (isBlue ? settings?.DontShowBlueStars : settings?.DontShowRedStars) == true ? -1 : stars,
            DontShowName = (isBlue ? settings?.DontShowBlueName : settings?.DontShowRedName) == true,
            FameEarned = stars == others ? 0 : stars > others ? player.win_fame : player.lose_fame,
        };
    }

    // The Captain takes it home to his bridge.
    static void SetMood(Outcome result)
    {
        // Without a lobby, or with no captain in its cockpit, there is nobody to show a mood.
        if (!ArenaLobbyMgr.Initialized || ArenaLobbyMgr.instance.Cockpit?.CockpitAvatarCtr is not { } captain)
            return;
        if (result == Outcome.Won)
            captain.SetWinEmotion();
        else if (result == Outcome.Lost)
            captain.SetFailEmotion();
        else
            captain.SetIdleEmotion();
    }

    SyncData.Replay? WatchedReplay => view.ReplayMode ? view.Replay : null;

    /// <summary>
    /// Outside the tutorial, it takes either a replay being watched or a battle that was not
    /// offline. An offline battle that is no replay cannot be shared.
    /// </summary>
    bool CanShare => ReplayScreens.CanShare && !view.TutorialBattle && (WatchedReplay != null || !offline);

    void AskHowToShare()
    {
        // A watched replay is shared as it is; after a battle one is obtained from the view and
        // the moment of its report. If there is none, no dialog opens.
        if ((view.ReplayMode ? view.Replay : FreshReplay.GetReplayToShare(view, at)) is not { } replay)
            return;
        // Where ShareHelper is not available the dialog gets null in place of the callback for
        // links. A friendly battle cannot be shared to the squad.
        Open(new ShareToSquadDialogTool(view, replay,
            !ShareHelper.IsAvailable ? null : args => ShareReplay(replay, ShareToSquadDialogTool.GetCustomShareReplayMessage(args)), null,
            canShareToSquad: !view.BattleProcessorInst.IsFriendlyBattle()));
    }

    void PlayMusic(string playlist)
    {
        WzAudioManager.get.Crossfade(AudioConstants.battle, playlist, MusicFade);
        music = playlist;
    }

    /// <summary>
    /// The callback is dropped after its first use, so a second PlatesShownEvent moves nothing.
    /// </summary>
    void PlaceEmoticons(UIFormVorrakBattleResult form)
    {
        placeEmoticons?.Invoke(form.OurPlayerForEmoticonMarker.Object.Position, form.EnemyPlayerForEmoticonMarker.Object.Position);
        placeEmoticons = null;
    }

    static void ShowRewards(UIFormVorrakBattleResult form)
    {
        var manager = UIItemsAnimationsManager.get;
        // RefreshRewardItems switches off the plates that have no reward, so each one is checked
        // before it is registered.
        foreach (var item in form.RewardItems)
            if (item.Works)
                manager.Register(item);
        // Hiding comes after registering and before playing, so that the plates start out unseen
        // and then appear at intervals.
        manager.HideAll();
        manager.PlayAnimations(0, REWARD_ITEMS_APPEARANCE_ANIMATIONS_INTERVAL);
    }

    void ExplainCoins(UIRect at) => Explain(GlobalConstants.DialogStrings.CoinsHint, at);

    void ExplainLeaguePoints(UIRect at) => Explain(GlobalConstants.DialogStrings.LeaguePointsInfoText, at);

    void ExplainTokens(UIRect at) => Explain(GlobalConstants.DialogStrings.TokensInfoText, at);

    void Explain(string text, UIRect at) =>
        ShowUniversalPopup<UIUniversalPopupInfoTextWidget>(info => info.Refresh(text), UIUniversalPopupWidget.ArrowPosition.bottom, at, LeagueInfoPopupPivot);
}
