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
    readonly Action? playAgain;
    readonly bool offline;
    readonly BattleResultWindowSettings? settings;
    readonly List<ArenaShopData> rewards;
    Action<Vector3, Vector3>? placeEmoticons;
    string music = "";

    /// <param name="playAgain">What the button for another battle does; without it there is none.</param>
    /// <param name="offline">Nothing was at stake.</param>
    /// <param name="placeEmoticons">Told once where emoticons appear from now on: the opponent's, then ours.</param>
    public VorrakBattleResultTool(VorrakMapView view, Action? playAgain = null, bool offline = false, List<ArenaShopData>? rewards = null,
        Action<Vector3, Vector3>? placeEmoticons = null, BattleResultWindowSettings? settings = null) : base(view)
    {
        (this.view, this.playAgain, this.offline, this.placeEmoticons, this.settings) = (view, playAgain, offline, placeEmoticons, settings);
        // Crates come first.
        this.rewards = [.. (rewards ?? []).OrderByDescending(reward => reward.Code)];
        UIItemsAnimationsManager.get.Clear();
        HasForm<UIFormVorrakBattleResult>(SetupFormBattleResult, canvasName: UIFormManager.MAIN_CANVAS);
    }

    public override bool CheckFormsInModel() => false;

    public override void Initialize()
    {
        // What was urgent in the battle is no longer.
        ClearAllMessages();
        UIBattleResultWidget.OnCoinsInfoPopupClickedEvent += ExplainCoins;
        UIBattleResultWidget.OnLeaguePointsInfoPopupClickedEvent += ExplainLeaguePoints;
        UIBattleResultWidget.OnTokensInfoPopupClickedEvent += ExplainTokens;
    }

    public override void UnsubscribeToEvents()
    {
        UIBattleResultWidget.OnCoinsInfoPopupClickedEvent -= ExplainCoins;
        UIBattleResultWidget.OnLeaguePointsInfoPopupClickedEvent -= ExplainLeaguePoints;
        UIBattleResultWidget.OnTokensInfoPopupClickedEvent -= ExplainTokens;
    }

    public override void Destroy(bool stopAllJobs = false)
    {
        if (WzAudioManager.isInstantinated && music != "")
            WzAudioManager.get.StopPlaylist(music, true, MusicFade);
        if (UIItemsAnimationsManager.isInstantinated)
            UIItemsAnimationsManager.get.Clear();
        base.Destroy(stopAllJobs);
    }

    public void ReturnHome()
    {
        Destroy();
        App.get.ToBuilder();
    }

    void SetupFormBattleResult(UIFormVorrakBattleResult form)
    {
        Subscribe(form.ReturnHomeEvent, _ => ReturnHome());
        Subscribe(form.PlayAgainEvent, _ => playAgain?.Invoke());
        Subscribe(form.SoundVictoryEvent, _ => PlayMusic(view.ReplayMode ? AudioConstants.builder : AudioConstants.victory));
        Subscribe(form.SoundDefeatEvent, _ => PlayMusic(view.ReplayMode ? AudioConstants.builder : AudioConstants.defeat));
        Subscribe(form.SoundDrawEvent, _ => PlayMusic(AudioConstants.builder));
        Subscribe(form.StartAppearanceAnimationEvent, _ => ShowRewards(form));
        Subscribe(form.PlatesShownEvent, _ => PlaceEmoticons(form));

        var (ours, theirs) = (DataOf(view.GetOurSide()), DataOf(view.GetOpponentSide()));
        if (ours.PlayerName == "")
            ours.PlayerName = GlobalConstants.TutorialStrings.TutorialDefaultNickName;
        if (theirs.PlayerName == "")
            theirs.PlayerName = GlobalConstants.TutorialStrings.TutorialDefaultOpponentName;
        CheckRewards(ours.result);
        form.SetupForm(ours, theirs, !offline && !view.TutorialBattle, settings);
        form.ShowHidePlayAgainButton(playAgain != null);
        form.RefreshRewardItems(rewards);
        if (view.TutorialBattle)
            form.ReturnButton.Text = GlobalConstants.FormBattleResultConstants.ContinueButtonText;
        form.StartAppearance(null);
    }

    UIFormVorrakBattleResult.BattleResultData DataOf(ActorSide side)
    {
        var isBlue = side == ActorSide.b;
        var (stars, others) = (view.AIInst.GetStarsBySide(side), view.AIInst.GetStarsBySide(isBlue ? ActorSide.r : ActorSide.b));
        var options = view.GetBattleOptions();
        var player = isBlue ? options.blue : options.red;
        return new()
        {
            result = stars == others ? Outcome.Draw : stars > others ? Outcome.Won : Outcome.Lost,
            PlayerName = player.GetDisplayUserName() ?? "",
            PlayerSquadName = player.squad?.name ?? "",
            StarsEarned = (isBlue ? settings?.DontShowBlueStars : settings?.DontShowRedStars) == true ? -1 : stars,
            DontShowName = (isBlue ? settings?.DontShowBlueName : settings?.DontShowRedName) == true,
            FameEarned = stars == others ? 0 : stars > others ? player.win_fame : player.lose_fame,
        };
    }

    // Who has not won keeps what the league counts, and nothing else.
    void CheckRewards(Outcome result)
    {
        if (view.BattleProcessorInst.LessonCode > 0)
            return;
        if (offline || view.ReplayMode)
            rewards.Clear();
        else if (result != Outcome.Won)
        {
            var league = rewards.OfType<UIBattleResultWidget.RewardLeagueDataAndCoins>().FirstOrDefault(reward => reward.Points != 0 || reward.TokensChange != 0);
            rewards.Clear();
            if (league == null)
                return;
            league.Coins = 0;
            rewards.Add(league);
        }
    }

    void PlayMusic(string playlist)
    {
        WzAudioManager.get.Crossfade(AudioConstants.battle, playlist, MusicFade);
        music = playlist;
    }

    void PlaceEmoticons(UIFormVorrakBattleResult form)
    {
        placeEmoticons?.Invoke(form.EnemyPlayerForEmoticonMarker.Object.Position, form.OurPlayerForEmoticonMarker.Object.Position);
        placeEmoticons = null;
    }

    static void ShowRewards(UIFormVorrakBattleResult form)
    {
        var manager = UIItemsAnimationsManager.get;
        foreach (var item in form.RewardItems)
            if (item.Works)
                manager.Register(item);
        manager.HideAll();
        manager.PlayAnimations(0, REWARD_ITEMS_APPEARANCE_ANIMATIONS_INTERVAL);
    }

    void ExplainCoins(UIRect at) => Explain(GlobalConstants.DialogStrings.CoinsHint, at);

    void ExplainLeaguePoints(UIRect at) => Explain(GlobalConstants.DialogStrings.LeaguePointsInfoText, at);

    void ExplainTokens(UIRect at) => Explain(GlobalConstants.DialogStrings.TokensInfoText, at);

    void Explain(string text, UIRect at) =>
        ShowUniversalPopup<UIUniversalPopupInfoTextWidget>(info => info.Refresh(text), UIUniversalPopupWidget.ArrowPosition.bottom, at, LeagueInfoPopupPivot);
}
