using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Tells how a battle has ended: both players with their stars, the word for it, and what it has earned.</summary>
public sealed class UIFormVorrakBattleResult : UIForm, ILocalAnimationSpeedChangable
{
    readonly ResultAppearance appearance;
    float speed = 1;

    public UIFormVorrakBattleResult() => appearance = new(this);

    /// <summary>From the player's own side.</summary>
    public enum BattleResult { Draw = 0, Won = 1, Lost = 2, None = 3 }

    public readonly UIAction ReturnHomeEvent = new(), PlayAgainEvent = new(), ShareReplayEvent = new();

    /// <summary>One of them is raised at the beginning.</summary>
    public readonly UIAction SoundVictoryEvent = new(), SoundDefeatEvent = new(), SoundDrawEvent = new();

    /// <summary>The plates of the rewards may come.</summary>
    public readonly UIAction StartAppearanceAnimationEvent = new();

    /// <summary>Both players can be seen.</summary>
    public readonly UIAction PlatesShownEvent = new();

    public UIRect Root = null!;
    public PlayerPlate OurPlate = null!, EnemyPlate = null!;
    public WzText BattleResultText = null!, MatchOverText = null!;
    public UISelectableItem ReturnButton = null!, PlayAgainButton = null!, ShareReplayButton = null!;
    public CanvasGroup BackShadowAlphaGroup = null!, MatchOverContentAlphaGroup = null!, BattleResultTextAlphaGroup = null!,
        BottomButtonsContentAlphaGroup = null!,
        OurRaysAlphaGroup = null!, EnemyRaysAlphaGroup = null!;
    public SceneObject StarsGroup = null!;
    public BattleResultStarsModelRendererController StarsController = null!;
    public UIBattleEndAnimationController AnimationsController = null!;
    public ResultEvening Evening = null!;

    /// <summary>Where the result ends below, and how far down its rewards take that.</summary>
    public UIRect Foot = null!;
    public float RewardsHeight;

    /// <summary>Makes room for rewards below.</summary>
    public Vector2 ContainsRewardRootPosition;

    public Row RewardsLayout = null!;
    public float RewardsItemsDefaultSpacing, Rewards3ItemsSpacing;
    public List<UIBattleResultWidget> RewardItems = [];

    /// <summary>Where the emoticons of the players appear from now on.</summary>
    public UIRect OurPlayerForEmoticonMarker = null!, EnemyPlayerForEmoticonMarker = null!;

    public BattleResultData OurData { get; private set; }
    public BattleResultData EnemyData { get; private set; }

    /// <summary>How many rewards are shown.</summary>
    public int RewardsCount { get; private set; }

    public void SetupForm(in BattleResultData ourPlayerData, in BattleResultData enemyPlayerData, bool showFame, BattleResultWindowSettings? settings)
    {
        MatchOverText.text = settings?.DontShowResultText == true
            ? ""
            : Text(settings?.CenterTextL10N, GlobalConstants.FormVorrakBattleResultConstants.MatchOver);
        (OurData, EnemyData) = (ourPlayerData, enemyPlayerData);
        Show(OurPlate, ourPlayerData);
        Show(EnemyPlate, enemyPlayerData);
        BattleResultText.text = settings?.DontShowVictoryText == true ? "" : ourPlayerData.result switch
        {
            BattleResult.Draw => Text(settings?.DrawTextL10N, GlobalConstants.FormBattleResultConstants.DrawTitleText),
            BattleResult.Won => Text(settings?.VictoryTextL10N, GlobalConstants.FormBattleResultConstants.VictoryTitleText),
            BattleResult.Lost => Text(settings?.LossTextL10N, GlobalConstants.FormBattleResultConstants.DefeatTitleText),
            _ => "",
        };
        (Evening.OurCaptain.Parts, Evening.EnemyCaptain.Parts) = (ourPlayerData.Captain ?? [], enemyPlayerData.Captain ?? []);
        // No ribbon without a word on it.
        Evening.Ribbon.Enabled = BattleResultText.text != "";

        void Show(PlayerPlate plate, in BattleResultData data)
        {
            plate.Object.Active = !data.DontShowName;
            plate.Show(data.PlayerName, data.PlayerSquadName, data.SquadBadge, data.LeagueLevel);
            plate.SetFame(0, data.FameEarned > 0, showFame);
        }

        static string Text(string? own, string usual) => string.IsNullOrEmpty(own) ? usual : L10N.GetLocalizedOrInputValue(own);
    }

