using Vantorel.Engine;

namespace Vorrak;

/// <summary>A plate with something that a battle has earned: a crate, an amount, or what the league gives.</summary>
public sealed class UIBattleResultWidget : UIBase, IItemAnimationable
{
    const float UnavailableAlphaGroup = 0.5f;

    /// <summary>Coins, league points and squad tokens, which share a plate.</summary>
    public SceneObject LeagueGroup = null!;
    public SceneObject RewardCoinsGroup = null!, LeagueRewardPointsGroup = null!, LeagueRewardTokensGroup = null!;
    public WzText RewardCoinsText = null!, LeagueRewardPointsText = null!, LeagueRewardTokensText = null!;

    /// <summary>Where the bubbles point that explain them.</summary>
    public UIRect RewardCoinsPopupMarker = null!, LeagueRewardPointsPopupMarker = null!, LeagueRewardTokensPopupMarker = null!;

    public WzText RewardName = null!;
    public Image Icon = null!, Back = null!;
    public UIItemAppearanceAnimationRootController AppearanceController = null!;

    /// <summary>The player wants to know what an amount is; the place that the answer points at.</summary>
    public static event Action<UIRect>? OnCoinsInfoPopupClickedEvent, OnLeaguePointsInfoPopupClickedEvent, OnTokensInfoPopupClickedEvent;

    public void Refresh(ArenaShopData reward)
    {
        var league = reward as RewardLeagueDataAndCoins;
        LeagueGroup.Active = league != null;
        if (league != null)
            ShowLeague(league);
        Icon.Object.Active = league == null && FormUtility.SetImageFromAtlas(Icon, reward.IconId, resizeTargetByNativeSize: false, applyCustomPivot: false);
        RewardName.text = league != null ? "" : !reward.RewardIsUnavailable ? reward.ItemName
            : reward.Code > 0 ? GlobalConstants.FormVorrakBattleResultConstants.AllCellsFilled : GlobalConstants.FormVorrakBattleResultConstants.EverydaysLimitReached;
        UIExtentions.SetGrayScale(Icon, reward.RewardIsUnavailable);
        UIExtentions.SetGrayScale(Back, reward.RewardIsUnavailable);
        Icon.Color = Icon.Color with { W = reward.RewardIsUnavailable ? UnavailableAlphaGroup : 1 };
    }

    public void CoinsInfoPopupClicked() => OnCoinsInfoPopupClickedEvent?.Invoke(RewardCoinsPopupMarker);

    public void LeaguePointsInfoPopupClicked() => OnLeaguePointsInfoPopupClickedEvent?.Invoke(LeagueRewardPointsPopupMarker);

    public void TokensInfoPopupClicked() => OnTokensInfoPopupClickedEvent?.Invoke(LeagueRewardTokensPopupMarker);

    public void PlayAnimation(Action<IItemAnimationable> completedCallback)
    {
        if (AppearanceController.Works)
            AppearanceController.GoToAppearanceState();
    }

    public void StopAnimation() { }

    public void Hide()
    {
        if (AppearanceController.Works)
            AppearanceController.GoToInvisibleState();
    }

    public bool IsPlaying() => false;

    public bool ShouldPlayAnimation() => true;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        AppearanceController.GoToInvisibleState(defaultSettings: true);
    }

    void ShowLeague(RewardLeagueDataAndCoins league)
    {
        RewardCoinsText.text = "+" + L10N.ToDigitNumber(league.Coins);
        RewardCoinsGroup.Active = league.Coins > 0;
        LeagueRewardPointsText.text = (league.Points > 0 ? "+" : "") + L10N.ToDigitNumber(league.Points);
        LeagueRewardPointsGroup.Active = league.Points != 0;
        LeagueRewardTokensText.text = L10N.ToDigitNumber(league.TokensChange);
        LeagueRewardTokensGroup.Active = league.TokensChange != 0;
    }

    /// <summary>What a battle changes in the league, and the coins that it brings.</summary>
    public sealed class RewardLeagueDataAndCoins : ArenaShopData
    {
        /// <summary>League points and squad tokens can be lost, too.</summary>
        public int Points, TokensChange;
        public int Coins;
    }
}