    /// <summary>A form that is used again shows nothing of the last battle.</summary>
    public void RefreshRewardItems(List<ArenaShopData>? rewards)
    {
        RewardsCount = rewards?.Count ?? 0;
        Root.AnchoredPosition = RewardsCount > 0 ? ContainsRewardRootPosition : Vector2.Zero;
        Foot.AnchoredPosition = new(0, RewardsCount > 0 ? -RewardsHeight : 0);
        RewardsLayout.Spacing = RewardsCount > 2 ? Rewards3ItemsSpacing : RewardsItemsDefaultSpacing;
        for (var i = 0; i < RewardItems.Count; i++)
        {
            var reward = rewards?.ElementAtOrDefault(i);
            RewardItems[i].Object.Active = reward is UIBattleResultWidget.RewardLeagueDataAndCoins or { Code: > 0 } or { IconId.Length: > 0 };
            if (RewardItems[i].Object.Active)
                RewardItems[i].Refresh(reward!);
        }
    }

    public void ShowHidePlayAgainButton(bool show) => PlayAgainButton.SetActive(show);

    public void ShowShareReplayButton(bool show) => ShareReplayButton.SetActive(show);

    /// <summary>Both players' fame begins to count.</summary>
    public void RefreshFameCounters() => (OurPlate.FameCounter.CounterValue, EnemyPlate.FameCounter.CounterValue) = (OurData.FameEarned, EnemyData.FameEarned);

    /// <summary>Lets everything come, one after the other; calls back when the buttons can be used.</summary>
    public void StartAppearance(Action? callback) => appearance.Begin(callback);

    public void SetToInitialState()
    {
        AnimationsController.Stop();
        foreach (var group in (ReadOnlySpan<CanvasGroup>)[BackShadowAlphaGroup, OurPlate.Group, EnemyPlate.Group, MatchOverContentAlphaGroup,
            BattleResultTextAlphaGroup, OurRaysAlphaGroup, EnemyRaysAlphaGroup])
            group.Alpha = 0;
        StarsGroup.Active = false;
        ControlBottomButtonsGroupActivity(false);
    }

    public void ControlBottomButtonsGroupActivity(bool active)
    {
        BottomButtonsContentAlphaGroup.Alpha = active ? 1 : 0;
        BottomButtonsContentAlphaGroup.BlocksPointer = BottomButtonsContentAlphaGroup.Interactable = active;
        // Whoever still plays cards with a gamepad would otherwise step to a reward, and stay there.
        RewardsLayout.Object.Get<CanvasGroup>()?.Interactable = active;
    }

    // Clicks

    public void ReturnHomeClicked() => InvokeUIAction(ReturnHomeEvent);

    public void PlayAgainClicked() => InvokeUIAction(PlayAgainEvent);

    public void ShareReplayClicked() => InvokeUIAction(ShareReplayEvent);

    /// <summary>Who cannot wait clicks anywhere.</summary>
    public void ShadowClicked()
    {
        if (speed != GlobalConstants.UI_ANIMATIONS_BOOST_SPEED)
            ChangeILocalSpeedChangableItemsSpeed(GlobalConstants.UI_ANIMATIONS_BOOST_SPEED);
    }

    public void ChangeSpeed(float speed) => StarsController.AnimationsSpeed = this.speed = speed;

    protected override void OnCreated()
    {
        base.OnCreated();
        SetToInitialState();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ReturnButton.Text = GlobalConstants.FormVorrakBattleResultConstants.ReturnHome;
        PlayAgainButton.Text = GlobalConstants.FormVorrakBattleResultConstants.PlayAgain;
        ShareReplayButton.Text = GlobalConstants.BattleLogConstants.Share;
    }

    /// <summary>What is told of one player.</summary>
    public struct BattleResultData
    {
        public BattleResult result;
        public string PlayerName;

        /// <summary>Empty without a squad.</summary>
        public string PlayerSquadName;

        public SyncData.Badge? SquadBadge;

        /// <summary>Colours the shield of the badge.</summary>
        public int LeagueLevel;

        /// <summary>Below 0 they are not shown.</summary>
        public int StarsEarned;

        /// <summary>The cards of his parts.</summary>
        public int[]? Captain;

        public int FameEarned;
        public bool DontShowName;
    }
}
